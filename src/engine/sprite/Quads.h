#pragma once

#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine
{
class Mesh;

/// Collects flat rectangles for a mesh, in numbered submeshes.
class Quads
{
public:
    /// The texture's rectangle counts from the lower left, 0 to 1.
    void Add(const Rect& at, const Rect& texture, const Color& top, const Color& bottom, std::size_t submesh = 0);
    /// Adds only these cells of a square grid over the rectangle; see Picture::covered. The mesh's bounds still hold the whole rectangle.
    void Add(const Rect& at, const Rect& texture, const Color& color, std::span<const std::uint32_t> cells);
    void WriteTo(Mesh& mesh) const;

private:
    std::vector<Vector3> vertices;
    std::vector<Vector2> uv;
    std::vector<Color> colors;
    std::vector<std::vector<std::uint32_t>> corners;
};
}
