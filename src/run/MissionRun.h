#pragma once

#include "mission/GameConfig.h"
#include "mission/GameManager.h"

#include <functional>

namespace Trevalo
{
/// Loads the chosen mission, restarts it, and leads from its end to the end screen.
class MissionRun : public GameManager
{
public:
    void LoadLevel(bool isStep) override;
    /// Loads a level from the level server, for level designers. The callback gets an error, or an empty text on success; it isn't
    /// called when the download fails.
    void LoadLevelWWW(const std::string& levelName, std::function<void(const std::string& error)> downloadCallback);
    bool HasNextStep() const override;
    void RestartLevel() override;
    void ReloadCurrentLevelsData(bool includeSteps);

    void PlayEndGameAnimation(Gameplay::GameResult result) override;
    void LevelFinished() override;

    std::optional<std::string> GetNextLevelName(GameMode& gameMode, int levelIndex) const override;

protected:
    void OnStart() override;

private:
    engine::Routine LoadingSequence(std::string levelName, std::string sceneryName, GameMode gameMode, GameDifficulty difficulty,
                                    VehicleType vehicleType, bool isStep);
    void TakeLevel(bool isStep);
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

    void RestartOnceLoaded();
    void ShowEndScreen();
    void SaveLevelScore();
    void UnlockNextLevelCheck();
    void RegisterModeScore();

    GameConfiguration::ScoringMode scoringMode{}; ///< of the current step
    std::string lastLoadedScenery;
    int currentStep = 0; ///< 0: the main level
    int mainLevelIndex = 0;
    bool isListed = true;           ///< whether it is in the list of missions; results of other levels, such as flights, aren't saved
    engine::Subscription endOfTalk; ///< opens the end screen after the closing dialogue
    bool isFirstStart = true;       ///< the opening story is still to be told
    bool wasFinished = false;       ///< won before, since it was chosen: the closing story isn't told again
    bool restartsOnceLoaded = false;
};
}
