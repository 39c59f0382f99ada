/*
 * Checks the tyre model from its small parts upwards: the arctangent, stiffness, force curves, the
 * table of ideal slips, slip over time and the damper. The force test feeds slips from the table
 * back into the force functions, so the table and the curves must agree.
 */
#include "vehicles/IdealSlip.h"
#include "vehicles/TyreCurves.h"
#include "vehicles/TyreSlip.h"
#include "vehicles/TyreSpring.h"

#include <gtest/gtest.h>

using namespace Trevalo;

TEST(Tyre, ThePseudoArctangentIsNearTheRealOne)
{
    // The real values are 0.7854 and -1.1071; the narrow tolerance holds the approximation to its
    // own values.
    EXPECT_NEAR(PseudoAtan(1), 0.7724f, 1e-4f);
    EXPECT_NEAR(PseudoAtan(-2), -1.0962f, 1e-4f);
}

TEST(Tyre, ItsStiffnessFollowsFromSizeAndPressure)
{
    const TyreStiffness usual = TyreStiffness::Of(0.34f, 0.204f, 0.2f, 200, 200, 50);
    EXPECT_NEAR(usual.vertical, 122549, 1);
    EXPECT_NEAR(usual.lateral, 63488, 1);
    EXPECT_NEAR(usual.longitudinal, 253952, 4);
    const TyreStiffness soft = TyreStiffness::Of(0.34f, 0.204f, 0.2f, 10, 10, 50);
    // At low pressure the stiffness stops at a lower bound, and the longitudinal one stays four
    // times the lateral one. A pressure of 0 gives 0 instead of that bound.
    EXPECT_EQ(soft.lateral, 20000);
    EXPECT_EQ(soft.longitudinal, 80000);
    EXPECT_EQ(TyreStiffness::Of(0.34f, 0.204f, 0.2f, 0, 200, 50).lateral, 0);
}

TEST(Tyre, ForcesRiseToAPeakAndFallBehindIt)
{
    TireCoefficients tyre;
    tyre.Take(Tires::touring_front);
    IdealSlipTable ideal;
    ideal.Build(tyre, 1, 1, 20);
    for (const float load : {1.0f, 4.0f, 9.0f})
    {
        const IdealSlip best = ideal.Lookup(load);
        const auto along = [&](float slip) { return CalcLongitudinalForce(tyre, load, slip, 1).force; };
        const auto across = [&](float angle) { return CalcLateralForce(tyre, load, angle, 0, 1, 0).force; };
        EXPECT_GT(along(best.ratio), along(best.ratio * 0.5f)) << load;
        EXPECT_GT(along(best.ratio), along(best.ratio * 3)) << load;
        // For a load of 4 the peak is 4 * (1800 - 220) = 6320, give or take 80.
        EXPECT_NEAR(along(best.ratio), load * (1800 - 55 * load), load * 20) << load;
        EXPECT_GT(across(best.angle), across(best.angle * 0.5f)) << load;
        EXPECT_GT(across(best.angle), across(best.angle * 3)) << load;
        EXPECT_LT(across(-best.angle), 0) << load;
    }
    EXPECT_EQ(CalcLongitudinalForce(tyre, 0, 0.1f, 1).force, 0); // a wheel that barely touches the ground
}

TEST(Tyre, IdealSlipsLieBetweenTheirNeighbours)
{
    IdealSlipTable ideal;
    ideal.Build({}, 1, 1, 20);
    const std::vector<IdealSlip>& entries = ideal.Entries();
    ASSERT_EQ(entries.size(), 20u);
    EXPECT_EQ(ideal.Lookup(0.3f).ratio, entries[0].ratio);
    EXPECT_EQ(ideal.Lookup(12).angle, entries[19].angle);
    // Entries are 0.5 apart and begin at 0.5, so 1.25 lies midway between entry 1 at 1.0 and entry
    // 2 at 1.5. Loads beyond either end take the entry there.
    EXPECT_NEAR(ideal.Lookup(1.25f).angle, (entries[1].angle + entries[2].angle) / 2, 1e-5f);
}

TEST(Tyre, SlipFollowsTheRoadAndStaysWithinItsRange)
{
    TyreSlip slip;
    slip.Follow(11, 10, 0, 10, 0.35f, 0.5f, 0.02f);
    EXPECT_GT(slip.Ratio(), 0);
    EXPECT_LT(slip.Ratio(), 0.1f); // the slip builds up gradually
    for (int i = 0; i < 200; ++i)
        slip.Follow(11, 10, -1, 10, 0.35f, 0.5f, 0.02f);
    // After 4 s the slip has settled at (11 - 10) / 10 = 0.1, and the angle at atan(1 / 10), about
    // 5.7 degrees.
    EXPECT_NEAR(slip.Ratio(), 0.1f, 1e-3f);
    EXPECT_NEAR(slip.Angle(), 5.7f, 0.1f); // degrees, against the direction of the slide
    for (int i = 0; i < 200; ++i)
        slip.Follow(100, 0, 1e4f, 8, 0.35f, 0.5f, 0.02f);
    EXPECT_EQ(slip.Ratio(), 1.5f);
    EXPECT_NEAR(slip.Angle(), -90, 1);
}

TEST(Spring, ADamperIsSofterAboveTheKnee)
{
    struct Case
    {
        float velocity, force;
    };
    const DamperRates damper{4000, 2000, 0.5f, 0.25f};
    // Beyond 0.3 only a part of the rate counts: 0.3 * 4000 + 0.2 * 4000 * 0.5 = 1600, and in the
    // other direction 0.3 * 2000 + 0.2 * 2000 * 0.25 = 700.
    for (const Case& c : {Case{0.2f, 800}, {0.3f, 1200}, {0.5f, 1600}, {-0.2f, -400}, {-0.5f, -700}, {0, 0}})
        EXPECT_NEAR(damper.Force(c.velocity, 0.3f), c.force, 0.01f) << c.velocity;
}
