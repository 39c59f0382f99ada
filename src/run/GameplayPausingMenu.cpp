/*
 * Pauses the mission when the window named by menuName opens, and lets it go on when that window
 * closes. Both handlers share pauseStateBeforeMenuOpen, so a game that was paused before the menu
 * is left paused after it. Resuming runs through the message manager's countdown if there is one,
 * and only HandleCountdownOver then unpauses the level.
 */
#include "GameplayPausingMenu.h"

#include "engine/object/World.h"
#include "hud/messages/MessageManager.h"
#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<GameplayPausingMenu> registered;
}

bool GameplayPausingMenu::IsAnyOpen()
{
    const MenuManager& menus = MenuManager::Instance();
    return std::ranges::any_of(engine::World::Current().FindAll<GameplayPausingMenu>(engine::Including::Inactive), [&](const auto& each) {
        return std::ranges::count(menus.WindowsCycle(), menus.GetMenu(each->menuName)) > 0;
    });
}

void GameplayPausingMenu::OnStart()
{
    if (menuName.empty())
        menuName = Object().Name();
    On(MenuManager::Instance().MenuOpen, &GameplayPausingMenu::HandleMenuOpen);
    On(MenuManager::Instance().MenuClose, &GameplayPausingMenu::HandleMenuClose);
}

void GameplayPausingMenu::HandleMenuOpen(MenuWindow& menu)
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    if (menu.Object().Name() != menuName || IsAnyOpen() || !game || game->GameState() == GameState::EndGameScreen)
        return;
    const engine::Handle<MessageManager> messages = MessageManager::Instance();
    // During the countdown the game is still paused but about to run, so it counts as running.
    // With IsPaused() and CountDownRunning both true this gives false, and closing the menu starts
    // a new countdown.
    pauseStateBeforeMenuOpen = game->IsPaused() && !(messages && messages->CountDownRunning);
    if (pauseStateBeforeMenuOpen)
        return;
    // Comes before the pause: if stopping raises CountdownCanceled, HandleCountdownOver unpauses
    // the level, and PauseGame must have the last word.
    if (messages)
        messages->StopCountDown();
    PauseGame(*game);
}

void GameplayPausingMenu::HandleMenuClose(MenuWindow& menu)
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    if (menu.Object().Name() != menuName || IsAnyOpen() || !game || game->GameState() == GameState::EndGameScreen || !game->IsPaused())
        return;
    if (!std::exchange(pauseStateBeforeMenuOpen, false))
        ResumeGame(*game);
}

void GameplayPausingMenu::PauseGame(GameManager& game) { game.PauseLevel(true); }

void GameplayPausingMenu::ResumeGame(GameManager& game)
{
    const engine::Handle<MessageManager> messages = MessageManager::Instance();
    if (!messages)
        return game.PauseLevel(false);
    On(messages->CountdownFinished, &GameplayPausingMenu::HandleCountdownOver);
    On(messages->CountdownCanceled, &GameplayPausingMenu::HandleCountdownOver);
    messages->PlayCountDown();
}

void GameplayPausingMenu::HandleCountdownOver()
{
    MessageManager& messages = *MessageManager::Instance();
    // Both are removed, whichever was raised, or the one left over would call this handler again
    // after a later countdown.
    messages.CountdownFinished.Remove(this, &GameplayPausingMenu::HandleCountdownOver);
    messages.CountdownCanceled.Remove(this, &GameplayPausingMenu::HandleCountdownOver);
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        game->PauseLevel(false);
}
}
