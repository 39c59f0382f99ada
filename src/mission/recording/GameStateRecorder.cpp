/*
 * Drives recording and rewinding as a state machine around the game clock. A loaded level resets
 * the recorders and starts recording, and late updates in play then record those that are awake.
 * StartRewind pauses the level and fixes the range to choose from, SetTime turns back the clock
 * and restores the objects, and StopRewind or GiveUp has the recorders drop what came later. Calls
 * to the registered recorders go through Tell, except for the recording of frames, which uses the
 * shorter awake list.
 */
#include "GameStateRecorder.h"

#include "engine/math/Approach.h"
#include "engine/object/TheOne.h"
#include "mission/GameManager.h"
#include "mission/performance/DevicePerformance.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "ui/tweens/Tween.h"

using namespace engine;
using AnimationContainers::TimeMode;
using AnimationContainers::Tween;

namespace Trevalo
{
namespace
{
const Registered<GameStateRecorder> registered;
}

void GameStateRecorder::Describe(Fields<GameStateRecorder>& fields)
{
    fields.Add<&GameStateRecorder::bufferLengthSecondsHighPerformance, &GameStateRecorder::bufferLengthSecondsLowPerformance,
               &GameStateRecorder::forcedTimeRewind, &GameStateRecorder::forceRewindAnimationDuration>();
}

bool GameStateRecorder::IsTurningBack()
{
    const Handle<GameStateRecorder> recorder = TheOne<GameStateRecorder>();
    return recorder && (recorder->state == RecorderState::Rewinding || recorder->state == RecorderState::ForcingRewind);
}

bool GameStateRecorder::CheckRecordingActive() { return HubrexUtil::GetRemoteParamBool(RemoteParamName::ENABLE_TIME_REWIND, true); }

bool GameStateRecorder::RunInLowPerformanceMode()
{
    return Performance::DevicePerformance::Instance().ClassSlowerEqual(Performance::DevicePerformanceClass::Medium_Slow);
}

void GameStateRecorder::OnCreate()
{
    wasSwitchedOn = CheckRecordingActive();
    // Must be set before InstanceInit: recorders waiting for that event register during it, and
    // get this length in InitObject.
    bufferLength = LengthForMachine();
    InstanceInit.Raise();
}

void GameStateRecorder::OnStart()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->LevelLoaded, &GameStateRecorder::HandleLevelLoaded);
    On(game->GameRestart, &GameStateRecorder::StopRecording);
    On(game->GameFinished, &GameStateRecorder::StopRecording);
}

void GameStateRecorder::SetState(RecorderState value)
{
    state = value;
    stateTime = 0;
    StateChanged.Raise(value);
}

void GameStateRecorder::SetRewindOnDemandActive(bool value)
{
    if (std::exchange(rewindOnDemandActive, value) != value)
        RewindOnDemandStateChanged.Raise(value);
}

void GameStateRecorder::RegisterRecorder(IObjectStateRecorder& recorder)
{
    recorder.InitObject(bufferLength);
    objectStateRecorders.push_back(&recorder);
    awake.push_back(&recorder);
}

void GameStateRecorder::DeregisterRecorder(IObjectStateRecorder& recorder)
{
    // Both lists hold plain pointers, so a recorder left in either would be called after its
    // destruction.
    for (Recorders* list : {&objectStateRecorders, &awake})
        if (const auto found = std::ranges::find(*list, &recorder); found != list->end())
            list->erase(found);
}

void GameStateRecorder::Wake(IObjectStateRecorder& recorder)
{
    if (std::ranges::find(awake, &recorder) == awake.end())
        awake.push_back(&recorder);
}

/// Recorders may register or deregister during these calls, as when an object is destroyed along with its recorder.
template <class... Parameters>
void GameStateRecorder::Tell(void (IObjectStateRecorder::*what)(Parameters...), Parameters... parameters)
{
    // Iterates over a copy, since the member may change during the calls. A recorder that has left
    // the live list is skipped without being dereferenced. One that registers meanwhile misses
    // this round, but RegisterRecorder has already initialized it.
    const Recorders told = objectStateRecorders;
    for (std::size_t i = 0; i < told.size(); ++i)
    {
        const bool isInPlace = i < objectStateRecorders.size() && objectStateRecorders[i] == told[i]; // saves thousands of searches
        if (isInPlace || std::ranges::find(objectStateRecorders, told[i]) != objectStateRecorders.end())
            (told[i]->*what)(parameters...);
    }
}

void GameStateRecorder::HandleLevelLoaded()
{
    ResetRecorderState();
    recordingStartTime = GameManager::Instance()->ElapsedTime;
    StartRecording();
}

void GameStateRecorder::ResetRecorderState()
{
    recordingStartTime = -1;
    recordingEndTime = 0;
    ResetTimeEndLimit();
    // Recorders size their storage by this length, so a new one requires InitObject, which
    // discards the old recording.
    if (const float length = LengthForMachine(); std::exchange(bufferLength, length) != length)
        Tell(&IObjectStateRecorder::InitObject, length);
    Tell(&IObjectStateRecorder::Reset);
}

/// After a rewind, objects may differ slightly from what was recorded, so all recorders are called once.
void GameStateRecorder::StartRecording()
{
    awake = objectStateRecorders;
    SetState(RecorderState::Recording);
}

void GameStateRecorder::StopRecording()
{
    StopRoutines();
    SetRewindOnDemandActive(false);
    SetState(RecorderState::Idle);
}

void GameStateRecorder::OnLateUpdate()
{
    stateTime += std::min(GameTime().RealDelta(), 0.1f); // the player can't react during a long frame
    const Handle<GameManager> game = GameManager::Instance();
    if (state != RecorderState::Recording || !game || !game->IsGameStarted)
        return;
    for (std::size_t i = 0; i < awake.size(); ++i) // a recorder may wake others while it reads its values
        awake[i]->RecordFrame(game->ElapsedTime);
    // Resting recorders only leave this list; they stay in objectStateRecorders and still take
    // part in a rewind.
    std::erase_if(awake, [](const IObjectStateRecorder* recorder) { return recorder->Rests(); });
}

float GameStateRecorder::EarliestTime() const
{
    // With a buffer of 30 s and a start at 5, a clock of 50 gives 20, and a clock of 12 gives 5.
    return std::max({0.0f, recordingStartTime, GameManager::Instance()->ElapsedTime - bufferLength});
}

void GameStateRecorder::StartRewind()
{
    if (IsTurningBack())
        return;
    SetRewindOnDemandActive(false);
    GameManager& game = *GameManager::Instance();
    game.PauseLevel(true);
    const float now = game.ElapsedTime;
    // Stored because EarliestTime depends on the clock, which is about to run back. It remains the
    // lower bound after resuming: older frames may already have been overwritten.
    recordingStartTime = EarliestTime();
    recordingEndTime = playedUntil = now;
    Tell(&IObjectStateRecorder::StartRewind, now);

    // With a start of 10, a clock of 20 and a limit of 18, the player can choose from 10 to 18,
    // while playedUntil stays 20. An unset limit of −1 fails the first test, as the start is at
    // least 0.
    if (rewindTimeEndLimit >= recordingStartTime && rewindTimeEndLimit < recordingEndTime)
    {
        recordingEndTime = std::exchange(rewindTimeEndLimit, -1);
        if (forcedTimeRewind > 0)
        {
            SetState(RecorderState::ForcingRewind);
            StartRoutine(AnimateForcedTimeRewind(now, recordingEndTime), "AnimateForcedTimeRewind");
            return;
        }
        MoveTo(recordingEndTime);
    }
    SetState(RecorderState::Rewinding);
}

Routine GameStateRecorder::AnimateForcedTimeRewind(float recordingTimeFrom, float recordingTimeTo)
{
    // Calls SetTimeInternal because MoveTo would clamp to recordingEndTime, which is already the
    // target: on the way from 20 to 18, each step would land on 18. TimeSet is therefore raised
    // only on arrival.
    co_await Tween(TimeMode::RealTime, forceRewindAnimationDuration,
                   [=, this](float part) { SetTimeInternal(Lerp(recordingTimeFrom, recordingTimeTo, part)); });
    MoveTo(recordingTimeTo);
    SetState(RecorderState::Rewinding);
}

void GameStateRecorder::SetTimeInternal(float time)
{
    // The clock goes first, so a recorder that reads ElapsedTime while it restores its object gets
    // the restored time.
    GameManager::Instance()->TurnBackClock(time);
    Tell(&IObjectStateRecorder::SetFrame, time);
}

void GameStateRecorder::MoveTo(float time)
{
    const float chosen = std::clamp(time, recordingStartTime, recordingEndTime);
    SetTimeInternal(chosen);
    TimeSet.Raise(chosen);
}

void GameStateRecorder::SetTime(float time)
{
    if (state == RecorderState::Rewinding)
        MoveTo(time);
}

void GameStateRecorder::StopRewind(StopRewindMethod method)
{
    if (!IsTurningBack())
        return;
    // Skips the rest of the animation but still goes to the limit, so play can't resume after it.
    if (state == RecorderState::ForcingRewind)
    {
        StopRoutines();
        MoveTo(recordingEndTime);
    }
    GameManager& game = *GameManager::Instance();
    // Later frames must go before recording restarts: new ones would have earlier times, and the
    // search by time needs sorted entries. IsTurningBack remains true until StartRecording, also
    // for handlers of Resumed.
    Tell(&IObjectStateRecorder::StopRewind, game.ElapsedTime);
    Resumed.Raise();
    if (method == StopRewindMethod::BulletTime)
        game.UnpauseBulletTime();
    else
        game.PauseLevel(false);
    StartRecording();
}

/// The mission ends during a rewind: restores the end of play, not the moment that the player looked at last.
void GameStateRecorder::GiveUp()
{
    if (!IsTurningBack())
        return;
    // MoveTo would clamp this to recordingEndTime, which is earlier than playedUntil if a limit
    // was set.
    SetTimeInternal(playedUntil);
    Tell(&IObjectStateRecorder::StopRewind, playedUntil);
    Resumed.Raise();
    StopRecording();
}
}
