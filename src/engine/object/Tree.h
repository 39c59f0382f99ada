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

/// Objects that aren't in the world yet: a template, or a scene or copy while it is being built. No callback runs in them and no search
/// finds them; their components' properties may be set like fields.
class Tree
{
public:
    Tree() = default;
    Tree(Tree&&) = default;
    Tree& operator=(Tree&& o) noexcept;
    ~Tree();

    SceneObject& Add(std::string name, SceneObject* parent = nullptr);
    /// A deep copy. References inside the original point to the copies, so objects that refer to each other have to be copied in one call.
    SceneObject& AddCopy(const SceneObject& original, SceneObject* parent = nullptr);
    /// Copies all roots of another tree.
    void AddCopy(const Tree& original, SceneObject* parent = nullptr);

    const std::vector<SceneObject*>& Roots() const { return roots; }

    /// Moves everything into the world. All objects are there before the first OnCreate runs. Leaves the tree empty.
    void Enter(World& world);

private:
    using Copies = std::unordered_map<const Living*, Living*>;
    SceneObject& CopyShape(const SceneObject& original, SceneObject* parent, Copies& copies);
    void CopyFields(const Copies& copies);
    void Free();

    std::vector<SceneObject*> roots;
};
}
