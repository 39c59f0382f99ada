#include "GameplayPausingMenu.h"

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

/// It gives way to a window that was opened from it, or comes back from there.
bool IsCovered(MenuWindow& menu) { return std::ranges::count(MenuManager::Instance().WindowsCycle(), &menu) > 0; }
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
    if (menu.Object().Name() != menuName || IsCovered(menu) || !game || game->GameState() == GameState::EndGameScreen)
        return;
    const engine::Handle<MessageManager> messages = MessageManager::Instance();
    pauseStateBeforeMenuOpen = game->IsPaused() && !(messages && messages->CountDownRunning);
    if (pauseStateBeforeMenuOpen)
        return;
    if (messages)
        messages->StopCountDown();
    PauseGame(*game);
}

void GameplayPausingMenu::HandleMenuClose(MenuWindow& menu)
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    if (menu.Object().Name() != menuName || IsCovered(menu) || !game || game->GameState() == GameState::EndGameScreen || !game->IsPaused())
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
    messages.CountdownFinished.Remove(this, &GameplayPausingMenu::HandleCountdownOver);
    messages.CountdownCanceled.Remove(this, &GameplayPausingMenu::HandleCountdownOver);
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        game->PauseLevel(false);
}
}
