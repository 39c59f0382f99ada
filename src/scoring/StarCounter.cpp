#include "StarCounter.h"

#include "LevelScoreDataManager.h"
#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "core/startup/ApplicationInitialization.h"
#include "engine/sprite/TextSprite.h"
#include "levels/LevelDataManager.h"

#include <algorithm>

using Trevalo::Scoring::LevelScoreDataManager;

namespace Trevalo
{
namespace
{
const engine::Registered<StarCounter> registered;
constexpr int starsPerLevel = 3;
}

void StarCounter::Describe(engine::Fields<StarCounter>& fields) { fields.Add<&StarCounter::vehicleType>(); }

void StarCounter::OnStart()
{
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] { Refresh(); });
    On(LevelScoreDataManager::Instance().ScoreReloadHandler, &StarCounter::Refresh);
}

void StarCounter::Refresh()
{
    const std::vector<std::string> levels = Levels::LevelDataManager::Instance().GetLevelList(Settings::Chosen().GameMode(), false);
    const Scoring::ScoreList records = LevelScoreDataManager::Instance().LoadModeScores();
    int won = 0, all = 0;
    for (std::size_t i = 0; i < std::min(levels.size(), records.size()); ++i)
        if (vehicleType == VehicleType::None || vehicleType == GameManager::GetVehicleTypeByLevelName(levels[i], VehicleType::None))
        {
            won += records[i]->StarCount;
            all += starsPerLevel;
        }
    Get<engine::TextSprite>()->SetText(std::to_string(won) + " / " + std::to_string(all));
    Object().SetActive(all > 0);
}
}
