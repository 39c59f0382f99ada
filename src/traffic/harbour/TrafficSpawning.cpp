// On which points the manager puts its cars.
#include "SpawnSpread.h"
#include "TrafficManager.h"
#include "engine/data/Random.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
bool IsSpecific(const TrafficPoint& point) { return point.vehicleSpawningMode == VehicleSpawningMode::SpecificVehicle; }
}

// Takes the points by value, since SpawnWhere removes those it has dealt with so that none gets a
// second car. Earlier steps have first call on the idle cars.
void TrafficManager::SpawnVehicles(Points points)
{
    if (spawnMode != InitialSpawnMode::CompleteRandom)
    {
        SpawnWhere(points, [](const TrafficPoint& point) { return point.pointType == TrafficPoint::TrafficPointType::CertainSpawnPoint; });
        SpawnWhere(points, [](const TrafficPoint& point) {
            return point.TrafficGroup->groupType == TrafficGroup::TrafficGroupType::TriggeredStart;
        });
    }
    if (spawnMode == InitialSpawnMode::PrioritizedEvenSpread)
        return SpawnEvenSpread(points);
    // Points that want a specific type come before the random draws, which could use that type up.
    if (spawnMode == InitialSpawnMode::PrioritizedRandom)
        SpawnWhere(points, IsSpecific);
    SpawnOnRandomPoints(std::move(points));
}

void TrafficManager::SpawnWhere(Points& points, const std::function<bool(const TrafficPoint&)>& isWanted)
{
    // Unwanted points move to the front and rest is the wanted tail, which is then split into
    // specific and random ones. From A (wanted, random), B (unwanted) and C (wanted, specific), C
    // is served first, then A, and B is left in points.
    const auto rest = std::ranges::stable_partition(points, [&](const auto& point) { return !isWanted(*point); });
    const auto any = std::ranges::stable_partition(rest, [](const auto& point) { return IsSpecific(*point); });
    for (const Handle<TrafficPoint>& point : std::ranges::subrange(rest.begin(), any.begin()))
        SpawnVehicle(point->trafficVehicleType, *point);
    for (const Handle<TrafficPoint>& point : any)
        SpawnRandomVehicle(*point);
    points.erase(rest.begin(), points.end());
}

void TrafficManager::SpawnOnRandomPoints(Points points)
{
    // Each round erases the drawn point, so the loop ends even if no car could be placed.
    while (!points.empty() && IdleCount() > 0)
    {
        const auto drawn = points.begin() + Random().Int(0, int(points.size()));
        SpawnRandomVehicle(**drawn);
        points.erase(drawn);
    }
}

void TrafficManager::SpawnEvenSpread(const Points& points)
{
    const int idle = int(IdleCount());
    // With a car for each point there is nothing to share out.
    if (idle >= int(points.size()))
    {
        for (const Handle<TrafficPoint>& point : points)
            SpawnRandomVehicle(*point);
        return;
    }
    std::vector<Points> groups;
    for (const Handle<TrafficPoint>& point : points)
    {
        // A new group gets its first point at once, so front() is valid in later searches.
        const auto own = std::ranges::find_if(groups, [&](const Points& group) { return group.front()->group == point->group; });
        (own == groups.end() ? groups.emplace_back() : *own).push_back(point);
    }
    std::ranges::stable_sort(groups, std::greater(), &Points::size);
    // Has to follow the sort, because counts, shares and groups are read with the same index.
    std::vector<int> counts;
    std::ranges::transform(groups, std::back_inserter(counts), [](const Points& group) { return int(group.size()); });
    const std::vector<int> shares = ShareCars(counts, idle);
    for (std::size_t i = 0; i < groups.size(); ++i)
        for (const int place : SpreadOver(counts[i], shares[i]))
            SpawnRandomVehicle(*groups[i][std::size_t(place)]);
}

void TrafficManager::SpawnRandomVehicle(TrafficPoint& point)
{
    // Draws a type, not a car: a type with one idle car is as likely as a type with ten.
    if (!vehiclesInstances.empty())
        SpawnVehicle(std::next(vehiclesInstances.begin(), Random().Int(0, int(vehiclesInstances.size())))->first, point);
}

void TrafficManager::SpawnVehicle(TrafficVehicleType type, TrafficPoint& point)
{
    const auto idle = vehiclesInstances.find(type);
    if (idle == vehiclesInstances.end())
        return;
    // Relies on a type's entry holding at least one car. The copy stays valid even if
    // UpdateVehicleStatus changes the list it came from.
    const Car car = idle->second.front();
    UpdateVehicleStatus(car, true);
    PlaceSpawnedVehicle(*car, point);
    car->SetActive(true);
}
}
