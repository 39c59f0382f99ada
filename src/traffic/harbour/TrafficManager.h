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

/// Traffic on chains of points, as at the harbour; for a town's lanes and crossings see town/TrafficManager.h. Links the chains, puts cars
/// on them when the player's vehicle is loaded, and removes the cars when the mission ends. All cars are created once and kept in pools.
class TrafficManager : public engine::Component
{
public:
    using Car = engine::Handle<engine::SceneObject>;
    using Points = std::vector<engine::Handle<TrafficPoint>>;

    static inline engine::Event<> InstanceLoaded; ///< lets points and groups register that were created earlier

    InitialSpawnMode spawnMode = InitialSpawnMode::PrioritizedEvenSpread;
    bool useNewTrafficCars = false; ///< uses the town's cars, with a RouteWrapperTrafficOld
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
    /// Moves a car between the active ones and its pool.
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
    /// Puts cars on the points that pass the test, and removes these points from the list. Points that ask for a specific car come first.
    void SpawnWhere(Points& points, const std::function<bool(const TrafficPoint&)>& isWanted);
    void SpawnOnRandomPoints(Points points);
    void SpawnEvenSpread(const Points& points);
    void SpawnRandomVehicle(TrafficPoint& point);
    void SpawnVehicle(TrafficVehicleType type, TrafficPoint& point);
    void PlaceSpawnedVehicle(engine::SceneObject& car, TrafficPoint& point) const;
    void HandlePathFinished(engine::SceneObject& car, TrafficPoint& point);
    void DisableVehicle(const Car& car);
    TrafficVehicleType TypeOf(engine::SceneObject& car) const;

    std::map<TrafficVehicleType, std::vector<Car>> vehiclesInstances; ///< idle cars; types without any are left out
    Points registeredPoints;
    engine::Handle<TrafficGroupsDataElement> currentTrafficData;
    bool wasLoaded = false;
};
}
