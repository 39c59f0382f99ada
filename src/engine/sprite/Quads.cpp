/*
 * Gathers vertices, texture coordinates and colours in parallel lists, with one list of triangle
 * corners per submesh. Both ways of adding append to the same lists, so corners are offset by the
 * number of vertices that were there before. WriteTo then replaces all that the mesh held.
 */
#include "Quads.h"

#include "engine/render/Mesh.h"

#include <algorithm>

namespace engine
{
void Quads::Add(const Rect& at, const Rect& texture, const Color& top, const Color& bottom, std::size_t submesh)
{
    const std::uint32_t first = std::uint32_t(vertices.size());
    // Clockwise from the lower left; the texture coordinates and colours below must keep this
    // order.
    vertices.insert(vertices.end(), {{at.x, at.y, 0}, {at.x, at.Top(), 0}, {at.Right(), at.Top(), 0}, {at.Right(), at.y, 0}});
    uv.insert(uv.end(),
              {{texture.x, texture.y}, {texture.x, texture.Top()}, {texture.Right(), texture.Top()}, {texture.Right(), texture.y}});
    colors.insert(colors.end(), {bottom, top, top, bottom});
    // Submeshes may be used in any order; skipped ones stay empty, so that the numbers still match
    // the list of materials.
    if (submesh >= corners.size())
        corners.resize(submesh + 1);
    corners[submesh].insert(corners[submesh].end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

// Row 0 is the top one, and bit 0 of its number is the left cell. There are as many columns as
// rows, so `cells` must hold 1 to 32 numbers.
void Quads::Add(const Rect& at, const Rect& texture, const Color& color, std::span<const std::uint32_t> cells)
{
    const std::uint32_t first = std::uint32_t(vertices.size()), count = std::uint32_t(cells.size()), width = count + 1;
    corners.resize(std::max<std::size_t>(corners.size(), 1));
    for (std::uint32_t row = 0; row <= count; ++row)
        for (std::uint32_t column = 0; column <= count; ++column)
        {
            const Vector2 part{float(column) / float(count), 1 - float(row) / float(count)};
            // Vertices are written for uncovered cells too, which keeps the index formula simple
            // and the bounds whole.
            vertices.push_back({at.x + at.width * part.x, at.y + at.height * part.y, 0});
            uv.push_back({texture.x + texture.width * part.x, texture.y + texture.height * part.y});
            colors.push_back(color);
            if (row == count || column == count || !(cells[row] >> column & 1))
                continue;
            // In a grid of 2 that starts at vertex 0, the upper right cell has above = 1 and below
            // = 4, so its corners are 1, 2, 4 and 5.
            const std::uint32_t above = first + row * width + column, below = above + width;
            corners[0].insert(corners[0].end(), {below, above, above + 1, below, above + 1, below + 1});
        }
}

void Quads::WriteTo(Mesh& mesh) const
{
    mesh.Clear();
    mesh.SetVertices(vertices);
    mesh.SetUv(uv);
    mesh.SetColors(colors);
    for (std::size_t i = 0; i < corners.size(); ++i)
        mesh.SetTriangles(corners[i], i);
}
}
