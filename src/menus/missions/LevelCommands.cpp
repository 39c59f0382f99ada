/*
 * Button commands that restart a level, load one, or change the settings for the next start.
 * Restarts go through LeaveMenusAndRestart and the GameManager, loads through LoadLevelCommand and
 * the LevelLoader. The loader gets only the name of a scene, so mode, difficulty and level must be
 * in the chosen settings before it is called. The retry command with a mode menu also remembers
 * whether that menu was opened, to undo a choice that no restart followed.
 */
#include "LevelCommands.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Log.h"
#include "levels/LevelLoader.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "services/CustomPluginAgent.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

using Settings::Chosen;

namespace Trevalo
{
namespace
{
const engine::Registered<RetryLevelCommand> retry;
const engine::Registered<RetryLevelWithModeMenuCommand> retryWithModeMenu;
const engine::Registered<LoadLevelCommand> load;
const engine::Registered<LoadNextLevelCommand> loadNext;
const engine::Registered<SetGameDifficultyCommand> setDifficulty;
const engine::Registered<SetGameModeCommand> setMode;
const engine::Registered<SetGameModeAndTryStartGameCommand> setModeAndStart;

void LeaveMenusAndRestart(bool animate)
{
    MenuManager& menus = MenuManager::Instance();
    // Closed at once in either case; the parameter animate applies only to the other menus.
    menus.CloseMenu("BackgroundMenu", false);
    menus.CloseAll(animate);
    GameManager::Instance()->RestartLevel(); // back to the first step, which the loading window then describes
    // Opened last, or CloseAll would close this window too.
    menus.OpenMenu("Loading", false);
}
}

void RetryLevelCommand::HandlePressed(Button&) { LeaveMenusAndRestart(false); }

void RetryLevelWithModeMenuCommand::Describe(engine::Fields<RetryLevelWithModeMenuCommand>& fields)
{
    fields.Base<ButtonCommand>().Add<&RetryLevelWithModeMenuCommand::menuName>();
}

void RetryLevelWithModeMenuCommand::OnCreate()
{
    ButtonCommand::OnCreate();
    MenuManager& menus = MenuManager::Instance();
    // Once set, the flag outlasts the opening of other menus; only Restart clears it.
    On(menus.MenuOpened, [this](MenuWindow& menu) { wasOpened = wasOpened || menu.Object().Name() == menuName; });
    On(menus.MenuClosed, &RetryLevelWithModeMenuCommand::HandleMenuClosed);
}

void RetryLevelWithModeMenuCommand::HandleMenuClosed(MenuWindow& menu)
{
    if (wasOpened && menu.Object().Name() == menuName)
        Settings::GameSettings::Instance().ResetLevelSettingsToLoaded();
}

void RetryLevelWithModeMenuCommand::OnQuit()
{
    if (wasOpened)
        Settings::GameSettings::Instance().ResetLevelSettingsToLoaded(); // else the next start would have a difficulty that was never begun
}

void RetryLevelWithModeMenuCommand::Restart()
{
    // Has to come before the menus are closed: closing the mode menu calls HandleMenuClosed, which
    // would reset the settings while the flag is still set.
    wasOpened = false; // keep the chosen settings, even if the restart has to wait for the end of a dialogue
    LeaveMenusAndRestart(true);
}

void RetryLevelWithModeMenuCommand::HandlePressed(Button&) { Restart(); }

void LoadLevelCommand::Describe(engine::Fields<LoadLevelCommand>& fields)
{
    fields.Base<ButtonCommand>().Add<&LoadLevelCommand::levelName>();
}

void LoadLevelCommand::HandlePressed(Button&)
{
    MenuManager::Instance().OpenMenu("Loading", false);
    // Here levelName is a scene. Derived commands put the level to be played into the settings
    // before they call this.
    LevelLoader::LoadLevel(levelName, false);
}

void LoadNextLevelCommand::OnCreate()
{
    LoadLevelCommand::OnCreate();
    levelName = KeltoSceneManager::GameSceneName;
    // The GameManager may not exist yet when the button is created, so the subscriptions wait for
    // it if necessary.
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] {
        On(GameManager::Instance()->GameFinished, &LoadNextLevelCommand::HandleLevelFinished);
        On(GameManager::Instance()->LevelDataReloaded, &LoadNextLevelCommand::HandleLevelFinished);
    });
}

void LoadNextLevelCommand::HandleLevelFinished()
{
    // Needs no test for a missing manager, because this handler is called only by events of that
    // manager.
    const GameManager& game = *GameManager::Instance();
    nextGameMode = Chosen().GameMode();
    const std::optional<std::string> next = game.GetNextLevelName(nextGameMode, game.LevelIndex);
    levelToLoad = next.value_or("");
    // Shown only if there is a next level and it is unlocked. Without one levelToLoad is empty,
    // but then the button can't be seen.
    Object().SetActive(next && game.NextUnlocked);
}

void LoadNextLevelCommand::HandlePressed(Button& pressed)
{
    engine::Log().Info(levelToLoad);
    // The level was looked up when the last one ended, and the player may have chosen another mode
    // since. The stored mode is restored first, so that mode and level belong together.
    if (nextGameMode != Chosen().GameMode())
        Chosen().SetGameMode(nextGameMode);
    Chosen().SetLevelName(levelToLoad);
    LoadLevelCommand::HandlePressed(pressed);
}

void SetGameDifficultyCommand::Describe(engine::Fields<SetGameDifficultyCommand>& fields)
{
    fields.Base<ButtonCommand>().Add<&SetGameDifficultyCommand::gameDifficulty>();
}

void SetGameDifficultyCommand::HandlePressed(Button&) { Chosen().SetGameDifficulty(gameDifficulty); }

void SetGameModeCommand::Describe(engine::Fields<SetGameModeCommand>& fields)
{
    fields.Base<ButtonCommand>().Add<&SetGameModeCommand::gameMode>();
}

void SetGameModeCommand::HandlePressed(Button&) { Chosen().SetGameMode(gameMode); }

void SetGameModeAndTryStartGameCommand::HandlePressed(Button& pressed)
{
    // The mode is set first, so that a level started by the next call already uses it.
    SetGameModeCommand::HandlePressed(pressed);
    PluginAgents::CustomPluginAgent::TryImmediateLaunch();
}
}
