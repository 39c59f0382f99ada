/*
 * Looks up a mission's own vehicle settings in the mode's configuration, and finds the name of the
 * loaded mission.
 */
#include "MissionParameter.h"

#include "GameManager.h"
#include "mission/level/LevelData.h"

namespace Trevalo
{
const std::string* OwnVehicleSettings(const std::string& level)
{
    const GameConfiguration::GameModeConfig* mode = GameConfiguration::GameConfigDataManager::Instance().ModeConfig();
    return mode ? mode->TryGetCustomParameter(level, "vehicleSettings") : nullptr;
}

// The reference points into the game manager's level setting or into GameSettings, so copy the
// name to keep it across a level change.
const std::string& LoadedMission()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    return game && game->MainLevelSetting ? game->MainLevelSetting->LevelName
                                          : Settings::GameSettings::Instance().loadedLevelSettings.LevelName();
}
}
