#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Vector2.h"

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine
{
/// Up to four bones that move a vertex. The weights add up to 1.
struct BoneWeights
{
    std::array<std::uint16_t, 4> bones{};
    std::array<float, 4> weights{};
};

/// Triangles in main memory. Several objects may share a mesh: a change shows on all of them, Copy() makes a separate one. Front faces run
/// clockwise.
class Mesh
{
public:
    using Indices = std::vector<std::uint32_t>;
    using ColorBytes = std::array<std::uint8_t, 4>;

    std::string name;

    const std::vector<Vector3>& Vertices() const { return vertices; }
    const std::vector<Vector3>& Normals() const { return normals; }
    std::vector<Color> Colors() const;
    /// As they are kept and drawn: red, green, blue, opacity.
    const std::vector<ColorBytes>& PackedColors() const { return colors; }
    const std::vector<Vector2>& Uv() const { return uv; }
    const std::vector<Vector2>& Uv2() const { return uv2; }
    const std::vector<BoneWeights>& Weights() const { return weights; }
    /// From the mesh's space to that of each bone, in the pose in which the mesh was made.
    const std::vector<Matrix4>& BindPoses() const { return bindPoses; }

    /// Each of the other lists has to be empty or as long as the vertices.
    void SetVertices(std::span<const Vector3> value);
    void SetNormals(std::span<const Vector3> value) { Set(normals, value); }
    void SetColors(std::span<const Color> value);
    void SetUv(std::span<const Vector2> value) { Set(uv, value); }
    void SetUv2(std::span<const Vector2> value) { Set(uv2, value); }
    void SetWeights(std::span<const BoneWeights> value) { Set(weights, value); }
    void SetBindPoses(std::span<const Matrix4> value) { Set(bindPoses, value); }

    /// One list of corners for each material.
    std::size_t SubmeshCount() const { return triangles.size(); }
    const Indices& Triangles(std::size_t submesh = 0) const;
    /// Adds the submesh when there is none of that number.
    void SetTriangles(std::span<const std::uint32_t> corners, std::size_t submesh = 0);

    /// The first vertex of each mesh that was merged into this one; empty if none was. Small parts aren't drawn from afar.
    const std::vector<std::uint32_t>& Parts() const { return parts; }
    void SetParts(std::span<const std::uint32_t> firstVertices) { Set(parts, firstVertices); }

    void Clear();
    /// Smooth across triangles that share a vertex.
    void RecalculateNormals();
    std::shared_ptr<Mesh> Copy() const { return std::make_shared<Mesh>(*this); }

    /// Always up to date with the vertices.
    const Bounds& LocalBounds() const;

    /// Grows with every change.
    std::uint32_t Version() const { return version; }

private:
    template <class T>
    void Set(std::vector<T>& list, std::span<const T> value)
    {
        list.assign(value.begin(), value.end());
        ++version;
    }

    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<ColorBytes> colors;
    std::vector<Vector2> uv;
    std::vector<Vector2> uv2;
    std::vector<BoneWeights> weights;
    std::vector<Matrix4> bindPoses;
    std::vector<Indices> triangles;
    std::vector<std::uint32_t> parts;
    std::uint32_t version = 0;
    mutable Bounds bounds;
    mutable bool boundsOld = false;
};
}
