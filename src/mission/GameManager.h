#pragma once

#include "VehicleSize.h"
#include "engine/object/Component.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

enum class GameMode;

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
    CheckingContinue = 5, ///< after a crash or a timeout, until it is decided whether the mission continues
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

/// Why a mission failed.
enum class FailureCause
{
    None = 0,
    Crash = 1,
    TimeUp = 2,
    LeftArea = 3,
    Stuck = 4,
    TooNear = 5, ///< to the vehicle that the player follows
    TooFar = 6,
    TooRough = 7, ///< for the passengers
    Flooded = 8,
    Sunk = 9, ///< the ship that needed help
    InWater = 10,
    OffRunway = 11, ///< an aircraft touched down on ground where it can't roll
    LandedTooFast = 12,
    Aground = 13,
};

namespace Gameplay
{
using Trevalo::FailureCause;
using Trevalo::GameResult;
using Trevalo::GameState;
}

/// The running mission: its state, clock, pauses and crashes. MissionRun loads, restarts and ends it. Every game scene has one.
class GameManager : public engine::Component
{
public:
    static inline engine::Event<> InstanceInit; ///< a game scene's manager has been created

    engine::Event<> LevelDataReloaded; ///< the scores of the mode's levels were reloaded
    engine::Event<GameState> GameStateChanged;
    engine::Event<> LevelPreload;
    engine::Event<> VehicleLoaded;
    engine::Event<> LevelLoaded;
    engine::Event<> GameStarted;
    engine::Event<> TimeUp;                  ///< raised by every call of TimeLeft once no time is left
    engine::Event<float> TimePenaltyApplied; ///< seconds
    engine::Event<> EndGameAnimationStarted;
    engine::Event<> GameFinished; ///< the end screen is due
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
    void SetTimeLimit(float seconds, Gameplay::FailureCause cause); ///< the cause is reported if the time runs out
    void TurnBackClock(float time) { ElapsedTime = time; }
    /// Seconds, at least 0; raises TimeUp at 0.
    float TimeLeft() const;

    // Both end the mission or let it continue, as CrashHandling decides. Without a cause, the context determines it.
    /// For collisions. Who may continue gets more time if too little is left.
    void CallCrashHandling(CrashContext context, const std::optional<engine::Vector3>& place = {},
                           std::optional<Gameplay::FailureCause> cause = {});
    /// For a vehicle that is stuck or has left the area: it needs a rewind, so the mission is lost if nothing is recorded. The delay is in
    /// seconds.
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
    /// Null when the level has no record among them.
    std::shared_ptr<Scoring::LevelScoreData> CurrentScoreData() const;
    /// After the last level of a mode, returns the first one of the next mode and changes gameMode. None after the last mode.
    virtual std::optional<std::string> GetNextLevelName(GameMode& gameMode, int levelIndex) const = 0;
    static std::optional<GameMode> GetNextMode(GameMode mode);

    Gameplay::GameState GameState() const { return gameState; }
    /// Whether the mission is won or lost.
    bool IsDecided() const { return gameState >= Gameplay::GameState::EndGameAnimation; }

    // The state of the running mission, for other classes to read.
    float unitToKm = 1.8f;        ///< a vehicle's speed times this is the speed shown
    float bulletTimeDuration = 3; ///< real seconds until time runs at its full speed again after a rewind
    engine::Handle<Trevalo::Vehicle> Vehicle;
    std::vector<engine::Handle<Trailer>> Trailers; ///< in towing order
    Gameplay::VehicleSize VehicleSize;
    engine::Handle<Levels::GameFinishMonitor> FinishMonitor;
    engine::Handle<EndingShow> EndGameAnimation;
    std::shared_ptr<Levels::LevelSettings> CurrentLevelSettings; ///< adjusted to the difficulty
    std::shared_ptr<Levels::LevelSettings> MainLevelSetting;     ///< the main level's, kept while later steps are played
    std::shared_ptr<Scoring::IScore> Score;
    Gameplay::GameResult GameResult = Gameplay::GameResult::Finished;
    Gameplay::FailureCause FailureCause = Gameplay::FailureCause::None;
    std::optional<engine::Vector3> CrashPlace;                            ///< of the last crash; none: nothing was hit
    Gameplay::FailureCause TimeoutCause = Gameplay::FailureCause::TimeUp; ///< why the mission fails at a timeout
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
    void EndBulletTime(); ///< time runs at its full speed at once
    /// For the newly loaded level. A later step of a mission keeps the elapsed time: combineTime.
    void ResetStateParams(bool combineTime);

    std::vector<std::shared_ptr<Scoring::LevelScoreData>> modeScores;
    float lastTimeScale = 1; ///< restored after a pause

private:
    using CrashAnswer = void (GameManager::*)(CrashHandlingResult);

    void ReadTimes(const Levels::LevelSettings& settings);

    void AskCrashHandling(CrashAnswer answer);
    bool TakesCrashes() const;
    // The answers to StartCrashHandlingProcess, to CallCrashHandling, and to a timeout.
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
    float timeLimitMultiplier = 1; ///< the time limit as a multiple of the target time; kept in later steps
    float givenTime = 0;           ///< seconds added to the time limit; kept in later steps
};
}

namespace Trevalo::Gameplay
{
using Trevalo::GameManager;
}
