/*
 * Finds fixtures by their boxes with Bullet's dynamic tree, whose leaves carry the Fixture
 * pointers. Callers keep the leaf that Add returns and pass it to Update and Remove. The walks
 * descend only into boxes that the ray or box meets and hand each leaf reached to a plain
 * callback, which makes the exact test. The ray and box walks share one stack as scratch space.
 */
#include "ColliderTree.h"

#include "ToBullet.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

#include <algorithm>
#include <cstring>

namespace engine
{
namespace
{
using Float4 = float __attribute__((vector_size(16)));

btDbvtVolume Volume(const Bounds& box) { return btDbvtVolume::FromCE(ToBullet(box.center), ToBullet(box.extents)); }

Float4 Four(const btVector3& vector)
{
    Float4 four;
    // btVector3 holds four floats; the fourth is carried along but not used by the tests.
    std::memcpy(&four, &vector, sizeof four);
    return four;
}

/// Tests a ray against many boxes. Precomputes what depends only on the ray, and handles the three axes at once.
class RayAcrossBoxes
{
public:
    RayAcrossBoxes(const Ray& ray, float radius)
    {
        for (int i = 0; i < 3; ++i)
        {
            // A huge number instead of infinity: a box side level with the origin would otherwise
            // give 0 times infinity, which is not a number.
            inverse[i] = ray.direction[i] == 0 ? 1e30f : 1 / ray.direction[i];
            // Shifting the origin has the effect of growing each box by the radius, without
            // touching the boxes.
            below[i] = ray.origin[i] + radius;
            above[i] = ray.origin[i] - radius;
        }
    }
    bool Meets(const btDbvtVolume& box, float longest) const
    {
        const Float4 a = (Four(box.Mins()) - below) * inverse, b = (Four(box.Maxs()) - above) * inverse;
        const Float4 near = a < b ? a : b, far = a > b ? a : b;
        // The ray meets the box if it enters the last axis before it leaves the first. From 0
        // along x with radius 0.5, a box from 2 to 3 is entered at 1.5 and left at 3.5, so a
        // `longest` of 1 misses it.
        return std::max({0.0f, near[0], near[1], near[2]}) <= std::min({longest, far[0], far[1], far[2]});
    }

private:
    Float4 inverse{}, below{}, above{};
};
}

ColliderTree::ColliderTree() : tree(std::make_unique<btDbvt>()) {}
ColliderTree::~ColliderTree() = default;

btDbvtNode* ColliderTree::Add(Fixture& fixture, const Bounds& box) { return tree->insert(Volume(box), &fixture); }

void ColliderTree::Update(btDbvtNode* leaf, const Bounds& box, float room)
{
    btDbvtVolume volume = Volume(box);
    if (room > 0)
        tree->update(leaf, volume, room); // does nothing while the leaf's box contains the new one
    else
        tree->update(leaf, volume);
}

void ColliderTree::Remove(btDbvtNode* leaf) { tree->remove(leaf); }

float ColliderTree::Walk(const Ray& ray, float radius, float longest, void* call, float (*visit)(void*, Fixture&, float)) const
{
    if (!tree->m_root)
        return longest;
    const RayAcrossBoxes across(ray, radius);
    // A callback may start another walk on the same stack. Each walk stops at the height where it
    // began and leaves the outer walk's nodes alone.
    const std::size_t start = stack.size();
    stack.push_back(tree->m_root);
    while (stack.size() > start)
    {
        const btDbvtNode* node = stack.back();
        stack.pop_back();
        if (node->isleaf())
        {
            // The visitor returns the new limit, so a near hit rules out farther boxes that are
            // still on the stack.
            if (across.Meets(node->volume, longest)) // `longest` may have become shorter
                longest = visit(call, *static_cast<Fixture*>(node->data), longest);
            continue;
        }
        for (const btDbvtNode* child : node->childs)
            if (across.Meets(child->volume, longest))
                stack.push_back(child);
    }
    return longest;
}

void ColliderTree::Walk(const Bounds& box, void* call, void (*visit)(void*, Fixture&)) const
{
    if (!tree->m_root)
        return;
    const btDbvtVolume volume = Volume(box);
    const std::size_t start = stack.size();
    stack.push_back(tree->m_root);
    while (stack.size() > start)
    {
        const btDbvtNode* node = stack.back();
        stack.pop_back();
        if (!Intersect(node->volume, volume))
            continue;
        if (node->isleaf())
            visit(call, *static_cast<Fixture*>(node->data));
        else
            stack.insert(stack.end(), {node->childs[0], node->childs[1]});
    }
}

void ColliderTree::Walk(const ColliderTree& others, void* call, void (*visit)(void*, Fixture&, Fixture&)) const
{
    struct Pairs : btDbvt::ICollide
    {
        void* call;
        void (*visit)(void*, Fixture&, Fixture&);
        void Process(const btDbvtNode* own, const btDbvtNode* other) override
        {
            visit(call, *static_cast<Fixture*>(own->data), *static_cast<Fixture*>(other->data));
        }
    } pairs;
    pairs.call = call;
    pairs.visit = visit;
    // Visits pairs of leaves whose boxes overlap, and none if either tree is empty. Bullet keeps
    // the stack for this in the tree, so a visitor must not start another such walk on it.
    tree->collideTTpersistentStack(tree->m_root, others.tree->m_root, pairs);
}
}
