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
/// Keeps a thing of the HUD over a point of the world.
class TranslatePosition : public engine::Component
{
public:
    static constexpr int updateOrder = 100; ///< after the cameras

    engine::Handle<engine::Camera> guiCam;   ///< without one: the GUI's own
    engine::Handle<engine::Camera> worldCam; ///< the one that shows the vehicle, once it starts
    engine::Handle<engine::SceneObject> worldTarget;
    engine::Vector3 targetOffset; ///< one of the two below
    engine::Vector3 targetOffsetCabCam;
    engine::Vector3 targetOffsetOutsideCam;
    float guiCamDepthOffset = 0.5f;
    bool clampToScreen = false;
    bool isPointer = false; ///< turns at the screen's edge to where the point lies
    bool scaleWithDistance = false;
    engine::Handle<engine::SceneObject> clearOf; ///< somebody whom a scaled label doesn't hide: it moves aside; may be missing
    float vehicleWithin = 1000;                  ///< metres from the target; a scaled label is hidden while the vehicle is further away

    static void Describe(engine::Fields<TranslatePosition>& fields);

    /// A copy of the label, hung over the target: so far from it as seen from outside, and from the cabin.
    static engine::Handle<engine::SceneObject> HangLabel(const engine::Template& label, engine::SceneObject& target,
                                                         const engine::Vector3& outside, const engine::Vector3& cabin);

    void SetWorldCamera(CameraType cameraType);
    engine::Vector3 CalculatePosition();

    /// Degrees for a pointer there; 0 inside the screen. A picture that points down at 0 points outwards.
    static float PointerAngle(engine::Vector2 place, engine::Vector2 screen);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    engine::Vector3 ToScreen(const engine::Vector3& point) const;
    float Aside(float x);
    bool IsCovered() const;

    float side = 0; ///< of whom it doesn't hide: 1 right, -1 left, 0 not seen yet
};
}
