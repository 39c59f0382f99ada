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

void RoundProgress::PlayProgress(float time)
{
    stageObjectAnimation->animationTime = time;
    stageObjectAnimation->Play();
}

void RoundProgress::StopProgress() { stageObjectAnimation->Stop(); }

void RoundProgress::ResetProgress()
{
    stageObjectAnimation->Stop();
    stageObjectAnimation->Rewind();
}

void RoundProgress::PauseProgress() { stageObjectAnimation->Pause(); }

void RoundProgress::UnPauseProgress() { stageObjectAnimation->UnPause(); }

float RoundProgress::Progress() const { return CurrentTime() / stageObjectAnimation->animationTime; }

float RoundProgress::CurrentTime() const { return stageObjectAnimation->CurrentTime(); }

bool RoundProgress::IsRunning() const { return stageObjectAnimation->IsPlaying(); }

bool RoundProgress::IsPaused() const { return stageObjectAnimation->IsPaused(); }
}
