/*
 * Draws a glow as a quad whose four corners all lie at the object's origin, with its size handed
 * over in the second UV set. DrawnMesh builds the mesh when it is first asked for, and again only
 * after the colour, brightness or size has changed.
 */
#include "LensFlare.h"

#include "Mesh.h"
#include "SoftDot.h"

#include <array>

namespace engine
{
namespace
{
const Registered<LensFlare> registered;
}

void LensFlare::Describe(Fields<LensFlare>& fields)
{
    fields.Base<Renderer>().Add<&LensFlare::brightness, &LensFlare::size, &LensFlare::color>();
}

void LensFlare::OnStart()
{
    if (!SharedMaterial())
        SetSharedMaterial(SoftDotMaterial("Particles/Add"));
}

std::shared_ptr<Mesh> LensFlare::DrawnMesh() const
{
    if (brightness <= 0)
        return nullptr;
    // Brightness goes into the opacity, so dimming the lamp also counts as a change of colour.
    const engine::Color now = color.WithAlpha(color.a * brightness);
    if (mesh && now == drawnColor && size == drawnSize)
        return mesh;
    drawnColor = now;
    drawnSize = size;
    if (!mesh)
        mesh = std::make_shared<engine::Mesh>();
    // The last two vertices only extend the bounds.
    const Vector3 reach = Vector3::One() * size / 2;
    mesh->SetVertices(std::array<Vector3, 6>{{{}, {}, {}, {}, -reach, reach}});
    mesh->SetColors(std::vector<engine::Color>(4, now));
    mesh->SetUv(std::array<Vector2, 4>{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}});
    mesh->SetUv2(std::vector<Vector2>(4, {size, 0}));
    mesh->SetTriangles(std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
    return mesh;
}
}
