#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
class ElementsBar;

/// Lets testers change shadows, view distance and frame rate in a running mission. Its panel appears once the testers' screen has been
/// open.
class DebugMode : public engine::Component
{
public:
    static void Describe(engine::Fields<DebugMode>& fields);

    void ShadowToogle();
    void ShadowRange(float range); ///< metres
    /// Toggles between an unlimited and a steady frame rate.
    void UpdateSkidmark();

    // Each may be missing.
    engine::Handle<ElementsBar> slider;            ///< how far shadows reach
    engine::Handle<ElementsBar> cameraSlider;      ///< how far the cameras see
    engine::Handle<engine::Camera> carCamera;      ///< defaults to the main camera
    engine::Handle<engine::Camera> interiorCamera; ///< defaults to the driver's camera
    engine::Handle<engine::SceneObject> debugCanvas;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnGui() override;

private:
    void SetUpDebugCanvas();
    void SetupCameraView();
    void CameraVievChange(float value);

    float shownFarClip = 0;
    bool showDebug = false;
};
}
