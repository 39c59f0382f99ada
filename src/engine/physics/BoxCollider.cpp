/*
 * Makes a box shape from a size and the object's scale; each setter stores its value, then has
 * Collider renew the shape.
 */
#include "BoxCollider.h"

#include "engine/physics/bullet/Shape.h"

namespace engine
{
namespace
{
const Registered<BoxCollider> registered;
}

void BoxCollider::Describe(Fields<BoxCollider>& fields)
{
    fields.Base<Collider>()
        .Add("center", &BoxCollider::Center, &BoxCollider::SetCenter)
        .Add("size", &BoxCollider::Size, &BoxCollider::SetSize);
}

void BoxCollider::SetCenter(const Vector3& value)
{
    center = value;
    Reshape();
}

void BoxCollider::SetSize(const Vector3& value)
{
    size = value;
    Reshape();
}

ShapePtr BoxCollider::MakeShape(const Vector3& scale) const
{
    const Vector3 scaled = Scale(size, scale);
    // Drops the signs a mirrored scale brings: (1, -6, 1) becomes (1, 6, 1).
    return BoxShape(Max(scaled, -scaled));
}
}
