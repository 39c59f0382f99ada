/*
 * Checks the engine's torque curves, its friction and the clutch that joins it to the wheels, each
 * on its own and without a car. Expected values come from the formulas or from the laws of motion.
 */
#include "vehicles/Clutch.h"
#include "vehicles/EngineCurve.h"

#include <gtest/gtest.h>

using namespace Trevalo;

TEST(Engine, TheRatedCurveGoesThroughItsPeaks)
{
    const RatedTorque torque{210, 5000, 360, 2500};
    EXPECT_EQ(torque.At(0), 0);
    EXPECT_EQ(torque.At(2500), 360);
    EXPECT_NEAR(torque.At(5000), 295.1f, 0.1f);
    // 295.1 Nm at 5000 rpm is about 154.5 kW, which is 210 metric horsepower.
    EXPECT_NEAR(PowerOf(torque.At(5000), 5000), 210, 0.2f);
    EXPECT_EQ(torque.At(-1), 0);
    EXPECT_EQ(torque.At(20000), 0);
}

TEST(Engine, ATorqueTableCountsBetweenItsEnds)
{
    const std::vector<TorquePoint> points{{1000, 100}, {2000, 300}, {4000, 200}};
    struct Case
    {
        float rpm, torque;
    };
    // The first point counts and the last doesn't: 1000 gives 100, but 4000 gives 0. Between
    // points the torque is linear.
    for (const Case& c : {Case{999, 0}, {1000, 100}, {1500, 200}, {3000, 250}, {4000, 0}, {9000, 0}})
        EXPECT_NEAR(TorqueAt(points, c.rpm), c.torque, 0.01f) << c.rpm;
    EXPECT_EQ(TorqueAt({}, 2000), 0);
}

TEST(Engine, FrictionIsLeastAtIdle)
{
    const EngineFriction friction{100, 1000, 6000};
    EXPECT_NEAR(friction.At(0), 100, 0.01f);
    EXPECT_NEAR(friction.At(1000), 25, 0.01f);
    EXPECT_NEAR(friction.At(6000), 100, 0.01f);
}

TEST(Clutch, ItLocksUpToWhatItHolds)
{
    Clutch clutch{.maxTorque = 500, .clutch_position = 1};
    // The engine turns a little faster: afterwards, both sides turn at the same speed.
    const float impulse = clutch.GetDragImpulse(201, 200, 0.3f, 6, 10, 0, 1, 0.02f);
    // The impulse slows the engine and, multiplied by the ratio of 10, speeds up the wheels. Here
    // it is about 0.217, which brings both sides to 203.6.
    const float engine = 201 + (1 - impulse) / 0.3f, wheels = 20 + impulse * 10 / 6;
    EXPECT_NEAR(engine, wheels * 10, 0.01f);
    // It turns much faster: the clutch slips.
    EXPECT_EQ(clutch.GetDragImpulse(500, 0, 0.3f, 6, 10, 0, 5, 0.02f), 10);
    // A slipping clutch passes at most 500 * 0.02 = 10, towards the slower side.
    EXPECT_EQ(clutch.GetDragImpulse(0, 500, 0.3f, 6, 10, 0, 5, 0.02f), -10);
    clutch.SetClutchPosition(0);
    EXPECT_EQ(clutch.GetDragImpulse(500, 0, 0.3f, 6, 10, 0, 5, 0.02f), 0);
}
