#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Ray.h"

#include <memory>
#include <vector>

struct btDbvt;
struct btDbvtNode;

namespace engine
{
class Fixture;

/// Finds colliders by position, in a bounding volume tree.
class ColliderTree
{
public:
    ColliderTree();
    ~ColliderTree();

    btDbvtNode* Add(Fixture& fixture, const Bounds& box);
    /// `room` is a margin in metres, so that small movements don't require reinserting the box.
    void Update(btDbvtNode* leaf, const Bounds& box, float room);
    void Remove(btDbvtNode* leaf);

    /// Calls `float visit(Fixture&, float longest)` for every collider that a ray or swept sphere may hit. Returns the new `longest`.
    template <class Visit>
    float AlongRay(const Ray& ray, float radius, float longest, Visit visit) const
    {
        return Walk(ray, radius, longest, &visit,
                    [](void* call, Fixture& fixture, float most) { return (*static_cast<Visit*>(call))(fixture, most); });
    }
    /// Calls `visit(Fixture&)` for every collider whose box intersects this one.
    template <class Visit>
    void Within(const Bounds& box, Visit visit) const
    {
        Walk(box, &visit, [](void* call, Fixture& fixture) { (*static_cast<Visit*>(call))(fixture); });
    }
    /// Calls `visit(Fixture& own, Fixture& other)` for every pair from the two trees whose boxes intersect.
    template <class Visit>
    void ForEachNear(const ColliderTree& others, Visit visit) const
    {
        Walk(others, &visit, [](void* call, Fixture& own, Fixture& other) { (*static_cast<Visit*>(call))(own, other); });
    }

private:
    float Walk(const Ray& ray, float radius, float longest, void* call, float (*visit)(void*, Fixture&, float)) const;
    void Walk(const Bounds& box, void* call, void (*visit)(void*, Fixture&)) const;
    void Walk(const ColliderTree& others, void* call, void (*visit)(void*, Fixture&, Fixture&)) const;

    std::unique_ptr<btDbvt> tree;
    mutable std::vector<const btDbvtNode*> stack; ///< reused by all walks; a nested walk uses the part above its start
};
}
