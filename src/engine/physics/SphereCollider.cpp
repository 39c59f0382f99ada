/*
 * Registers the sphere collider and its two fields, whose setters store the value and then call
 * Reshape().
 */
#include "SphereCollider.h"

#include "engine/physics/bullet/Shape.h"

namespace engine
{
namespace
{
const Registered<SphereCollider> registered;
}

void SphereCollider::Describe(Fields<SphereCollider>& fields)
{
    fields.Base<Collider>()
        .Add("center", &SphereCollider::Center, &SphereCollider::SetCenter)
        .Add("radius", &SphereCollider::Radius, &SphereCollider::SetRadius);
}

void SphereCollider::SetCenter(const Vector3& value)
{
    center = value;
    Reshape();
}

void SphereCollider::SetRadius(float value)
{
    radius = value;
    Reshape();
}

ShapePtr SphereCollider::MakeShape(const Vector3& scale) const
{
    // A capsule of length 0 serves as the sphere. Radius 0.5 under scale (1, -3, 2) gives 1.5,
    // since mirrored axes count by size.
    return CapsuleShape(radius * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)}), 0);
}
}
