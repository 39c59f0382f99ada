#pragma once

#include "mission/EndingShow.h"

namespace Trevalo
{
class CarCameras;

/// Between the end of a mission and its end screen: time slows down while the camera swings around the vehicle. Ends by
/// itself, at a touch or at a key; but who still steers doesn't cut it short.
class EndGameAnimation : public EndingShow
{
public:
    engine::Event<> AnimationCanceled; ///< also before it is finished

    // Each for a second of real time.
    float animationPitchChange = 6;
    float animationYawChange = 15;
    float animationDistanceChange = 6;

    float finishAnimationTimeLimit = 1.5f; ///< real seconds
    float pressesCountAfter = 0.5f;        ///< real seconds
    float animationRequiredTimeScale = 0.2f;
    float animationTimeScaleReductionTimeMultiplier = 0.2f; ///< how much of that it takes to slow down
    bool IsPaused = false;

    static void Describe(engine::Fields<EndGameAnimation>& fields);

    void Play() override;
    void Stop() override;
    bool IsPlaying() const override { return animate; }
    void Pause(bool value) { IsPaused = value; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    float Elapsed() const; ///< real seconds
    void AimCamera();
    float ClearerSide(const CarCameras& camera) const;
    void EndAnimation();
    void SetTouchable(bool touchable);
    engine::Routine ReduceTimeScale(float timeScaleReductionDuration);

    float finishAnimationStartTime = 0;
    float lastTime = 0;
    float preAnimationTimeScale = 1;
    float side = 1;    ///< to which the camera swings; -1: to the other one
    float heading = 0; ///< of the vehicle, degrees
    bool animate = false;
    bool wasAnyKeyDown = false;
};
}
