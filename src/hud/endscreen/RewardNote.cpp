/*
 * Writes the coins found and the coins still to be won into the object's own text once a mission
 * ends as Finished; after another result the text stays as it was.
 */
#include "RewardNote.h"

#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "mission/MissionParameter.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "scoring/pickups/Pickup.h"
#include "services/AddCurrencyRewardAtEndOfGame.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<RewardNote> registered;

int StillToWin(const GameManager& game)
{
    const int* coins = MissionParameter<int>(GameConfiguration::MissionConfigurationParameters::Reward);
    const auto record = game.CurrentScoreData();
    // The better of this run and the record counts: with 1 star now and 2 on record, RewardLeft
    // gets 2. Without a configured reward nothing is left.
    return coins ? RewardLeft(*coins, std::max(game.Score->StarCount(), record ? record->StarCount : 0)) : 0;
}
}

std::string TextOfReward(int found, int left)
{
    const std::string besides = found > 0 ? "+" + ToGroupedText(found) + " found on the way" : "";
    const std::string more = left > 0 ? ToGroupedText(left) + " more with 3 stars" : "";
    // The comma needs both parts, so 15 and 0 give "+15 found on the way".
    return besides + (besides.empty() || more.empty() ? "" : ", ") + more;
}

void RewardNote::OnCreate()
{
    On(GameManager::Instance()->GameFinished, [this] {
        const GameManager& game = *GameManager::Instance();
        if (game.GameResult == GameResult::Finished)
            Get<TextSprite>()->SetText(TextOfReward(PickupCoinManager::Instance().FoundInMission(), StillToWin(game)));
    });
}
}
