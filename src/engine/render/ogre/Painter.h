#pragma once

#include "Canvas.h"
#include "Foreground.h"
#include "MeshBuffers.h"
#include "Programs.h"
#include "ShadowMaps.h"
#include "Stage.h"
#include "TextureMirror.h"
#include "engine/render/Frustum.h"
#include "engine/render/Occlusion.h"
#include "engine/render/Visibility.h"
#include "engine/scene/Layers.h"

#include <deque>
#include <map>
#include <memory>

namespace engine
{
class Device;

/// Draws what the cameras see.
class Painter
{
public:
    explicit Painter(const Device& device);

    /// The window's canvas stays open for the GUI.
    void Draw(const Visibility& visibility);

    Canvas& Window() { return window; }
    Ogre::RenderTarget& Target(const std::shared_ptr<Texture>& texture) { return CanvasOf(texture).Target(); }
    Stage& Scene() { return *stage; }
    Programs& Shaders() { return programs; }

private:
    /// A camera's view of the world.
    struct Sight
    {
        Matrix4 toCamera;
        Matrix4 projection;
        Frustum frustum;
        Foreground foreground;
        float pixelsAhead; ///< size of a metre at a distance of one metre, in pixels, times the quality's detail

        explicit Sight(const Camera& camera);

        float DepthOf(const Bounds& box) const { return toCamera.Point(box.center).z; }
        float FarEndOf(const Bounds& box) const;
        /// Whether it is so far away that it can't be made out.
        bool IsTooSmall(const Bounds& box) const;
    };
    /// An offscreen picture that is copied into others.
    struct Plate
    {
        std::shared_ptr<Texture> texture;
        std::shared_ptr<Material> material;
        bool smooth = false;
    };

    bool DrawShadows(const Visibility& visibility);
    void DrawSpace(const Visibility::Picture& picture);
    void DrawTarget(const Visibility::Picture& picture, bool hasNewShadows);
    void DrawCamera(const Visibility::Picture& picture, Canvas& canvas);

    /// Adds the houses to `walls`, which hide what is behind them.
    void FindWalls(const Sight& sight);
    /// Fills `pieces` with what the camera sees.
    Sight Look(const Visibility::Picture& picture);
    void Add(const Renderer& renderer, const Sight& sight);
    MaterialMirror::Surface SurfaceOf(const Renderer& renderer, std::size_t submesh);
    void MeetMaterials(const std::vector<Renderer*>& renderers, LayerMask layers);
    void Draw(Camera& camera, const Sight& sight, Canvas& canvas);

    Canvas& CanvasOf(const std::shared_ptr<Texture>& texture);
    Canvas& CanvasOf(Plate& plate, float resolution, bool smooth);
    void Show(const Plate& plate, Canvas& canvas);
    void AddNet(const std::shared_ptr<Mesh>& net, const std::shared_ptr<Material>& material);

    const Device& device;
    Stage::Pointer stage;
    Canvas window;
    FrameValues frame;
    Programs programs;
    TextureMirror textures;
    MeshMirror meshes;
    MaterialMirror materials;
    std::shared_ptr<Mesh> square; ///< covers a whole picture
    ShadowMaps shadows;
    std::map<std::weak_ptr<Texture>, Canvas, std::owner_less<>> canvases;

    Occlusion walls;
    std::map<std::weak_ptr<Mesh>, std::vector<Vector3>, std::owner_less<>> largeFaces;

    Handle<Light> sun;
    MaterialMirror::Light light{};
    std::deque<Piece> pieces;
    std::shared_ptr<Mesh> vault;         ///< for the sky, whose colour changes with the height
    std::shared_ptr<Material> afternoon; ///< the sky of scenes that have none of their own

    bool hasOldPlates = false; ///< plates of another size have to be freed
    Plate space;               ///< the 3D world, at a lower resolution or antialiased
    Plate still;               ///< the 3D world, while nothing changes there
    Fingerprint looks;         ///< fingerprint of `pieces` and the camera
    Fingerprint lastSpace;
    int standing = 0; ///< number of frames in which the 3D world has looked the same
};
}
