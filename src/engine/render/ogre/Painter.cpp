#include "Painter.h"

#include "Convert.h"
#include "Device.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"

#include <OgreHardwarePixelBuffer.h>
#include <OgreRenderTexture.h>
#include <OgreRenderWindow.h>

#include <algorithm>

namespace engine
{
namespace
{
constexpr float fewestPixels = 1.5f; ///< half the size of the smallest thing that is drawn

/// The picture of a place in the world, not the HUD, straight to the window.
bool ShowsSpace(const Visibility::Picture& picture) { return !picture.camera->orthographic && !picture.camera->target; }
}

Painter::Painter(const Device& device)
    : device(device), stage(Stage::Make()), window(*stage, device.Picture()), programs(device.IsEmbedded()),
      materials(programs, textures, frame), shadows(*stage, materials, meshes, frame), square(std::make_shared<Mesh>()),
      afternoon(std::make_shared<Material>("Sky"))
{
    square->SetVertices(std::array<Vector3, 4>{{{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}});
    square->SetUv(std::array<Vector2, 4>{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}});
    square->SetTriangles(std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
}

void Painter::Draw(const Visibility& visibility)
{
    const std::vector<Visibility::Picture>& pictures = visibility.Pictures();
    const Quality::Level& level = Quality::Current().Selected();
    sun = World::Current().Find<engine::Light>();
    if (sun && !sun->IsEnabled())
        sun = {};
    light = level.lightPerPixel ? MaterialMirror::Light::PerPixel : MaterialMirror::Light::PerVertex;
    DrawShadows(visibility);

    for (const Visibility::Picture& picture : pictures) // others may show them
        if (picture.camera && picture.camera->target)
        {
            Canvas& canvas = TextureCanvas(picture.camera->target);
            canvas.Begin();
            DrawCamera(picture, canvas);
            canvas.End();
        }

    // Space comes in fewer or in smoother pixels where the quality says so, the HUD never does.
    auto next = pictures.begin();
    const bool apart = (level.resolution < 1 || level.smoothEdges) && next != pictures.end() && ShowsSpace(*next);
    if (apart)
    {
        Canvas& canvas = SpaceCanvas(level);
        canvas.Begin();
        for (; next != pictures.end() && ShowsSpace(*next); ++next)
            DrawCamera(*next, canvas);
        canvas.End();
    }
    window.Begin();
    if (apart)
        ShowSpace();
    for (; next != pictures.end(); ++next)
        if (next->camera && !next->camera->target)
            DrawCamera(*next, window);

    if (GameTime().Frame() % 256 == 0)
    {
        std::erase_if(canvases, [](const auto& item) { return item.first.expired(); });
        meshes.Purge();
        materials.Purge();
        textures.Purge();
    }
}

void Painter::DrawShadows(const Visibility& visibility)
{
    const Quality::Level& level = Quality::Current().Selected();
    const auto main = std::ranges::find_if(visibility.Pictures(), ShowsSpace);
    if (level.shadowSplits == 0 || !sun || !sun->castsShadows || main == visibility.Pictures().end())
        return;
    if (device.IsEmbedded())
        return; // there OGRE's depth textures stay empty
    shadows.Draw(*main->camera, *sun, level, visibility.Renderers());
    light = MaterialMirror::Light::Shadows;
}

void Painter::DrawCamera(const Visibility::Picture& picture, Canvas& canvas)
{
    Camera& camera = *picture.camera;
    camera.BeforeDraw.Raise();
    frame.Set(camera, Environment::Current(), sun.Get(), GameTime().Now());
    pieces.clear();
    const Matrix4 toCamera = camera.WorldToCamera();
    // How many pixels a metre takes, one metre ahead.
    const float pixelsAhead = camera.orthographic ? INFINITY : camera.Projection().columns[1].y * camera.PixelRect().height / 2;
    for (const Renderer* renderer : picture.renderers)
        Add(*renderer, toCamera, pixelsAhead * Quality::Current().Detail());
    if (camera.clear == Camera::Clear::Sky && !camera.orthographic)
    {
        const std::shared_ptr<Material>& own = Environment::Current().sky;
        AddPiece(square, 0, own ? own : afternoon);
    }
    std::vector<Piece*> shown;
    for (Piece& piece : pieces)
        shown.push_back(&piece);
    stage->Draw(canvas.Target(), canvas.Next(camera), toCamera, camera.Projection(), std::move(shown), camera.invertCulling);
    if (picture.camera)
        camera.AfterDraw.Raise();
}

void Painter::Add(const Renderer& renderer, const Matrix4& toCamera, float pixelsAhead)
{
    const std::shared_ptr<Mesh> mesh = renderer.DrawnMesh();
    const std::vector<std::shared_ptr<Material>>& own = renderer.SharedMaterials();
    if (!mesh || own.empty())
        return;
    const Matrix4 pose = renderer.DrawnPose();
    const Bounds bounds = pose.Box(mesh->LocalBounds());
    const float depth = toCamera.Point(bounds.center).z;
    if (Length(bounds.extents) * pixelsAhead < fewestPixels * depth)
        return; // too far away to be made out
    const Ogre::Matrix4 ogrePose = ToOgre(pose);
    for (std::size_t i = 0; i < mesh->SubmeshCount(); ++i)
    {
        const std::shared_ptr<Material>& material = own[std::min(i, own.size() - 1)];
        if (!material || mesh->Triangles(i).empty())
            continue;
        Piece& piece = AddPiece(mesh, i, material);
        piece.pose = ogrePose;
        piece.depth = depth;
        if (!renderer.perDraw.All().empty())
            piece.values = MaterialMirror::Override(piece.values, renderer.perDraw);
    }
}

Piece& Painter::AddPiece(const std::shared_ptr<Mesh>& mesh, std::size_t submesh, const std::shared_ptr<Material>& material)
{
    const MaterialMirror::Surface& surface = materials.Get(material, light);
    Piece& piece = pieces.emplace_back();
    meshes.Get(mesh).Fill(piece.operation, submesh);
    piece.material = surface.material;
    piece.pose = Ogre::Matrix4::IDENTITY;
    piece.renderQueue = surface.renderQueue;
    piece.values = surface.values;
    return piece;
}

Canvas& Painter::TextureCanvas(const std::shared_ptr<Texture>& texture)
{
    Ogre::RenderTarget& target = *textures.GetTarget(texture)->getBuffer()->getRenderTarget();
    return canvases.try_emplace(texture, *stage, target).first->second;
}

Canvas& Painter::SpaceCanvas(const Quality::Level& level)
{
    const Screen& screen = Screen::Current();
    const int width = std::max(int(float(screen.width) * level.resolution), 1);
    const int height = std::max(int(float(screen.height) * level.resolution), 1);
    if (!spacePicture || spacePicture->Width() != width || spacePicture->Height() != height || spaceSmooth != level.smoothEdges)
    {
        spacePicture = std::make_shared<Texture>(width, height);
        spacePicture->wrap = Texture::Wrap::Clamp;
        spaceSmooth = level.smoothEdges;
        // More samples look best, but without a graphics card they cost more than all the rest.
        textures.GetTarget(spacePicture, spaceSmooth && !device.IsSoftware() ? 4 : 1);
        spaceMaterial = std::make_shared<Material>("Copy");
        spaceMaterial->SetTexture(spacePicture);
        spaceMaterial->SetFloat("_Smooth", spaceSmooth && device.IsSoftware() ? 1 : 0);
    }
    return TextureCanvas(spacePicture);
}

void Painter::ShowSpace()
{
    pieces.clear();
    AddPiece(square, 0, spaceMaterial);
    stage->Draw(window.Target(), window.Next(), {}, {}, {&pieces.front()});
}
}
