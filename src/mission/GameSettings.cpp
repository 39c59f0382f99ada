/*
 * Implements the level choice and the singleton that holds it beside the loaded level. The setters
 * here store the value first and then raise their event, while the vehicle and scenery getters
 * prefer what the mode's configuration says. Both LevelSettings ask the same
 * GameConfigDataManager, so a mode set on one also affects what the getters of the other return.
 */
#include "GameSettings.h"

#include "GameConfigDataManager.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/object/World.h"

#include <algorithm>

using Trevalo::GameConfiguration::GameConfigDataManager;

namespace Settings
{
namespace
{
// Installed during static initialisation. The settings are looked up only when the callback runs,
// so no World is needed yet.
const bool known = (Trevalo::KeltoSceneManager::SceneryName = [] { return std::string(Chosen().SceneryName()); }) != nullptr;
}

LevelSettings::LevelSettings() { GameConfigDataManager::Instance().LoadGameModeConfig(gameMode); }

LevelSettings::LevelSettings(const LevelSettings& o)
    : levelName(o.levelName), sceneryName(o.sceneryName), gameMode(o.gameMode), gameDifficulty(o.gameDifficulty), vehicleType(o.vehicleType)
{
}

void LevelSettings::SetGameMode(::GameMode value)
{
    gameMode = value;
    // Loaded before the event, so that subscribers who ask for the vehicle or scenery aren't
    // answered from the previous mode.
    GameConfigDataManager::Instance().LoadGameModeConfig(value);
    GameModeChanged.Raise(value);
}

void LevelSettings::SetGameDifficulty(::GameDifficulty value)
{
    gameDifficulty = value;
    GameDifficultyChanged.Raise(value);
}

void LevelSettings::SetVehicleType(::VehicleType value)
{
    vehicleType = value;
    VehicleTypeChanged.Raise(value);
}

void LevelSettings::SetGameplayType(::GameplayType value)
{
    gameplayType = value;
    GameplayTypeChanged.Raise(value);
}

::VehicleType LevelSettings::VehicleType() const
{
    const auto* mode = GameConfigDataManager::Instance().ModeConfig();
    return mode ? mode->TryGetVehicleType(levelName).value_or(vehicleType) : vehicleType;
}

std::string LevelSettings::SceneryName() const
{
    const auto* mode = GameConfigDataManager::Instance().ModeConfig();
    return mode ? mode->TryGetSceneryName(levelName).value_or(sceneryName) : sceneryName;
}

GameSettings& GameSettings::Instance() { return engine::World::Current().Get<GameSettings>(); }

void GameSettings::RecallDifficulty()
{
    const auto stored = ::GameDifficulty(PluginAgents::RemotePrefsAgent::GetInt(PrefNamesInt::GameDifficulty));
    // The cast accepts numbers outside the enum: a stored 7 matches no listed value and is
    // ignored. An unchanged difficulty raises no event.
    if (stored != levelSettings.GameDifficulty() && std::ranges::count(engine::ValuesOf<::GameDifficulty>(), stored) > 0)
        levelSettings.SetGameDifficulty(stored);
}

void GameSettings::ResetLevelSettingsToLoaded()
{
    // The mode goes first because it loads the configuration that
    // loadedLevelSettings.VehicleType() consults below.
    levelSettings.SetGameMode(loadedLevelSettings.GameMode());
    levelSettings.SetGameDifficulty(loadedLevelSettings.GameDifficulty());
    levelSettings.SetLevelName(loadedLevelSettings.LevelName());
    levelSettings.SetVehicleType(loadedLevelSettings.VehicleType());
}
}
