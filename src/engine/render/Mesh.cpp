/*
 * Holds vertex data and triangles, and keeps two things in step with them: a version that rises
 * with every change, and a bounding box that is worked out when it is next asked for. Colours are
 * packed into bytes on the way in and widened on the way out, so they come back rounded.
 */
#include "Mesh.h"

#include <algorithm>

namespace engine
{
namespace
{
std::uint8_t Byte(float value)
{
    // The added half rounds to the nearest: 0.5 becomes 128. Values above 1 become 255.
    return value > 0 ? std::uint8_t(std::min(value, 1.0f) * 255 + 0.5f) : 0;
} // NaN, as in a damaged file, becomes 0
}

void Mesh::SetVertices(std::span<const Vector3> value)
{
    Set(vertices, value);
    boundsOld = true;
}

std::vector<Color> Mesh::Colors() const
{
    std::vector<Color> wide;
    wide.reserve(colors.size());
    for (const auto& [r, g, b, a] : colors)
        wide.push_back({float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255});
    return wide;
}

void Mesh::SetColors(std::span<const Color> value)
{
    colors.clear();
    colors.reserve(value.size());
    for (const Color& c : value)
        colors.push_back({Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)});
    // Colours are converted rather than copied by Set, which would have raised the version.
    ++version;
}

const Mesh::Indices& Mesh::Triangles(std::size_t submesh) const
{
    static const Indices none;
    return submesh < triangles.size() ? triangles[submesh] : none;
}

void Mesh::SetTriangles(std::span<const std::uint32_t> corners, std::size_t submesh)
{
    if (submesh >= triangles.size())
        triangles.resize(submesh + 1);
    Set(triangles[submesh], corners);
}

void Mesh::Clear()
{
    Mesh empty;
    empty.name = std::move(name);
    // A new mesh starts at 0; carrying the version on keeps it growing, so clearing shows as a
    // change too.
    empty.version = version + 1;
    *this = std::move(empty);
}

void Mesh::RecalculateNormals()
{
    normals.assign(vertices.size(), {});
    for (const Indices& corners : triangles)
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
        {
            const std::uint32_t a = corners[i], b = corners[i + 1], c = corners[i + 2];
            // Not normalised: a large triangle counts for more.
            const Vector3 normal = Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
            for (const std::uint32_t corner : {a, b, c})
                normals[corner] += normal;
        }
    for (Vector3& normal : normals)
    {
        const float length = Length(normal);
        // Vertices without a triangle, or with triangles of no area, have no direction to scale
        // and point up.
        normal = length > 0 ? normal / length : Vector3::Up();
    }
    ++version;
}

const Bounds& Mesh::LocalBounds() const
{
    if (boundsOld)
    {
        // Without vertices the box has no size and lies at the origin.
        Vector3 min = vertices.empty() ? Vector3{} : vertices.front(), max = min;
        for (const Vector3& v : vertices)
        {
            min = engine::Min(min, v);
            max = engine::Max(max, v);
        }
        bounds = Bounds::FromMinMax(min, max);
        boundsOld = false;
    }
    return bounds;
}
}
