#include "levels/Mission.h"
#include "engine/data/Random.h"
#include "engine/scene/Template.h"
#include "traffic/TrafficUtils.h"
#include "traffic/graph/RouteWrapper.h"
#include "traffic/graph/TrafficCarBehaviour.h"
#include "traffic/graph/TrafficCrossing.h"
#include "traffic/graph/TrafficLineGroup.h"
#include "traffic/graph/TrafficManager.h"

#include <gtest/gtest.h>

#include <map>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic_v2;

namespace
{
/// The town with traffic on all its lanes, and the player beside the road.
struct BusyTown : Mission
{
    Handle<TrafficManager> traffic;

    BusyTown() : Mission("level04")
    {
        Random().SetSeed(5);
        traffic = world.Only<TrafficManager>();
        world.Only<TrafficRouteContainer>()->Object().DestroyNow();
        Template::Copy("Prefabs/PerLevel/Traffic/Busy");
        Start();
        Game().IsInfiniteTime = true;
        Game().GameRestart.Raise();
        Game().VehicleLoaded.Raise();
    }
};

float DistanceFromWay(const TrafficCarBehaviour& car)
{
    float nearest = 1e9;
    if (car.Route.size() > 1 && car.Route[1].transitionType == TransitionType::Line)
        nearest = Distance(car.CarPosition, TrafficUtils::ClosestPointOnLine(car.Route[0].cachedGlobalPosition, car.Route[1].cachedGlobalPosition, car.CarPosition));
    for (std::size_t i = 0; i + 1 < car.Route.size(); ++i)
        for (int step = 0; step <= 40; ++step)
            nearest = std::min(nearest, Distance(car.CarPosition, PathPoint(car.Route[i], car.Route[i + 1], float(step) / 40)));
    return nearest;
}
}

TEST(TownTraffic, Explore)
{
    BusyTown town;
    std::map<const TrafficCarBehaviour*, float> still;
    int near = 0, looks = 0, crashed = 0; float worst = 0, longest = 0;
    for (const Vector3 place : {Vector3{-70, 0.1f, 2.6f}, Vector3{-101, 0.2f, -60}, Vector3{20, 0.2f, 100}, Vector3{120, 0.2f, 21.5f}, Vector3{-48, 0.1f, 44}})
    {
        town.Put(place, place.x == -101 || place.x == 20 ? 0 : 90);
        std::printf("state %d %s\n", int(town.Game().GameState()), town.Story().c_str());
        std::printf("at %.0f %.0f: %zu cars\n", place.x, place.z, town.traffic->activeTrafficCars.size());
        still.clear();
        for (int s = 0; s < 120; ++s)
        {
            try { town.RunUntil([] { return false; }, 1); } catch (...) { std::printf("in run\n"); throw; }
            try { town.Put(place, place.x == -101 || place.x == 20 ? 0 : 90); } catch (...) { std::printf("in put %d hit %s\n", int(town.Game().GameState()), town.hit.c_str()); throw; }
            for (const auto& car : town.traffic->activeTrafficCars)
            {
                if (car->Crashed) { if (++crashed < 12) std::printf("  %d crash %s (%.1f %.1f)\n", s, car->Object().Name().c_str(), car->CarPosition.x, car->CarPosition.z); continue; }
                near += Distance(car->CarPosition, place) < 80;
                const float off = DistanceFromWay(*car);
                if (off > 0.7f && off > worst - 0.1f) std::printf("  %d off %.2f %s (%.1f %.1f) v %.1f lane %s\n", s, off, car->Object().Name().c_str(), car->CarPosition.x, car->CarPosition.z, car->CurrentVelocity, (car->RouteWrapper->GetCurrentGroup() ? car->RouteWrapper->GetCurrentGroup()->GUID.c_str() : "NONE"));
                worst = std::max(worst, off);
                float& time = still[car.Get()];
                time = car->CurrentVelocity < 0.2f ? time + 1 : 0;
                if (int(time) == 40) std::printf("  %d waits %s (%.1f %.1f) %s%s%s obst %d lane %s to %s\n", s, car->Object().Name().c_str(), car->CarPosition.x, car->CarPosition.z, car->Braking ? "B" : "", car->WaitingOnCrossroad ? "W" : "", car->Sign ? "S" : "", car->ObstacleDetected,
                    (car->RouteWrapper->GetCurrentGroup() ? car->RouteWrapper->GetCurrentGroup()->GUID.c_str() : "NONE"), car->WaitingFor ? car->WaitingFor->Object().Name().c_str() : "-");
                longest = std::max(longest, time);
            }
            ++looks;
        }
        std::printf("  %zu cars, near %.1f, crashed looks %d, off %.2f, waits %.0f\n", town.traffic->activeTrafficCars.size(), float(near) / looks, crashed, worst, longest);
    }
}
