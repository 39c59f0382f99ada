/*
 * Puts the listed vehicles, from quad to ladder truck, through one set of driving checks, so the
 * limits have to suit all of them. Each test builds a fresh TestCar from the ground's slope (0 is
 * level) and the vehicle's path. Hold keeps a key down until Release, and Until advances the world
 * until its condition holds or the time given runs out. Where its result is checked, that time is
 * longer than the one expected, so a vehicle that never gets there fails the test.
 */
#include "TestCar.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

struct CarContent : testing::TestWithParam<const char*>
{
};
INSTANTIATE_TEST_SUITE_P(Cars, CarContent,
                         testing::Values("vehicles/classic", "vehicles/patrol", "vehicles/ambulance", "vehicles/quad",
                                         "vehicles/quad_stretcher", "vehicles/quad_loaded", "vehicles/fire_engine", "vehicles/ladder_truck",
                                         "vehicles/truck"));

TEST_P(CarContent, DrivesStopsAndKeepsUpright)
{
    TestCar car(0, GetParam());
    EXPECT_EQ(car.world.log->lines, std::vector<std::string>());
    EXPECT_NEAR(car.car->Position().y, 1, 0.08f); // the ride height for which the model was made
    car.Hold(Key::Up);
    EXPECT_LT(car.Until(12, [&] { return car.Speed() > 35; }), 9);
    car.Hold(Key::Left);
    car.world.Run(2);
    car.Release(Key::Left);
    car.Hold(Key::Right);
    car.world.Run(2);
    // Up().y is the cosine of the tilt, so 0.97 allows about 14 degrees.
    EXPECT_GT(car.car->Up().y, 0.97f);
    car.Release(Key::Right);
    car.Release(Key::Up);
    car.Hold(Key::Down);
    EXPECT_LT(car.Until(10, [&] { return car.Speed() < 1; }), 4);
}

TEST_P(CarContent, StandsOnTheRamp)
{
    TestCar car(12, GetParam());
    car.world.Run(1);
    // Taken after a second, so that settling on the springs doesn't count as creeping.
    const Vector3 stood = car.body->Position();
    car.world.Run(20);
    EXPECT_LT(Distance(car.body->Position(), stood), 0.01f);
    car.Hold(Key::Up);
    EXPECT_LT(car.Until(10, [&] { return car.Speed() > 10; }), 6);
}

TEST_P(CarContent, ForgivesWhoThrowsTheWheelFromSideToSide)
{
    for (const float seconds : {0.6f, 0.8f, 1.0f})
    {
        TestCar car(0, GetParam());
        car.Hold(Key::Up);
        car.Until(20, [&] { return car.Speed() > 70; });
        float aside = 0;
        for (const Key side : {Key::Right, Key::Left, Key::Right, Key::Left})
        {
            car.Hold(side);
            car.Until(seconds, [&] {
                // Keeps the speed near 70 through all four swerves. The lambda returns false so
                // that Until uses up the whole time and aside keeps the worst angle.
                car.Speed() < 70 ? car.Hold(Key::Up) : car.Release(Key::Up);
                aside = std::max(aside, Angle(car.car->Forward(), car.body->Velocity()));
                return false;
            });
            car.Release(side);
        }
        EXPECT_LT(aside, 22) << "it spins, each side for " << seconds << " s";
        EXPECT_GT(car.car->Up().y, 0.97f);
    }
}

TEST_P(CarContent, SlidesWhenTheHandbrakeIsPulledInACurveAndIsCaught)
{
    TestCar car(0, GetParam());
    car.Hold(Key::Up);
    car.Until(30, [&] { return car.Speed() > 60; });
    car.Hold(Key::Right);
    car.world.Run(0.3f);
    car.Hold(Key::Space);
    car.world.Run(0.6f);
    car.Release(Key::Space);
    car.Release(Key::Right);
    const auto aside = [&] { return Angle(car.car->Forward(), car.body->Velocity()); };
    float most = 0;
    // The comma first records the angle and then tests it, so the peak includes the step that ends
    // the wait.
    EXPECT_LT(car.Until(4, [&] { return most = std::max(most, aside()), aside() < 5; }), 2.5f);
    EXPECT_LT(most, 50);
}

TEST_P(CarContent, RollsOutSoon)
{
    TestCar car(0, GetParam());
    car.Hold(Key::Up);
    car.Until(10, [&] { return car.Speed() > 20; });
    car.Release(Key::Up);
    car.Until(30, [&] { return car.Speed() < 10; });
    // Timed from 10, so the speed at which the throttle was released doesn't matter.
    EXPECT_LT(car.Until(30, [&] { return car.Speed() < 0.5f; }), 9);
}

TEST_P(CarContent, ClimbsWithoutHuntingBetweenGears)
{
    TestCar car(8, GetParam());
    car.Hold(Key::Up);
    EXPECT_LT(car.Until(20, [&] { return car.Speed() > 25; }), 10);
}
