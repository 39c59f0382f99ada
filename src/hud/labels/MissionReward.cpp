#include "MissionReward.h"

#include "core/game/MissionParameter.h"
#include "core/game/GameManager.h"
#include "engine/sprite/TextSprite.h"

namespace Trevalo
{
namespace
{
const engine::Registered<MissionReward> registered;
}

void MissionReward::OnCreate()
{
    On(GameManager::Instance()->LevelLoaded, [this] {
        const int* coins = MissionParameter<int>(GameConfiguration::MissionConfigurationParameters::Reward);
        Get<engine::TextSprite>()->SetText(std::to_string(coins ? *coins : 0));
    });
}
}
