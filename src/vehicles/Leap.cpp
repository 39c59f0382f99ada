#include "Leap.h"

#include "engine/math/Approach.h"

using namespace engine;

namespace Trevalo
{
Vector3 Leap::PlaceAt(float part) const { return Lerp(from, to, part) + Vector3::Up() * (rise * 4 * part * (1 - part)); }

Quaternion Leap::TurnAt(float part) const { return Slerp(Quaternion::Look({to.x - from.x, 0, to.z - from.z}), looks, Clamp01((part - turns) * 4)); }
}
