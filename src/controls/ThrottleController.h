#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
class AnalogInputHelper;
class ObserverCollider;
class ObserverTouch;

/// The throttle lever of an aircraft: stays where it is let go. Beside it a bar shows the speed.
class ThrottleController : public engine::Component
{
public:
    using Vector3 = engine::Vector3;
    using Transform = engine::Handle<engine::SceneObject>;

    float sensitivity = 4; ///< how quickly the throttle follows the lever
    Transform leverTrans;
    Transform leverTrans_MAX; ///< where the lever stands at full throttle
    Transform barGreenParent; ///< the speed, scaled along y
    float defaultValue = 0;   ///< at the start, and after the game

    static void Describe(engine::Fields<ThrottleController>& fields);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void Measure();
    void Grab(ObserverTouch& touch);
    void LetGo();
    void FollowFinger();
    void MoveLever(const Vector3& place);
    void UpdateOutput();
    void Publish(float newValue);
    void SetToZero();
    void Reset();
    void HandleSetThrottleVal(bool inAir);

    engine::Handle<AnalogInputHelper> inputHelper;
    engine::Handle<engine::Camera> observerCamera;
    Vector3 leverTargetPos; ///< local, as shown
    Vector3 leverDefaultLocalPosition;
    bool initialized = false;
    int currentTouchFingerId = -1; ///< −1: nobody holds it
    float clampLeverValueMin = 0;
    float clampLeverValueMax = 0;
    float value = 0;        ///< published throttle
    float targetValue = 0;  ///< the lever's value, 0 to 1
    float touchDownPos = 0; ///< the finger's world y
    float diffPos = 0;      ///< from the lever to the finger
};
}
