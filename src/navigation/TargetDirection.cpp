/*
 * Brings the target into the camera's local space on each update and turns the arrow about its z
 * axis by the resulting heading; all three handles must be set.
 */
#include "TargetDirection.h"

#include "engine/math/Degrees.h"
#include "engine/render/Camera.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TargetDirection> registered;
}

void TargetDirection::Describe(Fields<TargetDirection>& fields)
{
    fields.Add<&TargetDirection::arrow, &TargetDirection::target, &TargetDirection::cam>();
}

void TargetDirection::OnUpdate()
{
    const Vector3 way = cam->Object().PointToLocal(target->Position());
    arrow->SetLocalRotation(Quaternion::Euler(0, 0, Heading(way)));
}
}
