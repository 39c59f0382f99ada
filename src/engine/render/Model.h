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

/// A model file (.glb): named parts that stand on each other. Its front is +z and its right +x, like everything's here.
struct Model
{
    struct Part
    {
        std::string name;
        int parent = -1; ///< an earlier part
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        std::shared_ptr<engine::Mesh> mesh; ///< or none
        std::vector<std::shared_ptr<Material>> materials;
        std::vector<int> bones; ///< parts that a skinned mesh follows
    };
    std::vector<Part> parts;

    /// Of a .glb file. None, with a line in the log, when it is broken. Files of the program come through Resources().
    static std::shared_ptr<Model> Read(std::span<const std::byte> file);

    /// Makes an object of this name with the parts below it. Parts called "collider_…" are bodies for
    /// the physics and not drawn, parts called "ground_…" are both, made of the surface of that name.
    SceneObject& AddTo(Tree& tree, std::string name, SceneObject* parent = nullptr) const;
};
}
