#include "ColliderTree.h"

#include "Convert.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

namespace engine
{
namespace
{
btDbvtVolume Volume(const Bounds& box) { return btDbvtVolume::FromCE(ToBullet(box.center), ToBullet(box.extents)); }
}

ColliderTree::ColliderTree() : tree(std::make_unique<btDbvt>()) {}
ColliderTree::~ColliderTree() = default;

btDbvtNode* ColliderTree::Add(Fixture& fixture, const Bounds& box) { return tree->insert(Volume(box), &fixture); }

void ColliderTree::Update(btDbvtNode* leaf, const Bounds& box, float room)
{
    btDbvtVolume volume = Volume(box);
    if (room > 0)
        tree->update(leaf, volume, room); // nothing to do while it contains the new one
    else
        tree->update(leaf, volume);
}

void ColliderTree::Remove(btDbvtNode* leaf) { tree->remove(leaf); }

float ColliderTree::Walk(const Ray& ray, float radius, float longest, void* call, float (*visit)(void*, Fixture&, float)) const
{
    if (!tree->m_root)
        return longest;
    Vector3 inverse;
    for (int i = 0; i < 3; ++i)
        inverse[i] = ray.direction[i] == 0 ? 1e30f : 1 / ray.direction[i];
    const std::size_t start = stack.size();
    const auto pushIfMet = [&](const btDbvtNode* node) {
        const btVector3& min = node->volume.Mins();
        const btVector3& max = node->volume.Maxs();
        float enter = 0;
        float leave = longest;
        for (int i = 0; i < 3; ++i)
        {
            const float a = (min[i] - radius - ray.origin[i]) * inverse[i];
            const float b = (max[i] + radius - ray.origin[i]) * inverse[i];
            enter = std::max(enter, std::min(a, b));
            leave = std::min(leave, std::max(a, b));
        }
        if (enter <= leave)
            stack.push_back(node);
    };
    pushIfMet(tree->m_root);
    while (stack.size() > start)
    {
        const btDbvtNode* node = stack.back();
        stack.pop_back();
        if (node->isleaf())
            longest = visit(call, *static_cast<Fixture*>(node->data), longest);
        else
        {
            pushIfMet(node->childs[0]);
            pushIfMet(node->childs[1]);
        }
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
}
