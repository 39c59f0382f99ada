#include "ShadowMaps.h"

#include "Convert.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Frustum.h"
#include "engine/render/Light.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

#include <OgreHardwarePixelBuffer.h>
#include <OgreRenderTexture.h>
#include <OgreTextureManager.h>
#include <OgreViewport.h>

#include <algorithm>

namespace engine
{
namespace
{
constexpr float depthRange = 400; ///< metres along the sun's rays that a map holds

bool IsSolid(const std::shared_ptr<Material>& material)
{
    return material && material->RenderQueue() < RenderQueue::transparent;
}

/// The smallest ball around what the camera sees between two distances: its size stays the same however it turns.
struct Ball
{
    float ahead;
    float radius;
};

Ball Around(const Camera& camera, float from, float to)
{
    const Matrix4 projection = camera.Projection();
    const float x = 1 / projection.columns[0].x, y = 1 / projection.columns[1].y;
    const float slant = x * x + y * y;
    const float ahead = std::min((from + to) / 2 * (1 + slant), to);
    return {ahead, std::sqrt((to - ahead) * (to - ahead) + slant * to * to)};
}
}

void ShadowMaps::Prepare(const Quality::Level& level)
{
    const std::size_t count = std::size_t(level.shadowSplits);
    if (maps.size() == count && size == level.shadowMapSize)
        return;
    size = level.shadowMapSize;
    if (texture)
        Ogre::TextureManager::getSingleton().remove(texture);
    texture = Ogre::TextureManager::getSingleton().createManual(
        "shadow maps", Ogre::RGN_INTERNAL, Ogre::TEX_TYPE_2D,
        unsigned(size) * unsigned(count), unsigned(size), 0, Ogre::PF_DEPTH32, Ogre::TU_RENDERTARGET);
    Ogre::RenderTexture& target = *texture->getBuffer()->getRenderTarget();
    target.setAutoUpdated(false);
    maps.assign(count, {});
    drawnTurn = {0, 0, 0, 0};
    for (std::size_t i = 0; i < count; ++i)
    {
        const float width = 1 / float(count);
        maps[i].viewport = target.addViewport(&stage.Eye(), int(i), float(i) * width, 0, width, 1);
        maps[i].viewport->setClearEveryFrame(true, Ogre::FBT_DEPTH);
        maps[i].viewport->setOverlaysEnabled(false);
    }
    materials.SetShadowMaps(texture);
}

void ShadowMaps::Draw(const Camera& camera, const Light& sun, const Quality::Level& level,
                      const std::vector<Renderer*>& renderers)
{
    Prepare(level);
    const SceneObject& eye = camera.Object();
    const Quaternion turn = sun.Object().Rotation();
    const Matrix4 toSun = Inverse(Matrix4::Pose({}, turn));
    const Matrix4 rows = Transposed(toSun);
    frame.Set("sunRight", rows.columns[0]);
    frame.Set("sunUp", rows.columns[1]);
    frame.Set("sunDepth", rows.columns[2] * (1 / depthRange));
    frame.Set("shadowPixels", {1 / float(size * int(maps.size())), 1 / float(size), float(maps.size()), 0});

    constexpr const char* names[] = {"shadowMap0", "shadowMap1", "shadowMap2"};
    float from = camera.nearClip;
    Ogre::RenderTexture& target = *texture->getBuffer()->getRenderTarget();
    target._beginUpdate();
    for (std::size_t i = 0; i < maps.size(); ++i)
    {
        Map& map = maps[i];
        const float to = level.shadowDistance * std::pow(0.32f, float(maps.size() - 1 - i));
        const Ball ball = Around(camera, from, to);
        from = to;
        const Vector3 middle = toSun.Point(eye.Position() + eye.Forward() * ball.ahead);
        // The farther ones reach a little beyond what is seen, and last for some frames.
        const float spare = i == 0 ? 0 : ball.radius * 0.1f;
        const Vector3 way = middle - map.middle;
        const bool due = (GameTime().Frame() + int(i)) % (1 << i) == 0; // never two of them at once
        if (!due && turn == drawnTurn && std::max(std::abs(way.x), std::abs(way.y)) < spare)
            continue;
        map.reach = ball.radius + spare;
        // In whole pixels, or the shadows' edges would crawl while the camera moves.
        const float pixel = 2 * map.reach / float(size);
        map.middle = {std::round(middle.x / pixel) * pixel, std::round(middle.y / pixel) * pixel, middle.z};
        frame.Set(names[i], {map.middle.x, map.middle.y, map.reach, (map.middle.z - depthRange / 2) / depthRange});
        DrawMap(map, toSun, renderers);
    }
    target._endUpdate();
    drawnTurn = turn;
}

void ShadowMaps::DrawMap(const Map& map, const Matrix4& toSun, const std::vector<Renderer*>& renderers)
{
    const float across = 1 / map.reach, along = 2 / depthRange;
    const Vector3& m = map.middle;
    const Matrix4 projection{{Vector4{across, 0, 0, 0}, Vector4{0, across, 0, 0}, Vector4{0, 0, along, 0},
                              Vector4{-m.x * across, -m.y * across, -m.z * along, 1}}};
    const Frustum frustum(projection * toSun);
    pieces.clear();
    std::vector<Piece*> shown;
    for (const Renderer* renderer : renderers)
    {
        const std::shared_ptr<Mesh> mesh = renderer->castsShadows ? renderer->DrawnMesh() : nullptr;
        if (!mesh || std::ranges::none_of(renderer->SharedMaterials(), IsSolid))
            continue;
        const Matrix4 pose = renderer->DrawnPose();
        if (!frustum.Touches(pose.Box(mesh->LocalBounds())))
            continue;
        const MeshBuffers& buffers = meshes.Get(mesh);
        const auto add = [&]() -> Ogre::RenderOperation& {
            Piece& piece = pieces.emplace_back();
            piece.material = materials.Depth();
            piece.pose = ToOgre(pose);
            shown.push_back(&piece);
            return piece.operation;
        };
        if (std::ranges::all_of(renderer->SharedMaterials(), IsSolid))
            buffers.FillWhole(add());
        else // a car's windows let the sun in
            for (std::size_t i = 0; i < std::min(buffers.SubmeshCount(), renderer->SharedMaterials().size()); ++i)
                if (IsSolid(renderer->SharedMaterials()[i]))
                    buffers.Fill(add(), i);
    }
    Ogre::RenderTexture& target = *texture->getBuffer()->getRenderTarget();
    stage.Draw(target, *map.viewport, toSun, projection, std::move(shown));
}
}
