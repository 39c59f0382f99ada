/*
 * Turns the pictures that Visibility has gathered into draw calls, once per frame. Draw settles
 * the sun, the shadows and the kind of light, then draws the offscreen targets and at last the
 * window. For a camera, Look comes first: it fills the shared list `pieces` and sums up in `looks`
 * what decides the picture, so that DrawSpace and DrawTarget can skip drawing when the fingerprint
 * is unchanged. Look and Show both empty `pieces`, so a picture has to be drawn before the next
 * one is looked at or a plate is shown.
 */
#include "Painter.h"

#include "Device.h"
#include "ToOgre.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/DetailSwitch.h"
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
#include <ranges>
#include <set>

namespace engine
{
namespace
{
constexpr float fewestPixels = 1.5f; ///< half the size of the smallest things that are drawn

/// Whether a picture shows the 3D world, not the HUD, directly in the window.
bool ShowsSpace(const Visibility::Picture& picture) { return !picture.camera->orthographic && !picture.camera->target; }

/// Whether a tree that fades or a hedge that bends may be in this box.
bool HasWhatGivesWay(const Bounds& box)
{
    // The test is made from above: it ignores height, and the plant's z stands in the vector's y.
    // A w of zero or less means that there is no such plant.
    constexpr float wide = 4; // metres; radius of the widest crown
    const auto isIn = [&](const Vector4& plant) {
        return plant.w > 0 && std::abs(box.center.x - plant.x) < box.extents.x + wide &&
               std::abs(box.center.z - plant.y) < box.extents.z + wide;
    };
    const Environment& environment = Environment::Current();
    return isIn(environment.hidingTree) || isIn(environment.treesAtEye) || isIn(environment.bentHedge);
}

/// A grid of squares that covers the whole picture.
std::shared_ptr<Mesh> Net(int columns, int rows)
{
    std::vector<Vector3> vertices;
    std::vector<Vector2> uv;
    std::vector<std::uint32_t> corners;
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column)
        {
            const Vector2 at{float(column) / float(columns), float(row) / float(rows)};
            if (row < rows && column < columns)
            {
                // The number of vertices so far is the index of the one about to be added, the
                // lower left corner of its square. In a net of 1 by 1 that is corner 0 with
                // `above` 2, which gives the triangles 0, 2, 3 and 0, 3, 1. The last row and
                // column only close the squares before them.
                const std::uint32_t corner = std::uint32_t(vertices.size()), above = corner + std::uint32_t(columns) + 1;
                corners.insert(corners.end(), {corner, above, above + 1, corner, above + 1, corner + 1});
            }
            vertices.push_back({at.x * 2 - 1, at.y * 2 - 1, 0});
            uv.push_back(at);
        }
    auto net = std::make_shared<Mesh>();
    net->SetVertices(vertices);
    net->SetUv(uv);
    net->SetTriangles(corners);
    return net;
}
}

// The members are made in the order of their declaration in the header, not of this list. Stage,
// frame, programs, textures and meshes have to stay above the materials and shadows that are given
// them.
Painter::Painter(const Device& device)
    : device(device), stage(Stage::Make()), window(*stage, device.Picture()), programs(device.IsEmbedded()),
      materials(programs, textures, frame), square(Net(1, 1)), shadows(*stage, materials, meshes, frame, square), vault(Net(6, 40)),
      afternoon(std::make_shared<Material>("Sky"))
{
    // The callback keeps a reference, so the device has to outlive the stage.
    if (device.IsSoftware()) // other cores rasterise while this one prepares more
        stage->OnLoad = [&device] { device.Flush(); };
}

void Painter::Draw(const Visibility& visibility)
{
    const std::vector<Visibility::Picture>& pictures = visibility.Pictures();
    // Looked up anew in each frame. A disabled sun counts as none, both for the shadows and for
    // the frame's values.
    sun = World::Current().Find<engine::Light>();
    if (sun && !sun->IsEnabled())
        sun = {};
    stage->fullLoad = Quality::Current().Selected().resolution < 1 ? 45'000 : 15'000; // triangles with fewer pixels are filled sooner
    // Only a first choice: DrawShadows replaces it when shadows are in use. It has to be settled
    // before the first Look, which picks the materials by it.
    light = Quality::Current().Selected().gloss ? MaterialMirror::Light::Gloss : MaterialMirror::Light::Plain;
    // The fingerprint doesn't cover what the shadow maps contain, so new shadows restart the count
    // by hand. If nothing else changes, DrawSpace then raises it from 0 to 1 and renews the still
    // picture.
    const bool hasNewShadows = DrawShadows(visibility);
    if (hasNewShadows)
        standing = 0;

    for (const Visibility::Picture& picture : pictures) // first, since the others may show them
        if (picture.camera && picture.camera->target)
            DrawTarget(picture, hasNewShadows);

    window.Begin();
    // Only the first picture can get a lower resolution, antialiasing or a still. Any that follow
    // go straight into the open window, without the targets, which are done by now.
    auto next = pictures.begin();
    if (next != pictures.end() && ShowsSpace(*next))
        DrawSpace(*next++);
    for (; next != pictures.end(); ++next)
        if (next->camera && !next->camera->target)
            DrawCamera(*next, window);

    // Plates are as large as the screen, so replaced ones are freed in the same frame instead of
    // waiting for the regular round.
    if (GameTime().Frame() % 256 == 0 || std::exchange(hasOldPlates, false))
    {
        // Canvases go first, as they were made with the render targets of textures that are purged
        // below.
        std::erase_if(canvases, [](const auto& item) { return item.first.expired(); });
        meshes.Purge();
        std::erase_if(largeFaces, [](const auto& item) { return item.first.expired(); });
        materials.Purge();
        textures.Purge();
    }
}

/// Returns whether the shadows have changed.
bool Painter::DrawShadows(const Visibility& visibility)
{
    const Quality::Level& level = Quality::Current().Selected();
    // The maps are laid out for the first camera that shows the world. Mirrors and other views
    // have to make do with the same ones.
    const auto main = std::ranges::find_if(visibility.Pictures(), ShowsSpace);
    if (level.shadowSplits == 0 || !sun || !sun->castsShadows || main == visibility.Pictures().end())
        return false;
    if (device.IsEmbedded())
        return false; // in OpenGL ES OGRE's depth textures stay empty
    // Set even if the call below finds nothing to redraw, since the maps of earlier frames stay in
    // use.
    light = MaterialMirror::Light::Shadows;
    return shadows.Draw(*main->camera, *sun, level, visibility.Renderers());
}

/// Draws the 3D world, at a lower resolution or antialiased if the quality says so; the HUD never is. While nothing changes there, as in
/// menus and pauses, it is drawn once and then only copied.
void Painter::DrawSpace(const Visibility::Picture& picture)
{
    const Quality::Level& level = Quality::Current().Selected();
    Camera& camera = *picture.camera;
    const Sight sight = Look(picture);
    // At 0 something has changed and the world goes straight into the window. At 1 it is drawn
    // into `still`, which is then copied; from 2 on the copy is enough. So a moving scene never
    // pays for the extra copy. The fingerprint must be stored here, because Show adds to `looks`
    // later.
    standing = std::exchange(lastSpace, looks) == looks ? standing + 1 : 0;
    if (standing < 2)
    {
        Canvas& canvas = standing == 1 ? CanvasOf(still, 1, false) : window;
        if (&canvas != &window)
            canvas.Begin();
        if (level.resolution < 1 || level.smoothEdges)
        {
            // Asking for a second canvas leaves `canvas` valid, since a std::map doesn't move its
            // elements when it grows.
            Canvas& apart = CanvasOf(space, level.resolution, level.smoothEdges);
            apart.Begin();
            Draw(camera, sight, apart);
            apart.End();
            Show(space, canvas);
        }
        else
            Draw(camera, sight, canvas);
        if (&canvas != &window)
            canvas.End();
    }
    if (standing > 0)
        Show(still, window);
    // Raised even when only the still was copied, as Look has raised BeforeDraw in this frame too.
    if (picture.camera)
        camera.AfterDraw.Raise();
}

/// Redraws a mini-map or a mirror only when it would look different.
void Painter::DrawTarget(const Visibility::Picture& picture, bool hasNewShadows)
{
    Camera& camera = *picture.camera;
    const std::shared_ptr<Texture> target = camera.target;
    Canvas& canvas = CanvasOf(target);
    const Sight sight = Look(picture);
    // The exchange stands first so that the new fingerprint is stored in either case. New shadows
    // count separately: something outside this view may throw its shadow into it without changing
    // the fingerprint.
    if (std::exchange(canvas.shown, looks) != looks || hasNewShadows)
    {
        canvas.Begin();
        Draw(camera, sight, canvas);
        canvas.End();
        target->Apply();
    }
    if (picture.camera)
        camera.AfterDraw.Raise();
}

void Painter::DrawCamera(const Visibility::Picture& picture, Canvas& canvas)
{
    const Sight sight = Look(picture);
    Draw(*picture.camera, sight, canvas);
    if (picture.camera)
        picture.camera->AfterDraw.Raise();
}

// Here too the order of declaration matters: the frustum and `pixelsAhead` are computed from the
// matrices before them. With a vertical scale of 1.5, a height of 1080 pixels and a detail of 1,
// `pixelsAhead` is 810. An orthographic camera gets infinity, so that distance makes nothing too
// small.
Painter::Sight::Sight(const Camera& camera)
    : toCamera(camera.WorldToCamera()), projection(camera.Projection()), frustum(projection * toCamera),
      foreground(camera, Environment::Current()),
      pixelsAhead(camera.orthographic ? INFINITY : projection.columns[1].y * camera.PixelRect().height / 2 * Quality::Current().Detail())
{
}

float Painter::Sight::FarEndOf(const Bounds& box) const
{
    // The z parts of the columns form the matrix's depth row. Their absolute values, weighted with
    // the half sizes, give half the box's depth however it is turned: a box with half sizes 1, 2
    // and 3, seen along its z axis at a depth of 10, ends at 13.
    const auto& [x, y, z, w] = toCamera.columns;
    return DepthOf(box) + Dot({std::abs(x.z), std::abs(y.z), std::abs(z.z)}, box.extents);
}

// Multiplied out instead of divided, so a depth of zero does no harm. With 810 pixels ahead, a box
// whose half diagonal is 0.5 metres vanishes beyond 270 metres. Boxes behind the camera have a
// negative depth and are never too small; the frustum deals with them.
bool Painter::Sight::IsTooSmall(const Bounds& box) const { return Length(box.extents) * pixelsAhead < fewestPixels * DepthOf(box); }

Painter::Sight Painter::Look(const Visibility::Picture& picture)
{
    Camera& camera = *picture.camera;
    // Has to come before anything is read from the camera, since a listener may still move it.
    camera.BeforeDraw.Raise();
    frame.Set(camera, Environment::Current(), sun.Get(), GameTime().Now());
    const Sight sight(camera);
    const Rect place = camera.PixelRect();
    // Whatever can alter the picture must be added to the fingerprint, here or in the methods
    // called below. Something left out would stay frozen on the screen while the rest stands
    // still.
    looks = {};
    looks.Add(Quality::Current().Index());
    looks.Add(sight.projection);
    looks.Add(camera.background);
    looks.Add(std::array{place.x, place.y, place.width, place.height});
    frame.AddTo(looks);

    pieces.clear();
    // The walls have to be complete before the renderers are added, because Add asks them what is
    // hidden.
    walls.Begin(sight.projection * sight.toCamera);
    if (ShowsSpace(picture))
    {
        FindWalls(sight);
        if (const Visibility& visibility = World::Current().Get<Visibility>(); visibility.MeetsMaterials())
            MeetMaterials(visibility.Renderers(), camera.layers);
    }
    for (const Renderer* renderer : picture.renderers)
        Add(*renderer, sight);
    if (camera.clear == Camera::Clear::Sky && !camera.orthographic)
    {
        const std::shared_ptr<Material>& own = Environment::Current().sky;
        AddNet(vault, own ? own : afternoon);
    }
    return sight;
}

void Painter::FindWalls(const Sight& sight)
{
    for (const Handle<DetailSwitch>& one : World::Current().FindAll<DetailSwitch>())
    {
        const Renderer* plain = one->Plain().Get();
        const std::shared_ptr<Mesh> mesh = plain ? plain->DrawnMesh() : nullptr;
        const Bounds bounds = mesh ? plain->WorldBounds() : Bounds();
        if (!mesh || !sight.frustum.Touches(bounds))
            continue;
        // The search runs once for a mesh, and an empty result is kept too, so that meshes without
        // large faces aren't searched again. Keys compare by owner, so a new mesh at an old
        // address doesn't inherit foreign faces.
        const auto [entry, isNew] = largeFaces.try_emplace(mesh);
        std::vector<Vector3>& faces = entry->second;
        if (isNew)
            faces = Occlusion::LargeFaces(*mesh);
        if (faces.empty())
            continue;
        const Matrix4 pose = plain->DrawnPose();
        // A house clear of the foreground is added in one go; otherwise its triangles are tested
        // one by one and those that touch the foreground hide nothing.
        if (!sight.foreground.Touches(bounds))
        {
            walls.Add(pose, faces);
            continue;
        }
        for (std::size_t i = 0; i < faces.size(); i += 3) // those in front of the vehicle have gaps
        {
            Bounds face{pose.Point(faces[i]), {}};
            face.Enclose(pose.Point(faces[i + 1]));
            face.Enclose(pose.Point(faces[i + 2]));
            if (!sight.foreground.Touches(face))
                walls.Add(pose, std::span(faces).subspan(i, 3));
        }
    }
}

// The last material serves all remaining submeshes: with two materials, submeshes 1 to 4 all use
// the second. The list must not be empty, or the subtraction would wrap around; Add makes sure of
// that.
MaterialMirror::Surface Painter::SurfaceOf(const Renderer& renderer, std::size_t submesh)
{
    const std::vector<std::shared_ptr<Material>>& own = renderer.SharedMaterials();
    const std::shared_ptr<Material>& material = own[std::min(submesh, own.size() - 1)];
    if (!material)
        return {};
    // A copy, so that the renderer's own values don't leak into other users of the same material.
    MaterialMirror::Surface surface = materials.Get(material, light);
    if (!renderer.perDraw.All().empty())
        MaterialMirror::Override(surface, renderer.perDraw);
    return surface;
}

void Painter::Add(const Renderer& renderer, const Sight& sight)
{
    const std::shared_ptr<Mesh> mesh = renderer.DrawnMesh();
    if (!mesh || renderer.SharedMaterials().empty())
        return;
    const Matrix4 pose = renderer.DrawnPose();
    const Bounds bounds = pose.Box(mesh->LocalBounds());
    // Leaves before anything is added to `looks`, so movements too small to be made out don't
    // cause a new picture.
    if (sight.IsTooSmall(bounds))
        return;
    const MeshBuffers& buffers = meshes.Get(mesh);
    // The version is needed besides the address, since a mesh can change in place.
    looks.Add(pose);
    looks.Add(mesh.get());
    looks.Add(mesh->Version());
    const auto isTooSmall = [&](const Bounds& box) { return sight.IsTooSmall(box); };
    const auto givesWay = [&](const Bounds& box) { return sight.foreground.Touches(box) || HasWhatGivesWay(box); };
    const std::size_t submeshes = buffers.SubmeshCount();
    // `next` carries the surface that ended one group over to the following one, so each is
    // fetched once. With surfaces A, A, B the inner loop stops at submesh 2 with B in `next`: 0
    // and 1 are drawn together, then B starts its own group.
    MaterialMirror::Surface next = submeshes > 0 ? SurfaceOf(renderer, 0) : MaterialMirror::Surface();
    for (std::size_t i = 0, end; i < submeshes; i = end)
    {
        // Without gloss many materials look the same: their submeshes are drawn together.
        const MaterialMirror::Surface surface = std::move(next);
        for (end = i + 1; end < submeshes; ++end)
            if (next = SurfaceOf(renderer, end); !next.LooksLike(surface))
                break;
        if (!surface.material)
            continue;
        // Only solid things are tested against the walls. If the whole box is hidden, the search
        // through its patches is spared.
        const bool isSolid = surface.renderQueue < RenderQueue::transparent;
        const auto isHidden = [&](const Bounds& box) { return isSolid && walls.Hides(box); };
        if (isHidden(bounds))
            continue;
        looks.Add(surface.values);
        looks.Add(surface.texture);
        // The frame number makes the fingerprint differ each time, so a living material keeps its
        // picture from being taken for a still one.
        looks.Add(surface.isAlive ? GameTime().Frame() : 0);
        for (const MeshBuffers::Patch& patch : buffers.Seen(sight.frustum, pose, i, end - i, isHidden, isTooSmall, givesWay))
        {
            Piece& piece = pieces.emplace_back(surface);
            // Gaps take precedence over the cheaper material without shadows, which is for patches
            // outside the widest shadow map.
            if (patch.isApart && surface.withGaps)
                piece.material = surface.withGaps;
            else if (surface.shadeless && !shadows.Reach(pose.Box(patch.bounds)))
                piece.material = surface.shadeless;
            buffers.Fill(piece.operation, piece.corners, patch);
            // All see-through patches of one renderer share the depth of its centre, so they sort
            // as one thing.
            piece.pose = ToOgre(pose);
            // Solid things are sorted by their far end: the ground and the hills come last, when most of them is hidden.
            piece.depth = isSolid ? sight.FarEndOf(pose.Box(patch.bounds)) : sight.DepthOf(bounds);
        }
    }
}

/// Leaves out the HUD's materials, whose shaders are already in use.
void Painter::MeetMaterials(const std::vector<Renderer*>& renderers, LayerMask layers)
{
    looks.Add(GameTime().Frame()); // forces a new picture, even if nothing moves
    // The null pointer is in the set from the start, so missing materials and missing variants are
    // passed over like those already met.
    std::set<Ogre::MaterialPtr> drawn{nullptr};
    const MeshBuffers& buffers = meshes.Get(square);
    const auto isSeen = [&](const Renderer* renderer) { return Has(layers, renderer->Object().Layer()); };
    for (const Renderer* renderer : renderers | std::views::filter(isSeen))
        for (const std::shared_ptr<Material>& material : renderer->SharedMaterials())
        {
            const MaterialMirror::Surface surface = material ? materials.Get(material, light) : MaterialMirror::Surface();
            for (const Ogre::MaterialPtr& one : {surface.material, surface.withGaps, surface.shadeless})
                if (drawn.insert(one).second)
                {
                    Piece& piece = pieces.emplace_back(surface);
                    piece.material = one;
                    // Shrinks the square to nothing: the material goes through a real draw call,
                    // but no pixel shows it.
                    piece.pose.setScale(Ogre::Vector3::ZERO);
                    buffers.Fill(piece.operation, piece.corners, buffers.Whole());
                }
        }
}

void Painter::Draw(Camera& camera, const Sight& sight, Canvas& canvas)
{
    // With any other way of clearing, the background itself is visible, so an empty picture must
    // be drawn too.
    if (pieces.empty() && (camera.clear == Camera::Clear::Depth || camera.clear == Camera::Clear::Nothing))
        return; // there is nothing to see
    // The pointers stay valid as long as `pieces` isn't cleared; growing a deque at its end
    // doesn't move its elements.
    std::vector<Piece*> shown;
    for (Piece& piece : pieces)
        shown.push_back(&piece);
    stage->Draw(canvas.Target(), canvas.Next(camera), sight.toCamera, sight.projection, std::move(shown), camera.invertCulling);
}

Canvas& Painter::CanvasOf(const std::shared_ptr<Texture>& texture)
{
    Ogre::RenderTarget& target = *textures.GetTarget(texture)->getBuffer()->getRenderTarget();
    // The canvas is made on the first call and then reused, along with the fingerprint that
    // DrawTarget keeps in it.
    return canvases.try_emplace(texture, *stage, target).first->second;
}

Canvas& Painter::CanvasOf(Plate& plate, float resolution, bool smooth)
{
    const Screen& screen = Screen::Current();
    // At a resolution of 0.75 a screen of 1920 by 1080 gets a plate of 1440 by 810. At least one
    // pixel remains, even if the window has no size.
    const int width = std::max(int(float(screen.width) * resolution), 1);
    const int height = std::max(int(float(screen.height) * resolution), 1);
    if (!plate.texture || plate.texture->Width() != width || plate.texture->Height() != height || plate.smooth != smooth)
    {
        // A plate's first texture replaces nothing, so it doesn't call for a purge.
        hasOldPlates = hasOldPlates || plate.texture;
        plate.texture = std::make_shared<Texture>(width, height);
        plate.texture->wrap = Texture::Wrap::Clamp;
        plate.texture->smooth = smooth || resolution < 1;
        // The target has to be requested with its number of samples here, before CanvasOf asks for
        // it without one.
        plate.smooth = smooth;
        // Multisampling looks best, but in software it costs more than all the rest.
        textures.GetTarget(plate.texture, smooth && !device.IsSoftware() ? 4 : 1);
        plate.material = std::make_shared<Material>("Copy");
        plate.material->SetTexture(plate.texture);
        // Without multisampling, the smoothing is left to the material that copies the plate.
        plate.material->SetFloat("_Smooth", smooth && device.IsSoftware() ? 1 : 0);
    }
    return CanvasOf(plate.texture);
}

void Painter::Show(const Plate& plate, Canvas& canvas)
{
    // What was in `pieces` must have been drawn by now. The square already reaches from −1 to 1,
    // so it needs no camera.
    pieces.clear();
    AddNet(square, plate.material);
    stage->Draw(canvas.Target(), canvas.Next(), {}, {}, {&pieces.front()});
}

void Painter::AddNet(const std::shared_ptr<Mesh>& net, const std::shared_ptr<Material>& material)
{
    // Takes only the first patch of the first submesh, so this suits small nets but not large
    // meshes.
    const MeshBuffers& buffers = meshes.Get(net);
    const MaterialMirror::Surface& surface = materials.Get(material, light);
    looks.Add(surface.values);
    Piece& piece = pieces.emplace_back(surface);
    buffers.Fill(piece.operation, piece.corners, buffers.Whole());
}
}
