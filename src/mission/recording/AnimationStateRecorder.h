#pragma once

#include "IntervalFrameRecorder.h"
#include "Settling.h"
#include "mission/level/IZoneAnimation.h"

namespace Trevalo::GameStateRecording
{
/// Opens a barrier when the player's vehicle enters its zone, closes it behind the vehicle, and records it for rewinds. It opens with
/// recording switched off as well.
class AnimationStateRecorder : public IntervalFrameRecorder, public Levels::IZoneAnimation
{
public:
    void AnimationStart() override;
    void AnimationBack() override;
    void Reset() override;
    void StopRewind(float time) override;

protected:
    void ListValues() override;
    void OnPhysicsStep() override;

private:
    void Fire(const char* trigger);

    int inZone = 0;
    Settling settling;
};
}
