#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class StageObjectAnimation;

/// Shows a time that runs out. What that looks like is up to its animation.
class RoundProgress : public engine::Component
{
public:
    engine::Handle<StageObjectAnimation> stageObjectAnimation;

    engine::Event<> TimePassed;

    static void Describe(engine::Fields<RoundProgress>& fields);

    void PlayProgress(float time); ///< seconds
    void StopProgress(); ///< without telling
    void ResetProgress();
    void PauseProgress();
    void UnPauseProgress();

    float Progress() const; ///< 0 to 1
    float CurrentTime() const;
    bool IsRunning() const;
    bool IsPaused() const;
    void OnTimePassed() { TimePassed.Raise(); }

protected:
    void OnCreate() override;
};
}
