/*
 * Turns its object by speed times frame time: 20 degrees per second make 1 degree in 0.05 s.
 */
#include "Spin.h"

namespace Yard
{
namespace
{
const engine::Registered<Spin> registered;
}

void Spin::Describe(engine::Fields<Spin>& fields) { fields.Add<&Spin::degreesPerSecond>(); }

void Spin::OnUpdate() { Object().Turn({0, degreesPerSecond * GameTime().Delta(), 0}); }
}
