#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
enum class RecorderState
{
    Idle = 0,
    Recording = 1,
    Rewinding = 2,
    ForcingRewind = 3,
};
inline void Describe(engine::Names<RecorderState>& names)
{
    names.Add<RecorderState::Idle, RecorderState::Recording, RecorderState::Rewinding, RecorderState::ForcingRewind>();
}

/// Records the last seconds of play, so that the player can take them back. Scenes don't hold one yet.
class GameStateRecorder : public engine::Component
{
public:
    static engine::Handle<GameStateRecorder> Instance() { return engine::World::Current().Find<GameStateRecorder>(); }

    /// Everybody who lives in the recorded time stands still meanwhile. False without a recorder.
    static bool IsTurningBack()
    {
        const engine::Handle<GameStateRecorder> recorder = Instance();
        return recorder && (recorder->State() == RecorderState::Rewinding || recorder->State() == RecorderState::ForcingRewind);
    }

    engine::Event<RecorderState> StateChanged;
    float forcedTimeRewind = 0; ///< seconds

    RecorderState State() const { return RecorderState::Idle; }
    bool RecordingEnabled() const { return false; }
    bool HasRecording() const { return false; }
    void SetTimeEndLimit(float) {}
    void StartRewind() {}
    void SetRewindOnDemandActive(bool) {}
};
}
