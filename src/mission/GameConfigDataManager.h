#pragma once

#include "GameConfig.h"
#include "base/records/DataManagers.h"

namespace Trevalo::GameConfiguration
{
/// The game's configuration, read once, and that of the chosen mode.
class GameConfigDataManager : public DataManagement::BinaryResourcesDataManager
{
public:
    static constexpr const char* pathBase = "GameConfig/GameConfig";

    GameConfigDataManager() { LoadGameConfig(); }
    static GameConfigDataManager& Instance();

    /// Uses the default rules when the file is missing.
    GameConfig& LoadGameConfig();
    /// If the mode has no configuration, the previous mode's stays selected.
    void LoadGameModeConfig(GameMode gameMode);

    GameConfig& Config() { return *config; }
    /// Null until a mode with a configuration was chosen.
    const GameModeConfig* ModeConfig() const { return modeConfig.get(); }

private:
    std::shared_ptr<GameConfig> config;
    std::shared_ptr<GameModeConfig> modeConfig;
};
}
