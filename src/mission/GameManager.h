#pragma once

#include "VehicleSize.h"
#include "engine/object/Component.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

enum class GameMode;

namespace Settings
{
class LevelSettings;
}

namespace Trevalo
{
class EndingShow;
class Trailer;
class Vehicle;
enum class CrashContext;
enum class CrashHandlingResult;
}

namespace Trevalo::GameConfiguration
{
enum class TimeFlow;
enum class TimeoutBehaviour;
}

namespace Trevalo::Levels
{
class GameFinishMonitor;
struct LevelSettings;
}

namespace Trevalo::Scoring
{
class IScore;
struct LevelScoreData;
}

namespace Trevalo
{
enum class GameState
{
    LoadingKeltoScene = 0,
    LoadingLevel = 1,
    RestartingLevel = 2,
    WaitingForPlayer = 3, ///< loaded; the first throttle or brake starts the game
    Playing = 4,
    CheckingContinue = 5, ///< after a crash or when the time is up: does it go on?
    EndGameAnimation = 6,
    EndGameScreen = 7,
    EndGameStory = 8,
};
void Describe(engine::Names<GameState>& names);

enum class GameResult
{
    Finished = 0,
    Failed = 1,
};
void Describe(engine::Names<GameResult>& names);

/// What a failed mission ended with.
enum class FailureCause
{
    None = 0,
    Crash = 1,
    TimeUp = 2,
    LeftArea = 3,
    Stuck = 4,
    TooNear = 5, ///< to whom one follows
    TooFar = 6,
    TooRough = 7, ///< for the passengers
    Flooded = 8,
    Sunk = 9, ///< the ship that needed help
    InWater = 10,
    OffRunway = 11, ///< on its wheels, where an aircraft can't roll
    LandedTooFast = 12,
};

namespace Gameplay
{
using Trevalo::FailureCause;
using Trevalo::GameResult;
using Trevalo::GameState;
}

/// The mission that runs: its state, its clock and its pauses, and what happens in it. MissionRun loads, restarts and ends it.
/// One in every game scene.
class GameManager : public engine::Component
{
public:
    static inline engine::Event<> InstanceInit; ///< a game scene has its manager

    engine::Event<> LevelDataReloaded; ///< the records of the mode's levels
    engine::Event<GameState> GameStateChanged;
    engine::Event<> LevelPreload;
    engine::Event<> VehicleLoaded;
    engine::Event<> LevelLoaded;
    engine::Event<> GameStarted;
    engine::Event<> TimeUp;                  ///< at every look at the clock, while it is up
    engine::Event<float> TimePenaltyApplied; ///< seconds
    engine::Event<> EndGameAnimationStarted;
    engine::Event<> GameFinished; ///< the end screen's time
    engine::Event<> GameRestart;

    static void Describe(engine::Fields<GameManager>& fields) { fields.Add<&GameManager::unitToKm, &GameManager::bulletTimeDuration>(); }

    /// None outside the game scene.
    static engine::Handle<GameManager> Instance();

    /// The chosen level, or the next step of the one that is loaded.
    virtual void LoadLevel(bool isStep) = 0;
    virtual bool HasNextStep() const = 0;
    virtual void RestartLevel() = 0;

    void StartGame();
    void ApplyTimePenalty(float seconds);
    void IncreaseTimeLimit(float seconds) { TimeLimit += seconds, givenTime += seconds; }
    void SetTimeLimit(float seconds, Gameplay::FailureCause cause); ///< and what it means that the time is up
    void TurnBackClock(float time) { ElapsedTime = time; }
    /// Seconds; raises TimeUp when there are none.
    float TimeLeft() const;

    /// Ends the game or lets it go on, as crash handling decides.
    /// The cause is the context's, if there is no better one.
    void CallCrashHandling(CrashContext context, const std::optional<engine::Vector3>& place = {},
                           std::optional<Gameplay::FailureCause> cause = {});
    void StartCrashHandlingProcess(CrashContext context, float delay = 0, std::optional<Gameplay::FailureCause> cause = {});

    virtual void PlayEndGameAnimation(Gameplay::GameResult result = Gameplay::GameResult::Finished) = 0;
    void Lose(Gameplay::FailureCause cause);
    virtual void LevelFinished() = 0;

    void PauseLevel(bool pause) { PauseLevel(pause, pause); }
    void PauseLevel(bool pauseGameplay, bool pauseAudio);
    void PauseLevelImmediate();
    /// Slowly at first.
    void UnpauseBulletTime();
    bool IsPaused() const;

    /// One for each level of the mode.
    const std::vector<std::shared_ptr<Scoring::LevelScoreData>>& CurrentModeScoreData() const { return modeScores; }
    /// None when the level has no place among them.
    std::shared_ptr<Scoring::LevelScoreData> CurrentScoreData() const;
    /// Of the last level of a mode: the next mode's first one, and gameMode changes. None after the last mode.
    virtual std::optional<std::string> GetNextLevelName(GameMode& gameMode, int levelIndex) const = 0;
    static std::optional<GameMode> GetNextMode(GameMode mode);

    Gameplay::GameState GameState() const { return gameState; }

    // What others read of the running mission; only the run itself writes it.
    float unitToKm = 1.8f;        ///< a vehicle's speed times this is the speed shown
    float bulletTimeDuration = 3; ///< real seconds until time runs at its full speed again after a rewind
    engine::Handle<Trevalo::Vehicle> Vehicle;
    std::vector<engine::Handle<Trailer>> Trailers; ///< in towing order
    Gameplay::VehicleSize VehicleSize;
    engine::Handle<Levels::GameFinishMonitor> FinishMonitor;
    engine::Handle<EndingShow> EndGameAnimation;
    std::shared_ptr<Levels::LevelSettings> CurrentLevelSettings; ///< as the difficulty has them
    std::shared_ptr<Levels::LevelSettings> MainLevelSetting;     ///< the same, while its steps are played
    std::shared_ptr<Scoring::IScore> Score;
    Gameplay::GameResult GameResult = Gameplay::GameResult::Finished;
    Gameplay::FailureCause FailureCause = Gameplay::FailureCause::None;
    std::optional<engine::Vector3> CrashPlace;                            ///< of the last crash; none: nothing was hit
    Gameplay::FailureCause TimeoutCause = Gameplay::FailureCause::TimeUp; ///< what it means in this level that the time is up
    int LevelIndex = 0;
    bool IsLevelLoaded = false;
    bool IsLoadingLevel = false;
    bool IsGameStarted = false;
    bool NextUnlocked = false;
    bool IsInfiniteTime = false;
    float ElapsedTime = 0;
    float PenaltyTime = 0;
    float BestTime = 0;
    float BestTimeDefault = 0;
    float TimeLimit = 0;
    float TimeLimitDefault = 0;

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void OnQuit() override { PauseLevel(false); }

    void SetState(Gameplay::GameState state);
    /// For the level or step that was loaded. A step goes on with the clock.
    void ResetStateParams(bool combineTime);

    std::vector<std::shared_ptr<Scoring::LevelScoreData>> modeScores;
    float lastTimeScale = 1; ///< to go on with after a pause

private:
    using CrashAnswer = void (GameManager::*)(CrashHandlingResult);

    void ReadTimes(const Levels::LevelSettings& settings);

    void AskCrashHandling(CrashAnswer answer);
    bool TakesCrashes() const;
    void HandleShouldGameEnd(CrashHandlingResult result);
    void HandleShouldGameEndCrash(CrashHandlingResult result);
    void HandleShouldGameEndContinue(CrashHandlingResult result);
    bool GoesOn(CrashHandlingResult result);

    void SetGamePaused(bool pause);
    engine::Routine UpauseBulletTimeRoutine();

    Gameplay::GameState gameState = Gameplay::GameState::LoadingKeltoScene;
    GameConfiguration::TimeoutBehaviour timeoutBehaviour{};
    GameConfiguration::TimeFlow timeFlow{};
    engine::Subscription crashAnswer;
    bool bulletTimeActive = false;
    float givenTime = 0; ///< beyond the limit, for all steps
};
}

namespace Trevalo::Gameplay
{
using Trevalo::GameManager;
}
