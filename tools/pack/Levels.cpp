#include "Levels.h"

#include "core/game/GameSettings.h"
#include "engine/object/World.h"
#include "levels/GameFinishMonitor.h"
#include "levels/LevelDataManager.h"
#include "scoring/pickups/Pickup.h"
#include "navigation/PointOfInterest.h"
#include "navigation/WaypointManager.h"

#include <algorithm>
#include <cstdio>
#include <set>

using namespace engine;
using namespace Trevalo::Levels;

bool CheckLevel(const std::string& file, std::span<const std::byte> level)
{
    const auto fail = [&](const char* message) {
        std::fprintf(stderr, "error: %s: %s\n", file.c_str(), message);
        return false;
    };
    const auto data = DataManagement::Serializer::Deserialize<LevelData>(level);
    if (!data || !data->Settings || !data->Elements)
        return fail("a level has settings and elements");
    Settings::GameSettings::Instance().levelSettings.SetVehicleType(data->Settings->VehicleType);
    LevelDataManager& levels = LevelDataManager::Instance();
    bool good = true;
    for (const auto& [path, entries] : *data->Elements)
        for (const auto& entry : *entries)
            good = levels.LoadLevelElement(entry, path) && good; // says itself what is wrong
    if (!std::ranges::any_of(*data->Elements, [](const auto& each) { return LevelDataManager::IsCarPath(each.first); }))
        good = fail("it has no vehicle");
    if (!World::Current().Find<GameFinishMonitor>() && !World::Current().Find<Trevalo::PointOfInterest>())
        good = fail("it can't be won");
    std::set<std::string> coins;
    for (const Handle<Trevalo::PersistentPickup>& pickup : World::Current().FindAll<Trevalo::PersistentPickup>())
        if (!pickup->HasGUID() || !coins.insert(pickup->ElementGUID()).second)
            good = fail("every pickup needs a \"GUID\" of its own, or it comes back in each run");
    const std::string fault = Trevalo::Waypoints::FaultOfRoute(World::Current().FindAll<Trevalo::Waypoints::Waypoint>());
    if (!fault.empty())
        good = fail(fault.c_str());
    levels.LoadLevel(std::make_shared<LevelData>()); // away with it
    return good;
}
