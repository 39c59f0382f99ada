#pragma once

#include "base/util/StringUtils.h"
#include "engine/object/Living.h"
#include "mission/GameTypes.h"

#include <optional>
#include <string>

namespace Trevalo
{
enum class RecorderState;
}

namespace Trevalo::Statistics
{
/// Reports the game's events to the SDK's statistics, which have their own names for them. Also counts the tries that a level took.
class StatsTrackingController : public engine::Living
{
public:
    using Parameters = HX::Utils::StringUtils::Dictionary;

    StatsTrackingController();
    static StatsTrackingController& Instance();

    static void LogEvent(const std::string& name, const Parameters& parameters = {});

    // Both describe the last level that was entered, and keep doing so in the menus.
    Parameters levelData;
    int levelIndex = 0;

private:
    /// The level whose tries are counted.
    struct CurrentLevelData
    {
        std::string levelName;
        ::GameMode gameMode;
        bool wasFinished = false;
        int restartCounter = 0;
        int rewindCounter = 0;
    };

    void HandleGame();
    void HandleLevelPreload();
    void HandleVehicleLoaded();
    void HandleLevelLoaded();
    void HandleGameFinished();
    void HandleGameRestart();
    void HandleGameModeChanged(::GameMode mode);
    void HandleLoadSceneStarted(const std::string& scene);
    void LogLevelSkipped(const std::string& countName, int tries);
    static void LogLevelFailProgress();

    std::optional<CurrentLevelData> currentLevelData;
};
}
