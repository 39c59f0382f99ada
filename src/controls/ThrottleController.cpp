/*
 * Turns a dragged lever into a throttle value and passes it to an AnalogInputHelper. While a
 * finger holds the lever, FollowFinger moves it and takes targetValue from its height;
 * UpdateOutput eases the published value toward that on each update. Events of the flight and the
 * game set the lever or the target directly. OnCreate has to come first, because it creates the
 * helper and measures the lever's range.
 */
#include "ThrottleController.h"

#include "AnalogInputHelper.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "flight/FlightManager.h"
#include "mission/GameManager.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ThrottleController> registered;
constexpr float leverSpeed = 5;
}

void ThrottleController::Describe(Fields<ThrottleController>& fields)
{
    fields.Add<&ThrottleController::sensitivity, &ThrottleController::leverTrans, &ThrottleController::leverTrans_MAX,
               &ThrottleController::barGreenParent, &ThrottleController::defaultValue>();
}

void ThrottleController::OnCreate()
{
    inputHelper = Object().Add<AnalogInputHelper>();
    inputHelper->SetName("Throttle");
    barGreenParent->SetLocalScale({1, 0, 1});
    const Handle<ObserverCollider> collider = Get<ObserverCollider>();
    On(collider->TouchDown, &ThrottleController::Grab);
    On(collider->TouchUp, &ThrottleController::LetGo);
    On(collider->TouchCancel, &ThrottleController::LetGo);
    if (const Handle<DragObserver> observer = DragObserver::Instance())
        observerCamera = observer->Cam;
    Measure();
}

void ThrottleController::Measure()
{
    // The lever's place at the first call counts as zero throttle, so it must not be measured
    // again once the lever has moved.
    if (std::exchange(initialized, true))
        return;
    leverDefaultLocalPosition = leverTargetPos = leverTrans->LocalPosition();
    clampLeverValueMin = leverTargetPos.y;
    clampLeverValueMax = leverTrans_MAX->LocalPosition().y;
}

void ThrottleController::OnStart()
{
    if (const Handle<FlightManager> flight = FlightManager::Instance())
    {
        On(flight->BreakButtonPressedEvent, [this] { SetToZero(); });
        On(flight->SetThrottleValEvent, [this](float, bool inAir) { HandleSetThrottleVal(inAir); });
    }
    // The default is published before the component is switched off; loading a vehicle or setting
    // the throttle by event switches it on again.
    const auto end = [this] {
        Reset();
        SetEnabled(false);
    };
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->GameFinished, end);
    On(game->EndGameAnimationStarted, end);
    On(game->VehicleLoaded, [this] { SetEnabled(true); });
    On(game->GameRestart, [this] {
        SetToZero();
        Reset();
    });
}

void ThrottleController::Grab(ObserverTouch& touch)
{
    currentTouchFingerId = touch.fingerId;
    touchDownPos = touch.worldPosition.y;
    // Keeps the lever from jumping to the finger: with the finger at 130 and the lever at 100 the
    // difference is 30, so a finger at 150 asks for 120.
    diffPos = touchDownPos - leverTargetPos.y;
}

void ThrottleController::LetGo() { currentTouchFingerId = -1; }

void ThrottleController::FollowFinger()
{
    // If the finger isn't among the touches, its last height stays in use.
    for (const Touch& touch : Input().Touches())
        if (touch.finger == currentTouchFingerId)
            touchDownPos = observerCamera->ScreenToWorld({touch.position.x, touch.position.y, 0}).y;
    const float wanted = std::clamp(touchDownPos - diffPos, clampLeverValueMin, clampLeverValueMax);
    Vector3 place = leverTargetPos;
    place.y = Lerp(place.y, wanted, GameTime().Delta() * leverSpeed);
    MoveLever(place);
    // Follows the lever as shown, not the finger: in a range from 20 to 120, a lever at 70 gives
    // 0.5.
    targetValue = InverseLerp(clampLeverValueMin, clampLeverValueMax, place.y);
}

void ThrottleController::MoveLever(const Vector3& place)
{
    // Grab and FollowFinger continue from leverTargetPos, so it has to change together with the
    // shown position.
    leverTargetPos = place;
    leverTrans->SetLocalPosition(place);
}

void ThrottleController::OnUpdate()
{
    if (currentTouchFingerId >= 0)
        FollowFinger();
    // Also runs when nobody holds the lever, so that the throttle still catches up with it.
    UpdateOutput();
    if (const Handle<FlightManager> flight = FlightManager::Instance())
        barGreenParent->SetLocalScale({1, flight->airplane_speedRelativeToMax(), 1});
}

void ThrottleController::UpdateOutput()
{
    // Easing alone would come ever closer without arriving; from 0.996 the value goes straight to
    // 1.
    const bool arrives = std::abs(value - targetValue) <= 0.005f;
    Publish(arrives ? targetValue : Lerp(value, targetValue, sensitivity * GameTime().Delta()));
}

void ThrottleController::Publish(float newValue)
{
    value = newValue;
    inputHelper->SetValue(value);
}

void ThrottleController::SetToZero()
{
    MoveLever(leverDefaultLocalPosition);
    targetValue = 0;
    // Takes just one step toward 0 now; later updates take the rest.
    UpdateOutput();
}

// Sets the value at once, without easing, but leaves the lever where it is. A restart therefore
// calls SetToZero as well.
void ThrottleController::Reset()
{
    targetValue = defaultValue;
    Publish(defaultValue);
    LetGo();
}

void ThrottleController::HandleSetThrottleVal(bool inAir)
{
    const Vector3& full = leverTrans_MAX->LocalPosition();
    // In the air the lever stands 5 units below its top place although the throttle is 1. Once a
    // finger holds it, the value comes from its place again.
    MoveLever(inAir ? full - Vector3{0, 5, 0} : leverDefaultLocalPosition);
    leverDefaultLocalPosition.z = leverTargetPos.z = full.z;
    targetValue = float(inAir);
    Publish(targetValue);
    SetEnabled(true);
}
}
