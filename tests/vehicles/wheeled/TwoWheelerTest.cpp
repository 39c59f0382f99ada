// A motorbike in outline: what it does otherwise than a car, through the points that wheeled vehicles have for it.
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "engine/object/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/Wheel.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
// The test puts one of these in the left slot of each axle.
struct BikeWheel : Wheel
{
    BikeWheel()
    {
        tirePressureEnabled = false;
        springLimits = {.beyondTravel = true, .leastForce = 2000, .mostForce = 25000};
        fullMarkVelo = 2;
    }
    // The world's up rather than the body's, so the axis stays vertical while the bike pitches.
    Vector3 SpringAxis() const override { return Vector3::Up(); }
    std::optional<Hit> FindGround() const override
    {
        // The sphere starts one loaded radius above pos and can sink to suspensionTravel below it.
        // With a radius of 0.3 and a travel of 0.2 it starts 0.3 above, moves up to 0.5 and ends
        // 0.2 below.
        return World::Current().Get<Physics>().SphereCast({pos + up * radiusLoaded, -up}, radiusLoaded, suspensionTravel + radiusLoaded,
                                                          layerMask, Triggers::Ignore);
    }
    // The rear wheel decides for both: a front wheel in the air still grips while the rear one
    // touches, and neither grips once the rear one has lifted. The rear wheel must therefore be
    // assigned before this is called.
    bool Grips() const override { return axles->rearAxle.leftWheel->onGroundDown; }
    void Fly() override
    {
        // Saved before the base call and put back after it, so whatever Wheel::Fly() does to slip
        // and spin has no lasting effect. AFlightLeavesSpinAndSlips depends on this.
        const TyreSlip keptSlip = slip;
        const float spin = angularVelocity;
        Wheel::Fly();
        slip = keptSlip;
        angularVelocity = spin;
    }
};

struct BikeDrivetrain : Drivetrain
{
    BikeDrivetrain() { differentialLockCoefficient = 1; }
    void SetTransmission(Transmissions) override
    {
        // The argument is ignored, so any request ends in rear-wheel drive. The fraction follows
        // the base call, which could otherwise replace it.
        Drivetrain::SetTransmission(Transmissions::RWD);
        drivetrainFraction = 1.01f;
    }
    void TwistBody() override {}
};

struct BikeDynamics : CarDynamics
{
    BikeDynamics()
    {
        habits = {.maxVelo = 0.25f, .aidsCutThrottle = false, .handbrakeHoldsIt = false};
        logName = "KeltoBike";
    }
    bool Takes(Tires) const override { return true; }
    void SetController(std::string_view) override { CarDynamics::SetController("external"); }
    void OnPhysicsStep() override
    {
        // The base step comes first, so that the correction below has the last word on rotation.
        CarDynamics::OnPhysicsStep();
        // With a wheel in the air, the bike may roll freely.
        if (!AllWheelsOnGround())
            return;
        // Upright, and without a roll of its own.
        const Vector3 angles = Object().EulerAngles();
        // Pitch and heading stay: (5, 40, 12) becomes (5, 40, 0).
        Object().SetEulerAngles({angles.x, angles.y, 0});
        const Vector3 forward = Object().Forward(), turning = body->AngularVelocity();
        // Removes the part of the turning that lies along forward. With forward (0, 0, 1), a
        // turning of (0.1, 0.5, 2) becomes (0.1, 0.5, 0). Forward is read after the angles are
        // set, so it belongs to the upright bike.
        body->SetAngularVelocity(turning - forward * Dot(turning, forward));
    }
};

struct Rider : CarController
{
    DriverInput does;
    DriverInput GetInput() override
    {
        // Asks for the gear that is already in, so the rider doesn't request a shift.
        does.targetGear = drivetrain->gear;
        return does;
    }
};

struct TwoWheeler : testing::Test
{
    TestWorld world;
    Handle<SceneObject> bike;
    Handle<Rider> rider;
    Handle<RigidBody> body;

    TwoWheeler()
    {
        world.Get<InputSystem>();
        const Handle<BoxCollider> ground = world.New<BoxCollider>("ground");
        ground->SetSize({3000, 2, 3000});
        bike = world.NewObject("bike");
        // Inactive until all parts are attached and connected, so none of them starts with half a
        // bike.
        bike->SetActive(false);
        bike->SetLayer(1);
        bike->SetPosition({0, 1.9f, 0});
        body = bike->Add<RigidBody>();
        body->SetMass(450);
        const Handle<BoxCollider> form = world.New<BoxCollider>("form", bike);
        form->SetSize({0.5f, 0.6f, 1.6f});
        // Raised by half its height, so the box reaches from 0 to 0.6 above the bike's origin and
        // its underside is level with the wheel mounts.
        form->Object().SetLocalPosition({0, 0.3f, 0});
        const Handle<Axles> axles = bike->Add<Axles>();
        const auto wheel = [&](float z) {
            const Handle<BikeWheel> made = world.New<BikeWheel>("wheel", bike);
            made->Object().SetLocalPosition({0, 0, z});
            made->Object().SetLayer(1);
            return made;
        };
        axles->frontAxle.leftWheel = wheel(0.75f);
        axles->rearAxle.leftWheel = wheel(-0.75f);
        axles->frontAxle.maxSteeringAngle = 30;
        axles->frontAxle.tires = Tires::superbike_front;
        axles->rearAxle.tires = Tires::superbike_rear;
        axles->SetWheels();
        bike->Add<BikeDynamics>()->centerOfMass = world.NewObject("COG", bike);
        const Handle<Drivetrain> drivetrain = bike->Add<BikeDrivetrain>();
        drivetrain->maxPower = 60;
        drivetrain->maxTorque = 60;
        drivetrain->maxTorqueRPM = 4000;
        rider = bike->Add<Rider>();
        bike->SetActive(true);
        world.Frame();
        // The second that follows lets the bike drop from its starting height and settle before a
        // test begins.
        drivetrain->blockWheels = false;
        world.Run(1);
    }
    // From m/s to km/h: 10 m/s gives 36. Sideways motion doesn't count, and rolling backwards is
    // negative.
    float Speed() const { return Dot(body->Velocity(), bike->Forward()) * 3.6f; }
};
}

TEST_F(TwoWheeler, RidesTurnsAndStops)
{
    rider->does.throttle = 1;
    world.Run(10);
    EXPECT_GT(Speed(), 50);
    rider->does = {.throttle = 0.3f, .steer = 0.5f};
    world.Run(1);
    EXPECT_GT(bike->EulerAngles().y, 45);
    EXPECT_NEAR(bike->Up().y, 1, 0.01f);
    rider->does = {.brake = 1};
    // The time limit makes a bike that doesn't stop fail the checks below instead of hanging the
    // test.
    for (float time = 0; Speed() > 1 && time < 3; time += GameClock::Step())
        world.Frame();
    rider->does = {};
    world.Run(1);
    EXPECT_NEAR(Speed(), 0, 0.1f); // it holds itself
    EXPECT_NEAR(bike->Up().y, 1, 0.01f);
}

TEST_F(TwoWheeler, AFlightLeavesSpinAndSlips)
{
    rider->does.throttle = 1;
    world.Run(5);
    const Wheel& rear = *bike->Get<Axles>()->rearAxle.leftWheel;
    // Under ordinary gravity, 4 m/s upwards lasts for about 0.8 s of flight, so the bike is still
    // in the air after the 0.3 s below.
    body->SetVelocity(body->Velocity() + Vector3::Up() * 4);
    while (rear.onGroundDown)
        world.Frame();
    const float slip = rear.slip.differentialSlipRatio;
    // A slip of 0 would make the later comparison pass without proving anything.
    EXPECT_NE(slip, 0);
    world.Run(0.3f);
    EXPECT_FALSE(rear.onGroundDown);
    // Compared exactly, because the value is put back and not calculated again.
    EXPECT_EQ(rear.slip.differentialSlipRatio, slip);
    EXPECT_GT(rear.angularVelocity, 0);
}
