/*
 * Checks the traffic rules on small inputs worked out by hand: who goes first at a crossing, which
 * lights are on, the curve and range helpers, the points of a road and the quad tree of points.
 * The crossing and light tests run through tables of cases and compare the result of a plain
 * function call. The road test needs a test world, because its control points are objects in a
 * scene. No state is shared between the tests, so they can run in any order.
 */
#include "engine/TestWorld.h"
#include "traffic/TrafficRoad.h"
#include "traffic/TrafficUtils.h"
#include "traffic/town/LightCycle.h"
#include "traffic/town/RightOfWay.h"
#include "traffic/town/TrafficQuadTree.h"

#include <gtest/gtest.h>

using engine::Vector3;

namespace Trevalo::Traffic_v2
{
using enum Direction;
using Side = CrossroadSide;

TEST(RightOfWay, LetsOthersGoFirst)
{
    struct Other
    {
        // The side this car comes from; the car under test comes from Bottom.
        Side side;
        Direction turn;
        // Chooses the list the car is put in: still before the crossing if true, already on it if
        // false.
        bool isQueued = false;
    };
    struct Case
    {
        Direction turn;
        Other other;
        // The second flag is the expected answer, not an input.
        bool hasNoLights, waits;
    };
    for (const Case& c : {
             // From Bottom, a left turn cuts across the path of a car which comes from Top and
             // goes straight, so it waits. If that car turns left as well, the paths don't
             // conflict.
             Case{Left, {Side::Top, Straight}, false, true},       // oncoming car on the crossing
             Case{Left, {Side::Top, Straight, true}, false, true}, // oncoming car about to enter
             Case{Left, {Side::Top, Left, true}, false, false},
             Case{Left, {Side::Left, Right}, false, false},
             Case{Straight, {Side::Right, Right}, false, true},           // a car from the right is already on the crossing
             Case{Straight, {Side::Right, Straight, true}, false, false}, // its red light holds it back
             Case{Straight, {Side::Right, Straight, true}, true, true},   // no lights hold it back
             Case{Straight, {Side::Right, Left, true}, true, false},
             Case{Straight, {Side::Top, Left}, false, true},
             Case{Straight, {Side::Top, Straight}, false, false},
             Case{Right, {Side::Left, Straight}, false, true}, // is heading for the same road
             Case{Right, {Side::Right, Straight}, true, false},
             Case{Right, {Side::Top, Left}, false, true},
             Case{None, {Side::Right, Straight}, true, false},
         })
    {
        CrossingView view{.hasNoLights = c.hasNoLights};
        // Gives every side one lane without cars. The next statement indexes lane 0, which has to
        // exist by then.
        for (auto* cars : {&view.onCrossing, &view.queued})
            cars->fill({{}});
        (c.other.isQueued ? view.queued : view.onCrossing)[int(c.other.side)][0].push_back(c.other.turn);
        const auto other = MustWaitFor({c.turn, Side::Bottom, 0, 0}, view);
        // The enums are cast to int so that a failed case can print them.
        EXPECT_EQ(bool(other), c.waits) << int(c.turn) << " against " << int(c.other.turn) << " from side " << int(c.other.side);
        // An answer must also name the right car: same side, lane 0, first in its list. The check
        // is skipped without an answer, as there would be nothing to dereference.
        if (other)
            EXPECT_EQ(*other, (CarPlace{c.other.side, 0, 0, c.other.isQueued}));
    }
}

TEST(RightOfWay, KnowsATurnByItsSides)
{
    // The first side is where the car comes from, the second where it leaves. Coming from Left it
    // faces Right, so Bottom is on its right hand.
    EXPECT_EQ(TurnBetween(Side::Left, Side::Bottom), Right);
    EXPECT_EQ(TurnBetween(Side::Left, Side::Right), Straight);
    EXPECT_EQ(TurnBetween(Side::Left, Side::Top), Left);
    EXPECT_EQ(TurnBetween(Side::Left, Side::Left), None);
}

TEST(LightCycle, GivesBothDirectionsTheirTurn)
{
    struct Case
    {
        float time;
        int offset;
        LightPhase phase;
        bool isBottomAndTop;
    };
    // The offset is added to the time: 13 with offset 3 gives the same moment as 16 with offset 0,
    // when the other direction has just got its green. At 32 the first direction has green again.
    for (const Case& c :
         {Case{10, 0, LightPhase::Green, true}, Case{10.5f, 0, LightPhase::Yellow, true}, Case{14, 0, LightPhase::Yellow, true},
          Case{14.5f, 0, LightPhase::Change, true}, Case{16, 0, LightPhase::Green, false}, Case{13, 3, LightPhase::Green, false},
          Case{32, 0, LightPhase::Green, true}})
        EXPECT_EQ(LightsAt(c.time, c.offset, {}), (LightMoment{c.phase, c.isBottomAndTop})) << c.time << " + " << c.offset;
    // Three zeros leave no cycle to find a place in, so the phase is None.
    EXPECT_EQ(LightsAt(5, 0, {0, 0, 0}).phase, LightPhase::None);
}

TEST(TrafficUtils, MeasuresCurvesAndRanges)
{
    // An input beyond the range is clamped: 15 lies past 10 and gives 200, not 250. In the next
    // check the input range is empty, and the lower output comes back instead of a division by
    // zero.
    EXPECT_EQ(TrafficUtils::Range(0, 10, 100, 200, 15), 200);
    EXPECT_EQ(TrafficUtils::Range(5, 5, 100, 200, 5), 100);
    // The line goes on beyond its two points, so x stays 13 and isn't cut to 10.
    EXPECT_EQ(TrafficUtils::ClosestPointOnLine({0, 0, 0}, {10, 0, 0}, {13, 5, 0}), Vector3(13, 0, 0));
    // A step of 2 is longer than the whole curve, whose parameter runs from 0 to 1, and gives no
    // length. Below, eight steps of 0.125 add up to the straight 10 metres; the control point is
    // the third argument.
    EXPECT_EQ(TrafficUtils::Bezier2Length({}, {1, 0, 0}, {}, 2), 0);
    EXPECT_NEAR(TrafficUtils::Bezier2Length({}, {10, 0, 0}, {5, 0, 0}, 0.125f), 10, 1e-4f);
    std::vector<int> list{1, 2};
    // The exact order is compared, so a list of two has to come back swapped. A shuffle that may
    // leave it as it was would fail here by chance.
    EXPECT_EQ(TrafficUtils::ShuffleList(list), (std::vector{2, 1}));
}

TEST(TrafficRoad, GivesPointsAlongASmoothLine)
{
    engine::TestWorld world;
    const auto parent = world.NewObject("control points");
    for (const engine::Vector3& place : {engine::Vector3{0, 0, 0}, {30, 0, 0}, {60, 0, 0}, {60, 0, 60}})
        world.NewObject("point", parent)->SetPosition(place);
    TrafficRoad& road = *world.New<TrafficRoad>("road");
    road.controlPoints = parent;
    road.pointsDistance = 10;
    const float length = road.CalculateCurveLength();
    // The knots of a quadratic B-spline: four control points and order three make seven. The
    // triple values at both ends make the curve begin at the first control point and end at the
    // last.
    EXPECT_EQ(road.nV, (std::vector{0, 0, 0, 1, 2, 2, 2}));
    EXPECT_GT(length, 90); // the chord is 85 metres long, the path over the corner 120
    EXPECT_LT(length, 115);
    // One point every 10 metres plus the one at the start; rounding may add or drop one.
    EXPECT_NEAR(float(road.positions.size()), length / 10 + 1, 1);
    EXPECT_NEAR(Distance(road.positions[0], road.positions[1]), 10, 0.2f);
    EXPECT_NEAR(Distance(road.positions.back(), {60, 0, 60}), 0, 0.2f);
    EXPECT_GT((road.rotations.front() * engine::Vector3::Forward()).x, 0.99f);
    EXPECT_GT((road.rotations.back() * engine::Vector3::Forward()).z, 0.99f);

    parent->Child(0).Add<TrafficRoadControlPoint>()->overrideDistance = true; // 20 metres
    // The positions have to be calculated again before the new distance shows in them.
    road.CalculateCurveLength();
    EXPECT_NEAR(Distance(road.positions[0], road.positions[1]), 20, 3);
    // The last child goes first, since removing child 2 would move child 3 to its index.
    parent->Child(3).DestroyNow();
    parent->Child(2).DestroyNow();
    EXPECT_EQ(road.CalculateCurveLength(), 0); // two points make no curve
}

TEST(TrafficQuadTree, FindsTheNearestPointsAndThoseInABox)
{
    // The tree is given pointers into this vector, so it gets its full size first; growing it
    // later would move the points.
    std::vector<TrafficPointData> points(40);
    TrafficQuadTree tree(engine::Bounds::FromSize({}, {100, 2, 40}));
    for (int i = 0; i < 40; ++i)
    {
        points[i].cachedGlobalPosition = {float(i) - 20, 0, i < 12 ? 0.0f : 10}; // twelve points in one row, the others in another
        if (i >= 30)
            points[i].cachedGlobalPosition = {15, 0, 15}; // ten points at one place can't be split
        EXPECT_TRUE(tree.Insert(&points[i]));
    }
    // No point may be lost or counted twice, not even those at z = 0, the middle of the box.
    EXPECT_EQ(tree.GetAllPoints().size(), 40u);
    TrafficQuadTree::Points found;
    tree.QueryRange(engine::Bounds::FromSize({15, 0, 15}, {1, 1, 1}), found);
    EXPECT_EQ(found.size(), 10u);
    found.clear();
    EXPECT_TRUE(tree.QueryForNearestPoints({-40, -30, -30}, found)); // an empty corner returns any points
    EXPECT_FALSE(found.empty());
    // This place is 40 metres beyond the edge of the box and is refused, while the one above, 10
    // metres beyond it in z, is accepted.
    EXPECT_FALSE(tree.QueryForNearestPoints({0, 0, 60}, found));
}

TEST(TrafficQuadTree, KeepsARoadAlongTheMiddleOfTheMap)
{
    std::vector<TrafficPointData> points(24);
    TrafficQuadTree tree(engine::Bounds{{144, 0, 141}, {324.05f, 1, 1}}); // due to rounding, its quadrants don't meet exactly
    for (std::size_t i = 0; i < points.size(); ++i)
    {
        // The whole row lies at z = 141, the line on which the box is divided. A point that falls
        // between two quadrants must still be taken in.
        points[i].cachedGlobalPosition = {float(i), 0, 141};
        EXPECT_TRUE(tree.Insert(&points[i])) << i;
    }
    EXPECT_EQ(tree.GetAllPoints().size(), points.size());
}
}
