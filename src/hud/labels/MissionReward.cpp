/*
 * Waits until the level has loaded, then works out from the mission's reward and the stars already
 * on record how many coins are left, and writes that to the label.
 */
#include "MissionReward.h"

#include "mission/GameManager.h"
#include "mission/MissionParameter.h"
#include "scoring/LevelScoreDataManager.h"
#include "services/AddCurrencyRewardAtEndOfGame.h"
#include "ui/widgets/Label.h"
#include "ui/widgets/TextUtils.h"

namespace Trevalo
{
namespace
{
const engine::Registered<MissionReward> registered;
}

void MissionReward::Describe(engine::Fields<MissionReward>& fields) { fields.Add<&MissionReward::nothingLeft>(); }

void MissionReward::OnCreate()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    On(game->LevelLoaded, [this, game] {
        const int* coins = MissionParameter<int>(GameConfiguration::MissionConfigurationParameters::Reward);
        const auto record = game->CurrentScoreData();
        // A mission without a reward parameter counts as 0 coins, and a missing score record as no
        // stars.
        const int left = coins ? RewardLeft(*coins, record ? record->StarCount : 0) : 0;
        Get<Label>()->SetText(left > 0 ? TextUtils::IntFormater(float(left)) : nothingLeft);
    });
}
}
