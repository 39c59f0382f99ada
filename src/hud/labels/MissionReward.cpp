#include "MissionReward.h"

#include "core/game/GameConfigDataManager.h"
#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "engine/sprite/TextSprite.h"

namespace Trevalo
{
namespace
{
const engine::Registered<MissionReward> registered;

int RewardOf(const std::string& levelName)
{
    const GameConfiguration::GameModeConfig* mode = GameConfiguration::GameConfigDataManager::Instance().ModeConfig();
    const engine::Any* reward = mode ? mode->TryGetCustomViewParameter(levelName, GameConfiguration::MissionConfigurationParameters::Reward) : nullptr;
    const int* coins = reward ? reward->As<int>() : nullptr;
    return coins ? *coins : 0;
}
}

void MissionReward::OnCreate()
{
    On(GameManager::Instance()->LevelLoaded, [this] {
        Get<engine::TextSprite>()->SetText(std::to_string(RewardOf(Settings::GameSettings::Instance().loadedLevelSettings.LevelName())));
    });
}
}
