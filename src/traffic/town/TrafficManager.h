#pragma once

#include "LightCycle.h"
#include "TrafficRoute.h"
#include "traffic/SpawnPlaces.h"

namespace engine
{
class AudioClip;
}

namespace Trevalo::Traffic_v2
{
class TrafficCarBehaviour;

/// Traffic on the lanes and crossings of a town; for chains of points see harbour/TrafficManager.h. Keeps cars in pools, puts them on the
/// road when the player's vehicle is loaded, and makes sure that there is always some traffic around the player, but not elsewhere.
class TrafficManager : public engine::Component
{
public:
    using Car = engine::Handle<TrafficCarBehaviour>;
    using Points = std::vector<std::shared_ptr<SpawnPoint>>;

    std::vector<Pool::TrafficVehiclePoolData> vehicleData;
    bool enabledNewTraffic = false;
    float spawnOptionalCarsFromDinstance = 100;
    float spawnOptionalCarsRange = 50;
    float spawnDistanceToOtherCars = 15;
    float despawnDistance = 200;
    bool spawnCarsInView = false;
    bool makeAllPointsOptional = false; ///< cars may appear on every lane, not only on the mission's routes
    bool allowsGoRightOnRed = true;
    float minXSpawnDistance = 5; ///< metres to the player's sides
    float minZSpawnDistance = 10;
    int checkPointsPerFrame = 5;
    int maxCarsPerGroup = 3;
    int maxActiveCars = 20;
    std::vector<std::shared_ptr<engine::AudioClip>> carHorn;
    float greenLightTime = 10;
    float yellowLightTime = 4;
    float allRedLightTime = 2;

    std::vector<engine::Handle<TrafficLineGroup>> trafficGroups;
    engine::Handle<TrafficRouteContainer> trafficRoute;
    std::vector<Car> activeTrafficCars;
    engine::Event<int> GroupTriggered; ///< index of the route whose cars may start

    static void Describe(engine::Fields<TrafficManager>& fields);
    static engine::Handle<TrafficManager> Instance();

    LightTimes Lights() const { return {greenLightTime, yellowLightTime, allRedLightTime}; }
    float TotalLightsTimeCycle() const { return enabledNewTraffic ? Lights().Total() : 0; }
    std::shared_ptr<engine::AudioClip> GetRandomCarHornAudio() const;

    /// Null if no car can be placed. If `vehicle` is given, that car starts again.
    Car SpawnVehicle(TrafficVehicleType type, const std::shared_ptr<SpawnPoint>& point, Car vehicle = {});
    void DisableVehicle(TrafficCarBehaviour& car, bool withRemoveFromActive);
    void DisableAllVehicles();
    /// Moves a car between the active ones and its pool.
    void UpdateVehicleStatus(TrafficCarBehaviour& car, bool active);
    /// Number of idle cars.
    std::size_t PoolSize(TrafficVehicleType type) const;

protected:
    void OnCreate() override;

private:
    void CountCarsOnLanes();
    void HandleLevelLoaded();
    void HandleGameRestart();
    void LevelDataReloaded();
    void CreateVehiclesPool();
    Points CollectSpawnPoints();
    void MakeLanesOptional();
    void NoticeObstacles() const;
    void SpawnVehicles(Points points);
    void SpawnOnPoints(Points& points, SpawnType spawnType);
    void HandlePathFinished(TrafficCarBehaviour& car, const std::shared_ptr<TrafficRoute>& route, const std::shared_ptr<SpawnPoint>& point);

    // Around the player.
    TrafficVehicleType GetRandomAvailableVehicleType() const;
    TrafficVehicleType TypeFor(const SpawnPoint& point) const;
    SpawnPlaces::Ring Ring() const { return {spawnOptionalCarsFromDinstance, spawnOptionalCarsRange}; }
    bool HasRoom(const SpawnPoint& point) const;
    bool IsAwayFromCars(const engine::Vector3& place, const Car& except = {}) const;
    bool IsNearTrailer(const engine::Vector3& place, bool inRingAlone) const;
    void SpawnOptionalCarsInRange(const Points& points);
    engine::Routine SpawnOnOptionalPoints(Points points);
    engine::Routine HandleDespawnOnOptionalPoints();

    std::map<TrafficVehicleType, std::vector<Car>> vehiclesInstances; ///< idle cars
    Points spawnPoints;
    bool hasPools = false;
};
}
