/*
 * Moves a car to and fro in front of the main camera and checks at each distance whether its plain
 * model or its detailed parts are shown.
 */
#include "yard/PlainFromAfar.h"
#include "engine/TestWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"

#include <gtest/gtest.h>

namespace Yard
{
TEST(PlainFromAfar, ReplacesPartsByNameAndNothingElse)
{
    engine::TestWorld world;
    world.New<engine::Camera>()->Object().SetTag("MainCamera");
    const auto car = world.NewObject("car"), wheel = world.NewObject("wheel", car), driver = world.NewObject("driver", car);
    const auto turning = world.NewObject("wheel", wheel)->Add<engine::MeshRenderer>(); // a wheel creates its model in the same way
    // The plain model has no part called "driver", so this renderer must stay on at both
    // distances.
    const auto cap = driver->Add<engine::MeshRenderer>();
    const auto plain = world.NewObject("plain", car);
    world.NewObject("wheel", plain)->Add<engine::MeshRenderer>();
    plain->SetActive(false);
    car->Add<PlainFromAfar>()->plain = plain;
    // Both directions occur, and the second round shows that switching back leaves nothing behind.
    for (const float away : {20.0f, 80.0f, 20.0f, 80.0f})
    {
        car->SetPosition({0, 0, away});
        world.Frame();
        EXPECT_EQ(plain->IsActive(), away > 45) << away;
        EXPECT_EQ(turning->IsEnabled(), away < 45) << away;
        EXPECT_TRUE(cap->IsEnabled()) << away;
    }
}
}
