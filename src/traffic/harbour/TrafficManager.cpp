/*
 * Puts traffic cars on chains of points and takes them off again. Points, groups and the mission's
 * data element register themselves; when the player's vehicle is loaded, the manager applies the
 * saved parameters, links the chains, collects the starting points and spawns cars there. Cars are
 * created once and then move between vehiclesInstances, which holds the idle ones by type, and
 * ActiveCars. The flag useNewTrafficCars decides which driver component is used throughout, so it
 * must not change once the pool exists.
 */
#include "TrafficManager.h"

#include "RouteWrapperTrafficOld.h"
#include "TrafficGroupsDataElement.h"
#include "TrafficVehicle.h"
#include "engine/data/Log.h"
#include "engine/object/TheOne.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "traffic/town/TrafficCarBehaviour.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
const Registered<TrafficManager> registered;
using NewCar = Traffic_v2::TrafficCarBehaviour;
}

void Describe(Names<InitialSpawnMode>& names)
{
    using enum InitialSpawnMode;
    names.Add<PrioritizedEvenSpread, CompleteRandom, PrioritizedRandom>();
}

void TrafficManager::Describe(Fields<TrafficManager>& fields)
{
    fields.Add<&TrafficManager::spawnMode, &TrafficManager::useNewTrafficCars, &TrafficManager::enable3d, &TrafficManager::vehicleData>();
}

Handle<TrafficManager> TrafficManager::Instance() { return TheOne<TrafficManager>(); }

void TrafficManager::OnCreate()
{
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] {
        const Handle<GameManager> game = GameManager::Instance();
        On(game->VehicleLoaded, &TrafficManager::HandleLevelLoaded);
        // Cars are cleared away before a level loads, on a restart and at the end of a game.
        for (Event<>* end : {&game->LevelPreload, &game->GameRestart, &game->GameFinished})
            On(*end, &TrafficManager::DisableAllVehicles);
    });
    // Points and groups that were created before the manager wait for this to register.
    InstanceLoaded.Raise();
}

void TrafficManager::RemoveGroup(TrafficGroup& group)
{
    // Another group may have registered under the same id and replaced this one; its entry must
    // survive.
    if (const auto found = TrafficGroups.find(group.id); found != TrafficGroups.end() && found->second == &group)
        TrafficGroups.erase(group.id);
}

void TrafficManager::RegisterData(TrafficGroupsDataElement& element) { currentTrafficData = &element; }

void TrafficManager::RemoveData(TrafficGroupsDataElement& element)
{
    // A newer element may already have taken the place, so only the element's own registration is
    // cleared.
    if (currentTrafficData == &element)
        currentTrafficData = nullptr;
}

void TrafficManager::HandleLevelLoaded()
{
    // Must come first: CollectSpawnPoints reads group->Points, which Link fills in here.
    InitControlPoints();
    const Points points = CollectSpawnPoints();
    if (points.empty())
        Log().Info("NO SPAWN POINTS FOUND");
    else if (!std::exchange(wasLoaded, true))
        CreateVehiclePool();
    SpawnVehicles(points);
    WaypointsLoaded.Raise();
}

void TrafficManager::InitControlPoints()
{
    if (!currentTrafficData)
        Log().Warning("Traffic data not found in level");
    for (const auto& [id, group] : TrafficGroups)
    {
        // Points whose group number matches no registered group are passed over and stay unlinked.
        // A group without points gets an empty list, which drops those of an earlier level.
        Points own;
        std::ranges::copy_if(registeredPoints, std::back_inserter(own), [id](const auto& point) { return point->group == id; });
        for (const Handle<TrafficPoint>& point : own)
        {
            point->ResetLevelParameters(); // the scenery may stay from one mission to the next
            if (currentTrafficData)
                currentTrafficData->ApplyTrafficPointData(*point);
        }
        group->Link(std::move(own));
    }
}

TrafficManager::Points TrafficManager::CollectSpawnPoints() const
{
    Points found;
    for (const auto& [id, group] : TrafficGroups)
        if (group->Points.size() > 1) // a single point leads nowhere
            std::ranges::copy_if(group->Points, std::back_inserter(found),
                                 [](const auto& point) { return point->pointType != TrafficPoint::TrafficPointType::RegularPoint; });
    return found;
}

void TrafficManager::CreateVehiclePool()
{
    const std::map<TrafficVehicleType, int> sizes = GetVehiclePoolSizes(vehicleData, Traffic_v2::WithoutRule::NoCars);
    // A type that is absent from the sizes, or an entry without a prefab, yields no cars and
    // leaves no empty list behind.
    for (const TrafficVehicleData& data : vehicleData)
        if (const auto size = sizes.find(data.vehicleType); size != sizes.end())
            for (int i = 0; data.vehiclePrefab && i < size->second; ++i)
                vehiclesInstances[data.vehicleType].push_back(CreateVehicleInstance(data));
}

TrafficManager::Car TrafficManager::CreateVehicleInstance(const TrafficVehicleData& data)
{
    // The prefab must contain the driver component that the flag selects, as it is used without a
    // check. The car that is pooled is the object with the driver, which may lie below the copied
    // root. The path-end handler is attached here, once per car, and stays through later reuse.
    const Handle<SceneObject> made = data.vehiclePrefab->Copy({.parent = &Object(), .active = true});
    Car car;
    if (useNewTrafficCars)
    {
        const Handle<NewCar> driver = made->FindBelow<NewCar>();
        driver->vehicleType = data.vehicleType;
        On(driver->Get<RouteWrapperTrafficOld>()->onPathEnd, &TrafficManager::HandlePathFinished);
        car = &driver->Object();
    }
    else
    {
        const Handle<TrafficVehicle> driver = made->FindBelow<TrafficVehicle>();
        driver->VehicleType = data.vehicleType;
        On(driver->PathFinished, &TrafficManager::HandlePathFinished);
        car = &driver->Object();
    }
    car->SetActive(false); // the parent stays active
    return car;
}

TrafficVehicleType TrafficManager::TypeOf(SceneObject& car) const
{
    return useNewTrafficCars ? car.Get<NewCar>()->vehicleType : car.Get<TrafficVehicle>()->VehicleType;
}

void TrafficManager::PlaceSpawnedVehicle(SceneObject& car, TrafficPoint& point) const
{
    // Set by Link, so the point's chain must have been linked before.
    const Handle<TrafficGroup> group = point.TrafficGroup;
    if (!useNewTrafficCars)
        return car.Get<TrafficVehicle>()->InitVehicle(group->drivingDirection, point);
    car.Get<RouteWrapperTrafficOld>()->InitRoute(&point, group);
    car.Get<NewCar>()->Init(group->groupType == TrafficGroup::TrafficGroupType::TriggeredStart);
}

void TrafficManager::HandlePathFinished(SceneObject& car, TrafficPoint& point)
{
    // The group can be gone by the time a car arrives; the car is then left as it is.
    const auto found = TrafficGroups.find(point.group);
    if (found == TrafficGroups.end())
        return;
    TrafficGroup& group = *found->second;
    // OneShotStay matches neither branch: the car remains where it stopped and still counts as
    // active. A Continuous car also stays in ActiveCars and is merely placed again.
    if (group.respawnMode == TrafficGroup::RespawnMode::OneShotDespawn)
        UpdateVehicleStatus(&car, false), DisableVehicle(&car);
    else if (group.respawnMode == TrafficGroup::RespawnMode::Continuous)
        PlaceSpawnedVehicle(car, useNewTrafficCars ? *group.Points.back() : *group.FirstPoint()); // the town's cars know only one direction
}

void TrafficManager::DisableVehicle(const Car& car)
{
    if (useNewTrafficCars)
        car->Get<NewCar>()->DisableCar();
    car->SetActive(false);
}

void TrafficManager::DisableAllVehicles()
{
    // Loops over a copy, because UpdateVehicleStatus erases from ActiveCars on each pass.
    for (const Car& car : std::vector(ActiveCars))
    {
        UpdateVehicleStatus(car, false);
        DisableVehicle(car);
    }
}

// The handle passed in must not be an element of either list, since erasing shifts the elements
// while it is still being compared.
void TrafficManager::UpdateVehicleStatus(const Car& car, bool active)
{
    const TrafficVehicleType type = TypeOf(*car);
    std::vector<Car>& idle = vehiclesInstances[type];
    std::vector<Car>& to = active ? ActiveCars : idle;
    std::erase(active ? idle : ActiveCars, car);
    // Repeating a call with the same status adds no second entry.
    if (std::ranges::count(to, car) == 0)
        to.push_back(car);
    // Keeps the rule that no type has an empty list. When the last idle car of a type becomes
    // active, its entry goes too; the lookup above creates it anew when a car returns.
    if (idle.empty())
        vehiclesInstances.erase(type);
}

std::size_t TrafficManager::IdleCount() const
{
    std::size_t count = 0;
    for (const auto& [type, cars] : vehiclesInstances)
        count += cars.size();
    return count;
}
}
