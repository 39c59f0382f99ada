/*
 * Shifts and scales texture coordinates, builds the flat mesh of a small banner and writes mesh
 * data to the log. The two UV methods change the caller's vector and return it, so calls can be
 * nested. The log methods share LogAll, which writes a title and then one line for each value.
 */
#include "TextureOperations.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/render/Mesh.h"

#include <array>

using namespace engine;

namespace
{
void LogAll(const std::string& title, const auto& values, const auto& toText)
{
    Log().Info(title);
    for (const auto& value : values)
        Log().Info(toText(value));
}

const auto vectorText = [](const auto& vector) { return ToText(vector, 2); };
}

TextureOperations::Uvs& TextureOperations::MoveUvByOffset(Uvs& uvs, Vector2 offset)
{
    for (Vector2& uv : uvs)
        uv = uv + offset;
    return uvs;
}

TextureOperations::Uvs& TextureOperations::ScaleUv(Uvs& uvs, Vector2 scale)
{
    for (Vector2& uv : uvs)
        uv = {uv.x * scale.x, uv.y * scale.y};
    return uvs;
}

Vector2 TextureOperations::TilingToAtlasElementOfType(GraphicsComponent type)
{
    if (type != GraphicsComponent::SmallBanner)
        return {};
    const Vector2 tiling{1, 0.325f};
    Log().Info("TILING VECTOR: " + ToText(tiling, 2));
    return tiling;
}

std::shared_ptr<Mesh> TextureOperations::CreateMeshOfType(GraphicsComponent type)
{
    const auto mesh = std::make_shared<Mesh>();
    // Other types get a mesh without vertices, not a null pointer.
    if (type != GraphicsComponent::SmallBanner)
        return mesh;
    // Top left, top right, bottom right, bottom left. The quad is 1 wide and 1 - 0.375 = 0.625
    // high; x and y double as UVs, so v runs from 0.375 to 1.
    const std::array<Vector3, 4> corners{{{0, 1, 0}, {1, 1, 0}, {1, 0.375f, 0}, {0, 0.375f, 0}}};
    Uvs uvs;
    for (const Vector3& corner : corners)
        uvs.emplace_back(corner.x, corner.y);
    mesh->SetVertices(corners);
    mesh->SetUv(uvs);
    mesh->SetUv2(uvs);
    // Two triangles that share the diagonal from corner 0 to corner 2. Both go round in the same
    // direction, so they face the same way.
    mesh->SetTriangles(std::array<std::uint32_t, 6>{0, 1, 2, 2, 3, 0});
    return mesh;
}

void TextureOperations::DebugMeshVerticles(const Mesh& mesh)
{
    LogAll("Mesh: " + mesh.name + " verticles:", mesh.Vertices(), vectorText);
    Log().Info(" --- --- --- ");
}

void TextureOperations::DebugMeshTriangles(const Mesh& mesh)
{
    LogAll("Mesh: " + mesh.name + " triangles:", mesh.Triangles(), [](std::uint32_t corner) { return std::to_string(corner); });
    Log().Info(" --- --- --- ");
}

void TextureOperations::DebugMeshUv(const Mesh& mesh)
{
    Log().Info("UVUVUVUVUVUUVUV");
    LogAll("uv:", mesh.Uv(), vectorText);
    LogAll("uv1:", mesh.Uv2(), vectorText);
    LogAll("uv2:", mesh.Uv2(), vectorText);
}
