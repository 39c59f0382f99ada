/*
 * Saves four of the game's rules before the first element changes them and puts them back when the
 * last one is destroyed. The count of users and the saved values are shared through the current
 * world. A Change that alters any other rule would leave it altered.
 */
#include "ChangedRules.h"

#include "engine/object/World.h"
#include "mission/GameConfigDataManager.h"

using Trevalo::GameConfiguration::GameConfigDataManager;

namespace Trevalo::Levels
{
namespace
{
/// The rules from before the first ChangedRules was created.
struct RulesBefore
{
    int users = 0;
    GameConfiguration::ScoringMode scoringMode{};
    GameConfiguration::TimeFlow timeFlow{};
    GameConfiguration::TimeoutBehaviour timeoutBehaviour{};
    bool endGameAtCrash = false;

    static RulesBefore& Current() { return engine::World::Current().Get<RulesBefore>(); }
};
}

void ChangedRules::OnCreate()
{
    Obstacle::OnCreate();
    GameConfiguration::GameConfig& rules = GameConfigDataManager::Instance().Config();
    RulesBefore& before = RulesBefore::Current();
    // The assignment replaces the whole struct, so the 1 keeps the count. A second element only
    // raises it to 2, as the rules are already changed by then.
    if (before.users++ == 0)
        before = {1, rules.ScoringMode, rules.TimeSettings->TimeFlow, rules.TimeSettings->TimeoutBehaviour, rules.EndGameAtCrash};
    Change(rules);
}

void ChangedRules::OnDestroy()
{
    Obstacle::OnDestroy();
    RulesBefore& before = RulesBefore::Current();
    if (--before.users > 0)
        return;
    GameConfiguration::GameConfig& rules = GameConfigDataManager::Instance().Config();
    rules.ScoringMode = before.scoringMode;
    rules.TimeSettings->TimeFlow = before.timeFlow;
    rules.TimeSettings->TimeoutBehaviour = before.timeoutBehaviour;
    rules.EndGameAtCrash = before.endGameAtCrash;
}
}
