/*
 * Takes cars from pools of idle ones, puts them on the spawn points of routes and takes them back.
 * When the player's vehicle is loaded, the routes are resolved into spawn points, blocked lanes
 * are marked, the pools are filled if they weren't yet, and the cars are placed, after which two
 * routines look after the optional points. A car belongs either to the active list or to the idle
 * list of its type, and SpawnVehicle and DisableVehicle move it between them. A restart stops the
 * routines and returns the active cars, but keeps the pools.
 */
#include "TrafficManager.h"

#include "RouteWrapper.h"
#include "TrafficCarBehaviour.h"
#include "TrafficLineGroup.h"
#include "engine/audio/AudioClip.h"
#include "engine/data/Random.h"
#include "engine/object/TheOne.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficManager> registered;
}

void TrafficManager::Describe(Fields<TrafficManager>& fields)
{
    fields.Add<&TrafficManager::vehicleData, &TrafficManager::enabledNewTraffic, &TrafficManager::spawnOptionalCarsFromDinstance,
               &TrafficManager::spawnOptionalCarsRange, &TrafficManager::spawnDistanceToOtherCars, &TrafficManager::despawnDistance,
               &TrafficManager::spawnCarsInView, &TrafficManager::makeAllPointsOptional, &TrafficManager::allowsGoRightOnRed,
               &TrafficManager::minXSpawnDistance, &TrafficManager::minZSpawnDistance, &TrafficManager::checkPointsPerFrame,
               &TrafficManager::maxCarsPerGroup, &TrafficManager::maxActiveCars, &TrafficManager::carHorn, &TrafficManager::greenLightTime,
               &TrafficManager::yellowLightTime, &TrafficManager::allRedLightTime>();
}

Handle<TrafficManager> TrafficManager::Instance() { return TheOne<TrafficManager>(); }

void TrafficManager::OnCreate()
{
    if (enabledNewTraffic)
        NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] {
            const Handle<GameManager> game = GameManager::Instance();
            On(game->VehicleLoaded, &TrafficManager::HandleLevelLoaded);
            On(game->GameRestart, &TrafficManager::HandleGameRestart);
            On(game->LevelDataReloaded, &TrafficManager::HandleGameRestart);
            On(game->LevelDataReloaded, &TrafficManager::LevelDataReloaded);
            On(game->GameFinished, &TrafficManager::HandleGameRestart);
        });
    NowOrOnce(bool(GameStateRecorder::Instance()), GameStateRecorder::InstanceInit,
              [this] { On(GameStateRecorder::Instance()->Resumed, &TrafficManager::CountCarsOnLanes); });
}

/// Called after a rewind, in which cars come and go without being counted.
void TrafficManager::CountCarsOnLanes()
{
    // The counters are rebuilt from the cars themselves, so they must be zeroed first. A car may
    // be on no lane at the moment and is then not counted.
    for (const Handle<TrafficLineGroup>& lane : trafficGroups)
        if (lane->pointType == PointType::Traffic)
            lane->ObjectsOnGroup = 0;
    for (const Car& car : activeTrafficCars)
        if (const Handle<TrafficLineGroup> lane = car->RouteWrapper->GetCurrentGroup())
            ++lane->ObjectsOnGroup;
}

void TrafficManager::HandleLevelLoaded()
{
    spawnPoints = CollectSpawnPoints();
    // Has to come before any car is placed, because SpawnVehicle refuses a route with an
    // obstructed lane.
    NoticeObstacles();
    // The old value is tested, so the pools are created at the first load alone and later loads
    // reuse the same cars.
    if (!std::exchange(hasPools, true))
        CreateVehiclesPool();
    if (!spawnPoints.empty())
        SpawnVehicles(spawnPoints);
}

void TrafficManager::HandleGameRestart()
{
    // Otherwise the spawn routine would go on putting cars on the road after they were taken off.
    StopRoutines();
    DisableAllVehicles();
}

void TrafficManager::LevelDataReloaded()
{
    // Lets MakeLanesOptional add its routes again, as those it added before may have gone with the
    // old level data.
    for (const Handle<TrafficLineGroup>& group : trafficGroups)
        group->CachedForOptional = false;
}

std::shared_ptr<AudioClip> TrafficManager::GetRandomCarHornAudio() const
{
    // Null if no horn is set, which the caller has to expect.
    return carHorn.empty() ? nullptr : carHorn[Random().Int(0, int(carHorn.size()))];
}

void TrafficManager::CreateVehiclesPool()
{
    const std::map<TrafficVehicleType, int> sizes = GetVehiclePoolSizes(vehicleData);
    for (std::size_t kind = 0; kind < vehicleData.size(); ++kind)
    {
        const Pool::TrafficVehiclePoolData& data = vehicleData[kind];
        // The size belongs to the type, not to the entry: with a size of 3, two prefabs of one
        // type put 6 cars into the same pool. An entry without a prefab adds none.
        for (int i = 0; data.vehiclePrefab && i < sizes.at(data.vehicleType); ++i)
        {
            const Handle<SceneObject> object = data.vehiclePrefab->Copy({.parent = &Object(), .active = true});
            const Car car = object->FindBelow<TrafficCarBehaviour>();
            car->vehicleType = data.vehicleType;
            if (const Handle<RouteWrapperTraffic_v2> route = car->Get<RouteWrapperTraffic_v2>())
                On(route->onPathEnd, &TrafficManager::HandlePathFinished);
            // The index of the entry is followed by that of the copy: the third car of the second
            // entry ends in " 12".
            object->SetName(object->Name() + " " + std::to_string(kind) + std::to_string(i));
            car->Object().SetActive(false); // the parent stays active
            vehiclesInstances[data.vehicleType].push_back(car);
        }
    }
}

TrafficManager::Points TrafficManager::CollectSpawnPoints()
{
    trafficRoute = World::Current().Find<TrafficRouteContainer>();
    if (!trafficRoute)
        return {};
    // Must come first: it sets the route index and the road point of each spawn point that is
    // collected below.
    trafficRoute->CacheRoutes(trafficGroups);
    if (makeAllPointsOptional)
        MakeLanesOptional();
    Points points;
    for (const std::shared_ptr<TrafficRoute>& route : trafficRoute->routes)
        points.insert(points.end(), route->SpawnPoints.begin(), route->SpawnPoints.end());
    return points;
}

/// Adds a route for every lane, so that cars may appear there.
void TrafficManager::MakeLanesOptional()
{
    for (const Handle<TrafficLineGroup>& group : trafficGroups)
    {
        // The type is tested first, so only traffic lanes get the mark. The mark prevents a second
        // route for the same lane at the next load.
        if (group->pointType != PointType::Traffic || std::exchange(group->CachedForOptional, true))
            continue;
        const auto route = std::make_shared<TrafficRoute>();
        route->groups = {group};
        // The name is needed besides the handle, because CacheRoutes clears the groups at the next
        // load and finds them again by name.
        route->GroupsGUIDS = {group->GUID};
        // The first and last points are left out: a lane with 5 points offers 1, 2 and 3, and one
        // with 2 points offers none.
        for (int i = 1; i + 1 < int(group->points.size()); ++i)
            route->SpawnPoints.push_back(std::make_shared<SpawnPoint>(SpawnPoint{
                .PointId = i, .SpawnType = SpawnType::Optional, .RouteId = int(trafficRoute->routes.size()), .data = &group->points[i]}));
        trafficRoute->routes.push_back(route);
    }
}

/// Marks lanes in which something of the mission stands. Cars would wait there for ever, and others behind them.
void TrafficManager::NoticeObstacles() const
{
    constexpr float seenWidth = 1.5f; ///< metres to either side that a car looks at
    const LayerMask layer = Layers::Current().Mask({"Default"});
    const auto isBlocked = [&](const TrafficPointData& from, const TrafficPointData& to) {
        const Vector3 way = to.cachedGlobalPosition - from.cachedGlobalPosition;
        // An obstacle that already touches the sphere where the cast begins counts too. Triggers
        // don't, since cars can drive through them.
        return bool(World::Current().Get<Physics>().SphereCast({from.cachedGlobalPosition + Vector3::Up(), Normalized(way)}, seenWidth,
                                                               Length(way), layer, Triggers::Ignore, AtStart::Report));
    };
    for (const Handle<TrafficLineGroup>& lane : trafficGroups)
        if (lane->pointType == PointType::Traffic)
            lane->Obstructed = std::ranges::adjacent_find(lane->points, isBlocked) != lane->points.end();
}

void TrafficManager::SpawnVehicles(Points points)
{
    // Certain cars go first, before optional ones can use up the limit of active cars. Their
    // points are erased from the list, so the calls below don't see them.
    SpawnOnPoints(points, SpawnType::Certain);
    SpawnOptionalCarsInRange(points);
    StartRoutine(SpawnOnOptionalPoints(points), "spawn");
    StartRoutine(HandleDespawnOnOptionalPoints(), "despawn");
}

void TrafficManager::SpawnOnPoints(Points& points, SpawnType spawnType)
{
    // Points that ask for a defined vehicle are served before random ones can take the idle cars
    // of that type.
    for (const PreferedVehicle preferred : {PreferedVehicle::Defined, PreferedVehicle::Random})
        for (const std::shared_ptr<SpawnPoint>& point : Points(points))
            if (point->SpawnType == spawnType && point->PreferedVehicle == preferred && point->data)
            {
                SpawnVehicle(TypeFor(*point), point);
                std::erase(points, point);
            }
}

// Everything is checked before a car is touched, so after a refusal a given car goes on as it was.
TrafficManager::Car TrafficManager::SpawnVehicle(TrafficVehicleType type, const std::shared_ptr<SpawnPoint>& point, Car vehicle)
{
    const bool isOnRoad = vehicle && std::ranges::count(activeTrafficCars, vehicle) > 0;
    std::vector<Car>& idle = vehiclesInstances[type];
    const std::shared_ptr<TrafficRoute> route = point && trafficRoute ? trafficRoute->Find(point->RouteId) : nullptr;
    // A car already on the road doesn't count against the limit: with 20 of 20 active it may start
    // again, while a new one is refused. A negative PointId becomes huge when converted and fails
    // the range test. IsOpen reads the first lane, so it has to stand after the test for empty
    // groups.
    if ((!isOnRoad && int(activeTrafficCars.size()) >= maxActiveCars) || (!vehicle && idle.empty()) || !route || route->groups.empty() ||
        std::size_t(point->PointId) >= route->groups[0]->points.size() || !route->IsOpen())
        return {};
    // A copy of the handle, because UpdateVehicleStatus takes the car out of the idle list.
    const Car car = vehicle ? vehicle : idle.front();
    if (isOnRoad)
        car->RouteWrapper->OnDisableVehicle(); // gives up its lane, and its place at a crossing
    UpdateVehicleStatus(*car, true);
    car->Get<RouteWrapperTraffic_v2>()->InitRoute(point, route);
    car->Object().SetActive(true);
    car->Init(route->Triggered);
    return car;
}

void TrafficManager::HandlePathFinished(TrafficCarBehaviour& car, const std::shared_ptr<TrafficRoute>& route,
                                        const std::shared_ptr<SpawnPoint>& point)
{
    // A route with RoadEndAction::Stay, unless it is an Inteligent one, matches neither branch, so
    // its car remains where it is.
    if (!route || route->RouteType == RouteType::Inteligent || route->RoadEndAction == RoadEndAction::Despawn)
        DisableVehicle(car, true);
    else if (const Handle<Vehicle> player = PlayersVehicle(); // the car waits until its start is free, and asks again
             route->RoadEndAction == RoadEndAction::Loop && point && point->data &&
             IsAwayFromCars(point->data->cachedGlobalPosition, &car) &&
             !(player && Distance(player->Position(), point->data->cachedGlobalPosition) < spawnDistanceToOtherCars))
        SpawnVehicle(car.vehicleType, point, &car);
}

void TrafficManager::DisableVehicle(TrafficCarBehaviour& car, bool withRemoveFromActive)
{
    car.DisableCar();
    // Added without a search for duplicates, so a car must be active when this is called;
    // otherwise it would be in the pool twice and could be handed out twice.
    vehiclesInstances[car.vehicleType].push_back(&car);
    if (withRemoveFromActive)
        std::erase(activeTrafficCars, &car);
    car.Object().SetActive(false);
}

void TrafficManager::DisableAllVehicles()
{
    // The list is emptied before the loop, so DisableVehicle needn't search it for each car.
    for (const Car& car : std::exchange(activeTrafficCars, {}))
        DisableVehicle(*car, false);
}

void TrafficManager::UpdateVehicleStatus(TrafficCarBehaviour& car, bool active)
{
    std::vector<Car>& idle = vehiclesInstances[car.vehicleType];
    std::vector<Car>& to = active ? activeTrafficCars : idle;
    std::erase(active ? idle : activeTrafficCars, &car);
    // Makes a repeated call harmless: a car that starts again while active stays in the list once,
    // at its old position.
    if (std::ranges::count(to, &car) == 0)
        to.push_back(&car);
}

std::size_t TrafficManager::PoolSize(TrafficVehicleType type) const
{
    // Searches instead of using the index operator, which would add an empty pool for an unknown
    // type and isn't allowed on a const map.
    const auto found = vehiclesInstances.find(type);
    return found == vehiclesInstances.end() ? 0 : found->second.size();
}
}
