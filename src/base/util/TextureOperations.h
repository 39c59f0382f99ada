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

/// Meshes and UVs of banners that show a part of a shared texture.
class TextureOperations
{
public:
    using Uvs = std::vector<engine::Vector2>;

    static Uvs& MoveUvByOffset(Uvs& uvs, engine::Vector2 offset);
    static Uvs& ScaleUv(Uvs& uvs, engine::Vector2 scale);
    /// Fraction of the texture's width and height that a banner shows.
    static engine::Vector2 TilingToAtlasElementOfType(GraphicsComponent type);
    static std::shared_ptr<engine::Mesh> CreateMeshOfType(GraphicsComponent type);

    // To the log
    static void DebugMeshVerticles(const engine::Mesh& mesh);
    static void DebugMeshTriangles(const engine::Mesh& mesh);
    static void DebugMeshUv(const engine::Mesh& mesh);
};
