/*
 * Parks the truck at the active waypoint of a level and checks, by the upward part of the ladder
 * top's forward vector, that the ladder rises there and lies flat again once the truck stands 30 m
 * further on.
 */
#include "navigation/TurntableLadder.h"
#include "levels/Mission.h"
#include "navigation/WaypointManager.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(TurntableLadder, RisesWhereItIsNeededUntilTheTruckDrivesOn)
{
    Mission mission("level62");
    mission.Start();
    const engine::SceneObject& top = *mission.world.Only<TurntableLadder>()->top;
    const auto rise = [&] { return top.Forward().y; };
    EXPECT_NEAR(rise(), 0, 0.05f);
    const engine::SceneObject& stop = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Object();
    mission.Put(stop.Position(), stop.EulerAngles().y);
    mission.Wait(4);
    EXPECT_GT(rise(), 0.6f);
    mission.Wait(1.5f);
    mission.Put(stop.Position() + stop.Forward() * 30, stop.EulerAngles().y);
    mission.Wait(4);
    EXPECT_NEAR(rise(), 0, 0.05f);
}
}
