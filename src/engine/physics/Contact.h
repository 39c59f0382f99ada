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
    Vector3 normal; ///< points out of the other collider
    Handle<Collider> own;
    Handle<Collider> other;
};

/// A contact between two colliders, as one of them sees it. Safe to store after the callback.
struct Contact
{
    static constexpr int mostPoints = 4;

    Vector3 relativeVelocity; ///< of the other body, before the solver resolved the contact
    std::array<ContactPoint, mostPoints> points;
    int pointCount = 0; ///< 0 when the contact ends
    std::optional<Vector3> Place() const { return pointCount > 0 ? std::optional(points[0].point) : std::nullopt; }
    Handle<Collider> Own() const { return pointCount > 0 ? points[0].own : Handle<Collider>(); }
    Handle<Collider> collider;  ///< the other one, like all members below
    Handle<RigidBody> body;     ///< empty for scenery
    Handle<SceneObject> object; ///< that of the body, or of the collider if there is no body
};
}
