/*
 * Draws a cabin mirror's view into two textures in turn and shows them on a mesh with rounded
 * corners. OnStart makes the textures, picks the camera that belongs to this mirror and hides the
 * glass, which stays hidden if there is no camera. OnUpdate shows the texture requested last and,
 * when it is this mirror's turn, has the camera draw into the other one.
 */
#include "MirrorGlass.h"

#include "CabinCamera.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/Texture.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MirrorGlass> registered;
constexpr int leastLevel = 2; ///< lowest quality level with live mirrors
}

void Describe(Names<CabinMirror>& names) { names.Add<CabinMirror::Left, CabinMirror::Right, CabinMirror::Middle>(); }

void MirrorGlass::Describe(Fields<MirrorGlass>& fields)
{
    fields.Add<&MirrorGlass::mirror, &MirrorGlass::width, &MirrorGlass::height, &MirrorGlass::pixels, &MirrorGlass::corners>();
}

void MirrorGlass::OnStart()
{
    for (std::shared_ptr<Material>& material : pictures)
    {
        // The rows follow from the shape of the glass, to keep pixels square: 320 * 0.054 / 0.236
        // gives 73.
        const auto texture = std::make_shared<Texture>(pixels, int(float(pixels) * height / width));
        texture->smooth = true;
        texture->wrap = Texture::Wrap::Clamp;
        material = std::make_shared<Material>("Vertex Color Solid");
        material->SetTexture(texture);
    }
    if (const Handle<CabinCamera> cabin = World::Current().Find<CabinCamera>())
    {
        const CabinCamera::MirrorCameras& all = cabin->mirrorCameras;
        camera = mirror == CabinMirror::Left ? all.leftMirror : mirror == CabinMirror::Right ? all.rightMirror : all.middleMirror;
    }
    glass = Get<MeshRenderer>();
    glass->SetSharedMesh(Shape());
    glass->SetEnabled(false);
    if (!camera)
        return;
    // Small pictures need no fine things.
    On(camera->BeforeDraw, [] { Quality::Current().detailBias = 0.25f; });
    // The bias belongs to the current quality settings, not to this camera, so it must go back
    // before others draw.
    On(camera->AfterDraw, [] { Quality::Current().detailBias = 1; });
}

void MirrorGlass::OnUpdate()
{
    if (!camera || Quality::Current().Index() < leastLevel)
        return glass->SetEnabled(false);
    // Shows a picture from an earlier frame, because waiting for a new one would cost more than drawing it. Waits until both exist, since a
    // texture that is shown before anything was drawn into it stays white.
    if (drawn >= 2)
    {
        glass->SetEnabled(true);
        glass->SetSharedMaterial(pictures[drawn % 2]);
    }
    const std::vector<Handle<MirrorGlass>> all = World::Current().FindAll<MirrorGlass>();
    // With three mirrors, frame 7 gives 7 % 3 = 1, the turn of the second one in the list.
    if (all[std::size_t(GameTime().Frame()) % all.size()].Get() != this)
        return;
    // Counts first, so that the target is the texture not on show: at drawn = 2 the glass has
    // pictures[0], and the next drawing goes to pictures[1].
    camera->target = pictures[++drawn % 2]->Texture();
    camera->DrawOnce();
}

std::shared_ptr<Mesh> MirrorGlass::Shape() const
{
    std::vector<Vector3> vertices;
    std::vector<Vector2> uv;
    Mesh::Indices triangles;
    constexpr std::uint32_t steps = 32;
    for (std::uint32_t i = 0; i < steps; ++i)
    {
        const float a = 6.28319f * float(i) / steps, x = std::sin(a), y = std::cos(a);
        // Distance of the outline from the middle, for a glass of size 1. With corners = 2 it is
        // 0.5 at any angle, a circle. With 6, the diagonal gets 0.63, which puts the point at
        // 0.445 on both axes, close to the corner at 0.5.
        const float r = 0.5f * std::pow(std::pow(std::abs(x), corners) + std::pow(std::abs(y), corners), -1 / corners);
        vertices.push_back({x * r * width, y * r * height, 0});
        // The minus before x flips the picture left to right.
        uv.push_back({0.5f - x * r, 0.5f + y * r});
        // A fan around vertex 0, whose first triangle needs vertices 0, 1 and 2.
        if (i > 1)
            triangles.insert(triangles.end(), {0, i - 1, i});
    }
    auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(vertices);
    mesh->SetUv(uv);
    mesh->SetColors(std::vector(steps, Color{0.93f, 0.95f, 0.97f, 1}));
    mesh->SetTriangles(triangles);
    return mesh;
}
}
