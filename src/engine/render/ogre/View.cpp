#include "engine/render/View.h"

#include "Convert.h"
#include "Device.h"
#include "MeshBuffers.h"
#include "ShadowMaps.h"
#include "Stage.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Light.h"
#include "engine/render/Mesh.h"
#include "engine/render/Quality.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/Visibility.h"
#include "engine/render/Window.h"

#include <OgreRenderWindow.h>
#include <OgreViewport.h>

#include <deque>
#include <fstream>

namespace engine
{
class View::Impl
{
public:
    Impl(Window& window, const std::string& shaderFolder)
        : window(window), device(window), stage(std::make_unique<Stage>(device.System())),
          programs(shaderFolder, device.IsEmbedded()), materials(programs, textures, frame),
          shadows(*stage, materials, meshes, frame)
    {
        viewport = device.Picture().addViewport(&stage->Eye());
        viewport->setOverlaysEnabled(false);
    }

    void Draw()
    {
        const Visibility& visibility = World::Current().Get<Visibility>();
        const Handle<Light> sun = World::Current().Find<Light>();
        const Quality::Level& level = Quality::Current().Selected();
        light = !level.lightPerPixel ? MaterialMirror::Light::PerVertex : MaterialMirror::Light::PerPixel;
        const auto main = std::ranges::find_if(visibility.Pictures(), [](const Visibility::Picture& picture) {
            return !picture.camera->orthographic && !picture.camera->target;
        });
        if (level.shadowSplits > 0 && sun && sun->castsShadows && main != visibility.Pictures().end())
        {
            shadows.Draw(*main->camera, *sun, level, visibility.Renderers());
            light = MaterialMirror::Light::Shadows;
        }
        device.Picture()._beginUpdate();
        for (const Visibility::Picture& picture : visibility.Pictures())
        {
            picture.camera->BeforeDraw.Raise();
            DrawCamera(*picture.camera, picture.renderers, sun.Get());
            picture.camera->AfterDraw.Raise();
        }
        device.Picture()._endUpdate();
    }

    void DrawCamera(const Camera& camera, const std::vector<Renderer*>& renderers, const Light* sun)
    {
        frame.Set(camera, Environment::Current(), sun, GameTime().Now());
        pieces.clear();
        shown.clear();
        const Matrix4 toCamera = camera.WorldToCamera();
        for (const Renderer* renderer : renderers)
            Add(*renderer, toCamera);
        if (camera.clear == Camera::Clear::Sky && !camera.orthographic)
            AddSky();
        for (Piece& piece : pieces)
            shown.push_back(&piece);
        const Color& c = camera.background;
        viewport->setBackgroundColour(Ogre::ColourValue(c.r, c.g, c.b, c.a));
        stage->Draw(device.Picture(), *viewport, toCamera, camera.Projection(), shown, camera.invertCulling);
    }

    void Add(const Renderer& renderer, const Matrix4& toCamera)
    {
        const std::shared_ptr<Mesh> mesh = renderer.DrawnMesh();
        if (!mesh || renderer.SharedMaterials().empty())
            return;
        const MeshBuffers& buffers = meshes.Get(mesh);
        const Matrix4 pose = renderer.DrawnPose();
        const float depth = toCamera.Point(pose.Point(mesh->LocalBounds().center)).z;
        for (std::size_t i = 0; i < buffers.SubmeshCount(); ++i)
        {
            const auto& own = renderer.SharedMaterials();
            const std::shared_ptr<Material>& material = own[std::min(i, own.size() - 1)];
            if (!material)
                continue;
            const MaterialMirror::Surface& surface = materials.Get(material, light);
            Piece& piece = pieces.emplace_back();
            buffers.Fill(piece.operation, i);
            piece.material = surface.material;
            piece.pose = ToOgre(pose);
            piece.depth = depth;
            piece.renderQueue = surface.renderQueue;
            piece.values = renderer.perDraw.All().empty() ? surface.values : MaterialMirror::Override(surface.values, renderer.perDraw);
        }
    }

    void AddSky()
    {
        if (!square)
        {
            square = std::make_shared<Mesh>();
            square->SetVertices(std::array<Vector3, 4>{{{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}});
            square->SetTriangles(std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
            afternoon = std::make_shared<Material>("Sky");
        }
        const std::shared_ptr<Material>& own = Environment::Current().sky;
        const MaterialMirror::Surface& surface = materials.Get(own ? own : afternoon, {});
        Piece& piece = pieces.emplace_back();
        meshes.Get(square).Fill(piece.operation, 0);
        piece.material = surface.material;
        piece.pose = Ogre::Matrix4::IDENTITY;
        piece.renderQueue = surface.renderQueue;
        piece.values = surface.values;
    }

    void Show()
    {
        device.Picture().swapBuffers();
    }

    Window& window;
    Device device;
    std::unique_ptr<Stage> stage;
    FrameValues frame;
    Programs programs;
    TextureMirror textures;
    MeshMirror meshes;
    MaterialMirror materials;
    ShadowMaps shadows;
    MaterialMirror::Light light{};
    Ogre::Viewport* viewport;
    std::shared_ptr<Mesh> square;
    std::shared_ptr<Material> afternoon; ///< the sky of scenes that bring none
    std::deque<Piece> pieces;
    std::vector<Piece*> shown;
};

View::View() { World::Current().Get<Visibility>(); } // it has to come first in each frame
View::~View() = default;

void View::Open(Window& window, const std::string& shaderFolder)
{
    impl = std::make_unique<Impl>(window, shaderFolder);
    Screen::Current() = {window.Width(), window.Height()};
}

void View::OnDraw()
{
    if (impl)
        impl->Draw();
}

void View::OnFrameEnd()
{
    if (impl)
        impl->Show();
}

std::shared_ptr<Texture> View::Picture() const
{
    if (!impl)
        return nullptr;
    const Ogre::RenderWindow& window = impl->device.Picture();
    const unsigned width = window.getWidth(), height = window.getHeight();
    std::vector<std::uint8_t> rows(std::size_t(width) * height * 4), turned;
    impl->device.Picture().copyContentsToMemory(Ogre::Box(0, 0, width, height),
                                                Ogre::PixelBox(width, height, 1, Ogre::PF_BYTE_RGBA, rows.data()),
                                                Ogre::RenderTarget::FB_BACK);
    for (std::size_t y = height; y-- > 0;)
        turned.insert(turned.end(), &rows[y * width * 4], &rows[y * width * 4] + width * 4);
    for (std::size_t i = 3; i < turned.size(); i += 4)
        turned[i] = 255;
    auto picture = std::make_shared<Texture>(int(width), int(height));
    picture->SetBytes(std::move(turned));
    return picture;
}

bool View::SavePicture(const std::string& path) const
{
    const std::shared_ptr<Texture> picture = Picture();
    if (!picture)
        return false;
    const std::vector<std::byte> file = picture->EncodePng();
    std::ofstream output(path, std::ios::binary);
    output.write(reinterpret_cast<const char*>(file.data()), std::streamsize(file.size()));
    return bool(output);
}
}
