/*
 * Checks that DetailSwitch shows the near object at 20 from the main camera and the far one at
 * 200.
 */
#include "engine/render/DetailSwitch.h"
#include "engine/TestWorld.h"
#include "engine/render/Camera.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(DetailSwitch, GoesByWhereThingsAreNow)
{
    TestWorld world;
    world.New<Camera>()->Object().SetTag("MainCamera");
    const Handle<SceneObject> boat = world.NewObject("boat");
    const Handle<DetailSwitch> detail = boat->Add<DetailSwitch>();
    detail->near = world.NewObject("near");
    detail->far = world.NewObject("far");
    detail->near->SetParent(boat);
    detail->far->SetParent(boat);
    // The way back to 200 shows that the switch works in both directions. One frame after each
    // move must be enough.
    for (const float away : {200.0f, 20.0f, 200.0f})
    {
        boat->SetPosition({0, 0, away});
        world.Frame();
        EXPECT_EQ(detail->near->IsActive(), away < 60) << away;
        EXPECT_EQ(detail->far->IsActive(), away > 60) << away;
    }
}
}
