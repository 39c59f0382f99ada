// Spawns cars around the player, and removes those far away.
#include "RouteWrapper.h"
#include "TrafficCarBehaviour.h"
#include "TrafficCarBody.h"
#include "TrafficLineGroup.h"
#include "TrafficManager.h"
#include "engine/data/Random.h"
#include "mission/GameManager.h"
#include "traffic/SpawnLoops.h"
#include "vehicles/Trailer.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
// Handed to SpawnPlaces::IsFree, the last of the checks in HasRoom.
constexpr float carRadius = 1.2f; ///< metres that must be free where one appears

TrafficManager::Points OptionalOnes(const TrafficManager::Points& points)
{
    TrafficManager::Points optional;
    // Points without data are dropped here because the callers read the position through it
    // unchecked.
    std::ranges::copy_if(points, std::back_inserter(optional),
                         [](const auto& point) { return point->SpawnType == SpawnType::Optional && point->data; });
    return optional;
}
}

/// The kind with the most idle cars; a coin decides between equals.
TrafficVehicleType TrafficManager::GetRandomAvailableVehicleType() const
{
    TrafficVehicleType best = TrafficVehicleType::Car0;
    std::size_t most = 0;
    // Zero counts as a tie as well, so a type comes back even if no car is idle. The result does
    // not promise that one can be had.
    for (const auto& [type, idle] : vehiclesInstances)
        if (idle.size() > most || (idle.size() == most && Random().Int(0, 2) == 0))
        {
            best = type;
            most = idle.size();
        }
    return best;
}

TrafficVehicleType TrafficManager::TypeFor(const SpawnPoint& point) const
{
    return point.PreferedVehicle == PreferedVehicle::Defined ? point.VehicleType : GetRandomAvailableVehicleType();
}

/// Whether other cars are far enough from the place to stop in time. `except` is the car that is to go there.
bool TrafficManager::IsAwayFromCars(const Vector3& place, const Car& except) const
{
    // Squared once, to compare without roots: a distance of 30 becomes 900. A car exactly that far
    // away no longer counts as near.
    const float distance = spawnDistanceToOtherCars * spawnDistanceToOtherCars;
    return std::ranges::none_of(activeTrafficCars,
                                [&](const Car& car) { return car != except && SquaredLength(car->CarPosition - place) < distance; });
}

bool TrafficManager::HasRoom(const SpawnPoint& point) const
{
    const std::shared_ptr<TrafficRoute> route = trafficRoute->Find(point.RouteId);
    if (!route || route->groups.empty() || !route->IsOpen())
        return false;
    // Counts the cars in the first lane and in those it leads into, where a new car would soon
    // arrive. With 2 in the lane and 1 and 3 beyond, the sum is 6, so a limit of 6 refuses the
    // spawn.
    int cars = route->groups[0]->ObjectsOnGroup;
    for (const GroupConnection& next : route->groups[0]->NextGroups())
        cars += next.group->ObjectsOnGroup;
    const Vector3& place = point.data->cachedGlobalPosition;
    // The two cheaper tests come first, so that the query for free space runs only for places that
    // pass them.
    return cars < maxCarsPerGroup && IsAwayFromCars(place) &&
           SpawnPlaces::IsFree(place, carRadius, Layers::Current().Mask({"Default", "Vehicle", "TrafficCar"}));
}

bool TrafficManager::IsNearTrailer(const Vector3& place, bool inRingAlone) const
{
    return std::ranges::any_of(GameManager::Instance()->Trailers, [&](const Handle<Trailer>& trailer) {
        // A place right beside a trailer counts whatever the flag says; the flag only selects the
        // second test. One trailer is enough.
        if (SpawnPlaces::IsBeside(place, trailer->Object(), minXSpawnDistance, minZSpawnDistance))
            return true;
        return inRingAlone ? Ring().IsInRing(place, trailer->Position()) : Ring().IsInDisc(place, trailer->Position());
    });
}

void TrafficManager::SpawnOptionalCarsInRange(const Points& points)
{
    const Handle<Vehicle> player = PlayersVehicle();
    if (!player)
        return;
    Points candidates = OptionalOnes(points);
    // Filters by what holds for the whole pass. HasRoom is left to the loop below, where it is
    // asked just before each spawn and can take account of cars placed earlier in the same pass.
    std::erase_if(candidates, [&](const std::shared_ptr<SpawnPoint>& point) {
        const Vector3& place = point->data->cachedGlobalPosition;
        return !Ring().IsInDisc(place, player->Position()) ||
               SpawnPlaces::IsBeside(place, player->Object(), minXSpawnDistance, minZSpawnDistance);
    });
    // The order of the conditions matters: a point that is refused only gets skipped, while a
    // failed SpawnVehicle ends the whole pass. Shuffling keeps the same points from being served
    // first each time.
    for (const std::shared_ptr<SpawnPoint>& point : TrafficUtils::ShuffleList(candidates))
        if (HasRoom(*point) && !IsNearTrailer(point->data->cachedGlobalPosition, false) && !SpawnVehicle(TypeFor(*point), point))
            return;
}

// The points are taken by value because the routine goes on after the caller has returned, when a
// reference might no longer be valid.
Routine TrafficManager::SpawnOnOptionalPoints(Points points)
{
    co_await NextFrame();
    // Unlike SpawnOptionalCarsInRange, this asks for a place in the ring, not the disc, and one
    // out of the picture unless spawnCarsInView is set. HasRoom comes last, as it does the most
    // work.
    const auto mayAppear = [this](const std::shared_ptr<SpawnPoint>& point) {
        const Vector3& place = point->data->cachedGlobalPosition;
        return Ring().IsInRing(place, PlayersVehicle()->Position()) && (spawnCarsInView || !SpawnPlaces::IsInPicture(place)) &&
               !IsNearTrailer(place, true) && HasRoom(*point);
    };
    const auto spawn = [this](const std::shared_ptr<SpawnPoint>& point) { return bool(SpawnVehicle(TypeFor(*point), point)); };
    // Awaited here so that both conditions, which live in this routine, last as long as the loop
    // that uses them.
    co_await SpawnLoops::Appear(OptionalOnes(points), checkPointsPerFrame, mayAppear, spawn);
}

Routine TrafficManager::HandleDespawnOnOptionalPoints()
{
    // Only cars from optional spawn points may go; those from other points stay however far away
    // they are. The distance is compared squared, so 200 metres become 40000, and a car without a
    // body counts as unseen.
    const auto mayVanish = [this](const TrafficCarBehaviour& car) {
        const Handle<RouteWrapperTraffic_v2> route = car.Get<RouteWrapperTraffic_v2>();
        return route && route->StartingSpawnPoint && route->StartingSpawnPoint->SpawnType == SpawnType::Optional &&
               SquaredLength(car.CarPosition - PlayersVehicle()->Position()) >= despawnDistance * despawnDistance &&
               (!car.CarBody || !car.CarBody->visible);
    };
    // Passes the address of the list, so the loop works on the current cars and not on a copy from
    // the start.
    return SpawnLoops::Vanish(&activeTrafficCars, checkPointsPerFrame, mayVanish,
                              [this](TrafficCarBehaviour& car) { DisableVehicle(car, true); });
}
}
