#pragma once

#include "GameConfig.h"
#include "VehicleSize.h"
#include "engine/object/Component.h"

#include <functional>
#include <memory>
#include <optional>

namespace Settings
{
class LevelSettings;
}

namespace Trevalo
{
class EndGameAnimation;
class Trailer;
class Vehicle;
enum class CrashContext;
enum class CrashHandlingResult;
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
};

namespace Gameplay
{
using Trevalo::FailureCause;
using Trevalo::GameResult;
using Trevalo::GameState;
}

/// Runs a mission, from the choice of a level to its end screen: loads the level, keeps the clock and the score, and tells
/// everybody else what happens. One in every game scene.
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

    static void Describe(engine::Fields<GameManager>& fields) { fields.Add<&GameManager::unitToKm>(); }

    /// None outside the game scene.
    static engine::Handle<GameManager> Instance();

    /// The chosen level, or the next step of the one that is loaded.
    void LoadLevel(bool isStep);
    /// From the level server, for those who build levels. Then tells what is wrong with it, or nothing; when the server has
    /// no such level it stays silent.
    void LoadLevelWWW(const std::string& levelName, std::function<void(const std::string& error)> downloadCallback);
    bool HasNextStep() const;
    void RestartLevel();
    void ReloadCurrentLevelsData(bool includeSteps);

    void StartGame();
    void ApplyTimePenalty(float seconds);
    void IncreaseTimeLimit(float seconds) { TimeLimit += seconds; }
    /// Seconds; raises TimeUp when there are none.
    float TimeLeft() const;

    /// Ends the game or lets it go on, as crash handling decides.
    void CallCrashHandling(CrashContext context, const std::optional<engine::Vector3>& place = {});
    void StartCrashHandlingProcess(CrashContext context, float delay = 0);

    void PlayEndGameAnimation(Gameplay::GameResult result = Gameplay::GameResult::Finished);
    void Lose(Gameplay::FailureCause cause);
    void LevelFinished();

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
    std::optional<std::string> GetNextLevelName(GameMode& gameMode, int levelIndex) const;
    static std::optional<GameMode> GetNextMode(GameMode mode);
    static VehicleType GetVehicleTypeByLevelName(const std::string& levelName, VehicleType defaultVehicleType);

    Gameplay::GameState GameState() const { return gameState; }

    // What others read of the running mission. Only ElapsedTime is written from outside, by whoever turns back the clock.
    float unitToKm = 1.8f; ///< a vehicle's speed times this is the speed shown
    engine::Handle<Trevalo::Vehicle> Vehicle;
    std::vector<engine::Handle<Trailer>> Trailers; ///< in towing order
    Gameplay::VehicleSize VehicleSize;
    engine::Handle<Levels::GameFinishMonitor> FinishMonitor;
    engine::Handle<Trevalo::EndGameAnimation> EndGameAnimation;
    std::shared_ptr<Levels::LevelSettings> CurrentLevelSettings; ///< as the difficulty has them
    std::shared_ptr<Levels::LevelSettings> MainLevelSetting;     ///< the same, while its steps are played
    std::shared_ptr<Scoring::IScore> Score;
    Gameplay::GameResult GameResult = Gameplay::GameResult::Finished;
    Gameplay::FailureCause FailureCause = Gameplay::FailureCause::None;
    std::optional<engine::Vector3> CrashPlace; ///< of the last crash; none: nothing was hit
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
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void OnQuit() override { PauseLevel(false); }

private:
    using CrashAnswer = void (GameManager::*)(CrashHandlingResult);
    void SetState(Gameplay::GameState state);

    engine::Routine LoadingSequence(std::string levelName, std::string sceneryName, GameMode gameMode, GameDifficulty difficulty,
                                    VehicleType vehicleType, bool isStep);
    void ResetStateParams(bool combineTime);
    void ReadTimes(const Levels::LevelSettings& settings);
    void FindFinishMonitor();
    static engine::Handle<Trevalo::Vehicle> FindPlayersVehicle();
    void TakeVehicle();
    engine::Routine LoadLevelFromWWW(std::string levelName, std::function<void(const std::string& error)> downloadCallback);
    void GiveUpLoading();
    void OnVehicleLoaded();
    void TuneVehicle();
    void SetupVehicleSize();
    engine::Routine WaitForAwakesAndSignalLevelLoaded();
    void SignalLoadingFinished();
    engine::Routine WaitForPlayer(bool needsInput);

    void AskCrashHandling(CrashAnswer answer);
    bool TakesCrashes() const;
    void HandleShouldGameEnd(CrashHandlingResult result);
    void HandleShouldGameEndCrash(CrashHandlingResult result);
    void HandleShouldGameEndContinue(CrashHandlingResult result);
    bool GoesOn(CrashHandlingResult result);
    void ShowEndScreen();

    void SetGamePaused(bool pause);
    engine::Routine UpauseBulletTimeRoutine();

    void SaveLevelScore();
    void UnlockNextLevelCheck();
    void RegisterModeScore();

    Gameplay::GameState gameState = Gameplay::GameState::LoadingKeltoScene;
    GameConfiguration::TimeoutBehaviour timeoutBehaviour{};
    GameConfiguration::TimeFlow timeFlow{};
    GameConfiguration::ScoringMode scoringMode{}; ///< of the step that is played
    std::vector<std::shared_ptr<Scoring::LevelScoreData>> modeScores;
    std::string lastLoadedScenery;
    engine::Subscription crashAnswer;
    int currentStep = 0; ///< 0: the main level
    int mainLevelIndex = 0;
    bool isFirstStart = true; ///< since the level was asked for
    bool wasFinished = false; ///< won once already, in this scene
    float lastTimeScale = 1;  ///< to go on with after a pause
    bool bulletTimeActive = false;
};
}

namespace Trevalo::Gameplay
{
using Trevalo::GameManager;
}
