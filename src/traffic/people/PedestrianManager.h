#pragma once

#include "PedestrianBehaviour.h"
#include "mission/performance/DevicePerformance.h"
#include "traffic/SpawnPlaces.h"

namespace engine
{
class Template;
}

namespace Trevalo::Traffic_v2
{
/// One kind of person, and how many of them there are.
struct PedestrianPoolData
{
    struct Size
    {
        Performance::DevicePerformanceClass devicePerformance = Performance::DevicePerformanceClass::Slow;
        int pedestrianPoolSize = 10;

        static void Describe(engine::Fields<Size>& fields);
    };

    std::shared_ptr<engine::Template> pedestrianPrefab;
    int defaultPedestrianPool = 0;    ///< used if no size fits the device's class
    std::vector<Size> pedestrianPool; ///< each one applies from its device class up to the next one in the list

    static void Describe(engine::Fields<PedestrianPoolData>& fields);

    int SizeFor(Performance::DevicePerformanceClass device) const;
};

/// Keeps some pedestrians around the player, and removes those that nobody can see.
class PedestrianManager : public engine::Component
{
public:
    using Pedestrian = engine::Handle<PedestrianBehaviour>;
    using Points = std::vector<const TrafficPointData*>;

    std::vector<PedestrianPoolData> pedestrianData;
    float spawnFromDinstance = 100;
    float spawnRange = 50;
    float spawnDistanceToOthePedestrians = 5;
    float despawnDistance = 200;
    float seenAtStart = 60;    ///< metres ahead of the player within which people are placed first when a mission begins
    float shareAtStart = 0.2f; ///< share of all people that may be in sight then
    int checkPointsPerFrame = 5;
    int maxPedestriansOnGroup = 3;

    static engine::Handle<PedestrianManager> Instance();
    static void Describe(engine::Fields<PedestrianManager>& fields);

    const std::vector<Pedestrian>& ActivePedestrians() const { return activePedestrians; }

    /// Null if the pool is empty.
    Pedestrian SpawnPedestrian(const TrafficPointData& point);
    void DisablePedestrian(PedestrianBehaviour& pedestrian);
    /// Moves a pedestrian between the active ones and the pool.
    void UpdatePedestrianStatus(PedestrianBehaviour& pedestrian, bool active);

protected:
    void OnCreate() override;

private:
    void HandleLevelLoaded();
    void HandleGameRestart();
    void CollectSpawnPoints();
    void CreatePool();
    bool HasRoom(const TrafficPointData& point) const;
    void SpawnPedestriansInRange();
    engine::Routine SpawnPedestriansProcess();
    engine::Routine DespawnPedestriansProcess();
    SpawnPlaces::Ring Ring() const { return {spawnFromDinstance, spawnRange}; }

    std::vector<Pedestrian> pedestrianInstances; ///< idle ones
    std::vector<Pedestrian> activePedestrians;
    Points spawnPoints;
    bool hasPool = false;
};
}
