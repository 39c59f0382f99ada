/*
 * Runs a countdown on top of an animation, which holds the actual time; the end of the animation
 * is passed on as TimePassed. Disabling notes the current time in goesOnAt, and enabling plays on
 * from there.
 */
#include "RoundProgress.h"

#include "ui/tweens/StageObjectAnimation.h"

namespace Trevalo
{
namespace
{
const engine::Registered<RoundProgress> registered;
}

void RoundProgress::Describe(engine::Fields<RoundProgress>& fields) { fields.Add<&RoundProgress::stageObjectAnimation>(); }

void RoundProgress::OnCreate()
{
    On(stageObjectAnimation->AnimationFinished, [this] { OnTimePassed(); });
}

void RoundProgress::OnEnable()
{
    // The exchange empties goesOnAt, so a noted time is used once; without one, enabling starts
    // nothing.
    if (const std::optional<float> from = std::exchange(goesOnAt, std::nullopt))
        stageObjectAnimation->Play(*from);
}

void RoundProgress::OnDisable()
{
    // A paused progress isn't noted, so enabling doesn't set it going.
    if (stageObjectAnimation && IsRunning() && !IsPaused())
        goesOnAt = CurrentTime();
}

// While this is disabled the start is put off: goesOnAt = 0 lets OnEnable play from the beginning.
void RoundProgress::PlayProgress(float time)
{
    stageObjectAnimation->animationTime = time;
    if (IsActiveAndEnabled())
        stageObjectAnimation->Play();
    else
        goesOnAt = 0;
}

void RoundProgress::StopProgress()
{
    // Otherwise a progress stopped while hidden would start again in OnEnable.
    goesOnAt.reset();
    stageObjectAnimation->Stop();
}

void RoundProgress::ResetProgress()
{
    StopProgress();
    stageObjectAnimation->Rewind();
}

void RoundProgress::PauseProgress() { stageObjectAnimation->Pause(); }

void RoundProgress::UnPauseProgress() { stageObjectAnimation->UnPause(); }

float RoundProgress::Progress() const { return CurrentTime() / stageObjectAnimation->animationTime; }

float RoundProgress::CurrentTime() const { return stageObjectAnimation->CurrentTime(); }

bool RoundProgress::IsRunning() const { return stageObjectAnimation->IsPlaying(); }

bool RoundProgress::IsPaused() const { return stageObjectAnimation->IsPaused(); }
}
