/*
 * Plays a short camera swing in slow motion, measured in real time so that the slowdown doesn't
 * stretch it. Play() saves the time scale, starts the slowdown and picks a side to swing to;
 * OnUpdate() then turns and zooms the camera by the time since the last frame. The time limit, a
 * touch or a key leads to EndAnimation(), which goes through Stop() to restore the time scale
 * before it reports the finish.
 */
#include "EndGameAnimation.h"

#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "cameras/ClearView.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/sprite/HitBox.h"
#include "mission/GameManager.h"
#include "ui/input/ObserverCollider.h"
#include "ui/tweens/Tween.h"
#include "vehicles/Vehicle.h"

#include <array>

using namespace engine;
using AnimationContainers::TimeMode;
using AnimationContainers::Tween;

namespace Trevalo
{
namespace
{
const Registered<EndGameAnimation> registered;
}

void EndGameAnimation::Describe(Fields<EndGameAnimation>& fields)
{
    fields.Add<&EndGameAnimation::animationPitchChange, &EndGameAnimation::animationYawChange, &EndGameAnimation::animationDistanceChange,
               &EndGameAnimation::finishAnimationTimeLimit, &EndGameAnimation::pressesCountAfter,
               &EndGameAnimation::animationRequiredTimeScale, &EndGameAnimation::animationTimeScaleReductionTimeMultiplier>();
}

void EndGameAnimation::OnStart()
{
    if (const Handle<ObserverCollider> touches = Get<ObserverCollider>())
        On(touches->TouchUp, [this] {
            // TouchUp may come when nothing plays, so animate is checked first. Unlike a key
            // press, a touch ends the animation at once.
            if (animate && Elapsed() >= pressesCountAfter)
                EndAnimation();
        });
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] { SetTouchable(false); });
}

void EndGameAnimation::SetTouchable(bool touchable)
{
    if (const Handle<HitBox> box = Get<HitBox>())
        box->SetEnabled(touchable);
}

void EndGameAnimation::Play()
{
    wasAnyKeyDown = false;
    lastTime = finishAnimationStartTime = GameTime().RealNow();
    // Must be read before the routine starts: the slowdown begins from this value, and Stop()
    // restores it.
    preAnimationTimeScale = GameTime().Scale();
    // With the defaults, time slows down over 1.5 * 0.2 = 0.3 real seconds, and stays slow for the
    // rest.
    StartRoutine(ReduceTimeScale(finishAnimationTimeLimit * animationTimeScaleReductionTimeMultiplier), "ReduceTimeScale");
    CameraSettingsManager::Instance().ChangeCameraType(CameraType::Outside);
    SetTouchable(true);
    animate = true;
    AimCamera();
    AnimationStarted.Raise();
}

float EndGameAnimation::Elapsed() const { return GameTime().RealNow() - finishAnimationStartTime; }

void EndGameAnimation::AimCamera()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const Handle<GameManager> game = GameManager::Instance();
    if (!cameras.CarCamera() || !game || !game->Vehicle)
        return;
    cameras.SetCameraPosition(RelativeCameraPosition::Free); // whichever way the vehicle still rolls
    if (game->GameResult == GameResult::Failed && game->FailureCause == Gameplay::FailureCause::InWater)
        cameras.CarCamera()->LookAround(nullptr); // the vehicle sinks while the camera stays above the water
    // Without a target there is no heading to measure. OnUpdate() makes the same check, and then
    // neither turns nor zooms.
    if (!cameras.CarCamera()->target)
        return;
    heading = cameras.CarCamera()->target->EulerAngles().y;
    side = ClearerSide(*cameras.CarCamera());
}

/// Picks the side to swing to where no building blocks the view while the camera pulls back: 1 or -1.
float EndGameAnimation::ClearerSide(const CarCameras& camera) const
{
    const LayerMask walls = Layers::Current().Mask({"Default"});
    // Judges the view at the end of the swing, not at its start. With the defaults that is 1.5 *
    // 15 = 22.5 degrees to either side, with pitch and distance each 9 higher.
    const float turn = finishAnimationTimeLimit * animationYawChange, now = heading + camera.yawAngle;
    const float pitch = camera.pitchAngle + finishAnimationTimeLimit * animationPitchChange;
    const Subject end{.aim = camera.target->Position(),
                      .distance = camera.distance + finishAnimationTimeLimit * animationDistanceChange,
                      .points = {{camera.target->Position(), walls}},
                      .room = 1,
                      .covering = walls};
    return ClearestLook(end, std::array{Look{now + turn, pitch}, Look{now - turn, pitch}}).heading > now ? 1 : -1;
}

Routine EndGameAnimation::ReduceTimeScale(float timeScaleReductionDuration)
{
    if (timeScaleReductionDuration > 0)
        co_await Tween(TimeMode::RealTime, timeScaleReductionDuration,
                       [this](float part) { GameTime().SetScale(Lerp(preAnimationTimeScale, animationRequiredTimeScale, part)); });
}

void EndGameAnimation::OnUpdate()
{
    if (!animate || IsPaused)
        return;
    const float now = GameTime().RealNow();
    const float passed = now - lastTime;
    if (const Handle<CarCameras> camera = CameraSettingsManager::Instance().CarCamera(); camera && camera->target)
    {
        const float before = std::exchange(heading, camera->target->EulerAngles().y); // the vehicle may still spin
        // The camera's yaw is relative to the vehicle, so the vehicle's own turn is taken off
        // again. If it spins from 80 to 90 degrees in a frame, 10 is subtracted, and the view
        // changes only by the swing.
        camera->Turn(side * passed * animationYawChange - DeltaAngle(before, heading), passed * animationPitchChange);
        camera->Zoom(camera->distance + passed * animationDistanceChange);
    }
    lastTime = now;
    if (Elapsed() > finishAnimationTimeLimit || wasAnyKeyDown)
        return EndAnimation();
    // A key is only noted here and ends the animation in the next frame, after one more camera
    // step.
    wasAnyKeyDown = Elapsed() >= pressesCountAfter && Input().AnyWentDown();
}

void EndGameAnimation::EndAnimation()
{
    // Comes first, so that listeners to AnimationFinished find the time scale restored and
    // IsPlaying() false.
    Stop();
    SetTouchable(false);
    AnimationFinished.Raise();
}

void EndGameAnimation::Stop()
{
    // Without this check, a call while nothing plays would set an old time scale and raise
    // AnimationCanceled. A direct call during play raises that event but not AnimationFinished.
    if (animate)
    {
        // The routine must end before the scale is restored, or it could go on slowing time down
        // afterwards.
        StopRoutines("ReduceTimeScale");
        GameTime().SetScale(preAnimationTimeScale);
        animate = false;
        AnimationCanceled.Raise();
    }
    lastTime = GameTime().RealNow();
}
}
