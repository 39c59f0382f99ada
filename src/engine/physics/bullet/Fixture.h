#pragma once

#include "Shape.h"
#include "engine/object/Handle.h"
#include "engine/object/Transform.h"

#include <cstdint>

class btCollisionObject;
class btManifoldPoint;
class btPersistentManifold;
struct btDbvtNode;

namespace engine
{
class Body;
class Collider;
class ColliderTree;
class Solver;

/// The solver's side of an enabled Collider, solid or a trigger.
class Fixture final : public PoseWatcher
{
public:
    Fixture(Collider& collider, Solver& solver);
    ~Fixture();

    Collider& collider;
    const std::uint32_t number; ///< unique, never reused
    Body* body = nullptr;       ///< null for scenery
    ShapePtr shape;             ///< null if there is nothing to touch
    Pose inBody;                ///< of the shape, in the axes of the body's object
    Pose pose;                  ///< of the shape, in the world

    /// Null if the collider was destroyed or disabled, even if it has been enabled again since.
    static Fixture* Find(const Handle<Collider>& collider, std::uint32_t number);

    int Layer() const;
    bool IsTrigger() const;
    Bounds WorldBox() const;

    void OnMoved() override { Note(); }
    void MarkReshaped();
    /// Applies what game code has changed since the last call.
    void Settle();
    /// Call it after the body has moved.
    void Follow();
    /// Called when the body is destroyed.
    void LeaveBody();

private:
    void Note();
    void Attach(Body* to);
    void PlaceInTree();
    void LeaveTree();
    void PlaceSolid(bool reshapedNow);

    Solver& solver;
    ColliderTree* tree = nullptr; ///< that contains the leaf
    btDbvtNode* leaf = nullptr;
    std::unique_ptr<btCollisionObject> solid; ///< of scenery; a body has its own
    Vector3 scale;
    bool wasTrigger = false;
    bool looksAround = false; ///< stands in the solver's list of triggers
    bool reshaped = true;
    bool noted = false;
};

/// The two colliders of a contact; null if they no longer exist.
Fixture* FirstOf(const btPersistentManifold& manifold, const btManifoldPoint& point);
Fixture* SecondOf(const btPersistentManifold& manifold, const btManifoldPoint& point);

/// The axis-aligned bounding box of a shape at a pose.
Bounds BoxAt(const Shape& shape, const Pose& pose);
}
