/*
 * Prepares the town with dense traffic and a fixed seed, so that tests meet the same cars each
 * time.
 */
#pragma once

#include "engine/data/Random.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"
#include "traffic/town/TrafficManager.h"

namespace Trevalo
{
/// The town with traffic on all lanes, and no time limit.
struct BusyTown : Mission
{
    engine::Handle<Traffic_v2::TrafficManager> traffic;

    explicit BusyTown(unsigned seed = 6) : Mission("town")
    {
        engine::Random().SetSeed(seed);
        traffic = world.Only<Traffic_v2::TrafficManager>();
        // Removed at once, not at the end of the frame, so the old routes are gone before the new
        // ones arrive.
        world.Only<Traffic_v2::TrafficRouteContainer>()->Object().DestroyNow();
        engine::Template::Copy("Prefabs/PerLevel/Traffic/Busy");
        Start();
        Game().IsInfiniteTime = true;
        Respawn();
    }
    void Respawn()
    {
        Game().GameRestart.Raise();
        Game().VehicleLoaded.Raise();
    }
};
}
