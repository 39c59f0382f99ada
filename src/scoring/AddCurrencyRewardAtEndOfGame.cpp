/*
 * Pays coins for the stars that a run adds to a level. The reward and the star count are noted
 * when the game starts, and the difference is paid when it finishes, so a run is measured against
 * the record as it stood before. Listeners then learn the amount, even if it is 0, but hear
 * nothing when the level has no reward.
 */
#include "AddCurrencyRewardAtEndOfGame.h"

#include "LevelScoreDataManager.h"
#include "Score.h"
#include "StoreManager.h"
#include "core/game/GameManager.h"
#include "core/game/MissionParameter.h"
#include "engine/object/World.h"

using namespace engine;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
const Registered<AddCurrencyRewardAtEndOfGame> registered;
}

int EarnedReward(int levelReward, int starsBefore, int stars)
{
    // Keeps a repeat with three stars from collecting the last quarter again, and a worse run from
    // giving a negative amount.
    if (stars <= starsBefore)
        return 0;
    const float quarter = 0.25f * float(levelReward);
    // With a reward of 100, going from 1 star to 3 gives 2 * 25 + 25 = 75. Each part is rounded
    // down by itself.
    return int(float(stars - starsBefore) * quarter) + (stars == 3 ? int(quarter) : 0);
}

// With a reward of 100, 1 star leaves 75 and 2 stars leave 50, as the third star brings two
// quarters.
int RewardLeft(int levelReward, int stars) { return stars < 3 ? int((1 - 0.25f * float(stars)) * float(levelReward)) : 0; }

Handle<AddCurrencyRewardAtEndOfGame> AddCurrencyRewardAtEndOfGame::Instance()
{
    return World::Current().Find<AddCurrencyRewardAtEndOfGame>();
}

void AddCurrencyRewardAtEndOfGame::OnCreate()
{
    On(GameManager::Instance()->GameStarted, &AddCurrencyRewardAtEndOfGame::HandleGameStarted);
    On(GameManager::Instance()->GameFinished, &AddCurrencyRewardAtEndOfGame::HandleGameFinished);
}

void AddCurrencyRewardAtEndOfGame::HandleGameStarted()
{
    const int* coins = MissionParameter<int>(GameConfiguration::MissionConfigurationParameters::Reward);
    reward = coins ? std::optional(*coins) : std::nullopt;
    const auto record = GameManager::Instance()->CurrentScoreData();
    startStarCount = record ? record->StarCount : 0;
}

void AddCurrencyRewardAtEndOfGame::HandleGameFinished()
{
    if (!reward)
        return;
    const GameManager& game = *GameManager::Instance();
    const int amount = game.GameResult == GameResult::Finished ? EarnedReward(*reward, startStarCount, game.Score->StarCount()) : 0;
    if (amount > 0)
        StoreManager::Instance().SetCurrencyCount(StoreManager::Instance().CurrencyCount() + amount);
    CurrencyRewardCalculated.Raise(amount, startStarCount == 3);
}
}
