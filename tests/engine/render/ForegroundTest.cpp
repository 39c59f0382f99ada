/*
 * Checks which small boxes count as standing in front of a vehicle that is to be kept in sight.
 */
#include "engine/render/ogre/Foreground.h"
#include "engine/TestWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"

#include <gtest/gtest.h>

using namespace engine;

/// A vehicle 10 m in front of the camera, 3 m wide.
TEST(Foreground, HasWhatStandsBesideTheLineOfSightAlsoNearTheCamera)
{
    TestWorld world;
    const Handle<Camera> camera = world.New<Camera>("camera");
    Environment& environment = Environment::Current();
    environment.watcher = &*camera;
    environment.keptInSight = {0, 0, 10, 1.5f};
    environment.keptLength = 2;
    environment.keptFoot = -1;
    const Foreground foreground(*camera, environment);
    struct Case
    {
        Vector3 place;
        bool isIn;
    };
    // Towards the camera the space doesn't narrow to the line of sight. At z = 1 a cone to a
    // radius of 1.5 at z = 10 would be only 0.15 wide, yet the box at x = 1.2 is in. Those at x =
    // 2 begin at 1.9, beyond 1.5, and the last one ends at -1.1, below the foot at -1.
    for (const Case& c : {Case{{1.2f, 0, 1}, true},
                          {{1.2f, 0, 7}, true},
                          {{0, 1.2f, 2}, true},
                          {{0, 0, 9}, false},
                          {{2, 0, 7}, false},
                          {{2, 0, 1}, false},
                          {{0, -1.2f, 7}, false}})
        EXPECT_EQ(foreground.Touches(Bounds::FromSize(c.place, {0.2f, 0.2f, 0.2f})), c.isIn)
            << c.place.x << " " << c.place.y << " " << c.place.z;
}
