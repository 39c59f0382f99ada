#include "GameplayPausingMenu.h"

#include "hud/messages/MessageManager.h"
#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

namespace Trevalo
{
namespace
{
const engine::Registered<GameplayPausingMenu> registered;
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
    if (pauseStateBeforeMenuOpen || menu.Object().Name() != menuName || MenuManager::Instance().WindowsInCycle() > 0 || !game ||
        game->GameState() == GameState::EndGameScreen)
        return;
    if (const engine::Handle<MessageManager> messages = MessageManager::Instance())
    {
        pauseStateBeforeMenuOpen = game->IsPaused() && !messages->CountDownRunning;
        messages->StopCountDown();
    }
    else
        pauseStateBeforeMenuOpen = game->IsPaused();
    PauseGame(*game);
}

void GameplayPausingMenu::HandleMenuClose(MenuWindow& menu)
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    if (!game || game->GameState() == GameState::EndGameScreen || MenuManager::Instance().WindowsInCycle() > 0 || !game->IsPaused() ||
        menu.Object().Name() != menuName)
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
