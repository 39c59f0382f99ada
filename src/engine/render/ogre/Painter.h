#pragma once

#include "Canvas.h"
#include "MeshBuffers.h"
#include "Programs.h"
#include "ShadowMaps.h"
#include "Stage.h"
#include "TextureMirror.h"
#include "engine/render/Visibility.h"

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
    Stage& Scene() { return *stage; }
    Programs& Shaders() { return programs; }

private:
    void DrawShadows(const Visibility& visibility);
    void DrawCamera(const Visibility::Picture& picture, Canvas& canvas);
    void Add(const Renderer& renderer, const Matrix4& toCamera, float pixelsAhead);
    Piece& AddPiece(const std::shared_ptr<Mesh>& mesh, std::size_t submesh, const std::shared_ptr<Material>& material);
    Canvas& TextureCanvas(const std::shared_ptr<Texture>& texture);
    Canvas& SpaceCanvas(const Quality::Level& level);
    void ShowSpace();

    const Device& device;
    Stage::Pointer stage;
    Canvas window;
    FrameValues frame;
    Programs programs;
    TextureMirror textures;
    MeshMirror meshes;
    MaterialMirror materials;
    ShadowMaps shadows;
    std::map<std::weak_ptr<Texture>, Canvas, std::owner_less<>> canvases;

    Handle<Light> sun;
    MaterialMirror::Light light{};
    std::deque<Piece> pieces;
    std::shared_ptr<Mesh> square;
    std::shared_ptr<Material> afternoon;    ///< the sky of scenes that bring none
    std::shared_ptr<Texture> spacePicture; ///< where the 3D picture has other pixels than the window
    std::shared_ptr<Material> spaceMaterial;
    bool spaceSmooth = false;
};
}
