#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Handle.h"

namespace engine
{
class Collider;
class RigidBody;
class SceneObject;

/// What a raycast or sphere cast has hit.
struct Hit
{
    Vector3 point;
    Vector3 normal;
    float distance = 0; ///< for a sphere cast: how far its centre has moved
    Handle<Collider> collider;
    Handle<RigidBody> body;     ///< empty for scenery
    Handle<SceneObject> object; ///< that of the body, or of the collider if there is no body
};
}
