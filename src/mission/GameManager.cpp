/*
 * Runs the mission's clock and state, and turns crashes and timeouts into a failure or a
 * continuation. OnUpdate adds up the time and starts the timeout; CallCrashHandling and
 * StartCrashHandlingProcess start the crash cases. These set CheckingContinue and the failure
 * cause, subscribe one answer to ShouldGameEnd and then call CrashHandling; the answer plays the
 * ending or returns to Playing. Pauses and bullet time share the game clock's scale, with
 * lastTimeScale holding the speed to restore.
 */
#include "GameManager.h"

#include "CrashHandling.h"
#include "EndingShow.h"
#include "GameConfigDataManager.h"
#include "GameSettings.h"
#include "audio/AudioManager.h"
#include "engine/data/Log.h"
#include "engine/object/TheOne.h"
#include "mission/level/LevelDataManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "ui/tweens/Equations.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using Trevalo::GameConfiguration::GameConfigDataManager;
using Trevalo::GameConfiguration::TimeFlow;
using Trevalo::GameConfiguration::TimeoutBehaviour;

namespace Trevalo
{
namespace
{
// A pedestrian run over counts as an ordinary crash here; a caller that wants another cause passes
// it explicitly.
FailureCause CauseOf(CrashContext context)
{
    switch (context)
    {
    case CrashContext::EndAreaCrash: return FailureCause::LeftArea;
    case CrashContext::StuckCrash: return FailureCause::Stuck;
    default: return FailureCause::Crash;
    }
}

/// At least 1: a time limit below the target time would make the mission impossible to win.
float TimeLimitMultiplier()
{
    return HubrexUtil::GetRemoteParameterFloat(RemoteParamName::GAME_CONFIG_TIME_LIMIT_MULTIPLAYER,
                                               GameConfigDataManager::Instance().Config().TimeSettings->TimeLimitMultiplier, 1, 1000);
}
}

void Describe(Names<GameState>& names)
{
    using enum GameState;
    names.Add<LoadingKeltoScene, LoadingLevel, RestartingLevel, WaitingForPlayer, Playing, CheckingContinue, EndGameAnimation,
              EndGameScreen, EndGameStory>();
}

void Describe(Names<GameResult>& names) { names.Add<GameResult::Finished, GameResult::Failed>(); }

Handle<GameManager> GameManager::Instance() { return TheOne<GameManager>(); }

void GameManager::OnCreate()
{
    // A manager that isn't the current instance must not subscribe, or it would answer the end of
    // the animation as well.
    if (Instance() != this)
        return;
    EndGameAnimation = World::Current().Find<EndingShow>(Including::Inactive);
    if (EndGameAnimation)
        On(EndGameAnimation->AnimationFinished, &GameManager::LevelFinished);
    InstanceInit.Raise();
}

// The clock is not part of the manager: one destroyed during a pause would otherwise leave the
// scale at 0.
void GameManager::OnDestroy() { GameTime().SetScale(1); }

void GameManager::SetState(Gameplay::GameState state)
{
    if (gameState == state)
        return;
    // Set before the event, so that listeners who ask GameState get the new state.
    gameState = state;
    GameStateChanged.Raise(state);
}

void GameManager::OnUpdate()
{
    if (!IsGameStarted && gameState != GameState::EndGameAnimation)
        return;
    ElapsedTime += GameTime().Delta();
    // TimeLeft comes last because it raises TimeUp: it is not called here before the start or when
    // time counts upwards.
    if (!IsGameStarted || timeFlow != TimeFlow::Decrease || TimeLeft() != 0)
        return;
    if (timeoutBehaviour == TimeoutBehaviour::EndGame && gameState == GameState::Playing && !IsInfiniteTime)
    {
        // The state leaves Playing first, so the next frame doesn't start a second timeout. The
        // answer can also come during HandleContinue, and its return to Playing must not be
        // overwritten.
        SetState(GameState::CheckingContinue);
        FailureCause = TimeoutCause;
        AskCrashHandling(&GameManager::HandleShouldGameEndContinue);
        CrashHandling::Instance()->HandleContinue();
    }
}

void GameManager::StartGame()
{
    // Listeners to this state change still see IsGameStarted as false; those of GameStarted see it
    // as true.
    SetState(GameState::Playing);
    IsGameStarted = true;
    GameStarted.Raise();
}

float GameManager::TimeLeft() const
{
    // With a limit of 120, 100 seconds elapsed and 25 of penalty, left is -5: TimeUp is raised and
    // the result is 0. This clamping lets callers compare with exactly 0.
    const float left = TimeLimit - (ElapsedTime + PenaltyTime);
    if (left <= 0 && !TimeUp.IsEmpty())
    {
        Log().Info("Time is UP! Calling TimeUp Event!");
        TimeUp.Raise();
    }
    return std::max(0.0f, left);
}

void GameManager::Lose(Gameplay::FailureCause cause)
{
    FailureCause = cause;
    PlayEndGameAnimation(GameResult::Failed);
}

void GameManager::ApplyTimePenalty(float seconds)
{
    if (IsInfiniteTime)
        return;
    PenaltyTime += seconds;
    TimePenaltyApplied.Raise(seconds);
}

// Crashes and timeouts

void GameManager::AskCrashHandling(CrashAnswer answer)
{
    CrashHandling& handling = *CrashHandling::Instance();
    // Drops an answer still waiting from an earlier request, which would otherwise run along with
    // the new one.
    handling.ShouldGameEnd.Remove(crashAnswer);
    crashAnswer = Once(handling.ShouldGameEnd, [this, answer](CrashHandlingResult result) { (this->*answer)(result); });
}

/// Collisions before the start and after the goal are ignored.
bool GameManager::TakesCrashes() const { return IsGameStarted && !IsLoadingLevel && gameState != GameState::CheckingContinue; }

void GameManager::CallCrashHandling(CrashContext context, const std::optional<Vector3>& place, std::optional<Gameplay::FailureCause> cause)
{
    if (!TakesCrashes())
        return;
    CrashPlace = place;
    SetState(GameState::CheckingContinue);
    FailureCause = cause.value_or(CauseOf(context));
    AskCrashHandling(&GameManager::HandleShouldGameEndCrash);
    CrashHandling::Instance()->HandleCrash(context);
}

void GameManager::StartCrashHandlingProcess(CrashContext context, float delay, std::optional<Gameplay::FailureCause> cause)
{
    if (!TakesCrashes())
        return;
    // Nothing was hit, so the place of an earlier collision must not remain.
    CrashPlace.reset();
    SetState(GameState::CheckingContinue);
    FailureCause = cause.value_or(CauseOf(context));
    if (context == CrashContext::StuckCrash || context == CrashContext::EndAreaCrash)
    {
        const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
        // The mission fails here without asking CrashHandling, so the delay has no effect in this
        // case.
        if (!recorder || !recorder->RecordingEnabled() || !recorder->HasRecording())
            return PlayEndGameAnimation(GameResult::Failed);
    }
    AskCrashHandling(&GameManager::HandleShouldGameEnd);
    CrashHandling::Instance()->HandleCrash(context, delay);
}

bool GameManager::GoesOn(CrashHandlingResult result)
{
    if (result == CrashHandlingResult::EndGame)
        PlayEndGameAnimation(GameResult::Failed);
    // CrashHandlingCanceled gives false too, but without an ending: the caller then leaves time
    // and state alone.
    return result == CrashHandlingResult::ContinueGame;
}

void GameManager::HandleShouldGameEnd(CrashHandlingResult result)
{
    if (GoesOn(result))
        SetState(GameState::Playing);
}

void GameManager::HandleShouldGameEndCrash(CrashHandlingResult result)
{
    if (!GoesOn(result))
        return;
    // Tops up the remaining time to the bonus instead of adding all of it: with a bonus of 10 and
    // 4 seconds left it adds 6, with 15 left nothing.
    if (timeFlow == TimeFlow::Decrease)
        IncreaseTimeLimit(
            std::max(0.0f, HubrexUtil::GetRemoteParameterFloat(RemoteParamName::CRASH_CONTINUE_TIME_BONUS, 10, 0, 3600) - TimeLeft()));
    SetState(GameState::Playing);
}

void GameManager::HandleShouldGameEndContinue(CrashHandlingResult result)
{
    if (!GoesOn(result))
        return;
    // Time must be added before Playing returns, or OnUpdate would find none left and start the
    // next timeout.
    if (TimeLeft() == 0)
    {
        Log().Info("SHOULD GAME END TIME " + NameOf(result));
        const float increase = GameConfigDataManager::Instance().Config().TimeSettings->ContinueTimeIncrease;
        IncreaseTimeLimit(HubrexUtil::GetRemoteParameterFloat(RemoteParamName::CONTINUE_TIME_INCREASE, increase, 1, 3600));
    }
    SetState(GameState::Playing);
}

void GameManager::SetTimeLimit(float seconds, Gameplay::FailureCause cause)
{
    TimeLimit = seconds;
    TimeoutCause = cause;
}

void GameManager::ResetStateParams(bool combineTime)
{
    if (CurrentLevelSettings)
    {
        if (!combineTime) // a later step keeps it: less time than before could end the mission there
            timeLimitMultiplier = TimeLimitMultiplier();
        ReadTimes(*CurrentLevelSettings);
        // ReadTimes has just overwritten TimeLimit, so seconds given in earlier steps are added
        // again. With a multiplier of 3, a target of 80 and 10 seconds given, the limit is 250.
        if (combineTime)
            TimeLimit += givenTime;
        else
            ElapsedTime = PenaltyTime = givenTime = 0;
    }
    NextUnlocked = false;
    IsGameStarted = false;
    FailureCause = Gameplay::FailureCause::None;
    TimeoutCause = Gameplay::FailureCause::TimeUp;
    const GameConfiguration::TimeSettings& rules = *GameConfigDataManager::Instance().Config().TimeSettings;
    timeFlow = rules.TimeFlow;
    timeoutBehaviour = rules.TimeoutBehaviour;
    lastTimeScale = 1;
}

void GameManager::ReadTimes(const Levels::LevelSettings& settings)
{
    // Negative means no limit. For Baby the level's settings were already multiplied by a negative number, which makes the time of an
    // unlimited level positive again.
    IsInfiniteTime = settings.TargetTime < 0 || Settings::Chosen().GameDifficulty() == GameDifficulty::Baby;
    BestTime = BestTimeDefault = std::abs(settings.TargetTime);
    // Rounded up to whole seconds: a multiplier of 3 and a target of 40.5 give 122, not 121.5.
    TimeLimit = TimeLimitDefault = std::ceil(timeLimitMultiplier * BestTime);
    // This parameter replaces just the two defaults; BestTime and TimeLimit still follow the
    // target time. A value that isn't a float is ignored.
    const auto limit = settings.LevelParameters->find(LevelSettingsParameters::DefaultTimeLimit);
    if (limit != settings.LevelParameters->end())
        if (const float* seconds = limit->second.As<float>())
        {
            BestTimeDefault = *seconds;
            TimeLimitDefault = timeLimitMultiplier * *seconds;
        }
}

std::shared_ptr<Scoring::LevelScoreData> GameManager::CurrentScoreData() const
{
    return LevelIndex < int(modeScores.size()) ? modeScores[LevelIndex] : nullptr;
}

std::optional<GameMode> GameManager::GetNextMode(GameMode mode)
{
    const engine::Array<GameMode>& order = GameConfigDataManager::Instance().Config().GameModeOrder;
    const auto found = std::ranges::find(order, mode);
    // A mode missing from the order leads to the first one in it. The last mode, or an empty
    // order, gives none.
    const auto next = found == order.end() ? order.begin() : found + 1;
    return next == order.end() ? std::nullopt : std::optional(*next);
}

// Pauses

void GameManager::PauseLevel(bool pauseGameplay, bool pauseAudio)
{
    if (const Handle<AudioManager> audio = AudioManager::Instance())
        audio->SetPause(pauseAudio);
    SetGamePaused(pauseGameplay);
}

void GameManager::PauseLevelImmediate()
{
    if (const Handle<AudioManager> audio = AudioManager::Instance())
        audio->PauseImmediate();
    SetGamePaused(true);
}

void GameManager::SetGamePaused(bool pause)
{
    GameClock& clock = GameTime();
    if (!pause)
        return clock.SetScale(lastTimeScale);
    // Must precede reading the scale: a pause during the slow phase would otherwise store the
    // reduced speed as the one to restore.
    EndBulletTime();
    // A second pause in a row finds 0 here; storing it would make the game stay frozen after
    // resuming.
    if (clock.Scale() != 0)
        lastTimeScale = clock.Scale();
    clock.SetScale(0);
}

// Bullet time starts at scale 0 as well, which doesn't count as a pause.
bool GameManager::IsPaused() const { return GameTime().Scale() == 0 && !bulletTimeActive; }

void GameManager::UnpauseBulletTime()
{
    PauseLevel(false);
    // Set before the routine starts, since its loop ends once this is false.
    bulletTimeActive = true;
    StartRoutine(UpauseBulletTimeRoutine(), "UpauseBulletTimeRoutine");
}

void GameManager::EndBulletTime()
{
    // Does nothing without bullet time, so that the call can't lift a normal pause.
    if (!std::exchange(bulletTimeActive, false))
        return;
    StopRoutines("UpauseBulletTimeRoutine");
    GameTime().SetScale(lastTimeScale);
}

Routine GameManager::UpauseBulletTimeRoutine()
{
    // Measured in real time, because game time stands still at scale 0 and the loop would not
    // advance.
    const float start = GameTime().RealNow();
    GameTime().SetScale(0);
    for (float t = 0; t < bulletTimeDuration && bulletTimeActive; t = GameTime().RealNow() - start)
    {
        GameTime().SetScale(std::clamp(Equations::ChangeFloat(t, 0.1f, lastTimeScale, bulletTimeDuration, Ease::EaseInCirc), 0.0f, 1.0f));
        co_await NextFrame();
    }
    // The last step of the loop falls short of the full duration, so the exact speed is set here.
    GameTime().SetScale(lastTimeScale);
    bulletTimeActive = false;
}
}
