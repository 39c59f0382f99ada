#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace engine
{
class Camera;
class RigidBody;
}

namespace Trevalo
{
class AnalogInputHelper;
class ObserverTouch;

enum class AnalogBarControllerType
{
    vertical = 0,   ///< throttle above the middle, brake below
    horizontal = 1, ///< steers
    heli = 2,       ///< throttle above the middle, nothing below
};
void Describe(engine::Names<AnalogBarControllerType>& names);

/// A lever that stays where it is let go. Bars and rows of dots show how far it is from its middle, or how fast the vehicle goes.
class AnalogBarController : public engine::Component
{
public:
    using Transform = engine::Handle<engine::SceneObject>;

    std::vector<Transform> dotsRed;
    std::vector<Transform> dotsGreen;
    AnalogBarControllerType type = AnalogBarControllerType::vertical;
    float sensitivity = 4; ///< how quickly the output follows the lever
    Transform leverTrans;
    Transform leverTrans_MAX; ///< where the lever stands at its upper, or right, end
    Transform barRedParent;   ///< stretched below the middle
    Transform barGreenParent; ///< stretched above it
    bool showRigidVelocityOnBars = false;
    float velocityOnBarFactor = 0.15f; ///< fraction of the bar's length per m/s
    float deadZone = 0.075f;           ///< around the middle, where the lever snaps into place

    static void Describe(engine::Fields<AnalogBarController>& fields);

    void SetDots(float red, float green) const;
    void ResetSlider();
    void UpdateRigidVelocityOnBars(float value);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    bool IsHorizontal() const { return type == AnalogBarControllerType::horizontal; }
    float Along(const engine::Vector3& place) const { return IsHorizontal() ? place.x : place.y; }
    void Measure();
    void Grab(ObserverTouch& touch);
    void LetGo();
    void FollowFinger();
    void MoveLever(float along);
    void SetInput();
    void ShowBars(float red, float green);
    void HandleVehicleLoaded();

    std::vector<engine::Handle<AnalogInputHelper>> inputHelpers;
    engine::Handle<engine::RigidBody> rigid; ///< body whose speed the bars show
    engine::Handle<engine::Camera> observerCamera;
    engine::Vector3 leverDefaultLocalPosition;
    float clampLeverValueMin = 0; ///< limits of the lever's position, relative to this object
    float clampLeverValueMax = 0;
    int currentTouchFingerId = -1; ///< −1: nobody holds it
    float value = 0;               ///< published value
    float targetValue = 0;         ///< the lever's value
    float defaultValue = 0.5f;
    bool steeringEnabled = true;
    bool isBehindPause = false; ///< hidden by the pause menu
    bool isDeadZone = false;
    bool initialized = false;
};
}
