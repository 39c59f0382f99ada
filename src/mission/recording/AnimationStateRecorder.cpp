#include "AnimationStateRecorder.h"

#include "engine/animation/Animator.h"

using namespace engine;

namespace Trevalo::GameStateRecording
{
namespace
{
const Registered<AnimationStateRecorder> registered;
}

void AnimationStateRecorder::ListValues()
{
    LiveState state;
    state.Add(*Get<Animator>());
    Frames(std::move(state));
}

void AnimationStateRecorder::Fire(const char* trigger)
{
    if (settling.IsOver()) // otherwise the rewind has already restored the animation
        Get<Animator>()->SetTrigger(trigger);
}

void AnimationStateRecorder::AnimationStart()
{
    if (inZone++ == 0)
        Fire("OnEntry");
}

void AnimationStateRecorder::AnimationBack()
{
    inZone = std::max(inZone - 1, 0);
    if (inZone == 0)
        Fire("OnExit");
}

void AnimationStateRecorder::Reset()
{
    inZone = 0;
    Get<Animator>()->Play("Start");
    IntervalFrameRecorder::Reset();
}

void AnimationStateRecorder::StopRewind(float time)
{
    IntervalFrameRecorder::StopRewind(time);
    settling.Begin();
}

/// After a rewind, corrects an animation that doesn't match the zone, since the restored state may lie between two recorded ones.
void AnimationStateRecorder::OnPhysicsStep()
{
    if (!settling.Step())
        return;
    const bool isAtStart = Get<Animator>()->Current().name == NameHash("Start");
    if (isAtStart == (inZone > 0))
        Fire(isAtStart ? "OnEntry" : "OnExit");
}
}
