#pragma once

#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

#include <memory>

namespace engine
{
class Camera;
class Texture;
}

/// The camera of the SDK's own pictures, which stand before everything else. One unit is one pixel of the screen, and the middle
/// is the origin, whatever happens to the window. It is on while somebody uses it.
class HXCameraControler : public engine::Component
{
public:
    /// Made on first use, with its own touches: what lies under an overlay isn't pressed with it.
    static engine::Handle<HXCameraControler> Instance();

    engine::Event<engine::Vector2> ScreenChanged; ///< its new size

    engine::Vector2 ScreenSize() const { return size; }
    void EnableNorvelCamera();
    void DisableNorvelCamera();

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void FitToScreen();

    engine::Handle<engine::Camera> norvelCamera;
    engine::Vector2 size;
    int cameraSemafor = 0;
};

/// Keeps the overlay's camera on for as long as it lives.
class HXCameraUse
{
public:
    HXCameraUse() : camera(HXCameraControler::Instance()) { camera->EnableNorvelCamera(); }
    ~HXCameraUse()
    {
        if (camera)
            camera->DisableNorvelCamera();
    }
    HXCameraUse(const HXCameraUse&) = delete;
    HXCameraUse& operator=(const HXCameraUse&) = delete;

private:
    const engine::Handle<HXCameraControler> camera;
};

/// A rectangle on the overlay, with a picture or a plain colour, that can be tapped.
class HXOverlayPicture : public engine::Component
{
public:
    std::string picture; ///< at first; by path
    engine::Color color;

    engine::Event<> Tapped;

    static void Describe(engine::Fields<HXOverlayPicture>& fields);

    void SetPicture(std::shared_ptr<engine::Texture> picture);
    void SetColor(const engine::Color& color);
    /// In pixels, from the middle of the screen; nearer ones have a smaller z.
    void Place(engine::Vector2 middle, engine::Vector2 size, float z);

    /// Switched off at first.
    static engine::Handle<HXOverlayPicture> New(const std::string& name, engine::SceneObject& parent);

protected:
    void OnCreate() override;
};
