/*
 * Loads the configuration with default rules as fallback, and selects a mode's part of it.
 */
#include "GameConfigDataManager.h"

#include "engine/object/World.h"

namespace Trevalo::GameConfiguration
{
GameConfigDataManager& GameConfigDataManager::Instance() { return engine::World::Current().Get<GameConfigDataManager>(); }

GameConfig& GameConfigDataManager::LoadGameConfig()
{
    config = LoadData<GameConfig>(pathBase);
    if (!config)
        config = std::make_shared<GameConfig>();
    return *config;
}

void GameConfigDataManager::LoadGameModeConfig(GameMode gameMode)
{
    // The selection shares ownership, so it outlives a later LoadGameConfig and still shows the
    // old data.
    if (std::shared_ptr<GameModeConfig> found = config->FindMode(gameMode))
        modeConfig = std::move(found);
}
}
