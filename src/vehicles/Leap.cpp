/*
 * Computes a leaping person's place and rotation from the fraction of the leap alone, so no state
 * is kept between calls.
 */
#include "Leap.h"

#include "engine/math/Approach.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
Vector3 Leap::PlaceAt(float part) const
{
    const float high = std::max(rise, Distance(from, to) * risePerMetre);
    // The parabola is 0 at both ends and 1 halfway, where a leap of 10 m is 3 m above the line.
    return Lerp(from, to, part) + Vector3::Up() * (high * 4 * part * (1 - part));
}

Quaternion Leap::TurnAt(float part) const
{
    return Slerp(Quaternion::Look({to.x - from.x, 0, to.z - from.z}), looks, Clamp01((part - turns) * 4));
}
}
