/*
 * Takes over its parent's heading in full, but only a share of its pitch and roll.
 */
#include "SteadyView.h"

#include "engine/math/Approach.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SteadyView> registered;
}

void SteadyView::Describe(Fields<SteadyView>& fields) { fields.Add<&SteadyView::share>(); }

void SteadyView::OnUpdate()
{
    const Vector3 boat = Object().Parent()->EulerAngles();
    // DeltaAngle makes 350 degrees -10, so that 0.3 of it is -3 and not 105.
    Object().SetRotation(Quaternion::Euler(DeltaAngle(0, boat.x) * share, boat.y, DeltaAngle(0, boat.z) * share));
}
}
