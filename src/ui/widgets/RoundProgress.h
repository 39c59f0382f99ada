#pragma once

#include "engine/object/Component.h"

#include <optional>

namespace Trevalo
{
class StageObjectAnimation;

/// Shows a time running out, by whatever its animation does. While it is hidden, for instance behind a menu, its time stands still.
class RoundProgress : public engine::Component
{
public:
    engine::Handle<StageObjectAnimation> stageObjectAnimation;

    engine::Event<> TimePassed;

    static void Describe(engine::Fields<RoundProgress>& fields);

    void PlayProgress(float time); ///< seconds
    void StopProgress();           ///< without raising TimePassed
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
    void OnEnable() override;
    void OnDisable() override;

private:
    std::optional<float> goesOnAt; ///< seconds at which to resume once it is enabled
};
}
