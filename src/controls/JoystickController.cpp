/*
 * Turns a held on-screen stick into two analog inputs. A touch on the collider grabs it, and each
 * update then either follows that finger or lets the stick glide home; both paths hand their
 * output to Publish, which a derived class may override to drive other inputs. Whether the stick
 * is held is also mirrored to the flight, so grabbing and releasing go through SetUseJoy.
 */
#include "JoystickController.h"

#include "AnalogInputHelper.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "flight/FlightManager.h"
#include "mission/GameManager.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"
#include "ui/layout/PlacementManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
// Differs only in how fast the knob nears the finger: at 0.02 seconds a frame, 20 gives a step of
// 0.4 of the remaining way.
class FlightJoystick : public JoystickController
{
public:
    FlightJoystick() { joystickSensivity = 20; }
};

const Registered<JoystickController, FlightJoystick> registered;
constexpr float returning = 10;
}

void JoystickController::Describe(Fields<JoystickController>& fields)
{
    using J = JoystickController;
    fields.Add<&J::joystickPad, &J::joystickOuterRing, &J::joystickTotal, &J::joystickRange, &J::iPhoneAspectMultiplier,
               &J::joystickSensivity, &J::lockJoy>();
}

void JoystickController::OnCreate()
{
    GuiCamera = PlacementManager::Instance().Cam();
    On(PlacementManager::Instance().CameraLoaded, [this] { GuiCamera = PlacementManager::Instance().Cam(); });
    // True from twice as wide as high: 2400 by 1080 qualifies, 1920 by 1080 does not. The max
    // prevents a division by zero.
    if (PlacementManager::ScreenWidth() / std::max(PlacementManager::ScreenHeight(), 1) >= 2)
        joystickRange *= iPhoneAspectMultiplier;
    // Publish relies on this order: 0 is up and down, 1 is left and right.
    const char* const names[] = {"CyclicUpDown", "CyclicLeftRight"};
    for (std::size_t i = 0; i < inputHelpers.size(); ++i)
    {
        inputHelpers[i] = Object().Add<AnalogInputHelper>();
        inputHelpers[i]->SetName(names[i]);
    }
    const Handle<ObserverCollider> collider = Get<ObserverCollider>();
    On(collider->TouchDown, &JoystickController::Grab);
    On(collider->TouchUp, [this] { UseJoystick_STOP(); });
    On(collider->TouchCancel, [this] { UseJoystick_STOP(); });
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->VehicleLoaded, [this] {
        SetEnabled(true);
        Reset();
    });
    On(game->GameFinished, [this] {
        // Released before it is disabled, so that the flight is not left with a stick in use.
        UseJoystick_STOP();
        SetEnabled(false);
    });
}

/// The player may have released the stick behind a menu.
void JoystickController::OnEnable()
{
    Publish({});
    for (const Transform& part : {joystickPad, joystickTotal})
        if (part && !isHeld)
            part->SetLocalPosition({});
}

void JoystickController::SetUseJoy(bool value)
{
    isHeld = value;
    if (const Handle<FlightManager> flight = FlightManager::Instance())
        flight->joystickIsInUse = value;
}

// Clearing firstTouch lets the next grab centre an unlocked stick under the finger again.
void JoystickController::UseJoystick_STOP()
{
    SetUseJoy(false);
    firstTouch = false;
    currentTouchFingerId = -1;
}

void JoystickController::Reset()
{
    joystickOuterRing->SetLocalPosition({0, 0, 1});
    joystickPad->SetLocalPosition({});
}

void JoystickController::Grab(ObserverTouch& touch)
{
    SetUseJoy(true);
    currentTouchFingerId = touch.fingerId;
}

void JoystickController::OnUpdate() { isHeld ? FollowFinger() : Rest(); }

void JoystickController::FollowFinger()
{
    // If the finger is not listed, its last known place stays in use.
    for (const Touch& touch : Input().Touches())
        if (touch.finger == currentTouchFingerId && GuiCamera)
            finger = GuiCamera->ScreenToWorld({touch.position.x, touch.position.y, 0});
    if (lockJoy)
        joyDefPos = joystickTotal->Position(); // the stick may be sliding off the screen
    else if (!std::exchange(firstTouch, true))
    {
        // The first frame of a grab only moves the whole stick under the finger; output starts
        // with the next one.
        joyDefPos = {finger.x, finger.y, joystickTotal->Position().z};
        return joystickTotal->SetPosition(joyDefPos);
    }
    // Each axis is limited alone, so the knob's range is a square and a corner can give (1, 1).
    const Vector3 aside{std::clamp(finger.x - joyDefPos.x, -joystickRange, joystickRange),
                        std::clamp(finger.y - joyDefPos.y, -joystickRange, joystickRange), 0};
    joystickPad->SetPosition(Lerp(joystickPad->Position(), joyDefPos + aside, GameTime().Delta() * joystickSensivity));
    // The output follows the drawn knob, not the finger, and so lags with it. A knob at (1, -0.5)
    // with range 2 gives (0.5, -0.25).
    const Vector3& knob = joystickPad->LocalPosition();
    Publish(Vector2{knob.x, knob.y} / joystickRange);
}

/// The output drops at once, the picture glides back.
void JoystickController::Rest()
{
    Publish({});
    // Each frame covers a share of the remaining way, 0.2 at 0.02 seconds. Parts that are home are
    // left alone.
    for (const Transform& part : {joystickPad, joystickTotal})
        if (part->LocalPosition() != Vector3())
            part->SetLocalPosition(Lerp(part->LocalPosition(), Vector3(), GameTime().Delta() * returning));
}

void JoystickController::Publish(const Vector2& newValue)
{
    const Handle<FlightManager> flight = FlightManager::Instance();
    // Only the vertical axis is inverted, and only if a flight exists and asks for it.
    inputHelpers[0]->SetValue(flight && flight->IsInputModeInvert() ? -newValue.y : newValue.y);
    inputHelpers[1]->SetValue(newValue.x);
}
}
