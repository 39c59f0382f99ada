/*
 * Drives an animator from the steering in the cabin view. Each update reads the current state,
 * sets the "Left" and "Right" flags that request a turn, and then smooths a playback speed,
 * positive into the turn and negative out of it.
 */
#include "CabinWheelAnimation.h"

#include "CameraSettingsManager.h"
#include "engine/animation/Animator.h"
#include "engine/math/Approach.h"
#include "vehicles/wheeled/CarController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CabinWheelAnimation> registered;
constexpr std::uint32_t IdleState = NameHash("Base.Idle"), RightState = NameHash("Base.Right"), LeftState = NameHash("Base.Left");
}

void CabinWheelAnimation::Describe(Fields<CabinWheelAnimation>& fields)
{
    fields.Add<&CabinWheelAnimation::inverse, &CabinWheelAnimation::smooth, &CabinWheelAnimation::backSmooth,
               &CabinWheelAnimation::backSpeed, &CabinWheelAnimation::forwardSpeed>();
}

void CabinWheelAnimation::OnCreate()
{
    carController = FindAbove<CarController>();
    controller = Get<Animator>();
}

void CabinWheelAnimation::OnUpdate()
{
    if (!carController || CameraSettingsManager::Instance().CurrentCamType() != CameraType::Cabin)
        return;
    const float steering = carController->steering * (inverse ? 1.0f : -1.0f);
    const AnimatorMoment now = controller->Current();
    const float time = now.normalizedTime;
    const bool idle = now.path == IdleState, left = now.path == LeftState, right = now.path == RightState;
    // A turn to one side ends only once the wheel is straight again.
    controller->SetBool("Left", steering < 0 ? idle || left || (right && time <= 0) : left && time > 0);
    // Steering right while the left turn is at 0.6 keeps "Left" set and "Right" clear. The left
    // turn plays back to 0 first, and only then is "Right" set.
    controller->SetBool("Right", steering > 0 ? idle || right || (left && time <= 0) : right && time > 0);
    if ((left && steering < 0) || (right && steering > 0))
        PlayForward();
    else if (left || right)
        PlayBack(now.path, time);
    else
        speed = speedVelo = 0;
    controller->SetFloat("Speed", speed);
}

void CabinWheelAnimation::PlayForward()
{
    if (speed < 0)
    {
        // Starts at a fifth of the full speed, 0.08 by default, so that the hands don't go on
        // backwards while the smoothing climbs from a negative speed.
        speed = forwardSpeed / 5;
        speedVelo = 0;
    }
    speed = SmoothDamp(speed, forwardSpeed, speedVelo, smooth, GameTime().Delta());
}

void CabinWheelAnimation::PlayBack(std::uint32_t state, float time)
{
    // A turn held for long can run past its end. Playing back from 1.7 would show no movement
    // until 1, so it starts from the end.
    if (time > 1)
        controller->Play(state, 1);
    if (speed > 0)
        speed = speedVelo = 0;
    speed = SmoothDamp(speed, backSpeed, speedVelo, backSmooth, GameTime().Delta());
}
}
