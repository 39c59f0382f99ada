#pragma once

#include "mission/EndingShow.h"

namespace Trevalo
{
class CarCameras;

/// Slow motion between the end of a mission and its end screen, while the camera swings around the vehicle. A touch or a new key press
/// skips it; keys still held from driving don't.
class EndGameAnimation : public EndingShow
{
public:
    engine::Event<> AnimationCanceled; ///< also raised just before AnimationFinished

    // Changes per second of real time.
    float animationPitchChange = 6;
    float animationYawChange = 15;
    float animationDistanceChange = 6;

    float finishAnimationTimeLimit = 1.5f; ///< real seconds
    float pressesCountAfter = 0.5f;        ///< real seconds
    float animationRequiredTimeScale = 0.2f;
    float animationTimeScaleReductionTimeMultiplier = 0.2f; ///< fraction of finishAnimationTimeLimit in which time slows down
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
    float side = 1;    ///< direction in which the camera swings, 1 or -1
    float heading = 0; ///< of the vehicle, degrees
    bool animate = false;
    bool wasAnyKeyDown = false;
};
}
