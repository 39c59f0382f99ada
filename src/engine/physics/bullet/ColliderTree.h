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

/// Finds colliders by where they are.
class ColliderTree
{
public:
    ColliderTree();
    ~ColliderTree();

    btDbvtNode* Add(Fixture& fixture, const Bounds& box);
    /// With room to move, a box is not sorted in anew for every small step.
    void Update(btDbvtNode* leaf, const Bounds& box, float room);
    void Remove(btDbvtNode* leaf);

    /// Calls `float visit(Fixture&, float longest)` for what a ray, or a sphere on it, may meet. It gives back how far to
    /// look from then on.
    template <class Visit>
    float AlongRay(const Ray& ray, float radius, float longest, Visit visit) const
    {
        return Walk(ray, radius, longest, &visit,
                    [](void* call, Fixture& fixture, float most) { return (*static_cast<Visit*>(call))(fixture, most); });
    }
    /// Calls `visit(Fixture&)`.
    template <class Visit>
    void Within(const Bounds& box, Visit visit) const
    {
        Walk(box, &visit, [](void* call, Fixture& fixture) { (*static_cast<Visit*>(call))(fixture); });
    }
    /// Calls `visit(Fixture&, Fixture&)` for one of these and one of the others, where their boxes meet.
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
    mutable std::vector<const btDbvtNode*> stack; ///< kept: walks may stand inside each other, each above its start
};
}
