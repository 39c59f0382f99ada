#pragma once

#include "engine/object/Component.h"
#include "vehicles/CameraType.h"

namespace engine
{
class Camera;
class Template;
}

namespace Trevalo
{
/// Keeps a HUD element over a point in the world.
class TranslatePosition : public engine::Component
{
public:
    static constexpr int updateOrder = 100; ///< after the cameras

    engine::Handle<engine::Camera> guiCam;   ///< defaults to the GUI's camera
    engine::Handle<engine::Camera> worldCam; ///< set at the start to the camera that shows the vehicle
    engine::Handle<engine::SceneObject> worldTarget;
    engine::Vector3 targetOffset; ///< the one of the next two that fits the camera
    engine::Vector3 targetOffsetCabCam;
    engine::Vector3 targetOffsetOutsideCam;
    float guiCamDepthOffset = 0.5f;
    bool clampToScreen = false;
    bool isPointer = false; ///< turns at the screen's edge to where the point lies
    bool scaleWithDistance = false;
    engine::Handle<engine::SceneObject> clearOf; ///< person beside whom a scaled label moves, so as not to hide them; may be missing
    float vehicleWithin = 1000;                  ///< metres from the target; a scaled label is hidden while the vehicle is further away

    static void Describe(engine::Fields<TranslatePosition>& fields);

    /// Hangs a copy of the label over the target, with one offset for the outside view and one for the cabin.
    static engine::Handle<engine::SceneObject> HangLabel(const engine::Template& label, engine::SceneObject& target,
                                                         const engine::Vector3& outside, const engine::Vector3& cabin);

    void SetWorldCamera(CameraType cameraType);
    engine::Vector3 CalculatePosition();

    /// Rotation in degrees for a pointer at `place`, whose image points down at 0. Inside the screen it is 0.
    static float PointerAngle(engine::Vector2 place, engine::Vector2 screen);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    engine::Vector3 ToScreen(const engine::Vector3& point) const;
    float Aside(float x);
    bool IsCovered() const;

    float side = 0; ///< side of `clearOf` on which the label is: 1 right, -1 left, 0 not seen yet
};
}
