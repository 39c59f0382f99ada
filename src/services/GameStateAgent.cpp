/*
 * Passes the player's whereabouts on to Hubrex, derived from two sources: the scene that is
 * loading, and the menu windows that open or close over it. Opening a window sets the state
 * directly, while closing one derives it anew from the current scene. Both paths end in
 * SetGameState, which translates, logs and sends the state, even if it hasn't changed.
 */
#include "GameStateAgent.h"

#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <map>

namespace Trevalo
{
namespace
{
const StartupService service(StartupStep::GameStateAgent, GameStateAgent::Init);

// Needs an entry for each GameState, since SetGameState looks states up with at(), which throws
// for a missing key.
const std::map<GameStateAgent::GameState, HXGameState> hubrexToLocalStateMap{
    {GameStateAgent::GameState::MainMenu, HXGameState::main_menu},
    {GameStateAgent::GameState::Gameplay, HXGameState::gameplay},
    {GameStateAgent::GameState::Store, HXGameState::store},
};
}

void Describe(engine::Names<GameStateAgent::GameState>& names)
{
    using enum GameStateAgent::GameState;
    names.Add<MainMenu, Gameplay, Store>();
}

void GameStateAgent::Init() { engine::World::Current().Get<GameStateAgent>(); }

GameStateAgent::GameStateAgent()
{
    KeltoSceneManager::LoadSceneStarted.Add(this, &GameStateAgent::HandleLoadSceneFinished);
    MenuManager::Instance().MenuOpened.Add(this, &GameStateAgent::HandleMenuOpened);
    MenuManager::Instance().MenuClosed.Add(this, &GameStateAgent::HandleMenuClosed);
    SetGameStateAccordingToScene(KeltoSceneManager::CurrentSceneName()); // the game may have begun with a mission
}

void GameStateAgent::HandleMenuOpened(MenuWindow& window)
{
    if (window.Object().Name() == "Shop")
        SetGameState(GameState::Store);
    else if (window.Object().Name() == "EndGameMenu")
        SetGameState(GameState::MainMenu);
}

void GameStateAgent::HandleMenuClosed(MenuWindow& window)
{
    const std::string& name = window.Object().Name();
    // The end menu counts only when no window is left in the cycle. After the shop the scene
    // decides at once: Gameplay in the game scene, MainMenu in the menu scene.
    if (name == "Shop" || (name == "EndGameMenu" && MenuManager::Instance().WindowsInCycle() == 0))
        SetGameStateAccordingToScene(KeltoSceneManager::CurrentSceneName());
}

void GameStateAgent::SetGameStateAccordingToScene(const std::string& sceneName)
{
    // Any other scene leaves the last state as it is.
    if (KeltoSceneManager::SceneEquals(sceneName, KeltoSceneManager::MenuSceneName))
        SetGameState(GameState::MainMenu);
    else if (KeltoSceneManager::SceneEquals(sceneName, KeltoSceneManager::GameSceneName))
        SetGameState(GameState::Gameplay);
}

void GameStateAgent::SetGameState(GameState state)
{
    const HXGameState told = hubrexToLocalStateMap.at(state);
    engine::Log().Info("SETTING HX GAME STATE TO : " + engine::NameOf(state) + ":" + engine::NameOf(told));
    Hubrex::SetGameState(told);
}
}
