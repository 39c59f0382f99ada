/*
 * Tries out a level by loading its elements into the current World and then searching that World
 * for what they created. CheckLevel reads the data, loads one element after another, and asks the
 * helpers about tutorials, goals, pickups, the route and traffic. The searches depend on the
 * loaded elements, so they have to follow the loading loop. Most faults only clear a flag, so that
 * one run can report several. At the end an empty level replaces the tested one, or its objects
 * would count for the next level checked in the same World.
 */
#include "Levels.h"

#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"
#include "engine/scene/Template.h"
#include "mission/GameSettings.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelDataManager.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/PointOfInterest.h"
#include "navigation/WaypointManager.h"
#include "scoring/comfort/BusStop.h"
#include "scoring/comfort/ComfortPoints.h"
#include "scoring/pickups/Pickup.h"
#include "traffic/town/TrafficLineGroup.h"
#include "traffic/town/TrafficRoute.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <set>

using namespace engine;
using namespace Trevalo::Levels;

namespace
{
/// Name of a tutorial window that the level opens but that doesn't exist; empty if there is none.
std::string MissingTutorial(const LevelData& level)
{
    // The windows are searched as plain text, without parsing them.
    const auto windows = Resources().Load<std::string>("templates/tutorials");
    for (const auto& [path, entries] : *level.Elements)
        for (const auto& entry : *entries)
        {
            if (path != "Hint/Tutorial" || !entry->ElementParameters)
                continue;
            const auto index = entry->ElementParameters->find(Any("index"));
            const int* number = index == entry->ElementParameters->end() ? nullptr : index->second.As<int>();
            // An index that is absent or not an int counts as 0 and asks for "Tutorial_0".
            const std::string name = "Tutorial_" + std::to_string(number ? *number : 0);
            // The quotes keep "Tutorial_1" from being found inside "Tutorial_12". If the resource
            // can't be loaded, the first window asked for counts as missing.
            if (!windows || windows->find('"' + name + '"') == std::string::npos)
                return name;
        }
    return "";
}
}

/// Whether position, rotation and scale have three numbers each, of a plausible size.
bool IsPlaced(const std::shared_ptr<TransformValue>& place)
{
    const auto isWhole = [](const Array<float>& values) {
        // The limit itself is refused, and so is NaN, for which the comparison is false.
        return values.size() == 3 && std::ranges::all_of(values, [](float value) { return std::abs(value) < 10'000; });
    };
    return place && isWhole(place->PositionValue) && isWhole(place->RotationValue) && isWhole(place->ScaleValue);
}

/// Describes a fault of the level's traffic; empty if there is none. Only the town has lanes.
std::string FaultOfTraffic()
{
    using namespace Trevalo::Traffic_v2;
    const Handle<TrafficRouteContainer> traffic = World::Current().Find<TrafficRouteContainer>();
    const auto roads = traffic ? Resources().Load<Template>("templates/roads/town") : nullptr;
    // A level without traffic, or a missing road template, gives no fault. Inactive line groups
    // are included in the search, and the template needs at least one root.
    return roads ? traffic->FindFault(roads->tree.Roots().front()->FindAllBelow<TrafficLineGroup>(Including::Inactive)) : "";
}

/// In these missions, the last stop is the goal.
bool BringsPassengersHome()
{
    return World::Current().Find<Trevalo::Scoring::ComfortPoints>() && World::Current().Find<Trevalo::BusStop>();
}

bool CheckLevel(const std::string& file, std::span<const std::byte> level)
{
    // Returns false so that a caller can either leave with it at once or store it in the flag and
    // go on.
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
    if (data->Settings->TargetTime == 0)
        good = fail("its target time is 0, so it would be over at once; without a limit it is negative");
    // An element with a bad place isn't loaded, so the searches below miss it. If it was the
    // level's only goal, "it can't be won" is reported as well.
    for (const auto& [path, entries] : *data->Elements)
        for (const auto& entry : *entries)
            if (!IsPlaced(entry->TransformValue))
                good = fail((path + " needs a place, a turn and a scale of three numbers each, below 10,000").c_str());
            else if (!levels.LoadLevelElement(entry, path)) // the log already has the reason
                good = fail((path + " can't be placed").c_str());
    if (!std::ranges::any_of(*data->Elements, [](const auto& each) { return LevelDataManager::IsCarPath(each.first); }))
        good = fail("it has no vehicle");
    // A level with further steps needs no goal of its own. Otherwise one of the four kinds of goal
    // has to be among the loaded objects.
    const bool goesOn = data->Settings->LevelSteps && !data->Settings->LevelSteps->empty();
    if (!goesOn && !World::Current().Find<GameFinishMonitor>() && !World::Current().Find<Trevalo::PointOfInterest>() &&
        !World::Current().Find<Trevalo::EmergencyCheckpoint>() && !BringsPassengersHome())
        good = fail("it can't be won");
    if (const std::string lesson = MissingTutorial(*data); !lesson.empty())
        good = fail(("there is no " + lesson).c_str());
    std::set<std::string> coins;
    // insert() tells whether the GUID is new: for A, B, A the third pickup is reported. One
    // without a GUID is reported before it reaches the set.
    for (const Handle<Trevalo::PersistentPickup>& pickup : World::Current().FindAll<Trevalo::PersistentPickup>())
        if (!pickup->HasGUID() || !coins.insert(pickup->ElementGUID()).second)
            good = fail("every pickup needs a \"GUID\" of its own, or it comes back in each run");
    const std::string fault = Trevalo::Waypoints::FaultOfRoute(World::Current().FindAll<Trevalo::Waypoints::Waypoint>());
    if (!fault.empty())
        good = fail(fault.c_str());
    if (const std::string wrong = FaultOfTraffic(); !wrong.empty())
        good = fail(wrong.c_str());
    levels.LoadLevel(std::make_shared<LevelData>()); // removes the level
    return good;
}
