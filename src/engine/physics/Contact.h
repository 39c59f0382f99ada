#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Handle.h"

#include <array>
#include <optional>

namespace engine
{
class Collider;
class RigidBody;
class SceneObject;

struct ContactPoint
{
    Vector3 point;
    Vector3 normal; ///< out of the other's surface
    Handle<Collider> own;
    Handle<Collider> other;
};

/// Two colliders touch, as one side sees it. May be kept, and passed on to other objects.
struct Contact
{
    static constexpr int mostPoints = 4;

    Vector3 relativeVelocity; ///< of the other, before they met
    std::array<ContactPoint, mostPoints> points;
    int pointCount = 0; ///< may be 0, and is when the contact ends
    std::optional<Vector3> Place() const { return pointCount > 0 ? std::optional(points[0].point) : std::nullopt; }
    Handle<Collider> Own() const { return pointCount > 0 ? points[0].own : Handle<Collider>(); }
    Handle<Collider> collider;  ///< the other's, like all below
    Handle<RigidBody> body;     ///< none: scenery
    Handle<SceneObject> object; ///< the body's, or without one the collider's
};
}
