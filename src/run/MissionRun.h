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
    /// From the level server, for those who build levels. Then tells what is wrong with it, or nothing; when the server has
    /// no such level it stays silent.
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

    GameConfiguration::ScoringMode scoringMode{}; ///< of the step that is played
    std::string lastLoadedScenery;
    int currentStep = 0; ///< 0: the main level
    int mainLevelIndex = 0;
    bool isListed = true;           ///< among the missions; of others, such as flights, nothing is kept
    engine::Subscription endOfTalk; ///< after which the end screen comes
    bool isFirstStart = true;       ///< since the level was asked for
    bool wasFinished = false;       ///< won once already since it was chosen
    bool restartsOnceLoaded = false;
};
}
