#pragma once

#include "engine/math/Vector2.h"

#include <memory>
#include <vector>

namespace engine
{
class Mesh;
}

enum class GraphicsComponent
{
    SmallBanner = 0,
};

/// The form of banners that take a part of a shared picture.
class TextureOperations
{
public:
    using Uvs = std::vector<engine::Vector2>;

    static Uvs& MoveUvByOffset(Uvs& uvs, engine::Vector2 offset);
    static Uvs& ScaleUv(Uvs& uvs, engine::Vector2 scale);
    /// Which part of the picture's width and height it takes.
    static engine::Vector2 TilingToAtlasElementOfType(GraphicsComponent type);
    static std::shared_ptr<engine::Mesh> CreateMeshOfType(GraphicsComponent type);

    // To the log
    static void DebugMeshVerticles(const engine::Mesh& mesh);
    static void DebugMeshTriangles(const engine::Mesh& mesh);
    static void DebugMeshUv(const engine::Mesh& mesh);
};
