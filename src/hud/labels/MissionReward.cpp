#include "MissionReward.h"

#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "engine/sprite/TextSprite.h"
#include "scoring/AddCurrencyRewardAtEndOfGame.h"

namespace Trevalo
{
namespace
{
const engine::Registered<MissionReward> registered;
}

void MissionReward::OnCreate()
{
    On(GameManager::Instance()->LevelLoaded, [this] {
        Get<engine::TextSprite>()->SetText(std::to_string(LevelReward(Settings::GameSettings::Instance().loadedLevelSettings.LevelName()).value_or(0)));
    });
}
}
