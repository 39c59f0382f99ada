/*
 * Answers questions about the vehicle order: which vehicle comes next, which is the first not
 * owned, and which one a mission belongs to. The order comes from IAPStoreData and the ownership
 * from StoreManager. A mission's vehicle follows from its place among the main levels of the
 * chosen mode. A separate check looks at the stars of the group of missions around the chosen one.
 */
#include "VehicleOrder.h"

#include "GarageConfig.h"
#include "IAPStoreData.h"
#include "LevelScoreDataManager.h"
#include "StoreManager.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"

#include <algorithm>

using Trevalo::GameConfiguration::GameConfigDataManager;
using Trevalo::Scoring::IAPStoreData;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
const std::vector<VehicleType>& Order() { return IAPStoreData::Instance().IAPvehicleTypesOrder; }

std::optional<VehicleType> FirstLockedFrom(int place)
{
    // `place` must lie between 0 and the size of the order; at the size itself the search is empty
    // and finds none.
    const auto locked = std::find_if(Order().begin() + place, Order().end(),
                                     [](VehicleType vehicle) { return !StoreManager::Instance().IsOwned(vehicle); });
    return locked == Order().end() ? std::nullopt : std::optional(*locked);
}
}

std::optional<VehicleType> TryGetNextVehicle(VehicleType currentVehicle)
{
    const std::optional<int> place = IAPStoreData::Instance().IndexOf(currentVehicle);
    return place && *place + 1 < int(Order().size()) ? std::optional(Order()[std::size_t(*place) + 1]) : std::nullopt;
}

std::optional<VehicleType> TryGetFirstLockedVehicle()
{
    const VehicleType current = GarageConfigDataManager::Instance().Config().CurrentVehicleType();
    const std::optional<int> place = IAPStoreData::Instance().IndexOf(current);
    engine::Log().Warning(engine::NameOf(current));
    engine::Log().Warning(engine::ToText(place.value_or(-1)));
    // A garage vehicle outside the order makes the search start at the beginning.
    return FirstLockedFrom(place.value_or(0));
}

std::optional<VehicleType> NextVehicleToBuy() { return FirstLockedFrom(0); }

int LatestUnlockedVehicleIndex()
{
    // Starts at the end, so gaps don't matter: with places 0 and 3 owned the result is 3.
    int place = int(Order().size()) - 1;
    while (place > 0 && !StoreManager::Instance().IsOwned(Order()[std::size_t(place)]))
        --place;
    return place;
}

VehicleType GetVehicleTypeByLevelName(const std::string& levelName, VehicleType defaultVehicleType)
{
    const auto mode = GameConfigDataManager::Instance().Config().FindMode(Settings::Chosen().GameMode());
    if (!mode || !mode->LevelsConfig)
        return defaultVehicleType;
    std::size_t place = 0; // index among the levels, without sub-levels
    for (const auto& [name, level] : *mode->LevelsConfig)
        if (name == levelName)
        {
            // If each vehicle had 5 levels, places 0 to 4 would give vehicle 0 and place 7 would
            // give vehicle 1.
            const std::size_t vehicle = place / IAPStoreData::levelsPerVehicle;
            return level && !level->isSubLevel && vehicle < Order().size() ? Order()[vehicle] : defaultVehicleType;
        }
        else if (level && !level->isSubLevel)
            ++place;
    return defaultVehicleType;
}

bool AllLevelsWithVehicleTypeCleared()
{
    using GameConfiguration::SimpleConfigurationParameters;
    const Settings::LevelSettings& chosen = Settings::Chosen();
    const auto mode = GameConfigDataManager::Instance().Config().FindMode(chosen.GameMode());
    const engine::Any* parameter = mode ? mode->FindViewParameter(SimpleConfigurationParameters::LevelUnlockInterval) : nullptr;
    const int* given = parameter ? parameter->As<int>() : nullptr;
    // At least 1, since `interval` is a divisor below.
    const std::size_t interval = std::size_t(std::max(1, given ? *given : 1));
    const std::vector<std::string> names = Levels::LevelDataManager::Instance().GetMissions(chosen.GameMode());
    const auto found = std::ranges::find(names, chosen.LevelName());
    const int place = found == names.end() ? -1 : int(found - names.begin());
    engine::Log().Error("level index in show currency popup " + engine::ToText(place));
    if (place < 0)
        return false;
    // Records are looked up by the place found in `names`, so both lists must have the same order.
    const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
    // Rounds down to the start of the group: with an interval of 5, place 7 gives 5, and records 5
    // to 9 are checked.
    const std::size_t first = std::size_t(place) / interval * interval;
    for (std::size_t i = first; i < std::min(first + interval, records.size()); ++i)
        if (records[i]->StarCount < 1)
            return false;
    return true;
}
}
