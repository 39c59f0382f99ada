/*
 * Pins the arithmetic between the driver's input and the car: smoothing of steering and pedals
 * over time, then the limits that driving aids put on throttle, brakes and steering. Nearly all
 * calls are pure functions; only the steering limit carries state from one update to the next.
 */
#include "vehicles/DriverAids.h"
#include "vehicles/InputSmoothing.h"

#include <gtest/gtest.h>

using namespace Trevalo;

TEST(Smoothing, SteeringTakesItsTime)
{
    const SteerTimes times{0.5f, 0.25f, 0.1f, 0.05f, 2};
    struct Case
    {
        const char* what;
        float steering, input, velo, after;
    };
    // Each step lasts 0.1 s. Outwards takes 0.5 s for the full way, so 0.1 / 0.5 = 0.2; at speed 5
    // it takes 0.5 + 5 * 0.1 = 1 s, which gives 0.1.
    for (const Case& c :
         {Case{"outwards", 0, 1, 0, 0.2f}, Case{"outwards at speed", 0, 1, 5, 0.1f}, Case{"back", -0.8f, 0, 0, -0.4f},
          Case{"never beyond", 0.95f, 1, 0, 1}, Case{"to the other side", 0.5f, -1, 0, -0.3f}, Case{"there", 0.3f, 0.3f, 9, 0.3f}})
        EXPECT_NEAR(SmoothSteer(c.steering, c.input, times, c.velo, 0.1f), c.after, 1e-5f) << c.what;
    EXPECT_EQ(SmoothSteer(-1, 1, {}, 0, 0.02f), 1); // with all times 0, it steers at once
}

TEST(Smoothing, PedalsGoDownAndUp)
{
    // Pressing moves by 0.02 / 0.1 = 0.2 and releasing by 0.02 / 0.2 = 0.1.
    EXPECT_NEAR(SmoothPedal(0, 1, 0.1f, 0.2f, 0.02f), 0.2f, 1e-5f);
    EXPECT_NEAR(SmoothPedal(1, 0, 0.1f, 0.2f, 0.02f), 0.9f, 1e-5f);
    EXPECT_EQ(SmoothPedal(0.95f, 1, 0.1f, 0.2f, 0.02f), 1);
    EXPECT_EQ(SmoothPedal(0, 1, 0, 0.2f, 0.02f), 1);
}

TEST(Aids, TheThrottleGivesWayToSlip)
{
    struct Case
    {
        float slip, threshold, limit;
    };
    for (const Case& c : {Case{0.9f, 0, 1}, {1.05f, 0, 1}, {1.5f, 0, 0.5f}, {2.5f, 0, 0}, {1.5f, 0.5f, 1}, {2, 0.5f, 0.5f}})
        EXPECT_NEAR(TractionLimit(c.slip, c.threshold), c.limit, 1e-5f) << c.slip << " " << c.threshold;
    EXPECT_EQ(StabilityLimit(1, 0.09f, 2, 0.1f), 1);
    // 1 - 2 * 0.3 = 0.4, whichever the sign; 0.9 would give -0.8 and stops at 0.1.
    EXPECT_NEAR(StabilityLimit(1, -0.3f, 2, 0.1f), 0.4f, 1e-5f);
    EXPECT_NEAR(StabilityLimit(1, 0.9f, 2, 0.1f), 0.1f, 1e-5f);
    EXPECT_TRUE(IsLocking(-1, 0));
    EXPECT_FALSE(IsLocking(-0.9f, 0));
}

TEST(Aids, SteeringIsLimitedByWhatTheTyresHold)
{
    SteerLimit limit;
    EXPECT_GT(limit.Update(0.8f, 0.02f), 0.95f); // the limit takes effect within a second
    // 60 updates of 0.02 s are 1.2 s, enough to settle at 1 - 0.8 = 0.2.
    for (int i = 0; i < 60; ++i)
        limit.Update(0.8f, 0.02f);
    EXPECT_NEAR(limit.Update(0.8f, 0.02f), 0.2f, 1e-5f);
    EXPECT_FLOAT_EQ(AssistedSteering(0.9f, 0.4f, 0.6f, 1), 0.4f);
    EXPECT_FLOAT_EQ(AssistedSteering(0.9f, -0.6f, 1.6f, 1), -0.3f); // countersteers against the slide
    EXPECT_FLOAT_EQ(AssistedSteering(0.9f, -0.6f, -1.6f, 1), 0.3f);
}
