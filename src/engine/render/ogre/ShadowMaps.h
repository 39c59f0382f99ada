#pragma once

#include "Fingerprint.h"
#include "FrameValues.h"
#include "MaterialMirror.h"
#include "MeshBuffers.h"
#include "Stage.h"
#include "engine/render/Quality.h"

#include <deque>
#include <unordered_map>
#include <vector>

namespace engine
{
class Renderer;

/// Cascaded shadow maps around the camera: two or three, the near ones finer. They last until something in them moves or the camera leaves
/// them. Static things are kept on a sheet of their own, so that moving ones don't cause everything to be drawn again.
class ShadowMaps
{
public:
    /// `square` has to cover a whole picture.
    ShadowMaps(Stage& stage, MaterialMirror& materials, MeshMirror& meshes, FrameValues& frame, std::shared_ptr<Mesh> square)
        : stage(stage), materials(materials), meshes(meshes), frame(frame), square(std::move(square))
    {
    }

    /// Returns whether any map was drawn again.
    bool Draw(const Camera& camera, const Light& sun, const Quality::Level& level, const std::vector<Renderer*>& renderers);

    /// Whether any shadow could be seen in this part of the world.
    bool Reach(const Bounds& box) const;

private:
    struct Map
    {
        Vector3 middle; ///< in the sun's space
        float reach = 0;
        Fingerprint standing, moving; ///< fingerprints of the casters in it
        std::vector<Bounds> touched;  ///< where the moving casters were drawn last, in the sun's space
    };
    /// A texture with all maps side by side.
    struct Sheet
    {
        Ogre::TexturePtr texture;
        std::vector<Ogre::Viewport*> places;

        Ogre::RenderTarget& Target() const;
    };
    struct Caster
    {
        const Renderer* renderer;
        std::shared_ptr<Mesh> mesh;
        Matrix4 pose;
        Bounds sunBox; ///< in the sun's space
        bool moves;
    };
    using Casters = std::vector<const Caster*>;
    struct Memory
    {
        Matrix4 pose;
        int movedAt;
    };

    void Prepare(const Quality::Level& level);
    Sheet MakeSheet(const char* name, std::size_t count) const;
    void FindCasters(const std::vector<Renderer*>& renderers, const Matrix4& toSun);
    Casters CastersOf(std::size_t map, bool moving) const;
    static Fingerprint Print(const Casters& casters);
    static std::vector<Bounds> PlacesOf(const Casters& casters);
    /// Draws these maps on one of the sheets.
    void Draw(const Sheet& sheet, const std::vector<std::size_t>& maps, const Matrix4& toSun);
    void Add(const Caster& caster, const Frustum& frustum);
    /// Copies the static scenery back into these places, where moving things were drawn.
    void AddScenery(const std::vector<Bounds>& places);
    void Tell(std::size_t map);

    Stage& stage;
    MaterialMirror& materials;
    MeshMirror& meshes;
    FrameValues& frame;
    std::shared_ptr<Mesh> square;
    Sheet scenery; ///< static things alone
    Sheet all;
    Ogre::MaterialPtr sceneryCopy;
    std::vector<Map> maps;
    std::vector<Caster> casters;
    std::unordered_map<const Renderer*, Memory> memories;
    std::deque<Piece> pieces;
    Quaternion drawnTurn{0, 0, 0, 0}; ///< rotation of the sun when the maps were drawn
    int size = 0;
};
}
