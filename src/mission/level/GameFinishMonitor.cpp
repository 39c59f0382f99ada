/*
 * Checks in each update whether a started game has reached its goal, and calls EndGame once until
 * LevelLoaded rearms it.
 */
#include "GameFinishMonitor.h"

#include "mission/EndingShow.h"
#include "mission/GameManager.h"

namespace Trevalo::Levels
{
void GameFinishMonitor::OnCreate()
{
    LevelElement::OnCreate();
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] { finishTriggered = false; });
}

bool GameFinishMonitor::IsDecided()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    return game && game->IsDecided();
}

void GameFinishMonitor::OnUpdate()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    if (!game || !game->IsGameStarted || finishTriggered || !CanEndGame() || game->EndGameAnimation->IsPlaying())
        return;
    // Set before EndGame, so that a level loaded during that call can still rearm the check.
    finishTriggered = true;
    EndGame();
}
}
