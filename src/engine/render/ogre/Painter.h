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
        float pixelsAhead; ///< that a metre takes, one metre ahead; more where the quality shows small things

        explicit Sight(const Camera& camera);

        float DepthOf(const Bounds& box) const { return toCamera.Point(box.center).z; }
        float FarEndOf(const Bounds& box) const;
        /// So far away that it can't be made out.
        bool IsTooSmall(const Bounds& box) const;
    };
    /// A picture that is kept, to be shown in others.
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

    /// Houses hide what is behind them.
    void FindWalls(const Sight& sight);
    /// What the camera sees becomes the pieces.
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
    std::shared_ptr<Mesh> square; ///< for pictures
    ShadowMaps shadows;
    std::map<std::weak_ptr<Texture>, Canvas, std::owner_less<>> canvases;

    Occlusion walls;
    std::map<std::weak_ptr<Mesh>, std::vector<Vector3>, std::owner_less<>> largeFaces;

    Handle<Light> sun;
    MaterialMirror::Light light{};
    std::deque<Piece> pieces;
    std::shared_ptr<Mesh> vault;         ///< for the sky, which changes with the height
    std::shared_ptr<Material> afternoon; ///< the sky of scenes that bring none

    bool hasOldPlates = false; ///< of another size
    Plate space;               ///< in fewer or in smoother pixels than the window's
    Plate still;               ///< space, once nothing moves there
    Fingerprint looks;         ///< of the pieces
    Fingerprint lastSpace;
    int standing = 0; ///< frames in which space has looked the same
};
}
