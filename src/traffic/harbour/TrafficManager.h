#pragma once

#include "TrafficGroup.h"
#include "engine/data/OrderedMap.h"

#include <map>

namespace Trevalo::Traffic
{
class TrafficGroupsDataElement;
using TrafficVehicleData = Traffic_v2::Pool::TrafficVehiclePoolData;

/// On which points cars appear, when there are more points than cars.
enum class InitialSpawnMode
{
    PrioritizedEvenSpread = 0,
    CompleteRandom = 1,
    PrioritizedRandom = 2,
};
void Describe(engine::Names<InitialSpawnMode>& names);

/// Traffic in chains of points, as at the harbour; that on lanes and crossings is town/TrafficManager.h.
/// Links the chains and puts cars on them when the player's vehicle is there, and takes them off the road when the mission ends.
/// It makes all of them once, and keeps them in pools.
class TrafficManager : public engine::Component
{
public:
    using Car = engine::Handle<engine::SceneObject>;
    using Points = std::vector<engine::Handle<TrafficPoint>>;

    static inline engine::Event<> InstanceLoaded; ///< points and groups that were there before register now

    InitialSpawnMode spawnMode = InitialSpawnMode::PrioritizedEvenSpread;
    bool useNewTrafficCars = false; ///< its cars are those that drive in the town, with a RouteWrapperTrafficOld
    bool enable3d = false;          ///< cars follow their chain up and down
    std::vector<TrafficVehicleData> vehicleData;

    engine::OrderedMap<int, engine::Handle<TrafficGroup>> TrafficGroups; ///< by their ids
    std::vector<Car> ActiveCars;
    engine::Event<> WaypointsLoaded;
    engine::Event<int> GroupTriggered; ///< the id of the group whose cars may start

    static void Describe(engine::Fields<TrafficManager>& fields);
    static engine::Handle<TrafficManager> Instance();

    void RegisterPoint(TrafficPoint& point) { registeredPoints.push_back(&point); }
    void RemovePoint(TrafficPoint& point) { std::erase(registeredPoints, &point); }
    void RegisterGroup(TrafficGroup& group) { TrafficGroups[group.id] = &group; }
    void RemoveGroup(TrafficGroup& group);
    void RegisterData(TrafficGroupsDataElement& element);
    void RemoveData(TrafficGroupsDataElement& element);

    void DisableAllVehicles();
    /// While time is turned back: a car is on the road again, or in its pool.
    void UpdateVehicleStatus(const Car& car, bool active);
    std::size_t IdleCount() const;

protected:
    void OnCreate() override;

private:
    void HandleLevelLoaded();
    void InitControlPoints();
    Points CollectSpawnPoints() const;
    void CreateVehiclePool();
    Car CreateVehicleInstance(const TrafficVehicleData& data);

    void SpawnVehicles(Points points);
    /// On those of the points for which it is true: first the cars that a point asks for, then any. Takes them off the list.
    void SpawnWhere(Points& points, const std::function<bool(const TrafficPoint&)>& isWanted);
    void SpawnOnRandomPoints(Points points);
    void SpawnEvenSpread(const Points& points);
    void SpawnRandomVehicle(TrafficPoint& point);
    void SpawnVehicle(TrafficVehicleType type, TrafficPoint& point);
    void PlaceSpawnedVehicle(engine::SceneObject& car, TrafficPoint& point) const;
    void HandlePathFinished(engine::SceneObject& car, TrafficPoint& point);
    void DisableVehicle(const Car& car);
    TrafficVehicleType TypeOf(engine::SceneObject& car) const;

    std::map<TrafficVehicleType, std::vector<Car>> vehiclesInstances; ///< off the road; only kinds that have some
    Points registeredPoints;
    engine::Handle<TrafficGroupsDataElement> currentTrafficData;
    bool wasLoaded = false;
};
}
