/*
 * Hitches a trailer to a truck, brakes the pair in a curve and checks that the trailer neither
 * swings round too far nor tips over.
 */
#include "TestCar.h"
#include "engine/physics/ConfigurableJoint.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(Trailer, StaysInLineWhenItIsBrakedInACurve)
{
    TestCar truck(0, "vehicles/truck");
    const Handle<SceneObject> trailer = Template::Copy("vehicles/trailer");
    trailer->SetPosition(truck.car->Position() + Vector3{0, 0.05f, -7.5f});
    const Handle<ConfigurableJoint> hitch = trailer->Add<ConfigurableJoint>();
    hitch->SetAnchor({0, 0.8f, 3.3f});
    // The hitch allows 80 degrees each way, so it isn't the joint's limit that keeps the bend
    // below 35.
    hitch->turnX = hitch->turnY = hitch->turnZ = {-80, 80};
    hitch->SetConnectedBody(truck.body);
    truck.world.Run(1);
    EXPECT_NEAR(trailer->Position().y, 1, 0.08f); // the height for which the model was made
    EXPECT_EQ(truck.world.log->lines, std::vector<std::string>());

    const auto bend = [&] { return Angle(truck.car->Forward(), trailer->Forward()); };
    truck.Hold(Key::Up);
    truck.Until(20, [&] { return truck.Speed() > 45; });
    truck.Release(Key::Up);
    truck.Hold(Key::Right);
    truck.world.Run(1);
    EXPECT_GT(bend(), 3);
    truck.Hold(Key::Down);
    float most = 0;
    // The comma expression notes the greatest bend before each speed check. Until returns the
    // time, so slowing to 15 km/h must take less than 4 s.
    EXPECT_LT(truck.Until(8, [&] { return most = std::max(most, bend()), truck.Speed() < 15; }), 4);
    EXPECT_LT(most, 35); // the circle itself needs 30 degrees
    EXPECT_GT(trailer->Up().y, 0.97f);
}
