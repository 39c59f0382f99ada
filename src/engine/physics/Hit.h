#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Handle.h"

namespace engine
{
class Collider;
class RigidBody;
class SceneObject;

/// What a ray or a swept sphere met.
struct Hit
{
    Vector3 point;
    Vector3 normal;
    float distance = 0; ///< of a sphere: the way of its centre
    Handle<Collider> collider;
    Handle<RigidBody> body;     ///< none: scenery
    Handle<SceneObject> object; ///< the body's, or without one the collider's
};
}
