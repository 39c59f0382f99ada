#pragma once

#include "FrameValues.h"
#include "MaterialMirror.h"
#include "MeshBuffers.h"
#include "Stage.h"
#include "engine/render/Quality.h"

#include <array>
#include <deque>
#include <vector>

namespace engine
{
class Renderer;

/// Depth as the sun sees it, around the camera: two or three maps, the near ones finer.
class ShadowMaps
{
public:
    ShadowMaps(Stage& stage, MaterialMirror& materials, MeshMirror& meshes, FrameValues& frame)
        : stage(stage), materials(materials), meshes(meshes), frame(frame)
    {
    }

    void Draw(const Camera& camera, const Light& sun, const Quality::Level& level,
              const std::vector<Renderer*>& renderers);

private:
    struct Map
    {
        Vector3 middle; ///< in the sun's space
        float reach = 0;
        Ogre::Viewport* viewport = nullptr;
    };

    void Prepare(const Quality::Level& level);
    void DrawMap(const Map& map, const Matrix4& toSun, const std::vector<Renderer*>& renderers);

    Stage& stage;
    MaterialMirror& materials;
    MeshMirror& meshes;
    FrameValues& frame;
    Ogre::TexturePtr texture;
    std::vector<Map> maps;
    std::deque<Piece> pieces;
    Quaternion drawnTurn{0, 0, 0, 0}; ///< the sun's, in the maps
    int size = 0;
};
}
