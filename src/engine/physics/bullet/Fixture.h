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

/// A collider that takes part: found by queries, and solid or a trigger.
class Fixture final : public PoseWatcher
{
public:
    Fixture(Collider& collider, Solver& solver);
    ~Fixture();

    Collider& collider;
    const std::uint32_t number; ///< never given twice
    Body* body = nullptr;       ///< none: scenery
    ShapePtr shape;             ///< null: nothing to touch
    Pose inBody;                ///< of the shape, in the axes of the body's object
    Pose pose;                  ///< of the shape, in the world

    /// Null when the collider is gone, or takes part under another number by now.
    static Fixture* Find(const Handle<Collider>& collider, std::uint32_t number);

    int Layer() const;
    bool IsTrigger() const;
    Bounds WorldBox() const;

    void OnMoved() override { Note(); }
    void MarkReshaped();
    /// Takes over what code has changed since.
    void Settle();
    /// The body stands elsewhere.
    void Follow();
    /// The body ends.
    void LeaveBody();

private:
    void Note();
    void Attach(Body* to);
    void PlaceInTree();
    void LeaveTree();
    void PlaceSolid(bool reshapedNow);

    Solver& solver;
    ColliderTree* tree = nullptr; ///< in which the leaf stands
    btDbvtNode* leaf = nullptr;
    std::unique_ptr<btCollisionObject> solid; ///< of scenery; a body has its own
    Vector3 scale;
    bool wasTrigger = false;
    bool looksAround = false; ///< stands in the solver's list of triggers
    bool reshaped = true;
    bool noted = false;
};

/// The colliders that a contact of the solver's is about; null when they have gone meanwhile.
Fixture* FirstOf(const btPersistentManifold& manifold, const btManifoldPoint& point);
Fixture* SecondOf(const btPersistentManifold& manifold, const btManifoldPoint& point);

/// The box along the axes around a shape that stands there.
Bounds BoxAt(const Shape& shape, const Pose& pose);
}
