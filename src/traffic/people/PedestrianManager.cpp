/*
 * Moves a fixed set of pedestrians between an idle list and an active list, so that people stand
 * around the player without new objects being made during play. A loaded vehicle puts everyone
 * back into the pool. The first time, it also collects the pavement points and creates the pool.
 * Then the surroundings are filled at once, and two routines take over: one lets people appear,
 * the other removes them. Restarting, reloading or finishing the game only stops the routines and
 * empties the streets; the next loaded vehicle starts them again.
 */
#include "PedestrianManager.h"

#include "engine/data/Log.h"
#include "engine/object/TheOne.h"
#include "engine/scene/Template.h"
#include "traffic/SpawnLoops.h"
#include "traffic/town/TrafficLineGroup.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<PedestrianManager> registered;
}

void PedestrianPoolData::Size::Describe(Fields<Size>& fields) { fields.Add<&Size::devicePerformance, &Size::pedestrianPoolSize>(); }

void PedestrianPoolData::Describe(Fields<PedestrianPoolData>& fields)
{
    fields.Add<&PedestrianPoolData::pedestrianPrefab, &PedestrianPoolData::defaultPedestrianPool, &PedestrianPoolData::pedestrianPool>();
}

// Picks the entry with the highest class that isn't above the device's, whatever the order of the
// list. Of two entries with the same class the later one wins, because `best` is compared with
// `>=`. If none fits, the default size stays.
int PedestrianPoolData::SizeFor(Performance::DevicePerformanceClass device) const
{
    int size = defaultPedestrianPool;
    auto best = Performance::DevicePerformanceClass::None;
    for (const Size& each : pedestrianPool)
        if (each.devicePerformance <= device && each.devicePerformance >= best)
        {
            size = each.pedestrianPoolSize;
            best = each.devicePerformance;
        }
    return size;
}

void PedestrianManager::Describe(Fields<PedestrianManager>& fields)
{
    fields.Add<&PedestrianManager::pedestrianData, &PedestrianManager::spawnFromDinstance, &PedestrianManager::spawnRange,
               &PedestrianManager::spawnDistanceToOthePedestrians, &PedestrianManager::despawnDistance, &PedestrianManager::seenAtStart,
               &PedestrianManager::shareAtStart, &PedestrianManager::checkPointsPerFrame, &PedestrianManager::maxPedestriansOnGroup>();
}

Handle<PedestrianManager> PedestrianManager::Instance() { return TheOne<PedestrianManager>(); }

void PedestrianManager::OnCreate()
{
    // The game manager may not exist yet when this component is created, so the lambda asks for it
    // anew instead of capturing it here.
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] {
        const Handle<GameManager> game = GameManager::Instance();
        On(game->VehicleLoaded, &PedestrianManager::HandleLevelLoaded);
        On(game->GameRestart, &PedestrianManager::HandleGameRestart);
        On(game->LevelDataReloaded, &PedestrianManager::HandleGameRestart);
        On(game->GameFinished, &PedestrianManager::HandleGameRestart);
    });
}

void PedestrianManager::HandleLevelLoaded()
{
    // Has to come first: the old routines must end and everyone must be back in the pool before
    // the streets are filled again.
    HandleGameRestart();
    // The flag is set even if no points are found, so points and pool are made once in the life of
    // this manager. Later loads reuse both.
    if (!std::exchange(hasPool, true))
    {
        CollectSpawnPoints();
        if (!spawnPoints.empty())
            CreatePool();
    }
    else
    {
        Log().Info("RespawnOnLevelLoaded");
        if (!spawnPoints.empty())
            Log().Info("RespawnOnLevelLoaded2");
    }
    if (spawnPoints.empty())
        return;
    SpawnPedestriansInRange();
    StartRoutine(SpawnPedestriansProcess(), "spawn");
    StartRoutine(DespawnPedestriansProcess(), "despawn");
}

void PedestrianManager::HandleGameRestart()
{
    StopRoutines();
    // Goes through a copy, because DisablePedestrian erases from activePedestrians during the
    // loop.
    for (const Pedestrian& pedestrian : std::vector(activePedestrians))
        DisablePedestrian(*pedestrian);
}

/// All but the ends of the paths.
void PedestrianManager::CollectSpawnPoints()
{
    // Of four points, those with index 1 and 2 are taken; a path with fewer than three gives none.
    // The list keeps pointers into each group's `points`, so these vectors must not grow or shrink
    // afterwards.
    for (const Handle<TrafficLineGroup>& group : World::Current().FindAll<TrafficLineGroup>())
        if (group->pointType == PointType::Pavement)
            for (std::size_t i = 1; i + 1 < group->points.size(); ++i)
                spawnPoints.push_back(&group->points[i]);
}

void PedestrianManager::CreatePool()
{
    const Performance::DevicePerformanceClass device = Performance::DevicePerformance::Instance().PerformanceClass();
    // A kind without a prefab adds nobody. A prefab without a PedestrianBehaviour is logged, its
    // copy is destroyed, and the loop goes on with the next kind.
    for (std::size_t kind = 0; kind < pedestrianData.size(); ++kind)
        for (int i = 0; pedestrianData[kind].pedestrianPrefab && i < pedestrianData[kind].SizeFor(device); ++i)
        {
            const Handle<SceneObject> object = pedestrianData[kind].pedestrianPrefab->Copy({.parent = &Object(), .active = true});
            object->SetName(object->Name() + " " + std::to_string(kind) + std::to_string(i));
            const Pedestrian pedestrian = object->FindBelow<PedestrianBehaviour>();
            if (!pedestrian)
            {
                Log().Error("There is nobody in " + object->Name());
                object->Destroy();
                break;
            }
            pedestrianInstances.push_back(pedestrian);
            pedestrian->Object().SetActive(false);
        }
    // SpawnPedestrian takes people from the front, so without shuffling all those of the first
    // kind would appear first.
    TrafficUtils::ShuffleList(pedestrianInstances);
}

bool PedestrianManager::HasRoom(const TrafficPointData& point) const
{
    // Squared once, to be compared with squared lengths: 5 m becomes 25. The limit per path is
    // tested first, which saves the search through all active people.
    const float distance = spawnDistanceToOthePedestrians * spawnDistanceToOthePedestrians;
    return point.lane->ObjectsOnGroup < maxPedestriansOnGroup &&
           std::ranges::none_of(
               activePedestrians,
               [&](const Pedestrian& pedestrian) { return SquaredLength(pedestrian->Position() - point.cachedGlobalPosition) < distance; });
}

PedestrianManager::Pedestrian PedestrianManager::SpawnPedestrian(const TrafficPointData& point)
{
    if (pedestrianInstances.empty())
        return {};
    // The handle is copied, since the next call erases the front element. Returning people are
    // added at the back, so the pool rotates.
    const Pedestrian pedestrian = pedestrianInstances.front();
    UpdatePedestrianStatus(*pedestrian, true);
    pedestrian->Init(point);
    pedestrian->Object().SetActive(true);
    return pedestrian;
}

void PedestrianManager::DisablePedestrian(PedestrianBehaviour& pedestrian)
{
    pedestrian.DisablePedestrian();
    UpdatePedestrianStatus(pedestrian, false);
    pedestrian.Object().SetActive(false);
}

void PedestrianManager::UpdatePedestrianStatus(PedestrianBehaviour& pedestrian, bool active)
{
    std::vector<Pedestrian>& to = active ? activePedestrians : pedestrianInstances;
    // Erasing first and adding only if absent keeps a pedestrian in exactly one list, once, even
    // if the same status is set twice.
    std::erase(active ? pedestrianInstances : activePedestrians, &pedestrian);
    if (std::ranges::count(to, &pedestrian) == 0)
        to.push_back(&pedestrian);
}

void PedestrianManager::SpawnPedestriansInRange()
{
    const Vector3 player = PlayersVehicle()->Position(), ahead = PlayersVehicle()->Object().Forward();
    Points candidates;
    std::ranges::copy_if(spawnPoints, std::back_inserter(candidates),
                         [&](const TrafficPointData* point) { return Ring().IsInDisc(point->cachedGlobalPosition, player); });
    // The first frame shows a street with people in it, however few there are, but not all of them, since those in view cost most.
    const auto isInSight = [&](const TrafficPointData* point) {
        // A cosine of 0.85 is about 32 degrees to either side of the vehicle's direction.
        return Dot(Normalized(point->cachedGlobalPosition - player), ahead) > 0.85f;
    };
    // Near points in sight come first, else distant ones might use up the share for those in
    // sight. The partition is stable, so both parts stay in shuffled order.
    std::ranges::stable_partition(TrafficUtils::ShuffleList(candidates), [&](const TrafficPointData* point) {
        return isInSight(point) && SquaredLength(point->cachedGlobalPosition - player) < seenAtStart * seenAtStart;
    });
    // Of 50 idle people, a share of 0.2 allows 10 in sight. The product is cut off, so 4 people
    // allow none. Points out of sight don't count against it and may use the rest of the pool.
    auto left = std::size_t(float(pedestrianInstances.size()) * shareAtStart);
    for (const TrafficPointData* point : candidates)
    {
        const bool isSeen = isInSight(point);
        if ((isSeen && left == 0) || !HasRoom(*point))
            continue;
        if (!SpawnPedestrian(*point))
            return;
        left -= isSeen;
    }
}

Routine PedestrianManager::SpawnPedestriansProcess()
{
    // Tests the ring, not the whole disc as the first fill does. HasRoom is asked at the moment of
    // the test, since people have moved since the last one.
    const auto mayAppear = [this](const TrafficPointData* point) {
        return Ring().IsInRing(point->cachedGlobalPosition, PlayersVehicle()->Position()) && HasRoom(*point);
    };
    return SpawnLoops::Appear(spawnPoints, checkPointsPerFrame, mayAppear,
                              [this](const TrafficPointData* point) { return bool(SpawnPedestrian(*point)); });
}

Routine PedestrianManager::DespawnPedestriansProcess()
{
    // Someone who has fallen may vanish at any distance, others only from despawnDistance on. Both
    // must have been out of sight for a while.
    const auto mayVanish = [this](const PedestrianBehaviour& pedestrian) {
        const float distance = SquaredLength(pedestrian.Position() - PlayersVehicle()->Position());
        return (pedestrian.Crashed || distance >= despawnDistance * despawnDistance) && pedestrian.IsForgotten();
    };
    // Gets the live list by pointer, as DisablePedestrian shortens it while the routine is in use.
    return SpawnLoops::Vanish(&activePedestrians, checkPointsPerFrame, mayVanish,
                              [this](PedestrianBehaviour& pedestrian) { DisablePedestrian(pedestrian); });
}
}
