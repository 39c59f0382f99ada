#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
class ElementsBar;

/// Shadows, sight and frame rate of a running mission, for testers: its panel shows once their screen was open.
class DebugMode : public engine::Component
{
public:
    static void Describe(engine::Fields<DebugMode>& fields);

    void ShadowToogle();
    void ShadowRange(float range); ///< metres
    /// Frames come as fast as they can, or at an even rate.
    void UpdateSkidmark();

    // Each may be missing.
    engine::Handle<ElementsBar> slider;            ///< how far shadows reach
    engine::Handle<ElementsBar> cameraSlider;      ///< how far one sees
    engine::Handle<engine::Camera> carCamera;      ///< none: the main one
    engine::Handle<engine::Camera> interiorCamera; ///< none: the driver's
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
