#pragma once

#include "engine/math/Quaternion.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine
{
class Material;
class Mesh;
class SceneObject;
class Tree;

/// A model file (.glb): a hierarchy of named parts. Its front is +z and its right +x, as everywhere in the engine.
struct Model
{
    struct Part
    {
        std::string name;
        int parent = -1; ///< index of an earlier part; −1: none
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        std::shared_ptr<engine::Mesh> mesh; ///< or none
        std::vector<std::shared_ptr<Material>> materials;
        std::vector<int> bones; ///< parts that a skinned mesh follows
    };
    std::vector<Part> parts;

    /// Reads a .glb file. Null, with a line in the log, if it is broken. The program's own files come through Resources().
    static std::shared_ptr<Model> Read(std::span<const std::byte> file);

    /// Makes an object of this name with the parts below it. Parts called "collider_…" become invisible colliders; parts called "ground_…"
    /// are drawn and collide, with the surface material of that name.
    SceneObject& AddTo(Tree& tree, std::string name, SceneObject* parent = nullptr) const;
};
}
