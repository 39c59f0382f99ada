/*
 * Adds up the stars of the playable missions, filtered by vehicle, and writes the sum and the
 * possible total into the text on its object. The first count waits until the application is
 * initialized; later ones follow score reloads, changes of difficulty and finished games.
 */
#include "StarCounter.h"

#include "LevelScoreDataManager.h"
#include "NextMission.h"
#include "VehicleOrder.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/startup/ApplicationInitialization.h"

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
    On(Settings::Chosen().GameDifficultyChanged, [this] { Refresh(); });
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        On(game->GameFinished, &StarCounter::Refresh);
}

void StarCounter::Refresh()
{
    int won = 0, all = 0;
    // Missions that resolve to no vehicle get VehicleType::None, so they count only in a counter
    // for all vehicles.
    for (const PlayableMission& mission : PlayableMissions())
        if (vehicleType == VehicleType::None || vehicleType == GetVehicleTypeByLevelName(mission.name, VehicleType::None))
        {
            won += mission.record->StarCount;
            // Four matching missions make 12 possible stars.
            all += starsPerLevel;
        }
    Get<engine::TextSprite>()->SetText(std::to_string(won) + " / " + std::to_string(all));
    Object().SetActive(all > 0);
}
}
