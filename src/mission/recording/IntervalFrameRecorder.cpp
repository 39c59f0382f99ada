/*
 * Links the recorded values of one object to the scene's GameStateRecorder. Registering leads to
 * InitObject, which has the subclass list its values; later callbacks are passed on to these in
 * the order of the list. A recorder can rest while its object doesn't change, and is woken by an
 * event.
 */
#include "IntervalFrameRecorder.h"

#include "GameStateRecorder.h"
#include "engine/physics/RigidBody.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
void IntervalFrameRecorder::Describe(Fields<IntervalFrameRecorder>& fields)
{
    fields.Add<&IntervalFrameRecorder::recordIntervalHighPerformance, &IntervalFrameRecorder::recordIntervalLowPerformance>();
}

void IntervalFrameRecorder::OnStart()
{
    NowOrOnce(bool(GameStateRecorder::Instance()), GameStateRecorder::InstanceInit, [this] { Register(); });
}

bool IntervalFrameRecorder::IsSwitchedOn() const { return GameStateRecorder::CheckRecordingActive(); }

void IntervalFrameRecorder::Register()
{
    if (isRegistered || !IsSwitchedOn())
        return;
    isRegistered = true;
    GameStateRecorder::Instance()->RegisterRecorder(*this);
}

void IntervalFrameRecorder::Deregister()
{
    const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
    // The exchange comes first, so the flag is cleared even if the scene's recorder is already
    // gone.
    if (std::exchange(isRegistered, false) && recorder)
        recorder->DeregisterRecorder(*this);
}

void IntervalFrameRecorder::RestUntil(Event<>& changed)
{
    rests = true;
    On(changed, &IntervalFrameRecorder::Wake);
}

void IntervalFrameRecorder::RestWith(RigidBody& body)
{
    if (std::exchange(restsWith, &body) != &body)
        On(body.RestEnded, &IntervalFrameRecorder::Wake);
}

bool IntervalFrameRecorder::Rests() const { return rests || (restsWith && restsWith->IsAtRest()); }

void IntervalFrameRecorder::Wake()
{
    const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
    if (!isRegistered || !recorder)
        return;
    const Handle<GameManager> game = GameManager::Instance();
    // Nothing was recorded during the rest, so the old value is held until now; otherwise
    // interpolation would spread the coming change over the whole rest. During a rewind, this
    // would add frames to the recording that is being replayed.
    if (game && recorder->State() == RecorderState::Recording)
        for (const auto& value : values)
            value->Hold(game->ElapsedTime);
    recorder->Wake(*this);
}

void IntervalFrameRecorder::InitObject(float bufferLengthSeconds)
{
    // Needed before ListValues, as Frames and Changes pass it to the values they create. Clearing
    // the list keeps a repeated call, after a change of length, from adding each value twice.
    bufferLength = bufferLengthSeconds;
    values.clear();
    ListValues();
    Reset();
}

void IntervalFrameRecorder::Frames(LiveState state)
{
    const float interval = GameStateRecorder::RunInLowPerformanceMode() ? recordIntervalLowPerformance : recordIntervalHighPerformance;
    values.push_back(std::make_unique<RecordedFrames>(std::move(state), bufferLength, interval, [this] { return IsThere(); }));
}

void IntervalFrameRecorder::Jump()
{
    for (const auto& value : values)
        value->Jump();
}

void IntervalFrameRecorder::Reset()
{
    for (const auto& value : values)
        value->Seed();
}

void IntervalFrameRecorder::RecordFrame(float time)
{
    for (const auto& value : values)
        value->Record(time, false);
}

void IntervalFrameRecorder::StartRewind(float time)
{
    // Ignores the interval, so that the rewind can return to the exact end of play.
    for (const auto& value : values)
        value->Record(time, true);
}

void IntervalFrameRecorder::SetFrame(float time)
{
    for (const auto& value : values)
        value->Restore(time);
}

void IntervalFrameRecorder::StopRewind(float time)
{
    for (const auto& value : values)
        value->Cut(time);
}
}
