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

/// Camera for the SDK's overlay, which is drawn over everything else. One unit is one pixel and the origin is the centre of the screen,
/// even after the window is resized. The camera is enabled while anything uses it.
class HXCameraControler : public engine::Component
{
public:
    /// Created on first use, with a touch observer of its own, so that a touch on the overlay doesn't press what lies under it.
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

/// Keeps the overlay's camera enabled during its lifetime.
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
    std::string picture; ///< resource path of the initial picture
    engine::Color color;

    engine::Event<> Tapped;

    static void Describe(engine::Fields<HXOverlayPicture>& fields);

    void SetPicture(std::shared_ptr<engine::Texture> picture);
    void SetColor(const engine::Color& color);
    /// In pixels from the centre of the screen. Pictures with a smaller z are in front.
    void Place(engine::Vector2 middle, engine::Vector2 size, float z);

    /// Creates an inactive object.
    static engine::Handle<HXOverlayPicture> New(const std::string& name, engine::SceneObject& parent);

protected:
    void OnCreate() override;
};
