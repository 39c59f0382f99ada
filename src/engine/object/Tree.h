#pragma once

#include "Handle.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace engine
{
class Component;
class SceneObject;
struct Type;
class World;

/// Objects that don't live yet: a template, or a scene or copy while it is being built. No callback runs in it and no
/// search finds it; its components' properties may be set like fields.
class Tree
{
public:
    Tree() = default;
    Tree(Tree&&) = default;
    Tree& operator=(Tree&& o) noexcept;
    ~Tree();

    SceneObject& Add(std::string name, SceneObject* parent = nullptr);
    /// A whole copy. References inside the original point to the copies; call it once for things that know each other.
    SceneObject& AddCopy(const SceneObject& original, SceneObject* parent = nullptr);
    /// Copies all roots of another tree.
    void AddCopy(const Tree& original, SceneObject* parent = nullptr);

    const std::vector<SceneObject*>& Roots() const { return roots; }

    /// Everything in it comes to life: all are there before the first create callback runs. Leaves the tree empty.
    void Enter(World& world);

private:
    using Copies = std::unordered_map<const Living*, Living*>;
    SceneObject& CopyShape(const SceneObject& original, SceneObject* parent, Copies& copies);
    void CopyFields(const Copies& copies);
    void Free();

    std::vector<SceneObject*> roots;
};
}
