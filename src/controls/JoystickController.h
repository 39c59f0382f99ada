#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

#include <array>

namespace engine
{
class Camera;
}

namespace Trevalo
{
class AnalogInputHelper;
class ObserverTouch;

/// An aircraft's on-screen stick: appears under the finger, and publishes the finger's offset from there.
class JoystickController : public engine::Component
{
public:
    using Transform = engine::Handle<engine::SceneObject>;

    Transform joystickPad; ///< the knob
    Transform joystickOuterRing;
    Transform joystickTotal;             ///< the whole stick
    float joystickRange = 20;            ///< the knob's greatest offset from its centre, in GUI units
    float iPhoneAspectMultiplier = 1.5f; ///< of the range, on screens at least twice as wide as high
    float joystickSensivity = 15;        ///< how quickly the knob follows
    bool lockJoy = false;                ///< the stick stays in place, so that a press beside its middle already counts

    static void Describe(engine::Fields<JoystickController>& fields);

    bool useJoy() const { return isHeld; }
    void SetUseJoy(bool value);
    void UseJoystick_START() { SetUseJoy(true); }
    void UseJoystick_STOP();
    void Reset();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    /// The knob's position, each axis from -1 to 1.
    virtual void Publish(const engine::Vector2& value);

private:
    void Grab(ObserverTouch& touch);
    void FollowFinger();
    void Rest();

    std::array<engine::Handle<AnalogInputHelper>, 2> inputHelpers; ///< up and down, left and right
    engine::Handle<engine::Camera> GuiCamera;
    engine::Vector3 joyDefPos; ///< the stick's centre for this touch
    engine::Vector3 finger;    ///< in GUI world coordinates, as last seen
    int currentTouchFingerId = -1;
    bool isHeld = false;
    bool firstTouch = false; ///< the stick has been moved under the finger
};
}
