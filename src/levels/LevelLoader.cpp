/*
 * Opens the loading window, then takes the short way to the chosen level if it can. That way needs
 * a game manager, the game scene both current and requested, and the same scenery in the chosen
 * and the loaded level; otherwise the whole scene is loaded.
 */
#include "LevelLoader.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Log.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "ui/menus/MenuManager.h"

using Trevalo::GameConfiguration::GameConfigDataManager;

namespace Trevalo
{
namespace
{
std::string SceneryOf(const Settings::LevelSettings& level)
{
    const auto mode = GameConfigDataManager::Instance().Config().FindMode(level.GameMode());
    // An unknown mode or a level without a scenery gives an empty name, which IsSceneryLoaded
    // doesn't accept as a match even if both are empty.
    return mode ? mode->TryGetSceneryName(level.LevelName()).value_or("") : "";
}

bool IsSceneryLoaded()
{
    const Settings::GameSettings& settings = Settings::GameSettings::Instance();
    const std::string chosen = SceneryOf(settings.levelSettings);
    return !chosen.empty() && chosen == SceneryOf(settings.loadedLevelSettings);
}
}

void LevelLoader::LoadLevel(const std::string& sceneName, bool)
{
    MenuManager& menus = MenuManager::Instance();
    menus.CloseMenu("BackgroundMenu", false);
    menus.OpenMenu("Loading", false);
    const engine::Handle<GameManager> game = GameManager::Instance();
    const bool isPlaying = game && KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::GameSceneName);
    if (!isPlaying || sceneName != KeltoSceneManager::GameSceneName || !IsSceneryLoaded())
        return KeltoSceneManager::LoadKeltoScene(sceneName);
    engine::Log().Info("LEVEL LOAD");
    game->LoadLevel(false);
    // The scene stays, and its windows with it, so they are closed one by one until none is
    // current.
    while (menus.CurrentMenu())
        menus.GoBack(false);
}
}
