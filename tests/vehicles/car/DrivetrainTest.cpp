/*
 * Drives a car made of boxes, or an ambulance, with held keys or by setting drivetrain fields
 * directly, and checks the engine figures, gear changes, direction, rev limiter and powered wheels
 * that result. The fixture inherits the car, so each TEST_F starts with a fresh one that has
 * already stood on the plane for a second, while the plain tests build their own. Gears are
 * indices into gearRatios: reverse is 0, neutral 1 and first 2.
 */
#include "TestCar.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct DrivetrainTest : testing::Test, TestCar
{
};
}

TEST_F(DrivetrainTest, WhatFollowsFromTheSettings)
{
    const Drivetrain& d = *drivetrain;
    struct Case
    {
        const char* what;
        float value, expected, within;
    };
    // A tolerance of 0 demands the exact value. The rows named "its speed" belong to the row above
    // them.
    for (const Case& c : {Case{"torque at the greatest power", d.maxPowerEngineTorque, 295.1f, 0.1f},
                          {"net torque", d.maxNetTorque, 325.5f, 0.1f},
                          {"its speed", d.maxNetTorqueRPM, 2404, 1},
                          {"net power", d.maxNetPower, 167.5f, 0.1f},
                          {"its speed", d.maxNetPowerRPM, 4621, 2},
                          {"clutch", d.clutch.maxTorque, 521, 0},
                          {"idle torque", d.idleNetTorque, 212, 0.1f},
                          {"shift up", d.shiftUpRPM, 5000, 0}})
        EXPECT_NEAR(c.value, c.expected, c.within) << c.what;
    EXPECT_EQ(d.neutral, 1);
    EXPECT_EQ(d.first, 2);
    EXPECT_EQ(d.firstReverse, 0);
    drivetrain->StartEngine();
    EXPECT_NEAR(d.rpm, 1350, 0.1f);
    drivetrain->CalcIdleThrottle();
    EXPECT_NEAR(d.idlethrottle, 0.0801f, 1e-5f);
}

TEST_F(DrivetrainTest, AShiftGoesThroughNeutral)
{
    drivetrain->Shift(drivetrain->first);
    world.Frame();
    EXPECT_EQ(drivetrain->gear, drivetrain->first); // the first gear engages at once
    EXPECT_TRUE(drivetrain->shiftTriggered);
    // Cleared by hand, so that the check at the end proves that the second shift set it again.
    drivetrain->shiftTriggered = false;

    drivetrain->automatic = drivetrain->autoReverse = false;
    drivetrain->Shift(3);
    drivetrain->Shift(4); // ignored during a shift
    std::vector<int> gears;
    // The test runs before each frame, so the starting gear 2 is noted first. A gear is added only
    // when it differs from the last one: first, neutral, then index 3, and never the 4 that was
    // asked for during the shift.
    Until(1, [&] {
        if (gears.empty() || gears.back() != drivetrain->gear)
            gears.push_back(drivetrain->gear);
        return !drivetrain->changingGear;
    });
    EXPECT_EQ(gears, (std::vector{2, 1, 3}));
    EXPECT_TRUE(drivetrain->shiftTriggered);
    // This gearbox has seven ratios, 0 to 6, so both indices lie just outside and must start no
    // shift.
    drivetrain->Shift(-1);
    drivetrain->Shift(7);
    EXPECT_FALSE(drivetrain->changingGear);
}

/// The player changes direction while the clutch is still closing. The car must not go on in the old direction, against the pedal.
TEST(DrivetrainDirection, IsThatOfTheKeyHowSoonEverItIsPressed)
{
    // How far the clutch has closed depends on the length of the press, so it is varied in tenths
    // of a second, with a new car for each.
    for (float press = 0.5f; press < 1.6f; press += 0.1f)
    {
        TestCar car(0, "vehicles/ambulance");
        const auto drive = [&](Key key, float seconds) {
            car.Hold(key);
            car.Until(seconds, [] { return false; });
            car.Release(key);
        };
        drive(Key::Down, 1.5f);
        drive(Key::Up, press);
        drive(Key::Down, 2.5f);
        EXPECT_LT(car.Speed(), -5) << press;
    }
}

TEST(DrivetrainDirection, IsForwardsWhileBothPedalsArePressed)
{
    TestCar car;
    car.Hold(Key::Up);
    car.Hold(Key::Down);
    car.world.Run(1);
    // A single look could fall on a good frame of the rattle, so 50 frames in a row must show
    // first gear.
    for (int i = 0; i < 50; ++i)
    {
        car.world.Frame();
        ASSERT_EQ(car.drivetrain->gear, car.drivetrain->first); // it had rattled between first and reverse
    }
}

TEST_F(DrivetrainTest, TheRevLimiterHoldsTheEngine)
{
    drivetrain->revLimiter = true;
    drivetrain->revLimiterTime = 0;
    dynamics->carController->smoothInput = false;
    // An automatic gearbox could shift up at 5000 rpm, before the engine reaches the limiter.
    drivetrain->automatic = false;
    Hold(Key::Up);
    Until(2, [&] {
        EXPECT_LE(drivetrain->rpm, 6000.5f);
        return false;
    });
    EXPECT_GT(drivetrain->rpm, 5500);
    drivetrain->revLimiterTime = 0.1f;
    int released = 0, cut = 0;
    // Both flags are counted once a frame. With 5 releases, for example, at least 16 frames must
    // be cut.
    Until(1, [&] {
        released += drivetrain->revLimiterReleased;
        cut += drivetrain->revLimiterTriggered;
        return false;
    });
    EXPECT_GE(released, 1);
    EXPECT_GT(cut, released * 3);
}

TEST_F(DrivetrainTest, LayoutsDriveTheirWheels)
{
    using enum Drivetrain::Transmissions;
    struct Case
    {
        Drivetrain::Transmissions layout;
        std::size_t wheels;
        bool front;
    };
    for (const Case& c : {Case{RWD, 2, false}, {FWD, 2, true}, {AWD, 4, true}})
    {
        drivetrain->SetTransmission(c.layout);
        EXPECT_EQ(drivetrain->poweredWheels.size(), c.wheels);
        EXPECT_EQ(axles->frontAxle.leftWheel->isPowered, c.front);
    }
    // The loop ended on AWD with four driven wheels. XWD goes by the flags of the axles, so two
    // are left.
    axles->frontAxle.powered = false;
    drivetrain->SetTransmission(XWD);
    EXPECT_EQ(drivetrain->poweredWheels.size(), 2u);
}

TEST(DrivetrainStart, AGearboxNeedsItsNeutral)
{
    TestCar car;
    car.drivetrain->gearRatios = {-2, 2, 1};
    // The car has already started once, so the start is repeated with the ratios that lack a 0.
    // Neutral must still end up at index 1.
    car.drivetrain->StartUp();
    EXPECT_TRUE(car.world.log->Has("error: KeltoCar: Neutral gear (a gear with value 0) is missing in gearRatios array. "
                                   "Neutral gear is mandatory (KeltoCar)"));
    EXPECT_EQ(car.drivetrain->neutral, 1);
}
