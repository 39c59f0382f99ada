/*
 * Turns the clock into a countdown that ends the game when it runs out. Change is called on
 * creation by ChangedRules, which also restores the three rules set here.
 */
#include "DownTimer.h"

#include "mission/GameManager.h"

namespace Trevalo::Levels
{
namespace
{
const engine::Registered<DownTimer> registered;
}

void DownTimer::Change(GameConfiguration::GameConfig& rules)
{
    rules.ScoringMode = GameConfiguration::ScoringMode::ReversedTime;
    rules.TimeSettings->TimeFlow = GameConfiguration::TimeFlow::Decrease;
    rules.TimeSettings->TimeoutBehaviour = GameConfiguration::TimeoutBehaviour::EndGame;
}

void DownTimer::ElementParametersLoaded()
{
    Obstacle::ElementParametersLoaded();
    TsunamiAvailble.Raise(isTsunamiTimer);
}

void DownTimer::OnStart()
{
    Obstacle::OnStart();
    if (!isTsunamiTimer)
        return;
    GameManager& game = *GameManager::Instance();
    // Keeps the limit as it is and only sets the cause of failure.
    game.SetTimeLimit(game.TimeLimit, Gameplay::FailureCause::Flooded);
}
}
