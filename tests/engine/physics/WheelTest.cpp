/*
 * Drives a car on four WheelColliders over a large box and checks speed, steering, braking and
 * standing on a slope. The fixture sets the car above the ground, whose top is at y = 1, with the
 * two front wheels first in the list. Tests call Drive, which sets all the wheels and then lets
 * time pass, and afterwards read the car's state.
 */
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{
struct WheelTest : testing::Test
{
    WheelTest()
    {
        ground = world.New<BoxCollider>("ground");
        ground->SetSize({900, 2, 900});
        const Handle<SceneObject> object = world.NewObject("car");
        object->SetPosition({0, 2, 0});
        const Handle<BoxCollider> box = object->Add<BoxCollider>();
        box->SetSize({1.8f, 1, 4.2f});
        car = object->Add<RigidBody>();
        car->SetMass(1300);
        car->SetCenterOfMass({0, -0.3f, 0});
        for (const Vector3& at : {Vector3{-0.8f, -0.2f, 1.4f}, {0.8f, -0.2f, 1.4f}, {-0.8f, -0.2f, -1.4f}, {0.8f, -0.2f, -1.4f}})
        {
            wheels.push_back(world.New<WheelCollider>("wheel", object));
            wheels.back()->Object().SetLocalPosition(at);
        }
        world.Frame();
    }
    // Overwrites every input of each wheel, so nothing remains from an earlier call. Wheels 0 and
    // 1 are in front: they alone pull and steer, while all four brake.
    void Drive(float seconds, float motor, float brake, float steer)
    {
        for (int i = 0; i < 4; ++i)
        {
            wheels[i]->motorTorque = i < 2 ? motor : 0;
            wheels[i]->brakeTorque = brake;
            wheels[i]->steerAngle = i < 2 ? steer : 0;
        }
        world.Run(seconds);
    }
    // Negative when the car rolls backwards.
    float Speed() const { return Dot(car->Velocity(), car->Object().Forward()); }

    TestWorld world;
    Handle<BoxCollider> ground;
    Handle<RigidBody> car;
    std::vector<Handle<WheelCollider>> wheels;
};
}

TEST_F(WheelTest, ACarDrivesSteersAndStops)
{
    // Lets the car drop onto its springs before anything is measured.
    Drive(2, 0, 0, 0);
    for (const Handle<WheelCollider>& wheel : wheels)
    {
        ASSERT_TRUE(wheel->Ground());
        EXPECT_NEAR(wheel->Ground()->point.y, 1, 0.01f);
        EXPECT_NEAR(wheel->WorldPose().position.y, 1 + wheel->radius, 0.02f);
    }
    Drive(5, 600, 0, 0);
    // Two wheels with a torque of 600 at a radius of 0.35 push with about 3429; divided by the
    // mass of 1300 and times 5 s, that is about 13.2.
    EXPECT_NEAR(Speed(), 5 * 2 * 600 / 0.35f / 1300, 1.5f);
    EXPECT_NEAR(car->Position().x, 0, 0.1f);
    const float before = car->Object().EulerAngles().y;
    Drive(1, 0, 0, 10);
    const float turned = car->Object().EulerAngles().y - before;
    EXPECT_GT(turned, 15); // to the right
    EXPECT_LT(turned, 60);
    EXPECT_GT(car->Object().Up().y, 0.98f);
    Drive(3, 0, 4000, 0);
    EXPECT_NEAR(Speed(), 0, 0.01f);
}

TEST_F(WheelTest, BrakesHoldOnASlopeUntilTheMotorPulls)
{
    ground->Object().SetEulerAngles({-8, 0, 0}); // uphill
    Drive(2, 0, 4000, 0);
    const Vector3 stood = car->Position();
    // Ten more seconds show slow creeping, which two would hide. The car must also fall asleep
    // with its brakes on.
    Drive(10, 0, 4000, 0);
    EXPECT_LT(Distance(car->Position(), stood), 0.005f);
    EXPECT_TRUE(car->IsSleeping());
    // The motor has to wake the sleeping car. Its pull of about 8570 far exceeds the slope's, 1300
    // × 9.81 × sin 8°, about 1775.
    Drive(2, 1500, 0, 0);
    EXPECT_GT(Speed(), 1);
}
