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

/// An aircraft's stick on the screen: comes under the finger, whose way from there it tells the input hub.
class JoystickController : public engine::Component
{
public:
    using Transform = engine::Handle<engine::SceneObject>;

    Transform joystickPad; ///< the knob
    Transform joystickOuterRing;
    Transform joystickTotal;             ///< all of it
    float joystickRange = 20;            ///< half the width of the knob's way, in GUI units
    float iPhoneAspectMultiplier = 1.5f; ///< of the range, on screens at least twice as wide as high
    float joystickSensivity = 15;        ///< with which the knob follows
    bool lockJoy = false;                ///< it stays where it stands, and a press beside its middle counts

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
    /// Where the knob stands, each way from -1 to 1.
    virtual void Publish(const engine::Vector2& value);

private:
    void Grab(ObserverTouch& touch);
    void FollowFinger();
    void Rest();

    std::array<engine::Handle<AnalogInputHelper>, 2> inputHelpers; ///< up and down, left and right
    engine::Handle<engine::Camera> GuiCamera;
    engine::Vector3 joyDefPos; ///< where it stands for this touch
    engine::Vector3 finger;    ///< in the GUI's world, as last seen
    int currentTouchFingerId = -1;
    bool isHeld = false;
    bool firstTouch = false; ///< it has been put under the finger
};
}
