#include "TargetDirection.h"

#include "engine/render/Camera.h"

#include <cmath>
#include <numbers>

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
    const float degrees = std::atan2(way.x, way.z) * 180 / std::numbers::pi_v<float>;
    arrow->SetLocalRotation(Quaternion::Euler(0, 0, degrees));
}
}
