#pragma once

#include "IObjectStateRecorder.h"
#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
enum class RecorderState
{
    Idle = 0,
    Recording = 1,
    Rewinding = 2,     ///< the player chooses a moment
    ForcingRewind = 3, ///< time runs back by itself, to just before a crash
};
inline void Describe(engine::Names<RecorderState>& names)
{
    names.Add<RecorderState::Idle, RecorderState::Recording, RecorderState::Rewinding, RecorderState::ForcingRewind>();
}

enum class StopRewindMethod
{
    Regular = 0,
    BulletTime = 1, ///< slowly at first
};
inline void Describe(engine::Names<StopRewindMethod>& names) { names.Add<StopRewindMethod::Regular, StopRewindMethod::BulletTime>(); }

/// Lets the player take back the last seconds of play. Everything that must follow has a recorder of its own, which
/// registers here. One in every game scene.
class GameStateRecorder : public engine::Component
{
public:
    static constexpr int updateOrder = 1000; ///< after all that moves

    /// A scene has its recorder; what was there before registers now.
    static inline engine::Event<> InstanceInit;

    engine::Event<RecorderState> StateChanged;
    engine::Event<bool> RewindOnDemandStateChanged;
    engine::Event<float> TimeSet;
    engine::Event<> Resumed; ///< a rewind is over, and everything stands where it goes on from

    float bufferLengthSecondsHighPerformance = 30;
    float bufferLengthSecondsLowPerformance = 10;
    float forcedTimeRewind = 0.2f;             ///< seconds before a crash; 0: no running back
    float forceRewindAnimationDuration = 0.5f; ///< real seconds

    static void Describe(engine::Fields<GameStateRecorder>& fields);

    static engine::Handle<GameStateRecorder> Instance() { return engine::World::Current().Find<GameStateRecorder>(); }
    /// Everybody who lives in the recorded time stands still meanwhile. False without a recorder.
    static bool IsTurningBack();

    RecorderState State() const { return state; }
    float StateTime() const { return stateTime; } ///< real seconds that the player has seen of it
    void SetState(RecorderState value);
    /// A button offers the rewind while the player drives.
    bool RewindOnDemandActive() const { return rewindOnDemandActive; }
    void SetRewindOnDemandActive(bool value);
    bool RecordingEnabled() const { return CheckRecordingActive(); }
    static bool CheckRecordingActive(); ///< the remote switch
    bool HasRecording() const { return !objectStateRecorders.empty(); }
    static bool RunInLowPerformanceMode();

    float BufferLengthSeconds() const { return bufferLength; }
    float EarliestTime() const;                                     ///< to which a rewind could go back now
    float RecordingStartTime() const { return recordingStartTime; } ///< of what can be taken back, during a rewind
    float RecordingEndTime() const { return recordingEndTime; }

    void RegisterRecorder(IObjectStateRecorder& recorder);
    void DeregisterRecorder(IObjectStateRecorder& recorder);
    void Wake(IObjectStateRecorder& recorder); ///< one that rested has something to record

    /// The next rewind begins by running back to there.
    void SetTimeEndLimit(float time) { rewindTimeEndLimit = time; }
    void ResetTimeEndLimit() { rewindTimeEndLimit = -1; }

    void StartRewind();
    void SetTime(float time); ///< within what was recorded; only while the player chooses
    void StopRewind(StopRewindMethod method);
    void GiveUp();

    void StartRecording();
    void StopRecording();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;

private:
    using Recorders = std::vector<IObjectStateRecorder*>;
    template <class... Parameters>
    void Tell(void (IObjectStateRecorder::*what)(Parameters...), Parameters... parameters);
    void HandleLevelLoaded();
    void ResetRecorderState();
    engine::Routine AnimateForcedTimeRewind(float recordingTimeFrom, float recordingTimeTo);
    void SetTimeInternal(float time);
    void MoveTo(float time);

    float LengthForMachine() const
    {
        return RunInLowPerformanceMode() ? bufferLengthSecondsLowPerformance : bufferLengthSecondsHighPerformance;
    }

    float bufferLength = 0; ///< seconds; whoever chooses another quality has its length from the next level on
    Recorders objectStateRecorders;
    Recorders awake; ///< those of them that are asked after a frame
    RecorderState state = RecorderState::Idle;
    float stateTime = 0;
    bool rewindOnDemandActive = false;
    float recordingStartTime = -1; ///< −1: unset
    float recordingEndTime = 0;
    float playedUntil = 0;         ///< beyond the end of what can be chosen, a crash may lie
    float rewindTimeEndLimit = -1; ///< −1: none
};
}
