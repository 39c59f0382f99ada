/*
 * Turns about z against the sign of the steering: with maxRotation 30, steering 0.5 gives −15
 * degrees.
 */
#include "SteeringIndicator.h"

#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SteeringIndicator> registered;
}

void SteeringIndicator::Describe(Fields<SteeringIndicator>& fields) { fields.Add<&SteeringIndicator::maxRotation>(); }

void SteeringIndicator::OnUpdate() { Object().SetLocalEulerAngles({0, 0, -maxRotation * PlayerInput::Instance().Steer()}); }
}
