#include "Quads.h"

#include "engine/render/Mesh.h"

namespace engine
{
void Quads::Add(const Rect& at, const Rect& texture, const Color& top, const Color& bottom, std::size_t submesh)
{
    const std::uint32_t first = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), {{at.x, at.y, 0}, {at.x, at.Top(), 0}, {at.Right(), at.Top(), 0}, {at.Right(), at.y, 0}});
    uv.insert(uv.end(), {{texture.x, texture.y}, {texture.x, texture.Top()}, {texture.Right(), texture.Top()}, {texture.Right(), texture.y}});
    colors.insert(colors.end(), {bottom, top, top, bottom});
    if (submesh >= corners.size())
        corners.resize(submesh + 1);
    corners[submesh].insert(corners[submesh].end(), {first, first + 1, first + 2, first, first + 2, first + 3});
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
