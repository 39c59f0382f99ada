/*
 * Pays coins for the stars gained in a run and lets a button pay the same amount once more. The
 * start of the game notes the reward and the earlier stars, the end animation pays, and the finish
 * updates the objects and reports the amount. payableAgain carries the amount from Pay to
 * DoubleReward, so these events have to come in that order.
 */
#include "AddCurrencyRewardAtEndOfGame.h"

#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "mission/MissionParameter.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "scoring/StoreManager.h"
#include "services/ads/VideoAdRequest.h"
#include "ui/input/ConditionalButton.h"

using namespace engine;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
const Registered<AddCurrencyRewardAtEndOfGame> registered;

void Earn(int coins)
{
    if (coins > 0)
        StoreManager::Instance().AddCurrency(coins);
}
}

int EarnedReward(int levelReward, int starsBefore, int stars)
{
    if (stars <= starsBefore)
        return 0;
    const float quarter = 0.25f * float(levelReward);
    // With a reward of 100, going from 1 star to 3 gives 50 + 25 = 75. The two parts are cut to
    // whole coins separately: 90 from 0 stars to 3 gives 67 + 22 = 89.
    return int(float(stars - starsBefore) * quarter) + (stars == 3 ? int(quarter) : 0);
}

int RewardLeft(int levelReward, int stars) { return stars < 3 ? int((1 - 0.25f * float(stars)) * float(levelReward)) : 0; }

void AddCurrencyRewardAtEndOfGame::Describe(Fields<AddCurrencyRewardAtEndOfGame>& fields)
{
    fields.Add<&AddCurrencyRewardAtEndOfGame::notEarnedGoldYetObject, &AddCurrencyRewardAtEndOfGame::doubleRewardButton>();
}

Handle<AddCurrencyRewardAtEndOfGame> AddCurrencyRewardAtEndOfGame::Instance()
{
    return World::Current().Find<AddCurrencyRewardAtEndOfGame>();
}

void AddCurrencyRewardAtEndOfGame::OnCreate()
{
    On(GameManager::Instance()->GameStarted, &AddCurrencyRewardAtEndOfGame::HandleGameStarted);
    On(GameManager::Instance()->EndGameAnimationStarted, &AddCurrencyRewardAtEndOfGame::Pay);
    On(GameManager::Instance()->GameFinished, &AddCurrencyRewardAtEndOfGame::HandleGameFinished);
    if (doubleRewardButton)
        On(doubleRewardButton->ButtonUp, [this] { DoubleReward(); });
}

void AddCurrencyRewardAtEndOfGame::HandleGameStarted()
{
    // A null pointer means that the mission has no reward; Pay then pays nothing and
    // HandleGameFinished returns at once.
    const int* coins = MissionParameter<int>(GameConfiguration::MissionConfigurationParameters::Reward);
    reward = coins ? std::optional(*coins) : std::nullopt;
    if (reward && notEarnedGoldYetObject)
        notEarnedGoldYetObject->SetActive(false);
    const auto record = GameManager::Instance()->CurrentScoreData();
    // Noted at the start, so that Pay can tell new stars from old ones. No record counts as 0
    // stars.
    startStarCount = record ? record->StarCount : 0;
    payableAgain = 0;
}

/// Pays at the same moment as the stars are saved, since these decide how much of the reward is left.
void AddCurrencyRewardAtEndOfGame::Pay()
{
    const GameManager& game = *GameManager::Instance();
    const bool isWon = game.GameResult == GameResult::Finished;
    payableAgain = reward && isWon ? EarnedReward(*reward, startStarCount, game.Score->StarCount()) : 0;
    Earn(payableAgain);
}

void AddCurrencyRewardAtEndOfGame::HandleGameFinished()
{
    if (!reward)
        return;
    // The better of the two counts decides: someone who had 3 stars and now gets 1 has nothing
    // left to earn.
    if (notEarnedGoldYetObject && std::max(startStarCount, GameManager::Instance()->Score->StarCount()) < 3)
        notEarnedGoldYetObject->SetActive(true);
    if (doubleRewardButton)
        doubleRewardButton->Object().SetActive(payableAgain > 0 &&
                                               VideoAdRequest::IsVideoAdAvailable(VideoAdRequest::VideoAdVariant::CURRENCY_REWARD_DOUBLE));
    CurrencyRewardCalculated.Raise(payableAgain, startStarCount == 3);
}

void AddCurrencyRewardAtEndOfGame::DoubleReward()
{
    doubleRewardButton->Object().SetActive(false);
    // Reading the amount also clears it, so another press pays nothing.
    const int amount = std::exchange(payableAgain, 0);
    if (amount == 0)
        return;
    Earn(amount);
    // Reports the whole sum, so 75 paid twice gives 150. The flag can be a plain false: with 3
    // stars at the start, EarnedReward gives 0 and the method has already returned.
    CurrencyRewardCalculated.Raise(2 * amount, false);
}
}
