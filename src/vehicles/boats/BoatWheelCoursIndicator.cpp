/*
 * Eases its object's world rotation towards that of wheelTrans, starting from no rotation whenever
 * it is enabled.
 */
#include "BoatWheelCoursIndicator.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BoatWheelCoursIndicator> registered;
}

void BoatWheelCoursIndicator::Describe(Fields<BoatWheelCoursIndicator>& fields)
{
    fields.Add<&BoatWheelCoursIndicator::wheelTrans, &BoatWheelCoursIndicator::lerpSpeed>();
}

void BoatWheelCoursIndicator::OnEnable() { Object().SetRotation({}); }

void BoatWheelCoursIndicator::OnUpdate()
{
    // Closes a share of the remaining angle: 4 % in 0.02 s at speed 2.
    if (wheelTrans)
        Object().SetRotation(Slerp(Rotation(), wheelTrans->Rotation(), GameTime().Delta() * lerpSpeed));
}
}
