/*
 * Makes an upright capsule shape from a radius, a height and the object's scale, and has Collider
 * renew it after each change.
 */
#include "CapsuleCollider.h"

#include "engine/physics/bullet/Shape.h"

namespace engine
{
namespace
{
const Registered<CapsuleCollider> registered;
}

void CapsuleCollider::Describe(Fields<CapsuleCollider>& fields)
{
    fields.Base<Collider>()
        .Add("center", &CapsuleCollider::Center, &CapsuleCollider::SetCenter)
        .Add("radius", &CapsuleCollider::Radius, &CapsuleCollider::SetRadius)
        .Add("height", &CapsuleCollider::Height, &CapsuleCollider::SetHeight);
}

void CapsuleCollider::SetCenter(const Vector3& value)
{
    center = value;
    Reshape();
}

void CapsuleCollider::SetRadius(float value)
{
    radius = value;
    Reshape();
}

void CapsuleCollider::SetHeight(float value)
{
    height = value;
    Reshape();
}

ShapePtr CapsuleCollider::MakeShape(const Vector3& scale) const
{
    // The capsule must stay round, so the larger sideways scale wins: radius 0.5 and height 2 at
    // scale (2, 3, -4) give 2 and 6.
    return CapsuleShape(radius * std::max(std::abs(scale.x), std::abs(scale.z)), height * std::abs(scale.y));
}
}
