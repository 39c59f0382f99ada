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

/// Depth as the sun sees it, around the camera: two or three maps, the near ones finer. They last until something in them
/// moves or the camera leaves them.
class ShadowMaps
{
public:
    ShadowMaps(Stage& stage, MaterialMirror& materials, MeshMirror& meshes, FrameValues& frame)
        : stage(stage), materials(materials), meshes(meshes), frame(frame)
    {
    }

    /// False when all were still good.
    bool Draw(const Camera& camera, const Light& sun, const Quality::Level& level, const std::vector<Renderer*>& renderers);

    /// Whether any shadow could be seen in this part of the world.
    bool Reach(const Bounds& box) const;

private:
    struct Map
    {
        Vector3 middle; ///< in the sun's space
        float reach = 0;
        Fingerprint content;
        Ogre::Viewport* viewport = nullptr;
    };
    struct Caster
    {
        const Renderer* renderer;
        std::shared_ptr<Mesh> mesh;
        Matrix4 pose;
        Bounds sunBox; ///< in the sun's space
        bool moves;
    };
    struct Memory
    {
        Matrix4 pose;
        int movedAt;
    };

    void Prepare(const Quality::Level& level);
    void FindCasters(const std::vector<Renderer*>& renderers, const Matrix4& toSun);
    std::vector<const Caster*> CastersOf(std::size_t map) const;
    void DrawMap(const Map& map, const Matrix4& toSun, const std::vector<const Caster*>& shown);
    void Tell(std::size_t map);

    Stage& stage;
    MaterialMirror& materials;
    MeshMirror& meshes;
    FrameValues& frame;
    Ogre::TexturePtr texture;
    std::vector<Map> maps;
    std::vector<Caster> casters;
    std::unordered_map<const Renderer*, Memory> memories;
    std::deque<Piece> pieces;
    Quaternion drawnTurn{0, 0, 0, 0}; ///< the sun's, in the maps
    int size = 0;
};
}
