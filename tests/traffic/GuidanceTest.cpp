/*
 * Checks the street guidance, its road arrows and its maps by running whole missions and reading
 * back what the guidance decided. A mission test starts a level, moves the vehicle with Put(),
 * lets game time pass with Wait() or RunUntil() so that the route can follow, and then measures
 * the route, the target, the arrows or the map marks. The guidance is reached through
 * TrafficGPS::Instance(), which the tests fetch after Start(). ArrowFollower closes the loop where
 * it is used: it turns the current route into pad input, which moves the vehicle, which in turn
 * changes the route. The last tests need no mission and check route search and map geometry on
 * small hand-made data with exact numbers.
 */
#include "engine/data/Random.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/scene/Layers.h"
#include "engine/sprite/TextSprite.h"
#include "levels/Mission.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/WaypointArrowPlate.h"
#include "navigation/WaypointManager.h"
#include "navigation/guidance/GPSArrows.h"
#include "navigation/guidance/TrafficGPS.h"
#include "navigation/map/GPSMapGetTarget.h"
#include "navigation/map/GPSMarker.h"
#include "navigation/map/GPSMiniMap.h"
#include "navigation/map/GPSPath.h"
#include "navigation/map/MRRadar.h"
#include "traffic/town/ParkedCar.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"
#include "traffic/town/TrafficManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

#include <random>
#include <set>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic_v2;

namespace
{
/// A driver who only knows the route that the guidance shows.
struct ArrowFollower
{
    InputSource& input;
    const TrafficGPS& gps;
    std::unique_ptr<ScriptedDriver> driver = nullptr;
    // Counts the frames spent following the route, not those spent turning round. Zero makes the
    // next Drive() plan afresh, and the drives with a wrong turn also read it to choose their
    // moment.
    int frame = 0;
    Vector3 back = {}; ///< direction after the turn; zero when not turning round

    void Drive(Vehicle& vehicle)
    {
        // The turn begins three metres early. With TurnsRoundAt() at 30, a progress above 27 sets
        // the direction to the one between 38 and 42 metres along the route, which lies well past
        // the turn, where the route already runs back.
        if (const float turn = gps.TurnsRoundAt(); turn > 0 && gps.Progress() > turn - 3)
            back = gps.Route().At(turn + 12).position - gps.Route().At(turn + 8).position;
        // Once a direction is set, the turn has the pad to itself until TurnRound() clears it.
        // Following the way at the same time would steer against it.
        if (back != Vector3())
            return TurnRound(vehicle);
        // Plans anew every 20 frames, the first time at once. The counter goes up even while the
        // route is empty, and the old driver then keeps its way.
        if (frame++ % 20 == 0 && !gps.Route().IsEmpty())
        {
            driver = std::make_unique<ScriptedDriver>(input);
            // The way is just a window on the route, so its end is usually not the goal and the
            // vehicle should not brake for it.
            driver->stopsAtEnd = false;
            driver->cruise = 13;
            // Takes 20 points, from 0 to 57 metres ahead. Near the goal they are held at the
            // route's length, so the last ones fall together there.
            for (float ahead = 0; ahead < 60; ahead += 3)
                driver->way.push_back(gps.Route().At(std::min(gps.Progress() + ahead, gps.Route().Length())).position);
        }
        if (driver)
            driver->Drive(vehicle);
    }

    /// A three-point turn between two kerbs.
    void TurnRound(Vehicle& vehicle)
    {
        // The angle is in degrees and has no sign: 180 when the vehicle still heads the wrong way,
        // 0 when it has come round.
        const float left = Angle(vehicle.Object().Forward(), back), speed = vehicle.DrivingDirection();
        // Goes forward until the angle is below 135, backs between 135 and 95, then goes forward
        // again. The gas is the difference from a speed of 2.5 in the wanted direction: at 120
        // degrees and a speed of 2 it is -2.5 - 2 = -4.5, which presses the left trigger fully.
        const float way = left > 95 && left < 135 ? -1 : 1, gas = 2.5f * way - speed;
        // The stick changes sides together with the direction of travel, so that backing goes on
        // turning the vehicle the same way round. One of the two triggers is zero, since the gas
        // has one sign.
        input.NextPads()[0] = {.name = "Pad", .leftX = -way, .leftTrigger = Clamp01(-gas), .rightTrigger = Clamp01(gas)};
        // The last 50 degrees are left to normal following. Resetting the frame makes the next
        // Drive() replace the way that was planned before the turn.
        if (left < 50)
            back = {}, frame = 0;
    }
};

// A world with lanes built by hand, so that the expected routes and lengths can be worked out on
// paper.
struct Town : TestWorld
{
    // The common parent for lanes that lie side by side. A lane added without a parent gets a road
    // of its own.
    Handle<SceneObject> street = NewObject("street");

    /// A lane of ten metres along x.
    Lane AddLane(Vector3 begin, Handle<SceneObject> parent = {})
    {
        const Handle<SceneObject> object = NewObject("lane", parent ? parent : NewObject("road"));
        // The lane stays inactive while its points are filled in. The test switches it on once all
        // lanes exist.
        object->SetActive(false);
        object->SetPosition(begin);
        const Lane lane = object->Add<TrafficLineGroup>();
        for (float x : {0.0f, 5.0f, 10.0f})
            lane->points.push_back({.position = {x, 0, 0}});
        // Must agree with the points above, which end at x = 10.
        lane->lineDistance = 10;
        return lane;
    }
    static void Connect(const Lane& from, const Lane& to)
    {
        // The four metres count as the way between two lanes in a route's length, whatever the gap
        // between their points is.
        from->AddNextGroupConnection({.group = to, .direction = Direction::Left, .transitionLength = 4});
    }
};
}

/// Drives ten routes for each seed.
class GuidedDrives : public testing::TestWithParam<unsigned>
{
};
// The end of the range is left out, so the seeds are 7 to 11, which makes fifty drives.
INSTANTIATE_TEST_SUITE_P(Seeds, GuidedDrives, testing::Range(7u, 12u));

TEST_P(GuidedDrives, LeadFromAnywhereToAnywhereAlsoAfterAWrongTurn)
{
    Mission mission("level03");
    mission.SendPeopleHome(); // the arrows take no account of pedestrians
    mission.SendCarsHome();
    mission.Start();
    TrafficGPS& gps = *TrafficGPS::Instance();
    const Lanes& lanes = TrafficManager::Instance()->trafficGroups;
    // The parameter is the seed, so a drive that fails can be repeated with the same lanes.
    std::mt19937 random(GetParam());
    const auto any = [&] { return lanes[random() % lanes.size()]; };
    for (int drive = 0; drive < 10; ++drive)
    {
        // The drives share one mission, so each gets a fresh thousand seconds. Otherwise the later
        // ones could run out of the level's own time.
        mission.Game().TimeLimit = mission.Game().ElapsedTime + 1000;
        const Lane start = any(), goal = any();
        // Starts and ends at the middle points of the lanes. If the same lane is drawn twice, the
        // vehicle is at its goal from the outset.
        const TrafficPointData& from = start->points[start->points.size() / 2];
        const Vector3 target = goal->points[goal->points.size() / 2].cachedGlobalPosition;
        mission.Put(from.cachedGlobalPosition + Vector3::Up() * 0.1f, from.cachedGlobalRotation.y);
        mission.Wait(0.2f);
        gps.SetTargetPoint(gps.FindClosestTrafficPoints(target, false), target);
        ArrowFollower follower{*mission.world.input, gps};
        const bool arrived = mission.RunUntil(
            [&] {
                follower.Drive(*mission.Game().Vehicle);
                // Every second drive is interrupted after 400 frames of following. The follower
                // isn't told: it has to find its way from the route that the guidance makes for
                // the new place.
                if (drive % 2 == 1 && follower.frame == 400)
                { // suddenly puts the vehicle somewhere else
                    const Lane wrong = any();
                    mission.Put(wrong->points[1].cachedGlobalPosition + Vector3::Up() * 0.1f, wrong->points[1].cachedGlobalRotation.y);
                }
                // A mission that is no longer being played also ends the run, so that a failed
                // drive doesn't use up the 150 seconds. This is why the state is checked once more
                // below.
                return Distance(mission.Game().Vehicle->Position(), target) < 6 || mission.Game().GameState() != GameState::Playing;
            },
            150);
        EXPECT_TRUE(arrived && mission.Game().GameState() == GameState::Playing)
            << start->GUID << " to " << goal->GUID << ": at " << ToText(mission.Game().Vehicle->Position()) << ", hit " << mission.hit;
    }
}

/// Marks all stops of the route as visited.
void PassAllStops(Mission& mission)
{
    for (const Handle<Waypoints::Waypoint>& stop : Waypoints::WaypointManager::Instance()->Waypoints)
        stop->VisitWaypoint();
    // Lets one frame pass, so that what depends on the stops can take note before a test reads it.
    mission.world.Frame();
}

/// Missions whose goal lies off the streets.
class GuidedIntoDrives : public testing::TestWithParam<const char*>
{
};
INSTANTIATE_TEST_SUITE_P(Missions, GuidedIntoDrives, testing::Values("level02", "level03", "level12", "level16"));

// Places the vehicle before and beyond the corner where the way leaves the street, then drives to
// the goal from the second place.
TEST_P(GuidedIntoDrives, AlsoAfterOneHasDrivenPast)
{
    Mission mission(GetParam());
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    PassAllStops(mission);
    mission.Game().TimeLimit = 1000;
    const TrafficGPS& gps = *TrafficGPS::Instance();
    const Vector3 goal = mission.Game().FinishMonitor->Position();
    // An empty route is ruled out first, as it has no end to measure. Six metres allow for a route
    // that stops short of the goal's centre.
    const auto leadsThere = [&] { return !gps.Route().IsEmpty() && Distance(gps.Route().At(gps.Route().Length()).position, goal) < 6; };
    // With the goal off the streets, the target is the place in the street where one turns off.
    // The lane's direction there tells what lies before it and what beyond.
    const Vector3 corner = gps.TargetPosition();
    const Section street = gps.FindClosestTrafficPoints(corner, false);
    const Vector3 ahead = Normalized(street.to->cachedGlobalPosition - street.from->cachedGlobalPosition);
    // Minus 20 is short of the corner and 14 is past it, both heading along the lane. The order
    // matters, because the follower below sets out from the last place.
    for (const float beyond : {-20, 14})
    {
        mission.Put(corner + ahead * beyond + Vector3::Up() * 0.1f, Quaternion::Look(ahead).EulerAngles().y);
        mission.Wait(0.2f);
        EXPECT_TRUE(leadsThere()) << beyond;
    }
    ArrowFollower follower{*mission.world.input, gps};
    EXPECT_TRUE(mission.RunUntil(
        [&] {
            follower.Drive(*mission.Game().Vehicle);
            return Distance(mission.Game().Vehicle->Position(), goal) < 8;
        },
        150))
        << "at " << ToText(mission.Game().Vehicle->Position()) << ", hit " << mission.hit;
}

TEST(Guidance, TurnsBackWhoHasMissedACorner)
{
    Mission mission("level15");
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    const TrafficGPS& gps = *TrafficGPS::Instance();
    // What is still to be driven, measured from where the guidance leads on and not from the
    // vehicle's progress.
    const auto left = [&] { return gps.Route().Length() - gps.LeadsOnFrom(); };
    mission.Put({-187, 0.1f, -22}, 180); // in Ring Road, beyond Main Street
    mission.Wait(0.5f);
    const float before = left();
    EXPECT_GT(gps.TurnsRoundAt(), 0);
    EXPECT_LT(before, 100) << "round the block there are 650";
    ArrowFollower follower{*mission.world.input, gps};
    int changes = 0;
    // Starts as true because a turn has just been asked for above. The one change allowed is the
    // end of that turn.
    bool turns = true;
    EXPECT_TRUE(mission.RunUntil(
        [&] {
            follower.Drive(*mission.Game().Vehicle);
            changes += std::exchange(turns, gps.TurnsRoundAt() > 0) != turns;
            // Coming 30 metres nearer shows that he has really turned and is on his way back.
            return left() < before - 30;
        },
        30));
    EXPECT_EQ(changes, 1) << "and he isn't told one thing and the other while he turns";
}

// Drives straight on against the advice. The place to turn must move ahead with the driver, but in
// steps, so that he has a chance to reach one.
TEST(Guidance, TellsWhoDrivesOnToTurnFartherAhead)
{
    struct Case
    {
        const char* level;
        Vector3 from;
        float yaw;
    };
    for (const Case& c :
         {Case{"level15", {-187, 0.1f, -22}, 180}, {"level02", {-34.25f, 0.1f, 66.1f}, 90}}) // just past the drive to the goal
    {
        Mission mission(c.level);
        mission.SendPeopleHome();
        mission.SendCarsHome();
        mission.Start();
        PassAllStops(mission);
        mission.Put(c.from, c.yaw);
        mission.Wait(0.5f);
        const TrafficGPS& gps = *TrafficGPS::Instance();
        const Vector3 ahead = Quaternion::Euler(0, c.yaw, 0) * Vector3::Forward();
        ScriptedDriver driver(*mission.world.input);
        // The way is ten metres longer than the stretch that is watched, so the driver isn't near
        // its end while the test measures.
        driver.way = {c.from, c.from + ahead * 58};
        Vector3 turn;
        int places = 0;
        float behind = 0;
        mission.RunUntil(
            [&] {
                const Vector3 place = mission.Game().Vehicle->Position();
                driver.Drive(*mission.Game().Vehicle);
                const Vector3 next = gps.Route().At(gps.TurnsRoundAt()).position;
                // Counts the moves of the turning place by more than ten centimetres. The first
                // place found counts too, as it is compared with the zero vector, so more than two
                // means at least two real moves.
                places += Distance(std::exchange(turn, next), next) > 0.1f;
                // The projection on the heading is positive when the vehicle has passed the
                // turning place. The largest value is kept, and frames without a turn count as
                // zero.
                behind = std::max(behind, gps.TurnsRoundAt() > 0 ? Dot(place - next, ahead) : 0);
                return Dot(place - c.from, ahead) > 48;
            },
            15);
        EXPECT_GT(places, 2) << c.level;
        EXPECT_LT(places, 9) << c.level << ": he can get to one";
        EXPECT_LT(behind, 3) << c.level;
    }
}

TEST(Guidance, LeadsWhoComesOutOfADriveAgain)
{
    Mission mission("level02");
    mission.Start();
    PassAllStops(mission);
    const TrafficGPS& gps = *TrafficGPS::Instance();
    const Vector3 corner = gps.TargetPosition(), goal = mission.Game().FinishMonitor->Position();
    const Section street = gps.FindClosestTrafficPoints(corner, false);
    // Puts the vehicle at a place, facing along the street, and returns the metres left to drive.
    // Zero stands for no route at all.
    const auto left = [&](const Vector3& place) {
        mission.Put(place + Vector3::Up() * 0.1f, Quaternion::Look(street.Heading()).EulerAngles().y);
        mission.Wait(0.5f);
        return gps.Route().IsEmpty() ? 0 : gps.Route().Length() - gps.Progress();
    };
    const Vector3 before = corner - street.Heading() * 12;
    const float way = left(before);
    EXPECT_GT(way, 20);
    // The place is ten metres before the route's end, so about ten must be left. A new route round
    // by the street would be much longer.
    EXPECT_LT(left(gps.Route().At(gps.Route().Length() - 10).position), 12);
    // Goes back to the same place after each visit to the drive. An equal length shows that
    // nothing is left over from having been inside.
    EXPECT_NEAR(left(before), way, 1);
    EXPECT_EQ(left(goal), 0) << "there he sees it himself";
    EXPECT_NEAR(left(before), way, 1);
}

TEST(Guidance, LeadsOutOfAYardTheShorterWay)
{
    Mission mission("level16");
    mission.Start();
    PassAllStops(mission);
    const TrafficGPS& gps = *TrafficGPS::Instance();
    ASSERT_FALSE(gps.Route().IsEmpty());
    // The route begins at the vehicle itself, although that stands in the yard and not in a lane.
    EXPECT_LT(Distance(gps.Route().At(0).position, mission.Game().Vehicle->Position()), 3);
    EXPECT_LT(gps.Route().Length(), 350) << "who turns right goes farther";
    mission.Put({-49, 0.1f, 69.8f}, 270); // in the street, along the route
    mission.Wait(0.3f);
    // In the street there is a lane to start from, and progress counts along the route instead of
    // starting over.
    EXPECT_TRUE(gps.StartGroup());
    EXPECT_GT(gps.Progress(), 1);
    EXPECT_LT(gps.Route().Length() - gps.Progress(), 310);
}

TEST(Guidance, ItsArrowsLeadBetweenParkedVans)
{
    Mission mission("level53");
    mission.Start();
    mission.Put({-93, 0.1f, -50}, 0); // visits the first letter box
    mission.Wait(0.5f);
    mission.Put({-93, 0.1f, -42}, 0);
    mission.Wait(0.5f);
    int between = 0;
    // Looks at the visible arrows between z = -32 and z = -28 and wants them near x = -95.
    // Counting them keeps the test from passing when no arrow is there.
    for (const Handle<SceneObject>& arrow : mission.world.Only<GPSArrows>()->Object().Children())
        if (arrow->FindBelow<Renderer>()->IsEnabled() && std::abs(arrow->Position().z + 30) < 2)
        {
            EXPECT_NEAR(arrow->Position().x, -95, 0.9f);
            ++between;
        }
    EXPECT_GT(between, 0);
}

TEST(Guidance, ItsArrowsEndWhereAStopBegins)
{
    Mission mission("level11");
    mission.Start();
    mission.Put({-95, 0.1f, -48}, 0);
    mission.Wait(0.5f);
    float nearest = INFINITY;
    for (const Handle<SceneObject>& arrow : mission.world.Only<GPSArrows>()->Object().Children())
        if (arrow->FindBelow<Renderer>()->IsEnabled())
            nearest = std::min(nearest, Distance(arrow->Position(), {-95, 0, -26}));
    // The arrows must stop short of the place but still come close to it. Without a visible arrow
    // the distance stays infinite and the check fails.
    EXPECT_TRUE(nearest > 7 && nearest < 11.5f) << nearest;
}

TEST(Guidance, LeadsOnWhoDrivesBesideHisLane)
{
    Mission mission("level53");
    mission.Start();
    mission.Put({-95.8f, 0.1f, -50}, 0); // the first door, for a rider heading north
    mission.Wait(0.5f);
    const TrafficGPS& gps = *TrafficGPS::Instance();
    // North is along positive z. Ten metres on from z = -50 the route should be near -40, so a
    // point below -45 would mean that it leads elsewhere.
    EXPECT_GT(gps.Route().At(gps.Progress() + 10).position.z, -45);
    // More than two metres to the left of the first place. The route must still lead north from
    // there and not back to the lane behind the vehicle.
    mission.Put({-98, 0.1f, -28}, 0);
    mission.Wait(0.5f);
    EXPECT_GT(gps.Route().At(gps.Progress() + 10).position.z, -23);
}

TEST(Guidance, LeadsRoundCarsAtTheKerb)
{
    for (const char* level : {"level63", "level65"})
    {
        Mission mission(level);
        mission.Start();
        mission.Wait(0.5f);
        const RouteLine& route = TrafficGPS::Instance()->Route();
        float nearest = INFINITY;
        for (const Handle<ParkedCar>& car : mission.world.FindAll<ParkedCar>())
            for (float along = 0; along < route.Length(); along += 0.5f)
                nearest = std::min(nearest, Distance(route.At(along).position, car->Position()));
        // Checks both sides: a smaller distance would scrape the cars, and a larger one would mean
        // that the route doesn't pass them closely or that there are none.
        EXPECT_NEAR(nearest, 2.9f, 0.2f) << level;
    }
}

TEST(Guidance, LeadsFromStopToStopAndBackWithTheClock)
{
    Mission mission("level53");
    mission.Start();
    mission.Wait(1);
    const Vector3 first{-93, 0, -50}, second{-29.7f, 0, 1.1f};
    const TrafficGPS& gps = *TrafficGPS::Instance();
    EXPECT_LT(Distance(gps.TargetPosition(), first), 0.1f);
    mission.Put(first + Vector3::Up() * 0.1f, 0);
    mission.Wait(0.5f);
    EXPECT_LT(Distance(gps.TargetPosition(), second), 0.1f);
    EXPECT_FALSE(gps.Route().IsEmpty());
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // The first stop was reached after one second, so 0.8 lies before it and the visit must be
    // undone.
    recorder.SetTime(0.8f);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(0.1f);
    EXPECT_LT(Distance(gps.TargetPosition(), first), 0.1f);
}

TEST(Guidance, CallsNobodyBackToTheLastStop)
{
    for (const auto& [level, leadsOn] : {std::pair{"level20", true}, {"level51", false}}) // the goal is backed into; lies off the streets
    {
        Mission mission(level);
        mission.Start();
        const Handle<Waypoints::WaypointManager> stops = Waypoints::WaypointManager::Instance();
        // Visits the stops one by one and lets time pass in between, so that the next one can
        // become the active one.
        while (!stops->VisitedAll())
        {
            stops->ActiveWaypoint->VisitWaypoint();
            mission.Wait(0.2f);
        }
        const TrafficGPS& gps = *TrafficGPS::Instance();
        EXPECT_EQ(gps.HasTarget(), leadsOn) << level;
        if (leadsOn)
            EXPECT_LT(Distance(gps.MarkedPosition(), mission.Game().FinishMonitor->Position()), 0.1f) << level;
    }
}

TEST(Guidance, LeadsFromFindToFindWhereThereAreStreets)
{
    // A std::string and not a pointer, because the level is compared with == below and that has to
    // compare the text.
    for (const std::string level : {"level28", "level59"}) // in the streets, and on the market
    {
        Mission mission(level);
        mission.Start();
        mission.Wait(0.2f);
        const TrafficGPS& gps = *TrafficGPS::Instance();
        const SceneObject& map = mission.world.Only<GPSMiniMap>()->eye->Object();
        EXPECT_TRUE(gps.HasTarget()) << level;
        EXPECT_TRUE(map.IsActive()) << level;
        const auto& finds = PointsOfInterestManager::Instance()->GetAllPoints();
        for (const bool isFound : {true, false}) // false: taken back by a rewind
        {
            finds.front()->SetVisited(isFound);
            mission.Wait(0.2f);
            // In the streets there is a next find to lead to. On the market guidance ends with the
            // first find and comes back when that is taken back.
            EXPECT_EQ(gps.HasTarget(), !isFound || level == "level28") << level;
            // The flag serves as the index: once the first find is visited the mark is on
            // finds[1], and after it is taken back on finds[0] again.
            EXPECT_TRUE(!gps.HasTarget() || gps.MarkedPosition() == finds[isFound]->Position()) << level;
            EXPECT_TRUE(map.IsActive()) << level;
        }
        SceneObject& vehicle = mission.Game().Vehicle->Object();
        const Vector3 start = vehicle.Position();
        vehicle.SetPosition(finds.front()->Position() + Vector3{0, 1, -15}); // in sight of it
        mission.Wait(0.2f);
        EXPECT_FALSE(gps.HasTarget()) << level;
        vehicle.SetPosition(start);
        // The vehicle is back at its start, so being in sight of a find no longer hides the
        // target. What remains is the effect of visiting the last find first.
        finds.back()->SetVisited(true); // visits the finds in another order
        mission.Wait(0.2f);
        EXPECT_EQ(gps.HasTarget(), level == "level28") << level;
    }
}

TEST(Guidance, LeadsToTheFindThatIsNearestByTheStreetsAndBackWithTheClock)
{
    Mission mission("level28");
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    const TrafficGPS& gps = *TrafficGPS::Instance();
    const auto& finds = PointsOfInterestManager::Instance()->GetAllPoints();
    struct Case
    {
        Vector3 place;
        float yaw;
        std::size_t find;
        float time = 0;
    };
    std::vector<Case> cases{{{-89, 0.1f, 66.1f}, 90, 0},
                            {{-35, 0.1f, 66.1f}, 90, 1},
                            {{23, 0.1f, 90}, 180, 2},
                            {{40, 0.1f, 11.5f}, 90, 3}}; // past the other finds
    // Each case goes on from the state that the previous one left. The time is stored in the case,
    // so that the rewind below can return to it.
    for (Case& c : cases)
    {
        mission.Put(c.place, c.yaw);
        mission.Wait(1);
        c.time = mission.Game().ElapsedTime;
        EXPECT_EQ(gps.MarkedPosition(), finds[c.find]->Position()) << c.find;
    }
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // Returns to the second case, which undoes the two after it. The vehicle then jumps straight
    // to the fourth place and must be led to the same find as before.
    recorder.SetTime(cases[1].time);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(0.1f);
    EXPECT_EQ(gps.MarkedPosition(), finds[1]->Position());
    mission.Put(cases[3].place, cases[3].yaw);
    mission.Wait(1);
    EXPECT_EQ(gps.MarkedPosition(), finds[3]->Position()) << "as before";
}

TEST(Guidance, ShowsTheWayAgainToWhoTurnsBackFromTheGoal)
{
    Mission mission("level53");
    mission.Start();
    const TrafficGPS& gps = *TrafficGPS::Instance();
    mission.Put({-95, 0.1f, -80}, 0);
    mission.Wait(1);
    // The arrows' objects stay below the guidance even when they are not shown, so it is the
    // enabled renderer that counts.
    const auto hasArrows = [&] {
        return std::ranges::any_of(gps.FindAllBelow<Renderer>(),
                                   [](const auto& each) { return each->IsEnabled() && each->Object().Name() == "road_arrow"; });
    };
    const float before = mission.Game().ElapsedTime, length = gps.Route().Length();
    EXPECT_GT(length, 10);
    EXPECT_TRUE(hasArrows());
    // Four metres to the side and four short are about 5.7 from the target, near enough for the
    // guidance to end.
    mission.Put(gps.TargetPosition() + Vector3{-4, 0.1f, -4}, 0);
    mission.Wait(0.5f);
    EXPECT_TRUE(gps.Route().IsEmpty());
    EXPECT_FALSE(hasArrows());
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(before);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(0.1f);
    EXPECT_NEAR(gps.Route().Length(), length, 1);
    EXPECT_TRUE(hasArrows());
}

TEST(Guidance, GoesOnFromWhereTheRewindTakesAPlayerBackFromTheGoalsYard)
{
    Mission mission("level02");
    mission.Start();
    mission.Wait(1);
    const TrafficGPS& gps = *TrafficGPS::Instance();
    const float before = mission.Game().ElapsedTime, progress = gps.Progress();
    // Keeps the remembered moment half a second clear of the jump, so that the rewind lands before
    // it.
    mission.Wait(0.5f);
    mission.Put(gps.Route().At(gps.Route().Length() - 8).position + Vector3::Up() * 0.1f, 90);
    mission.Wait(0.5f);
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(before);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(0.2f);
    // The route's end was eight metres away just before the rewind. Progress must return to its
    // old value and not stay there.
    EXPECT_NEAR(gps.Progress(), progress, 5);
}

TEST(Guidance, EndsOnTheGoalsSideOfTheStreetUnlessThatIsFarRound)
{
    Mission mission("level03");
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    TrafficGPS& gps = *TrafficGPS::Instance();
    // Finds a lane by its name and returns a copy of its middle point. The result of the search is
    // used unchecked, so the name has to exist in the level.
    const auto middle = [](std::string_view lane) {
        const Lanes& lanes = TrafficManager::Instance()->trafficGroups;
        const std::vector<TrafficPointData>& points =
            (*std::ranges::find(lanes, lane, [](const Lane& each) -> std::string_view { return each->GUID; }))->points;
        return points[points.size() / 2];
    };
    struct Case
    {
        const char *from, *to;
        bool isOnItsSide;
    };
    for (const Case& c : {Case{"Main Street: Station Street to Market Street", "Station Street: Ring Road north to School Lane", true},
                          {"Market Street: School Lane to Ring Road", "Ring Road: Church Lane to Market Street", false}})
    {
        const TrafficPointData from = middle(c.from);
        const Vector3 goal = middle(c.to).cachedGlobalPosition;
        mission.Put(from.cachedGlobalPosition + Vector3::Up() * 0.1f, from.cachedGlobalRotation.y);
        mission.Wait(0.2f);
        gps.SetTargetPoint(gps.FindClosestTrafficPoints(goal, false), goal);
        // A target within a metre of the goal is in the goal's own lane. Farther off, the route
        // ends on the other side and spares the driver the way round.
        EXPECT_EQ(Distance(gps.TargetPosition(), goal) < 1, c.isOnItsSide) << c.to;
    }
}

TEST(Guidance, LeadsWhereTheMapIsTapped)
{
    Mission mission("level12");
    // Set before the mission starts, since taps are given in pixels of this screen.
    Screen::Current() = {1280, 720};
    mission.Start();
    mission.Put({-187.2f, 0.1f, 60}, 180);
    mission.Wait(0.5f);
    const TrafficGPS& gps = *TrafficGPS::Instance();
    const float before = gps.Route().Length();
    const Vector3 goal = gps.MarkedPosition();
    // Taps a place in the world of the GUI. The finger stays down for a moment and time passes
    // after the release, so that the game sees both and can finish its response.
    const auto tap = [&](const Vector3& place) {
        const Vector3 pixel = World::Current().Find("GUI Camera")->Get<Camera>()->WorldToScreen(place);
        mission.world.input->TouchDown({pixel.x, pixel.y});
        mission.Wait(0.1f);
        mission.world.input->TouchUp();
        mission.Wait(0.6f);
    };
    tap(mission.world.Find("map-rim")->Position());
    EXPECT_EQ(mission.Game().GameState(), GameState::Playing);
    // The open map pauses the game without leaving the state of play.
    EXPECT_TRUE(mission.Game().IsPaused());
    const SceneObject& map = *mission.world.Find("surface");
    // Turns metres in the streets into units of the map, whose y is the world's z. The place (-95,
    // 0, 100) is therefore at (-95 * scale, 100 * scale) on it.
    const float scale = map.Get<GPSMapGetTarget>()->multipler;
    tap(map.PointToWorld({-95 * scale, 100 * scale, 0})); // in Station Street
    const auto flag = [&] { return gps.destinationTargets.back()->TargetPosition(); };
    EXPECT_LT(Distance(flag(), {-95, 0, 100}), 2);
    EXPECT_LT(gps.Route().Length(), before);
    EXPECT_GT(gps.Route().Length(), 100);
    tap(map.PointToWorld({5 * scale, -75 * scale, 0})); // away from all streets
    EXPECT_LT(Distance(flag(), {5, 0, -75}), 2);
    // The flag stays where the finger was, but the route can only end in a street, here some 45
    // metres south of it.
    EXPECT_LT(Distance(gps.TargetPosition(), {5, 0, -120}), 10) << "in the street";
    EXPECT_FALSE(gps.Route().IsEmpty());
    const std::optional<Vector3> left = gps.MissionsPlace();
    ASSERT_TRUE(left && Distance(*left, goal) < 1) << "it stays on the map";
    // Eight metres beside the mission's goal still counts as the goal. It ends the player's own
    // choice, so MissionsPlace() is empty again.
    tap(map.PointToWorld({(goal.x + 8) * scale, goal.z * scale, 0}));
    EXPECT_LT(Distance(flag(), goal), 1);
    EXPECT_NEAR(gps.Route().Length(), before, 1) << "the mission's way there again";
    EXPECT_FALSE(gps.MissionsPlace());
    tap(map.PointToWorld({-95 * scale, 100 * scale, 0}));
    const std::string onMap = map.Get<GPSMapGetTarget>()->distance->Text();
    MenuManager::Instance().CloseMenu("MapMenu");
    mission.Wait(1);
    // The map and the plate beside the arrow show the same distance, so the text read before
    // closing the menu must still hold afterwards.
    EXPECT_EQ(mission.world.Only<WaypointArrowPlate>()->distance->Text(), onMap) << "beside the arrow";

    PlayerInput::Instance().SetReverseSteering(true);
    tap(mission.world.Find("map-rim")->Position());
    EXPECT_LT(map.PointToWorld({1, 0, 0}).x, map.Position().x) << "mirrored as the street is";
    // The place is converted through the mirrored map, so the finger lands on the other side of
    // the screen but must still choose the same street position.
    tap(map.PointToWorld({5 * scale, -75 * scale, 0}));
    EXPECT_LT(Distance(flag(), {5, 0, -75}), 2);
}

TEST(Guidance, OfAPlaceChosenOnTheMapEndsThereOrWithTheMissionsNextStop)
{
    const Vector3 chosen{-95, 0.1f, 98};
    {
        Mission mission("level12");
        mission.Start();
        TrafficGPS& gps = *TrafficGPS::Instance();
        const Vector3 goal = gps.MarkedPosition();
        gps.ChooseTarget(chosen);
        mission.Put(chosen, 180);
        mission.Wait(0.5f);
        // Arriving at the chosen place hands the guidance back to the mission.
        EXPECT_EQ(gps.MarkedPosition(), goal);
        EXPECT_FALSE(gps.Route().IsEmpty()) << "the mission's way there again";
    }
    Mission mission("level17"); // no streets lead on from its stop
    mission.Start();
    mission.Wait(0.1f);
    TrafficGPS& gps = *TrafficGPS::Instance();
    gps.ChooseTarget(chosen);
    ASSERT_TRUE(gps.MissionsPlace());
    PassAllStops(mission);
    EXPECT_FALSE(gps.MissionsPlace()) << "he has been there";
}

TEST(GPSMiniMap, MarksTheBayAndNotTheDriveOfItsCarPark)
{
    Mission mission("level02");
    mission.Start();
    const SceneObject& bay = mission.Game().FinishMonitor->Object();
    mission.Put(bay.Position() - bay.Forward() * 12 + Vector3::Up() * 0.1f, bay.EulerAngles().y);
    mission.Wait(0.5f);
    const Vector3 flag = TrafficGPS::Instance()->destinationTargets.front()->Object().LocalPosition();
    EXPECT_GT(flag.y, 1); // ahead
    // Less than half as far to the side as ahead means within about 27 degrees of straight on. A
    // mark on the drive of the car park would lie farther to the side.
    EXPECT_LT(std::abs(flag.x), flag.y / 2);
}

TEST(GPSMiniMap, MarksTheCarsOnTheRoad)
{
    Mission mission("level12");
    // The seed is set before the start, so that the traffic is drawn from the same numbers in each
    // run.
    Random().SetSeed(6);
    mission.Start();
    mission.Wait(5);
    // Sets that keep duplicates, so a car with two marks makes them differ just as one without a
    // mark does.
    std::multiset<const SceneObject*> marked, driving;
    for (const TrafficManager::Car& car : TrafficManager::Instance()->activeTrafficCars)
        driving.insert(&car->Object());
    mission.world.Frame(); // updates the map before other cars spawn
    for (const Handle<GPSMarker>& mark : mission.world.FindAll<GPSMarker>())
        if (mark->followTarget && mark->followTarget->Get<TrafficCarBehaviour>())
            marked.insert(mark->followTarget.Get());
    EXPECT_FALSE(driving.empty());
    EXPECT_EQ(marked, driving);
}

TEST(GPSMiniMap, InAMirroredViewCarsHeadTheOtherWay)
{
    Mission mission("level12");
    mission.Start();
    GPSMarker& car = *mission.world.Find<GPSMiniMap>()->trafficCar;
    // Sets the target anew, so that the mark is turned under the current steering. The angle is
    // taken with its sign: 350 degrees count as -10 and can be compared with 10.
    const auto turned = [&] {
        car.SetTarget(&mission.Game().FinishMonitor->Object());
        return DeltaAngle(0, car.Object().LocalEulerAngles().z);
    };
    const float before = turned();
    PlayerInput::Instance().SetReverseSteering(true);
    // With an angle near zero, the mirrored one would look the same and the next check would prove
    // nothing.
    EXPECT_GT(std::abs(before), 10);
    EXPECT_NEAR(turned(), -before, 0.1f);
}

TEST(SeaChart, ShowsTheHarbourAndItsMinesUnlessSomebodyIsFollowed)
{
    struct Case
    {
        const char* level;
        const char* layer;
        bool hasMines;
    };
    for (const Case& each : {Case{"level10", "GUI", true}, Case{"level33", "GUIInvisible", false}, Case{"level39", "GUI", false}})
    {
        Mission mission(each.level);
        mission.Start();
        mission.Wait(0.2f);
        EXPECT_EQ(Layers::Current().Name(mission.world.Find("chart")->Layer()), each.layer) << each.level;
        // The marks are searched below the radar map, and a single one of the enemy type is enough
        // to say that mines are shown.
        const Handle<MRMap> map = mission.world.FindAll<MRMap>().at(0);
        const auto marks = map->Object().FindAllBelow<MRRadarPointer>();
        const bool marksMines =
            std::ranges::any_of(marks, [](const auto& mark) { return mark->ObjectPointed->objectType == Radar3DObjectType::ENEMY; });
        EXPECT_EQ(marksMines, each.hasMines) << each.level;
    }
}

TEST(SeaChart, MarksWhereOneStopsAndThenTheGoalInYellow)
{
    Mission mission("level08");
    mission.Start();
    mission.Wait(0.2f);
    const Handle<SceneObject> goal = mission.world.Find("chart")->FindPath("marks/goal");
    EXPECT_TRUE(goal->IsActive());
    EXPECT_FALSE(mission.world.Find("chart")->FindPath("marks/next")->IsActive());
    Waypoints::WaypointManager& route = *Waypoints::WaypointManager::Instance();
    mission.Put(route.ActiveWaypoint->Position(), 0);
    // The rest of the test is about the time after the last stop, so it is given up if that isn't
    // reached within 20 seconds.
    ASSERT_TRUE(mission.RunUntil([&] { return route.VisitedAll(); }, 20));
    mission.Wait(0.2f);
    EXPECT_TRUE(goal->IsActive());
    EXPECT_GT(goal->LocalPosition().x, 0); // to the right, as seen by a player facing north
}

TEST(RouteSearch, GoesRoundToWhatLiesBehindAndChangesLanesWhereThatIsShorter)
{
    Town town;
    // Two lanes lie side by side at the start, two more beyond a gap, and one beyond those. The
    // direct way on from the first lane to c is long, while its neighbour connects to c at once.
    const Lane a = town.AddLane({}, town.street), beside = town.AddLane({0, 0, 4}, town.street), b = town.AddLane({20, 0, 0}),
               c = town.AddLane({20, 0, 4}), far = town.AddLane({40, 0, 0});
    town.street->Child(0).SetActive(true);
    for (const Lane& lane : {a, beside, b, c, far})
        lane->Object().SetActive(true);
    a->SideLines = {beside};
    beside->SideLines = {a};
    Town::Connect(a, b);
    Town::Connect(b, a);
    Town::Connect(b, far);
    Town::Connect(far, c);
    Town::Connect(beside, c);
    struct Case
    {
        RoadPlace from, to;
        bool changesLanes;
        Lanes way;
    };
    // The number in a place is the stretch between two points of the lane. From stretch 1 back to
    // stretch 0 of the same lane one has to go round by b, and from c no connection leads on, so
    // the way is empty.
    for (const Case& each :
         {Case{{a, 0}, {a, 1}, true, {a}}, Case{{a, 1}, {a, 0}, true, {a, b, a}}, Case{{a, 0}, {c, 1}, true, {beside, c}},
          Case{{a, 0}, {c, 1}, false, {a, b, far, c}}, Case{{c, 0}, {a, 1}, true, {}}})
    {
        const Lanes way = RouteSearch{.from = each.from, .to = each.to, .changesLanes = each.changesLanes}.Find();
        EXPECT_EQ(way, each.way) << "way of " << way.size();
    }
    const RouteLine line({a, b, a}, 0, {2, 0, 1}); // round and back, to two metres from the lane's start
    // Two full lanes, two connections of four metres and the last two metres up to x = 2 make 30.
    // The goal's metre to the side adds nothing.
    EXPECT_NEAR(line.Length(), 10 + 4 + 10 + 4 + 2, 0.01f);
    EXPECT_NEAR(line.At(7).position.x, 7, 0.01f);
    // Half of stretch 1 in b is 7.5 metres into that lane, after the first lane and one
    // connection, which makes 21.5.
    EXPECT_NEAR(line.Along({b, 1}, 0.5f).value_or(0), 10 + 4 + 7.5f, 0.01f);
    RouteLine astray = line;
    // A point so far away that walking there in steps would practically not end. The search has to
    // return a value all the same.
    const Vector3 nowhere{-1e30f, 0, 0};
    astray.LeadOn({&nowhere, 1});
    EXPECT_TRUE(astray.AlongAfterStreet({})) << "nobody looks for ever";
}

TEST(GPSPath, IsAsWideInItsBends)
{
    // The corner point is given twice. Four points give three pairs of sides, so the repeated one
    // is dropped and can't produce a side without a direction.
    const Vector3 corner[]{{0, 0, 0}, {10, 0, 0}, {10, 0, 0}, {10, 0, 10}};
    const std::vector<Vector3> sides = GPSPath::Ribbon(corner, 3);
    ASSERT_EQ(sides.size(), 6u);
    // Each pair is a left and a right edge. In the right-angled bend they are 6 * sqrt(2), about
    // 8.5 apart, which keeps the band six wide on both sides of it.
    for (std::size_t i = 0; i < 6; i += 2)
        EXPECT_NEAR(Distance(sides[i], sides[i + 1]), i == 2 ? 6 * std::sqrt(2.0f) : 6, 0.01f);
    // Almost a full reversal. Edges extended until they meet would run off very far here, so the
    // corner must be cut off within ten metres.
    const Vector3 back[]{{0, 0, 0}, {10, 0, 0}, {0, 0, 0.01f}};
    EXPECT_LT(Distance(GPSPath::Ribbon(back, 3)[2], back[1]), 10);
}

TEST(GPSMarker, SitsOnTheRimWhenItIsFar)
{
    struct Case
    {
        Vector3 way;
        float yaw;
        Vector3 place;
    };
    // With a scale of 0.5, 20 metres ahead become 10 up and the height is ignored. The 200 metres
    // would become 100 and are held at 45, half of the map's size of 90. A target to the east is
    // straight ahead for a vehicle heading east.
    for (const Case& c : {Case{{0, 5, 20}, 0, {0, 10, 0}}, Case{{200, 0, 0}, 0, {45, 0, 0}}, Case{{20, 0, 0}, 90, {0, 10, 0}}})
        EXPECT_NEAR(Distance(GPSMarker::OnMinimap(c.way, c.yaw, 0.5f, 90), c.place), 0, 0.001f);
}
