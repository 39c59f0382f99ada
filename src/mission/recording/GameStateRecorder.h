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
    Rewinding = 2,     ///< the player chooses the moment to resume from
    ForcingRewind = 3, ///< time runs back by itself to the limit from SetTimeEndLimit
};
inline void Describe(engine::Names<RecorderState>& names)
{
    names.Add<RecorderState::Idle, RecorderState::Recording, RecorderState::Rewinding, RecorderState::ForcingRewind>();
}

enum class StopRewindMethod
{
    Regular = 0,
    BulletTime = 1, ///< resumes in slow motion
};
inline void Describe(engine::Names<StopRewindMethod>& names) { names.Add<StopRewindMethod::Regular, StopRewindMethod::BulletTime>(); }

/// Lets the player rewind the last seconds of play. Everything that has to be restored has a recorder of its own, which registers here.
/// Every game scene has a GameStateRecorder.
class GameStateRecorder : public engine::Component
{
public:
    static constexpr int updateOrder = 1000; ///< after all that moves

    /// Raised when the scene's recorder is created. Object recorders that started earlier register then.
    static inline engine::Event<> InstanceInit;

    engine::Event<RecorderState> StateChanged;
    engine::Event<bool> RewindOnDemandStateChanged;
    engine::Event<float> TimeSet;
    engine::Event<> Resumed; ///< a rewind is over, and everything has been restored

    float bufferLengthSecondsHighPerformance = 30;
    float bufferLengthSecondsLowPerformance = 10;
    float forcedTimeRewind = 0.2f;             ///< seconds before a delayed crash to which its rewind runs back; 0: jumps to the crash
    float forceRewindAnimationDuration = 0.5f; ///< real seconds

    static void Describe(engine::Fields<GameStateRecorder>& fields);

    static engine::Handle<GameStateRecorder> Instance() { return engine::World::Current().Find<GameStateRecorder>(); }
    /// True during a rewind, when recorded objects must not move by themselves. False without a recorder.
    static bool IsTurningBack();

    RecorderState State() const { return state; }
    float StateTime() const { return stateTime; } ///< real seconds in this state; a long frame counts as 0.1
    void SetState(RecorderState value);
    /// Whether a button offers the rewind while the player drives.
    bool RewindOnDemandActive() const { return rewindOnDemandActive; }
    void SetRewindOnDemandActive(bool value);
    /// Switched on, and already so when the mission's scene was made: else it has neither recordings nor the window of the rewind.
    bool RecordingEnabled() const { return wasSwitchedOn && CheckRecordingActive(); }
    static bool CheckRecordingActive(); ///< the remote configuration's switch
    bool HasRecording() const { return !objectStateRecorders.empty(); }
    static bool RunInLowPerformanceMode();

    float BufferLengthSeconds() const { return bufferLength; }
    float EarliestTime() const;                                     ///< that a rewind could reach now
    float RecordingStartTime() const { return recordingStartTime; } ///< during a rewind, the earliest time to choose
    float RecordingEndTime() const { return recordingEndTime; }

    void RegisterRecorder(IObjectStateRecorder& recorder);
    void DeregisterRecorder(IObjectStateRecorder& recorder);
    void Wake(IObjectStateRecorder& recorder); ///< a resting recorder has something to record again

    /// The next rewind starts by running back to this time, and can't resume later than that.
    void SetTimeEndLimit(float time) { rewindTimeEndLimit = time; }
    void ResetTimeEndLimit() { rewindTimeEndLimit = -1; }

    void StartRewind();
    void SetTime(float time); ///< clamped to the recorded time; only works while the player chooses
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

    bool wasSwitchedOn = false;
    float bufferLength = 0; ///< seconds; a change of quality takes effect with the next level
    Recorders objectStateRecorders;
    Recorders awake; ///< recorders that are called every frame; the others rest
    RecorderState state = RecorderState::Idle;
    float stateTime = 0;
    bool rewindOnDemandActive = false;
    float recordingStartTime = -1; ///< −1: unset
    float recordingEndTime = 0;
    float playedUntil = 0;         ///< end of play; later than recordingEndTime if a limit was set
    float rewindTimeEndLimit = -1; ///< −1: none
};
}
