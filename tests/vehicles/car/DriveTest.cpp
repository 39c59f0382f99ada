/*
 * Drives vehicles through starts, stops, curves and slopes, and checks that driving is repeatable.
 * Identical keys have to give identical positions, and a state taken at one moment and put back
 * later has to continue along the recorded way. For that, a key table is replayed by step number
 * at 50 steps per second, and the keys held at the moment of return are worked out from the table.
 */
#include "TestCar.h"
#include "engine/object/LiveState.h"

#include <gtest/gtest.h>

#include <map>

using namespace engine;
using namespace Trevalo;

namespace
{
struct Drive : testing::Test, TestCar
{
};
}

TEST_F(Drive, ItPullsAwayShiftsAndStops)
{
    Hold(Key::Up);
    const float start = body->Position().z;
    const float time = Until(20, [&] { return Speed() > 60; });
    EXPECT_GT(time, 3); // one ton, 210 horsepower, rear-wheel drive
    EXPECT_LT(time, 7);
    EXPECT_GT(drivetrain->gear, drivetrain->first);
    EXPECT_GT(body->Position().z - start, 25);

    Release(Key::Up);
    Hold(Key::Down);
    const float braked = body->Position().z;
    EXPECT_LT(Until(10, [&] { return Speed() < 1; }), 2.5f);
    EXPECT_GT(body->Position().z - braked, 7); // no car stops in a shorter distance, whatever its tyres
    EXPECT_LT(body->Position().z - braked, 20);
    EXPECT_NEAR(body->Position().x, 0, 0.5f);

    Until(5, [&] { return Speed() < -10; }); // the held brake becomes the reverse gear
    EXPECT_EQ(drivetrain->gear, drivetrain->firstReverse);
    Release(Key::Down);
    Hold(Key::Up); // now the throttle brakes
    EXPECT_LT(Until(5, [&] { return Speed() > -1; }), 1.5f);
}

TEST_F(Drive, ItKeepsToACurveAtSpeed)
{
    Hold(Key::Up);
    Until(20, [&] { return Speed() > 60; });
    Release(Key::Up);
    Hold(Key::Right);
    float turned = 0, greatestPull = 0;
    Until(3, [&] {
        const float turning = body->AngularVelocity().y;
        // The yaw rate summed over the steps gives the angle turned. Yaw rate times speed is the
        // sideways acceleration: 1 rad/s at 15 m/s makes 15 m/s².
        turned += turning * GameClock::Step();
        greatestPull = std::max(greatestPull, turning * Length(body->Velocity()));
        return false;
    });
    EXPECT_GT(turned, 1.2f); // radians, to the right
    EXPECT_LT(turned, 3.5f);
    EXPECT_GT(greatestPull, 8);  // m/s²
    EXPECT_LT(greatestPull, 20); // racing tyres
    EXPECT_GT(car->Up().y, 0.97f);
}

TEST(Slope, ACarStandsAndStartsUphill)
{
    for (const bool handbrake : {false, true})
    {
        TestCar car(12);
        if (handbrake)
            car.Hold(Key::Space);
        car.world.Run(1);
        const Vector3 stood = car.body->Position();
        car.world.Run(20);
        EXPECT_LT(Distance(car.body->Position(), stood), 0.01f) << handbrake;
        car.Release(Key::Space);
        car.Hold(Key::Up);
        float lowest = 0;
        EXPECT_LT(car.Until(10,
                            [&] {
                                lowest = std::min(lowest, car.body->Position().z - stood.z);
                                return car.Speed() > 20;
                            }),
                  5);
        EXPECT_GT(lowest, -0.3f); // barely rolls back
    }
}

TEST(Drives, AreTheSameToTheBit)
{
    std::vector<Vector3> ends;
    // The first two runs are alike and must agree exactly; the third has half the frame time and
    // has to end less than 1 m away.
    for (const float frame : {0.02f, 0.02f, 0.01f})
    {
        TestCar car;
        car.Hold(Key::Up);
        car.Hold(Key::Left);
        car.world.Run(6, frame);
        ends.push_back(car.body->Position());
    }
    EXPECT_EQ(ends[0], ends[1]);
    EXPECT_LT(Distance(ends[0], ends[2]), 1); // the frame rate only affects when keys are read
}

struct DrivesOf : testing::TestWithParam<const char*>
{
};
INSTANTIATE_TEST_SUITE_P(Vehicles, DrivesOf, testing::Values("vehicles/classic", "vehicles/motorbike"));

TEST_P(DrivesOf, GoOnTheSameWayFromAnyMomentThatIsPutBack)
{
    TestCar car(0, GetParam());
    const LiveState state(*car.car);
    struct Keys
    {
        float from;
        Key key;
        bool down;
    }; // times in seconds
    const Keys keys[] = {{0, Key::Up, true},    {8, Key::Left, true},      {9, Key::Left, false},   {9.5f, Key::Right, true},
                         {10, Key::Up, false},  {10.5f, Key::Space, true}, {11, Key::Space, false}, {11, Key::Right, false},
                         {12, Key::Down, true}, {18, Key::Down, false},    {18, Key::Up, true}};
    std::vector<std::vector<std::byte>> moments;
    std::vector<Vector3> way;
    const auto drive = [&](std::size_t from, std::size_t steps, auto each) {
        std::map<Key, bool> held; // at this moment
        // Later entries overwrite earlier ones, so the table has to be in order of time. At step
        // 555, which is 11.1 s, Up is already released again. A change due exactly at from is left
        // to the loop below, hence the strict comparison.
        for (const Keys& change : keys)
            if (change.from * 50 < float(from))
                held[change.key] = change.down;
        for (const auto& [key, down] : held)
            down ? car.Hold(key) : car.Release(key);
        for (std::size_t i = from; i < from + steps; ++i)
        {
            for (const Keys& change : keys)
                if (std::size_t(change.from * 50) == i)
                    change.down ? car.Hold(change.key) : car.Release(change.key);
            // Called after the keys are set but before the frame, so entry i of moments and way is
            // the state from which step i starts.
            each(i);
            car.world.Frame();
        }
    };
    float fastest = 0;
    drive(0, 1200, [&](std::size_t) {
        moments.push_back(state.Take());
        way.push_back(car.body->Position());
        fastest = std::max(fastest, car.Speed());
    });
    EXPECT_GT(fastest, 76);
    // The last start is step 1036; with 150 steps that stays within the 1200 recorded.
    for (std::size_t from = 0; from < 1050; from += 37)
    {
        // The run before may have left keys down that the table doesn't mention yet at this
        // moment.
        for (const Key key : {Key::Up, Key::Down, Key::Left, Key::Right, Key::Space})
            car.Release(key);
        state.Put(moments[from]);
        float off = 0;
        drive(from, 150, [&](std::size_t i) { off = std::max(off, Distance(car.body->Position(), way[i])); });
        EXPECT_LT(off, 0.001f) << "put back to " << float(from) / 50 << " s";
    }
}

TEST_F(Drive, AHandbrakeTurnSwingsTheRearRound)
{
    Hold(Key::Up);
    Until(20, [&] { return Speed() > 50; });
    Release(Key::Up);
    Hold(Key::Left);
    Hold(Key::Space);
    float slide = 0;
    Until(2.5f, [&] {
        // The sideways share of the velocity is the sine of the slide angle, so 0.5 means 30
        // degrees. The divisor is kept at 1 or more, so that a car almost at rest doesn't count as
        // sliding.
        slide = std::max(slide, std::abs(Dot(body->Velocity(), car->Right())) / std::max(Length(body->Velocity()), 1.0f));
        return false;
    });
    EXPECT_GT(slide, 0.5f);
}
