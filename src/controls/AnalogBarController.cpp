/*
 * Turns the place of a dragged lever into steering, or into throttle and brake. A touch stores its
 * finger; while it is held, OnUpdate derives targetValue from the finger's place, lets value
 * follow, and publishes each change through SetInput. Letting go only forgets the finger, so lever
 * and output keep their setting. Grab calls Measure before FollowFinger needs the limits.
 * ResetSlider brings value, output and lever back to the middle together.
 */
#include "AnalogBarController.h"

#include "AnalogInputHelper.h"
#include "SteeringOptionsManager.h"
#include "engine/data/Log.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<AnalogBarController> registered;

/// Shows the first dots, up to this fraction of them.
void ShowFirst(const std::vector<Handle<SceneObject>>& dots, float share)
{
    // Of 10 dots, a share of 0.25 shows those with an index below 2.5, which are the first three.
    for (std::size_t i = 0; i < dots.size(); ++i)
        dots[i]->SetActive(float(i) < float(dots.size()) * share);
}
}

void Describe(Names<AnalogBarControllerType>& names)
{
    using enum AnalogBarControllerType;
    names.Add<vertical, horizontal, heli>();
}

void AnalogBarController::Describe(Fields<AnalogBarController>& fields)
{
    using A = AnalogBarController;
    fields.Add<&A::dotsRed, &A::dotsGreen, &A::type, &A::sensitivity, &A::leverTrans, &A::leverTrans_MAX, &A::barRedParent,
               &A::barGreenParent, &A::showRigidVelocityOnBars, &A::velocityOnBarFactor, &A::deadZone>();
}

void AnalogBarController::OnCreate()
{
    const auto add = [this](const char* name) {
        inputHelpers.push_back(Object().Add<AnalogInputHelper>());
        inputHelpers.back()->SetName(name);
    };
    add(IsHorizontal() ? "Steer" : "Throttle");
    if (type == AnalogBarControllerType::vertical)
        add("Brakes");
    // Steering runs from −1 to 1 and rests at 0; the vertical types run from 0 to 1 and rest at
    // 0.5.
    defaultValue = IsHorizontal() ? 0 : 0.5f;
    ShowBars(0, 0);
    const Handle<ObserverCollider> collider = Get<ObserverCollider>();
    On(collider->TouchDown, &AnalogBarController::Grab);
    On(collider->TouchUp, [this] { LetGo(); });
    On(collider->TouchCancel, [this] { LetGo(); });
    if (const Handle<DragObserver> observer = DragObserver::Instance())
        observerCamera = observer->Cam;
    if (const Handle<SteeringOptionsManager> options = SteeringOptionsManager::Instance())
        On(options->ArrangementShown, [this] { isBehindPause = false; }); // the player may have chosen other controls meanwhile
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->VehicleLoaded, &AnalogBarController::HandleVehicleLoaded);
    On(game->GameRestart, &AnalogBarController::ResetSlider);
    On(game->EndGameAnimationStarted, [this] { steeringEnabled = false; });
    On(game->GameFinished, [this] {
        rigid = {};
        LetGo();
        SetEnabled(false);
    });
}

void AnalogBarController::OnEnable()
{
    // After a pause the lever keeps its setting, unless the arrangement was shown meanwhile;
    // otherwise enabling resets it.
    if (!std::exchange(isBehindPause, false))
        ResetSlider();
}

void AnalogBarController::OnDisable()
{
    const Handle<GameManager> game = GameManager::Instance();
    isBehindPause = game && game->IsPaused();
}

void AnalogBarController::Measure()
{
    // The first grab comes before this class has moved the lever, so its rest position can still
    // be read here.
    if (std::exchange(initialized, true))
        return;
    leverDefaultLocalPosition = leverTrans->LocalPosition();
    const float own = Along(Position()), rest = Along(leverTrans->Position()) - own;
    clampLeverValueMax = Along(leverTrans_MAX->Position()) - own;
    // The lower limit mirrors the upper one about the rest position: rest 1 and maximum 4 give a
    // minimum of −2.
    clampLeverValueMin = rest - (clampLeverValueMax - rest);
}

void AnalogBarController::Grab(ObserverTouch& touch)
{
    Log().Info("TOUCH");
    Measure();
    currentTouchFingerId = touch.fingerId;
}

void AnalogBarController::LetGo() { currentTouchFingerId = -1; }

void AnalogBarController::MoveLever(float along)
{
    Vector3 place = leverTrans->Position();
    (IsHorizontal() ? place.x : place.y) = along;
    leverTrans->SetPosition(place);
}

void AnalogBarController::FollowFinger()
{
    // If the finger isn't among the touches, the lever keeps its present place.
    float along = Along(leverTrans->Position());
    for (const Touch& touch : Input().Touches())
        if (touch.finger == currentTouchFingerId)
            along = Along(observerCamera->ScreenToWorld({touch.position.x, touch.position.y, 0}));
    const float own = Along(Position()); // this control may still be sliding in
    along = std::clamp(along - own, clampLeverValueMin, clampLeverValueMax);
    // With limits of −2 and 2, a lever at 1 has a share of 0.75, which means 0.5 for steering and
    // 0.75 for the vertical types.
    const float share = InverseLerp(clampLeverValueMin, clampLeverValueMax, along);
    targetValue = IsHorizontal() ? share * 2 - 1 : share;
    isDeadZone = std::abs(targetValue - defaultValue) < deadZone;
    if (isDeadZone)
    {
        targetValue = defaultValue;
        along = (clampLeverValueMin + clampLeverValueMax) / 2;
    }
    MoveLever(own + along);
}

void AnalogBarController::OnUpdate()
{
    if (!steeringEnabled)
        return;
    if (currentTouchFingerId >= 0)
        FollowFinger();
    if (value != targetValue)
    {
        // Lerp covers only part of the remaining distance, 0.08 of it at sensitivity 4 and 0.02
        // seconds. The last 0.005 is therefore jumped, so that value meets its target and
        // publishing ends.
        const bool arrives = std::abs(value - targetValue) <= 0.005f;
        value = arrives ? targetValue : Lerp(value, targetValue, sensitivity * GameTime().Delta());
        SetInput();
    }
    // Only the speed along the body's forward axis counts, and it is negative in reverse. At a
    // factor of 0.15, 4 m/s fill 0.6 of the bar.
    if (rigid && showRigidVelocityOnBars)
        UpdateRigidVelocityOnBars(IsHorizontal() ? PlayerInput::Instance().Steer()
                                                 : Dot(rigid->Velocity(), rigid->Rotation() * Vector3::Forward()) * velocityOnBarFactor);
}

void AnalogBarController::SetInput()
{
    // A vertical value of 0.75 becomes 0.5, and 0.25 becomes −0.5.
    const float away = IsHorizontal() ? value : (value - defaultValue) * 2; // −1 to 1
    // In the dead zone the output drops to 0 at once, while the bars still follow value to the
    // middle.
    const float published = isDeadZone ? 0 : away;
    if (IsHorizontal())
        inputHelpers[0]->SetValue(published);
    else
    {
        // The sign chooses the output, so throttle and brakes are never on together: −0.5 gives
        // throttle 0 and brakes 0.5. The heli type has no second helper, and its lower half gives
        // just 0.
        inputHelpers[0]->SetValue(std::max(published, 0.0f));
        if (inputHelpers.size() > 1)
            inputHelpers[1]->SetValue(std::max(-published, 0.0f));
    }
    if (!showRigidVelocityOnBars)
        ShowBars(std::max(-away, 0.0f), std::max(away, 0.0f));
}

void AnalogBarController::ShowBars(float red, float green)
{
    const auto stretch = [this](const Transform& bar, float length) {
        if (bar)
            bar->SetLocalScale(IsHorizontal() ? Vector3{length, 1, 1} : Vector3{1, length, 1});
    };
    stretch(barRedParent, red);
    stretch(barGreenParent, green);
    // Horizontal controls keep all their dots lit, whatever the bars show.
    SetDots(IsHorizontal() ? 1 : red, IsHorizontal() ? 1 : green);
}

void AnalogBarController::SetDots(float red, float green) const
{
    ShowFirst(dotsRed, red);
    ShowFirst(dotsGreen, green);
}

void AnalogBarController::UpdateRigidVelocityOnBars(float shown)
{
    shown = std::clamp(shown, -1.0f, 1.0f);
    ShowBars(std::max(-shown, 0.0f), std::max(shown, 0.0f));
}

void AnalogBarController::ResetSlider()
{
    steeringEnabled = true;
    value = targetValue = defaultValue;
    SetInput();
    // Before the first grab no rest position has been measured, and the lever hasn't been moved
    // from it either.
    if (initialized) // keeps the lever in line with its value
        leverTrans->SetLocalPosition(leverDefaultLocalPosition);
}

void AnalogBarController::HandleVehicleLoaded()
{
    // OnEnable skips the reset after a pause, so a new vehicle needs this one.
    ResetSlider();
    rigid = PlayersVehicle()->Rigidbody();
    SetEnabled(true);
}
}
