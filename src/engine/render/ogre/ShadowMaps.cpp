/*
 * Draws the depth maps from which the sun's shadows are read, side by side in one texture, from
 * the finest to the coarsest. What stands still is drawn into the sheet `scenery`, and `all` gets
 * a copy of it plus the moving things, so a driving car doesn't force the whole town to be
 * redrawn. In each frame Draw sorts the casters, finds by fingerprints which maps are out of date
 * and redraws just these, `scenery` before `all`. Places and boxes are kept in the sun's space,
 * whose z axis runs along its rays.
 */
#include "ShadowMaps.h"

#include "ToOgre.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Frustum.h"
#include "engine/render/Light.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

#include <OgreHardwarePixelBuffer.h>
#include <OgreMaterialManager.h>
#include <OgreRenderTexture.h>
#include <OgreTextureManager.h>
#include <OgreViewport.h>

#include <algorithm>

namespace engine
{
namespace
{
constexpr float depthRange = 400;   ///< metres along the sun's rays that a map holds
constexpr float longestShadow = 90; ///< metres; that of a tower, late in the afternoon
constexpr int restingFrames = 30;   ///< without movement, after which something counts as static

bool IsSolid(const std::shared_ptr<Material>& material) { return material && material->RenderQueue() < RenderQueue::transparent; }

/// Maps the inside of a box to −1 to 1.
Matrix4 ToCube(const Bounds& box)
{
    // No half size may be zero. With a centre of 10 and a half size of 5, 15 becomes 3 − 2 = 1 and
    // 5 becomes −1.
    const Vector3 s{1 / box.extents.x, 1 / box.extents.y, 1 / box.extents.z};
    return {{Vector4{s.x, 0, 0, 0}, Vector4{0, s.y, 0, 0}, Vector4{0, 0, s.z, 0},
             Vector4{-box.center.x * s.x, -box.center.y * s.y, -box.center.z * s.z, 1}}};
}

/// Ignores invisible movements, such as those of a car whose engine idles.
bool IsClose(const Matrix4& a, const Matrix4& b)
{
    constexpr float least = 0.004f;
    for (int i = 0; i < 4; ++i)
    {
        const Vector4 &p = a.columns[i], &q = b.columns[i];
        if (std::max({std::abs(p.x - q.x), std::abs(p.y - q.y), std::abs(p.z - q.z)}) > least)
            return false;
    }
    return true;
}

/// The part of the sun's space from which a shadow can fall into a map: nothing behind the map, or too far in front of it.
Bounds ShadowSpace(const Vector3& middle, float reach)
{
    // With a reach of 20, the depth runs from 110 metres before the middle to 20 behind it.
    return {{middle.x, middle.y, middle.z - longestShadow / 2}, {reach, reach, reach + longestShadow / 2}};
}
}

Ogre::RenderTarget& ShadowMaps::Sheet::Target() const { return *texture->getBuffer()->getRenderTarget(); }

void ShadowMaps::Prepare(const Quality::Level& level)
{
    const std::size_t count = std::size_t(level.shadowSplits);
    // Sheets are remade only when the number or size of the maps changes, as this throws away all
    // that was drawn.
    if (maps.size() == count && size == level.shadowMapSize)
        return;
    size = level.shadowMapSize;
    // The old textures have to go first, because the new ones take the same names and OGRE accepts
    // a name only once.
    for (const Sheet* old : {&scenery, &all})
        if (old->texture)
            Ogre::TextureManager::getSingleton().remove(old->texture);
    scenery = MakeSheet("shadows of what stands", count);
    all = MakeSheet("shadow maps", count);
    // This sheet keeps its content between frames: only the places that moving things have touched
    // are overwritten. Clearing would lose the rest.
    for (Ogre::Viewport* place : all.places)
        place->setClearEveryFrame(false);
    maps.assign(count, {});
    // No real rotation equals this, so the next Draw takes every map for left behind and fills it
    // completely.
    drawnTurn = {0, 0, 0, 0};
    if (sceneryCopy)
        Ogre::MaterialManager::getSingleton().remove(sceneryCopy);
    sceneryCopy = materials.DepthFrom(scenery.texture);
    materials.SetShadowMaps(all.texture);
}

ShadowMaps::Sheet ShadowMaps::MakeSheet(const char* name, std::size_t count) const
{
    Sheet sheet{Ogre::TextureManager::getSingleton().createManual(name, Ogre::RGN_INTERNAL, Ogre::TEX_TYPE_2D,
                                                                  unsigned(size) * unsigned(count), unsigned(size), 0, Ogre::PF_DEPTH16,
                                                                  Ogre::TU_RENDERTARGET),
                {}};
    // Otherwise OGRE would redraw the sheet by itself along with its other targets.
    sheet.Target().setAutoUpdated(false);
    for (std::size_t i = 0; i < count; ++i)
    {
        const float width = 1 / float(count);
        // With three maps of 1024 pixels the sheet is 3072 wide, and the second viewport covers
        // its middle third. Each viewport of a target needs its own z-order, hence the index.
        Ogre::Viewport* place = sheet.Target().addViewport(&stage.Eye(), int(i), float(i) * width, 0, width, 1);
        place->setClearEveryFrame(true, Ogre::FBT_DEPTH);
        place->setOverlaysEnabled(false);
        sheet.places.push_back(place);
    }
    return sheet;
}

void ShadowMaps::FindCasters(const std::vector<Renderer*>& renderers, const Matrix4& toSun)
{
    casters.clear();
    const int now = GameTime().Frame();
    if (memories.size() > 2 * renderers.size())
        memories.clear(); // most of these renderers are gone
    for (const Renderer* renderer : renderers)
    {
        const std::shared_ptr<Mesh> mesh = renderer->castsShadows ? renderer->DrawnMesh() : nullptr;
        if (!mesh || std::ranges::none_of(renderer->SharedMaterials(), IsSolid))
            continue;
        const Matrix4 pose = renderer->DrawnPose();
        // A renderer seen for the first time counts as resting at once. One that moves in frame
        // 100 counts as moving up to frame 129 and belongs to the scenery from 130 on.
        Memory& memory = memories.try_emplace(renderer, Memory{pose, now - restingFrames}).first->second;
        // Compared with the last accepted pose, not with that of the previous frame, so slow
        // creeping adds up until it is noticed.
        if (!IsClose(memory.pose, pose))
            memory = {pose, now};
        // Passes on the remembered pose, so that trembling below the threshold changes neither the
        // fingerprint nor the map.
        casters.push_back({renderer, mesh, memory.pose, toSun.Box(pose.Box(mesh->LocalBounds())), now - memory.movedAt < restingFrames});
    }
}

/// Leaves out moving things that lie within a finer map, which has their whole shadow.
ShadowMaps::Casters ShadowMaps::CastersOf(std::size_t number, bool moving) const
{
    const Map& map = maps[number];
    const Bounds space = ShadowSpace(map.middle, map.reach);
    const auto isInside = [](const Caster& caster, const Map& finer) {
        // Only x and y matter, as the shadow falls along z. With a finer reach of 10, a thing 6
        // metres from its middle is left out if its half width is 3 (9 is less than 9.5), but kept
        // if it is 4.
        const Vector3 way = caster.sunBox.center - finer.middle, size = caster.sunBox.extents;
        return std::max(std::abs(way.x) + size.x, std::abs(way.y) + size.y) < finer.reach * 0.95f;
    };
    Casters found;
    for (const Caster& caster : casters)
        if (caster.moves == moving && caster.sunBox.Intersects(space) && !(moving && number > 0 && isInside(caster, maps[number - 1])))
            found.push_back(&caster);
    return found;
}

Fingerprint ShadowMaps::Print(const Casters& casters)
{
    Fingerprint print;
    for (const Caster* caster : casters)
    {
        // The mesh's version is added below because its shape can change while address and pose
        // stay the same.
        print.Add(caster->pose);
        print.Add(caster->mesh.get());
        print.Add(caster->mesh->Version());
    }
    return print;
}

/// The bounds of the casters; overlapping ones are merged.
std::vector<Bounds> ShadowMaps::PlacesOf(const Casters& casters)
{
    std::vector<Bounds> places;
    for (const Caster* caster : casters)
    {
        // A place that grows may come to overlap another. They aren't joined then, and the overlap
        // merely gets the same scenery twice.
        const auto near = std::ranges::find_if(places, [&](const Bounds& place) { return place.Intersects(caster->sunBox); });
        if (near == places.end())
            places.push_back(caster->sunBox);
        else
            near->Enclose(caster->sunBox);
    }
    return places;
}

bool ShadowMaps::Draw(const Camera& camera, const Light& sun, const Quality::Level& level, const std::vector<Renderer*>& renderers)
{
    Prepare(level);
    const SceneObject& eye = camera.Object();
    const Quaternion turn = sun.Object().Rotation();
    // Only the sun's direction counts; its position is left out, so the sun's space turns about
    // the world's origin.
    const Matrix4 toSun = Inverse(Matrix4::Pose({}, turn));
    // The transposed matrix offers the rows as columns: the product of one of them with a point in
    // the world is a coordinate in the sun's space.
    const Matrix4 rows = Transposed(toSun);
    const float part = 1 / float(maps.size());
    frame.Set("sunRight", rows.columns[0]);
    frame.Set("sunUp", rows.columns[1]);
    frame.Set("sunDepth", rows.columns[2] * (1 / depthRange));
    // The size of a pixel in the sheet, the width of one map, and the middle of the last one.
    // Three maps of 1024 give 1/3072, 1/1024, 1/3 and 5/6.
    frame.Set("shadowPixels", {part / float(size), 1 / float(size), part, 1 - part / 2});
    FindCasters(renderers, toSun);

    std::vector<std::size_t> stale, staleScenery;
    for (std::size_t i = 0; i < maps.size(); ++i)
    {
        // For a shadow distance of 100 metres, three maps get radii of about 8.8, 24.5 and 68
        // metres.
        Map& map = maps[i];
        // Each map lies in front of the camera. Things beside a fine map get their shadow from the next one.
        const float radius = Quality::Current().ShadowDistance() * 0.68f * std::pow(0.36f, float(maps.size() - 1 - i));
        const Vector3 middle = toSun.Point(eye.Position() + eye.Forward() * (0.8f * radius));
        // The map is made larger than needed, so it can stay in place until the camera has used up
        // the margin. A radius of 68 gets 13.6 metres to spare and thus a reach of 81.6.
        const float spare = radius * (i == 0 ? 0.1f : 0.2f);
        const Vector3 way = middle - map.middle;
        const bool isLeft = !(turn == drawnTurn) || map.reach != radius + spare || std::max(std::abs(way.x), std::abs(way.y)) > spare;
        if (isLeft)
        {
            map.reach = radius + spare;
            // In whole pixels, or the shadows' edges would crawl while the camera moves.
            const float pixel = 2 * map.reach / float(size);
            // The depth isn't rounded, since pixels divide only x and y. Tell has to follow, as
            // the shaders need the new place.
            map.middle = {std::round(middle.x / pixel) * pixel, std::round(middle.y / pixel) * pixel, middle.z};
            Tell(i);
        }
        else if ((GameTime().Frame() + int(i)) % (1 << i) != 0) // coarse maps are updated less often, which is hardly seen from afar
            continue;
        // Unless it was left behind, map 1 gets here only in odd frames and map 2 in frames 2, 6,
        // 10 and so on, so their regular turns don't coincide. A skipped map keeps its old
        // fingerprints, so a change in between is found at its next turn.
        const Fingerprint standing = Print(CastersOf(i, false)), moving = Print(CastersOf(i, true));
        const bool hasNewScenery = isLeft || standing != map.standing;
        if (hasNewScenery)
        {
            staleScenery.push_back(i);
            // New scenery has to be copied over the whole map, not just where something moved.
            map.touched = {{map.middle, {map.reach, map.reach, 0}}};
        }
        if (hasNewScenery || moving != map.moving)
            stale.push_back(i);
        map.standing = standing;
        map.moving = moving;
    }
    // Has to come after the loop, which compares each map with the old turn, and before the
    // drawing, in which AddScenery uses the new one.
    drawnTurn = turn;
    // First the scenery, from which the second sheet copies.
    Draw(scenery, staleScenery, toSun);
    Draw(all, stale, toSun);
    return !stale.empty();
}

bool ShadowMaps::Reach(const Bounds& box) const
{
    if (maps.empty())
        return false;
    // Uses the turn with which the maps were drawn. The last map is the widest, and depth is
    // ignored, so in doubt a box counts as reached.
    const Bounds inSun = Matrix4::Pose({}, Inverse(drawnTurn)).Box(box);
    const Vector3 way = inSun.center - maps.back().middle;
    const float reach = maps.back().reach;
    return std::abs(way.x) < reach + inSun.extents.x && std::abs(way.y) < reach + inSun.extents.y;
}

void ShadowMaps::Tell(std::size_t number)
{
    constexpr const char* names[] = {"shadowMap0", "shadowMap1", "shadowMap2"};
    const Map& map = maps[number];
    const float scale = 0.5f / map.reach;
    // A sun coordinate times `scale` plus the offset gives −0.5 to 0.5 across the map: with a
    // reach of 20 around 100, the point 110 gets 0.25. The last value is where the depth range
    // begins, half of it before the middle, which matches the projection in Draw.
    const Vector4 place{-map.middle.x * scale, -map.middle.y * scale, scale, (map.middle.z - depthRange / 2) / depthRange};
    const bool isLast = number + 1 == maps.size(); // the last one stands in for maps that this quality lacks
    for (std::size_t i = number; i < (isLast ? std::size(names) : number + 1); ++i)
        frame.Set(names[i], place);
}

void ShadowMaps::Draw(const Sheet& sheet, const std::vector<std::size_t>& numbers, const Matrix4& toSun)
{
    if (numbers.empty())
        return;
    sheet.Target()._beginUpdate();
    for (const std::size_t number : numbers)
    {
        Map& map = maps[number];
        pieces.clear();
        const Casters shown = CastersOf(number, &sheet == &all);
        // Wipes out the moving things where they were last drawn and notes where they are now. If
        // a car went from A to B, the scenery is copied over A, the car is drawn at B, and B is
        // wiped the next time.
        if (&sheet == &all)
            AddScenery(std::exchange(map.touched, PlacesOf(shown)));
        // Narrower than the projection below: it only sorts out patches whose shadow can't fall
        // into the map, while the depth range must be the one given to the shaders.
        const Frustum frustum(ToCube(ShadowSpace(map.middle, map.reach)) * toSun);
        for (const Caster* caster : shown)
            Add(*caster, frustum);
        std::vector<Piece*> inOrder;
        for (Piece& piece : pieces)
            inOrder.push_back(&piece);
        stage.Draw(sheet.Target(), *sheet.places[number], toSun, ToCube({map.middle, {map.reach, map.reach, depthRange / 2}}),
                   std::move(inOrder));
    }
    sheet.Target()._endUpdate();
}

void ShadowMaps::AddScenery(const std::vector<Bounds>& places)
{
    const MeshBuffers& buffers = meshes.Get(square);
    for (const Bounds& place : places)
    {
        // The negative queue puts the copies before the casters, which would otherwise be
        // overwritten.
        Piece& piece = pieces.emplace_back(MaterialMirror::Surface{.material = sceneryCopy, .renderQueue = -1});
        // Turns the place from the sun's space back into the world. The square spans −1 to 1, so
        // the half sizes serve directly as its scale.
        piece.pose = ToOgre(Matrix4::Pose(drawnTurn * place.center, drawnTurn, place.extents));
        buffers.Fill(piece.operation, piece.corners, buffers.Whole());
    }
}

void ShadowMaps::Add(const Caster& caster, const Frustum& frustum)
{
    const MeshBuffers& buffers = meshes.Get(caster.mesh);
    const auto add = [&](std::size_t submesh, std::size_t count) {
        for (const MeshBuffers::Patch& patch : buffers.Seen(frustum, caster.pose, submesh, count))
        {
            // One depth material serves all solid submeshes, which is why they can be joined
            // whatever they look like.
            Piece& piece = pieces.emplace_back(MaterialMirror::Surface{.material = materials.Depth()});
            piece.pose = ToOgre(caster.pose);
            buffers.Fill(piece.operation, piece.corners, patch);
        }
    };
    const std::vector<std::shared_ptr<Material>>& own = caster.renderer->SharedMaterials();
    // FindCasters lets nothing through without a solid material, so the list isn't empty here.
    if (std::ranges::all_of(own, IsSolid))
        add(0, buffers.SubmeshCount());
    else // a car's windows let the sun in
        for (std::size_t i = 0; i < std::min(buffers.SubmeshCount(), own.size()); ++i)
            if (IsSolid(own[i]))
                add(i, 1);
}
}
