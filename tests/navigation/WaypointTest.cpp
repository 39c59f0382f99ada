/*
 * Plays whole levels and checks how waypoints react to a vehicle: in which order they count, what
 * they tell and show, where the arrow points and what a rewind undoes. A typical test builds a
 * Mission, starts it, puts the vehicle at a point given in the waypoint's own axes and lets game
 * time run before it looks at the result. The route and the time recorder are reached through
 * Instance() once the mission exists. The waits belong to the cases, since words, colours and
 * countdowns follow the vehicle with a delay. A few tests need no driving and check numbering,
 * precision or frames alone.
 */
#include "base/util/Util.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "levels/Mission.h"
#include "mission/messages/MiscTexts.h"
#include "navigation/CheckPointCounter.h"
#include "navigation/Checkpoint.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/FrameVisual.h"
#include "navigation/ParkingPrecision.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/WaypointArrow.h"
#include "navigation/WaypointGroup.h"
#include "navigation/WaypointManager.h"
#include "navigation/WaypointVisual.h"
#include "vehicles/GuestSeats.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;
using Waypoints::Checkpoint;
using Waypoints::Waypoint;
using Waypoints::WaypointManager;

namespace
{
/// A street with all kinds of waypoints, and a log of the route's events.
struct Street : Mission
{
    Street() : Mission("ways")
    {
        // A visit is noted as the bare index, and a waypoint that was skipped as, for example, "0
        // passed by", so one log shows both the order and the kind of each event.
        route->WaypointVisited.Add(
            [this](Waypoint& waypoint, bool result) { Note(std::to_string(waypoint.Index) + (result ? "" : " passed by")); });
        Listen(route->allWaypointsVisited, "all");
        // Story() hands out what was noted since its last call. Calling it here drops what loading
        // has noted, so a test begins with an empty log.
        Story();
    }
    /// Drives along these points, and stops at the last one.
    void DriveTo(std::vector<Vector3> way, float seconds)
    {
        ScriptedDriver driver(*world.input);
        driver.way = std::move(way);
        // The comma drops the result of Drive, so arriving doesn't end the run: it lasts the full
        // seconds unless the game leaves the Playing state. That leaves time to stand at the last
        // point.
        RunUntil([&] { return driver.Drive(*game->Vehicle), game->GameState() != GameState::Playing; }, seconds);
        driver.LetGo();
    }

    // Initialised after the Mission base and before the constructor's body, which already adds
    // listeners to it.
    WaypointManager* route = &*WaypointManager::Instance();
};
}

TEST(Waypoints, ADriverPassesAllKindsOfThemInOneStreet)
{
    Street street;
    street.Start();
    street.DriveTo({{-178, 0, -7.4f}, {-55, 0, -7.2f}, {-43, 0, -3.5f}, {-10, 0, 7.8f}, {0, 0, 11.5f}, {22, 0, 11.5f}}, 40);
    EXPECT_EQ(street.Story(), "Playing started 0 1 2 3 4 5 6");
    // The last waypoint lies around x = 60 and counts only after a while of standing, so this leg
    // ends there and its 12 s cover both the drive and the countdown.
    street.DriveTo({{40, 0, 11.5f}, {60, 0, 11.5f}}, 12);
    EXPECT_EQ(street.Story(), "7 all");
    street.DriveTo({{100, 0, 11.5f}, {120, 0, 11.5f}}, 20);
    EXPECT_EQ(street.Game().GameResult, GameResult::Finished);
    EXPECT_NE(street.Game().GameState(), GameState::Playing);
}

TEST(Waypoints, TellOnlyWhoStandsWellToStop)
{
    Mission mission("level05");
    mission.Start();
    struct Case
    {
        float x, z;
        bool isTold;
    };
    // The cases go along the bay: too far before it, still before it and to one side, well inside,
    // and too far through.
    for (const Case& c :
         {Case{-22.5f, -82.5f, false}, Case{-21.3f, -79.5f, false}, Case{-22.5f, -78.8f, true}, Case{-22.5f, -74.5f, false}})
    {
        mission.Put({c.x, 0.1f, c.z}, 0);
        mission.Wait(c.isTold ? 0 : 1.5f); // beside the bay, waits for the directions
        // The words to stop are meant for a vehicle that still rolls. At 1.5 m/s it moves about
        // 0.15 m in the next 0.1 s, too little to leave the place that the case is about.
        mission.Game().Vehicle->Rigidbody()->SetVelocity({0, 0, 1.5f});
        mission.Wait(0.1f);
        const Handle<SceneObject> label = mission.world.Find("stop label");
        // A label that doesn't exist yet, is inactive or is shrunk to nothing counts as unseen
        // alike.
        EXPECT_EQ(label && label->IsActive() && label->LocalScale().x > 0, c.isTold) << ToText(mission.Game().Vehicle->Position());
        // Either the label or the directions are shown: where the vehicle stands well there must
        // be no message, elsewhere there must be one.
        EXPECT_EQ(mission.Messages().empty(), c.isTold) << mission.Messages();
    }
}

TEST(Waypoints, TellWhoStandsBesideThePlaceWhichWayToGo)
{
    Mission mission("level05");
    mission.Start();
    const Handle<Checkpoint> bay = WaypointManager::Instance()->ActiveWaypoint->Get<Checkpoint>();
    struct Case
    {
        float right, ahead, turned;
        const char* told;
    };
    // The directions are as the driver sees them, not as the bay lies. At 2.4 m before the centre
    // he hears "Further in", but turned by 180 degrees at the same spot the centre is behind him,
    // so it is "A little back". Standing the wrong way round is accepted, while 28 degrees askew
    // is not.
    for (const Case& c : {Case{0, -2.4f, 0, "Further in"}, Case{0, 2.4f, 0, "A little back"}, Case{-1.2f, 1.3f, 0, "Further to the right"},
                          Case{0, 0.3f, 0, ""}, Case{0, 0, 28, "Straighten up"}, Case{0, -2.4f, 180, "A little back"},
                          Case{0, 2.4f, 180, "A little forward"}, Case{-1, 0, 180, "Further to the left"}, Case{0, 0.3f, 180, ""}})
    {
        mission.Put(bay->Object().PointToWorld({c.right, 0.1f, c.ahead}), bay->Rotation().EulerAngles().y + c.turned);
        mission.Wait(0.8f);
        EXPECT_EQ(bay->WayIn(), c.told);
        const Handle<SceneObject> label = mission.world.Find("stop label");
        EXPECT_FALSE(label && label->IsActive()) << "he stands: " << c.told;
    }
}

TEST(Waypoints, LeadWhoTowsATrailerUntilAllStandsWell)
{
    struct Case
    {
        const char* level;
        float right, ahead;   ///< position of the hitch in metres
        float truck, trailer; ///< headings in degrees
        std::string told;
    };
    // The copy is deliberate: the loop below changes the case as it follows the advice, and the
    // lambda, which holds it by reference, then places the vehicle anew.
    for (Case c : {Case{"level37", 0, 0, 0, 40, "Straighten the trailer"}, Case{"level37", 0, 0, -40, 0, "Straighten up"},
                   Case{"level37", 0, 0, 20, 21, "Straighten up"}, // with the trailer in line behind it
                   Case{"level37", 0, -1.5f, 0, 5, "Further in"}, Case{"level37", 0, 2.5f, 0, 0, "A little back"},
                   Case{"level37", 1.5f, 0, 0, -30, "Further to the left"}, Case{"level37", -4, 0, 0, 0, "Further to the right"},
                   Case{"level37", 0, 0.5f, 180, 180, MiscTexts::turnAround}, Case{"level38", 0, 1.2f, 0, 20, "Straighten the trailer"},
                   Case{"level38", 0, -6, 0, 0, "Further in"}})
    {
        Mission mission(c.level);
        mission.SendCarsHome();
        mission.Start();
        const Handle<Waypoint> stop = WaypointManager::Instance()->ActiveWaypoint;
        // A level without an active waypoint is parked at its finish instead, so the same cases
        // serve both kinds of place.
        const SceneObject& place = stop ? stop->Object() : mission.Game().FinishMonitor->Object();
        const auto told = [&] {
            const float yaw = place.EulerAngles().y;
            // The hitch is 4.2 m behind the truck's origin. With the truck straight, the origin
            // lands exactly at (right, ahead). With the truck at -40 degrees the hitch stays put
            // and the origin swings round it, to about 2.7 m left and 1 m short of the centre.
            const Vector3 hitch{c.right, 0.05f, c.ahead - 4.2f};
            mission.Put(place.PointToWorld(hitch + Quaternion::Euler(0, c.truck, 0) * Vector3{0, 0, 4.2f}), yaw + c.truck);
            // The trailer is swung after the truck is placed, and its heading is relative to the
            // place, not to the truck: 20 and 21 mean a trailer only one degree out of line.
            mission.SwingTrailer(yaw + c.trailer);
            mission.Wait(1.7f);
            return mission.Messages();
        };
        EXPECT_EQ(told(), c.told) << c.level;
        std::string now = c.told;
        // Does what it is told, half a metre at a time, until there are no more words. From 6 m
        // short that takes at most 12 rounds; 20 rounds bound the loop if two directions should
        // keep undoing each other.
        for (int i = 0; i < 20 && !now.empty(); ++i, now = told())
        {
            c.ahead += now == "Further in" ? 0.5f : now == "A little back" ? -0.5f : 0;
            c.right += now == "Further to the right" ? 0.5f : now == "Further to the left" ? -0.5f : 0;
            // Brings the trailer into line with the truck, whatever the truck's own heading,
            // whereas the next step turns both to the heading of the place.
            c.trailer = now == "Straighten the trailer" ? c.truck : c.trailer;
            if (now == "Straighten up" || now == MiscTexts::turnAround)
                c.truck = c.trailer = 0;
        }
        // Silence alone is not enough: once no advice is left, the place itself must also be
        // content with the precision, or the driver would stand there without knowing what is
        // wanted.
        const Levels::IParkingPoint& parking = *place.Get<Levels::IParkingPoint>();
        EXPECT_GE(parking.ParkingPrecision(), parking.RequiredPrecision()) << c.level << " " << c.told;
    }
}

TEST(Waypoints, TellWhoStopsBesideACallWhichWayToGo)
{
    Mission mission("level20");
    mission.Start();
    const Waypoint& call = *WaypointManager::Instance()->ActiveWaypoint;
    struct Case
    {
        float right, ahead;
        const char* told;
    };
    // A call is far more generous lengthwise than a bay: 7.5 m before the centre brings no words
    // here, while 2.4 m did there. Going 7.7 m past it is too far.
    for (const Case& c : {Case{-4, -1, "Further to the right"}, Case{0, -7.5f, ""}, Case{0, 7.7f, "A little back"}, Case{0, 0, ""}})
    {
        mission.Put(call.Object().PointToWorld({c.right, 0.1f, c.ahead}), call.Object().EulerAngles().y);
        mission.Wait(1.2f);
        EXPECT_EQ(mission.Messages(), c.told) << c.right << " " << c.ahead;
    }
}

TEST(Waypoints, LeaveTheCarAsItWasParkedForTheNextStep)
{
    Mission mission("level05");
    mission.Start();
    const SceneObject& bay = WaypointManager::Instance()->ActiveWaypoint->Object();
    // The place and heading are kept as plain values because the bay belongs to the level that is
    // about to be left. They are a little off on purpose, 0.3 m aside, 0.4 m short and almost
    // backwards, so a car reset to the bay's exact centre and heading would be noticed by its
    // angle.
    const Vector3 place = bay.PointToWorld({0.3f, 0.1f, -0.4f});
    const float yaw = bay.EulerAngles().y + 175;
    mission.Put(place, yaw);
    // The name and the loaded flag must both hold, so that the vehicle is not looked at while the
    // next step is still being built. Only then is it fetched, from the new level.
    ASSERT_TRUE(
        mission.RunUntil([&] { return mission.Game().CurrentLevelSettings->LevelName == "level05a" && mission.Game().IsLevelLoaded; }, 20));
    const SceneObject& car = mission.Game().Vehicle->Object();
    EXPECT_LT(Distance(car.Position(), place), 0.2f);
    EXPECT_NEAR(car.EulerAngles().y, yaw, 1);
}

TEST(Waypoints, AreYellowWhereOneStopsAndGreenOnceOneIsThere)
{
    struct Case
    {
        const char* level;
        float before; ///< metres before the stop's centre
        bool isRight;
        // Metres to the right of the stop's centre; cases that leave it out are in line with it.
        float aside = 0;
    };
    // The cases come in pairs on either side of a limit: the first is just outside it and must
    // stay in the default colour, the second just inside. A negative distance lies past the
    // centre, so -4.9 is 4.9 m beyond it.
    for (const Case& c : {Case{"level05", 3, false}, Case{"level05", 0, true},          // a bay
                          Case{"level17", 8, false}, Case{"level17", 5.5f, true},       // a call for help: one end of the vehicle is enough
                          Case{"level17", 5.8f, false, 3}, Case{"level17", 4, true, 3}, // beside its round corner, and past that
                          Case{"level58", -4.9f, false}, Case{"level58", -4.3f, true},  // only the stretcher reaches over its edge
                          Case{"level11", 11, false}, Case{"level11", 7, true},         // a bus stop
                          Case{"level18", 8.9f, false, 2.5f}, Case{"level18", 6, true, 2.5f}})
    {
        Mission mission(c.level);
        mission.Start();
        const Waypoint& stop = *WaypointManager::Instance()->ActiveWaypoint;
        mission.Put(stop.Object().PointToWorld({c.aside, 0.1f, -c.before}), stop.Object().EulerAngles().y);
        mission.Wait(0.8f);
        const Color seen = stop.Visual()->Color();
        EXPECT_EQ(seen != stop.Visual()->DefaultColor(), c.isRight) << c.level << " " << c.before;
        // Yellow has about as much red as green, so more green than red tells the two apart
        // without fixing exact shades.
        EXPECT_EQ(seen.g > seen.r, c.isRight) << c.level << " " << c.before;
    }
}

TEST(Waypoints, WordsOverAStopGiveWayToPanelsAndGoWithTheDrive)
{
    Mission mission("level17");
    mission.Start();
    mission.Wait(1);
    const Waypoint& stop = *WaypointManager::Instance()->ActiveWaypoint;
    const Handle<SceneObject> label = mission.world.Find("checkpoint label");
    // The vehicle stays 6.8 m before the stop and only its heading changes, so what hides the
    // label at 80 degrees is where it falls on the screen, not the distance.
    const auto look = [&](float yaw) {
        mission.Put(stop.Object().PointToWorld({0, 0.1f, -6.8f}), stop.Object().EulerAngles().y + yaw);
        mission.Wait(0.7f);
    };
    // Lets a few frames pass first, so that the label can follow what has just changed. It may be
    // hidden by its scale as well as by being inactive.
    const auto isSeen = [&] {
        mission.Wait(0.05f);
        return label->IsActive() && label->LocalScale().x > 0;
    };
    look(0);
    EXPECT_TRUE(isSeen());
    look(80);
    EXPECT_FALSE(isSeen()) << "the map lies over it";
    look(0);
    mission.Game().PauseLevelImmediate();
    EXPECT_FALSE(isSeen()) << "a pause";
    mission.Game().PauseLevel(false);
    EXPECT_TRUE(isSeen());
    // Comes last because the rewind is not ended again.
    GameStateRecorder::Instance()->StartRewind();
    EXPECT_FALSE(isSeen()) << "time is turned back";
}

TEST(Waypoints, ArrowsLieWithinTheFrameOfAStop)
{
    Mission mission("level11");
    mission.Start();
    mission.Wait(1);
    const Waypoint& stop = *WaypointManager::Instance()->ActiveWaypoint;
    // An arrow that stuck out at one end would stretch these bounds and move their middle away
    // from the stop, which the two checks below would catch.
    const Bounds shown = Util::CalculateObjectBounds(stop.Visual()->Object());
    EXPECT_NEAR(shown.center.x, stop.Position().x, 0.1f);
    EXPECT_NEAR(shown.center.z, stop.Position().z, 0.1f);
}

TEST(Waypoints, CountOnlyInTheirOrderAndComeBackWithTheTime)
{
    Street street;
    const auto& all = street.route->Waypoints;
    // The qualified name calls Waypoint's own version even where the element is of a derived type,
    // so nothing that such a type overrides takes part.
    const auto visit = [&](int index) { all[std::size_t(index)]->Waypoint::VisitWaypoint(); };
    ASSERT_EQ(all.size(), 8u);
    // Only the waypoint that is due counts. 1 comes too early, 0 counts, the second 0 is a repeat,
    // 2 is too early again, and then 1, 2 and 3 count in turn.
    for (int index : {1, 0, 0, 2, 1, 2, 3})
        visit(index);
    EXPECT_EQ(street.Story(), "0 1 2 3");
    street.Wait(0.6f);
    // One character for each waypoint: "-" is hidden, "A" is shown in the active colour and "x" is
    // shown in another. "----Axx-" thus means that four are done, 4 is due, the two after it are
    // announced and the last isn't yet.
    const auto shown = [&] {
        std::string text;
        for (const Handle<Waypoint>& each : all)
            text += each->Visual()->IsShown() ? each->Visual()->Color() == street.route->activeWaypointColor ? "A" : "x" : "-";
        return text;
    };
    EXPECT_EQ(shown(), "----Axx-");
    // Restores the flags as a rewind would. WaypointStateChanged then makes the route work out its
    // active waypoint anew, so 2 is due again and the window of three moves back with it.
    all[2]->IsVisited = all[3]->IsVisited = false;
    street.route->WaypointStateChanged();
    street.Wait(0.6f);
    EXPECT_EQ(shown(), "--Axx---");
    const float ahead = Distance(street.Game().Vehicle->Position(), all[2]->Position());
    // An arrow without a target gives no distance; the 0 put in its place then fails the
    // comparison.
    EXPECT_NEAR(street.world.Only<WaypointArrow>()->TargetDistance().value_or(0), ahead, 0.1f);
    // The repeated 7 must not raise the event for the whole route a second time. Afterwards the
    // active index equals the number of waypoints, one past the last.
    for (int index : {2, 3, 4, 5, 6, 7, 7})
        visit(index);
    EXPECT_EQ(street.Story(), "2 3 4 5 6 7 all");
    EXPECT_EQ(street.route->ActiveWaypointIndex, 8);
}

TEST(Waypoints, CountForWhoGoesOnJustBeforeHeCameIntoThem)
{
    Street street;
    street.Start();
    ScriptedDriver driver(*street.world.input);
    driver.way = {{-178, 0, -7.4f}, {-55, 0, -7.2f}};
    const Waypoint& first = *street.route->Waypoints.front();
    // Drive is called for its effect in each step, and only the flag decides when to stop. The
    // same call is used again after the rewind, with the driver where he was in his list of
    // points.
    const auto visits = [&] { return street.RunUntil([&] { return driver.Drive(*street.Game().Vehicle), first.IsVisited; }, 10); };
    ASSERT_TRUE(visits());
    // Just 5 ms before the visit counted, so that the vehicle is set back to the very edge of the
    // waypoint and has hardly any way left on which to enter it again.
    const float before = street.Game().ElapsedTime - 0.005f;
    // Lets the recording run on past the visit, so that there is something to turn back.
    street.Wait(0.1f);
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(before);
    EXPECT_FALSE(first.IsVisited);
    recorder.StopRewind(StopRewindMethod::BulletTime);
    EXPECT_TRUE(visits());
}

TEST(Waypoints, MayBeDrivenPastWhereTheRouteAllowsIt)
{
    Street street;
    // The mode is changed on a level that is already built, so LevelLoaded is raised by hand
    // before the start.
    street.route->WaypointGroup->visitMode = Waypoints::WaypointGroup::VisitMode::OrderedAllowSkipping;
    street.Game().LevelLoaded.Raise();
    street.Start();
    street.Story();
    // Starts before the first waypoint, facing along the street, and keeps about 7 m to the side
    // of the line on which the other tests drive through it.
    const auto drivePast = [&] {
        street.Put({-165, 0.1f, 0}, 90);
        street.DriveTo({{-160, 0, -0.4f}, {-138, 0, -0.4f}}, 8); // on the other lane
    };
    drivePast();
    EXPECT_EQ(street.Story(), "0 passed by");

    for (int index = 1; index < 8; ++index)
        street.route->Waypoints[std::size_t(index)]->Waypoint::VisitWaypoint();
    street.Wait(0.1f);
    // The route is complete although 0 was only passed by, so a skipped waypoint doesn't hold back
    // the final event.
    EXPECT_EQ(street.Story(), "1 2 3 4 5 6 7 all");
    for (const Handle<Waypoint>& each : street.route->Waypoints) // as in a rewind
        each->IsVisited = false;
    street.route->WaypointStateChanged();
    // Passing by must be noted anew after the flags are cleared; a notice that was remembered as
    // given would leave the log empty here.
    drivePast();
    EXPECT_EQ(street.Story(), "0 passed by");
}

TEST(Waypoints, AMissedRingIsGivenUpOnlyByWhoIsPastIt)
{
    Mission mission("level07");
    mission.Start();
    const WaypointManager& route = *WaypointManager::Instance();
    // Moves the vehicle in steps of a fiftieth of the way, with one frame after each. A single
    // jump from end to end would give the route no passage to judge.
    const auto sail = [&](Vector3 from, Vector3 to) {
        for (float way = 0; way < 1; way += 0.02f)
        {
            mission.Put(Lerp(from, to, way), Heading(to - from));
            mission.world.Frame();
        }
    };
    sail({-90, 0, 95}, {-82, 0, 87}); // away from the ring and towards the next one, but the ring still lies ahead, on the left
    EXPECT_EQ(route.ActiveWaypointIndex, 0);
    sail({-82, 0, 87}, {-60, 0, 95});
    EXPECT_EQ(route.ActiveWaypointIndex, 1);
    EXPECT_EQ(mission.Messages(), "You missed one. Just go on!");
    // Each visit moves the route on by one, so the loop ends with ring 4, the last one, due.
    while (route.ActiveWaypointIndex < 4)
        route.ActiveWaypoint->VisitWaypoint();
    sail({0, 0, 103}, {-30, 0, 103});
    EXPECT_TRUE(route.VisitedAll()) << "the last one may be missed too";
}

TEST(Waypoints, WhoHasDrivenByAGateIsToldWhereverHeTurns)
{
    Mission mission("level68");
    mission.Start();
    int told = 0;
    WaypointManager& route = *WaypointManager::Instance();
    route.WaypointMissed.Add([&] { ++told; });
    const SceneObject& gate = route.ActiveWaypoint->Object();
    struct Case
    {
        std::vector<Vector3> way; ///< metres to the right of the gate and behind it
        int told;
        const char* what;
    };
    // Crossing the gate's line isn't what decides. In the first case he crosses it about 41 m to
    // the left and is left alone, in the second about 13 m to the left and is told. In the third
    // he crosses it too but comes back round, and in the last he is told without ever getting
    // behind it.
    for (const Case& c :
         {Case{{{-34, 0, -3}, {-52, 0, 5}}, 0, "he is on another way"}, Case{{{-6, 0, -3}, {-24, 0, 5}}, 1, "away from the next gate, too"},
          Case{{{-20, 0, -4}, {-14, 0, 3}, {-24, 0, 1}, {-8, 0, -4}}, 0, "he swings out to come in from the side"},
          Case{{{-8, 0, -4}, {-60, 0, -12}}, 1, "he has turned off before it"}})
    {
        // All cases run in one mission with one listener, so the counter starts anew for each.
        told = 0;
        for (std::size_t i = 1; i < c.way.size(); ++i)
            for (float part = 0; part < 1; part += 0.01f)
            {
                mission.Put(gate.PointToWorld(Lerp(c.way[i - 1], c.way[i], part)), gate.EulerAngles().y);
                mission.world.Frame();
            }
        EXPECT_EQ(told, c.told) << c.what;
    }
    told = 0;
    // The gate is still due after all the cases, so a visit to the next waypoint counts as missing
    // it.
    route.Waypoints[1]->VisitWaypoint();
    EXPECT_EQ(told, 1) << "he came to the next one by another way";
}

TEST(WaypointArrow, IsGreenAlongTheRouteAndYellowToTheGoal)
{
    for (const char* level : {"level01", "level07"}) // without and with a route
    {
        Mission mission(level);
        const SceneObject& arrows = mission.world.Only<WaypointArrow>()->Object();
        const auto red = [&] {
            mission.Wait(2);
            // Looks at the last arrow only. Green and yellow differ in their red part, near 0 for
            // one and near 1 for the other, so that part is enough.
            return arrows.Child(arrows.ChildCount() - 1).FindBelow<Renderer>()->Material().Color().r;
        };
        // Without a route this loop is empty and only the goal's colour is checked. With one,
        // green is expected before each visit, the last included, and yellow only after it.
        for (const Handle<Waypoint>& waypoint : WaypointManager::Instance()->Waypoints)
        {
            EXPECT_LT(red(), 0.1f) << level;
            waypoint->Waypoint::VisitWaypoint();
        }
        EXPECT_GT(red(), 0.9f) << level;
    }
}

TEST(Waypoints, AreNumberedWithoutGaps)
{
    TestWorld world;
    struct Case
    {
        std::vector<int> indices;
        const char* fault;
    };
    for (const Case& c :
         {Case{{}, ""}, Case{{2, 0, 1}, ""}, Case{{0, 2}, "1 is missing"}, Case{{1}, "0 is missing"}, Case{{0, 1, 1}, "1 is there twice"}})
    {
        std::vector<Handle<Waypoint>> route;
        for (int index : c.indices)
        {
            route.push_back(world.New<Waypoint>());
            route.back()->Index = index;
        }
        const std::string fault = Waypoints::FaultOfRoute(route);
        // Each text ends with the empty one, so the first test proves nothing where no fault is
        // expected. The second closes that gap: the result must be empty exactly when the expected
        // text is.
        EXPECT_TRUE(fault.ends_with(c.fault) && fault.empty() == !*c.fault) << fault << ", not " << c.fault;
    }
}

TEST(Checkpoint, JudgesHowTheVehicleStands)
{
    struct Case
    {
        float distance;
        std::optional<float> angle;
        float precision;
    };
    // The values fit a product of two factors. 2 m of the allowed 20 m give 0.9 and 10 degrees
    // give 0.775, together 0.6975. The angle is free up to about 1 degree and costs no more than
    // half, so 30 degrees still give 0.5. Without a limit for the angle only distance counts: 6 m
    // give 0.7. Beyond 20 m the result stays at 0.
    for (const Case& c : {Case{2, 10, 0.6975f}, Case{2, 5, 0.81f}, Case{6, {}, 0.7f}, Case{0, 20, 0.525f}, Case{0, 30, 0.5f}, Case{0, 1, 1},
                          Case{25, 0, 0}})
        EXPECT_NEAR(Levels::PrecisionOf({c.distance, c.angle.value_or(0)}, 20, c.angle ? std::optional(20.0f) : std::nullopt), c.precision,
                    1e-5f)
            << c.distance << " m";
    struct Countdown
    {
        float left;
        std::string text;
    };
    // The time is split into thirds: of 10 s, 6.7 s left is still in the first and shows "3",
    // while 6.6 s is in the second and shows "2". "GO!" appears only at 0.
    for (const Countdown& c : {Countdown{10, "3"}, Countdown{6.7f, "3"}, Countdown{6.6f, "2"}, Countdown{3.3f, "1"}, Countdown{0, "GO!"}})
        EXPECT_EQ(Checkpoint::SetTextBasedOnTime(c.left, 10), c.text);
}

TEST(Checkpoint, IsNoObstacleToTraffic)
{
    Mission mission("level37");
    mission.Start();
    int outlines = 0;
    for (const Handle<BoxCollider>& trigger : mission.world.FindAll<BoxCollider>())
        if (trigger->Object().Name() == "CabOutline")
        {
            ++outlines;
            EXPECT_TRUE(Has(Layers::Current().Mask({"Zone"}), trigger->Object().Layer()));
        }
    // Without this the test would pass on a level that has no such outlines at all.
    EXPECT_GT(outlines, 0);
}

TEST(ParkingPlace, LiesOnGrassAndPaving)
{
    struct Case
    {
        const char* level;
        float ground;
    };
    for (const Case& c : {Case{"level03", 0}, Case{"level12", 0.16f}, Case{"level16", 0.13f}, Case{"level40", 0.13f}})
        EXPECT_NEAR(Mission(c.level).world.Find("OutlineFrame")->Position().y, c.ground + 0.05f, 0.02f) << c.level;
}

TEST(Checkpoint, CountsOnlyWhileTheVehicleStands)
{
    Street street;
    street.Start();
    // Visits all but the last waypoint by hand, so that the last is due and begins to count as
    // soon as the vehicle is put there.
    for (int index = 0; index < 7; ++index)
        street.route->Waypoints[std::size_t(index)]->Waypoint::VisitWaypoint();
    street.Put({60, 0.1f, 11.5f}, 90);
    // After 2.5 s the last third is on show, and the checks further down bound the whole countdown
    // to 3.5 s. Changes to its length must keep these waits in step.
    street.Wait(2.5f);
    EXPECT_EQ(street.Text("checkpoint"), "1");
    street.Game().CallCrashHandling(CrashContext::RegularCrash);
    street.Wait(0.1f);
    EXPECT_FALSE(CheckPointCounter::Instance()->GetFontActive()) << "the rewind has words of its own";
    GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular);
    // Rolling at 1 m/s the vehicle is still at the checkpoint but doesn't stand, so the display is
    // back at "3" instead of going on from "1".
    street.Game().Vehicle->Rigidbody()->SetVelocity({1, 0, 0});
    street.Wait(0.5f);
    EXPECT_EQ(street.Text("checkpoint"), "3") << "it goes on where it was";
    street.Put({60, 0.1f, 11.5f}, 90);
    street.Wait(2);
    EXPECT_FALSE(street.route->VisitedAll());
    street.Wait(1.5f);
    EXPECT_TRUE(street.route->VisitedAll());
    EXPECT_EQ(street.Text("checkpoint"), "GO!");
    street.Put({45, 0.1f, 11.5f}, 90);
    street.Wait(0.1f);
    EXPECT_FALSE(street.route->Waypoints.back()->IsVehicleInside()) << "also after a rewind it is told once of who comes";
}

TEST(Checkpoint, WantsNobodyWhoLeansOnAnotherCar)
{
    Mission mission("level05");
    mission.Start();
    mission.Wait(1);
    const Handle<Checkpoint> bay = WaypointManager::Instance()->ActiveWaypoint->Get<Checkpoint>();
    const auto standAcross = [&] { mission.Put(bay->Position(), bay->Object().EulerAngles().y + 45); };
    standAcross();
    // At 45 degrees the vehicle touches its neighbours, which counts as a crash and sets off the
    // rewind that the next line ends.
    ASSERT_TRUE(mission.RunUntil([] { return GameStateRecorder::IsTurningBack(); }, 2));
    GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular); // for a while, touching something is no crash
    standAcross();
    mission.Wait(3);
    EXPECT_FALSE(bay->IsVisited) << "he stands across it, between two others";
    mission.Put(bay->Position(), bay->Object().EulerAngles().y);
    // The handle is empty once the next step's level has replaced this one, which happens only
    // after the bay has counted, so that is a success too.
    EXPECT_TRUE(mission.RunUntil([&] { return !bay || bay->IsVisited; }, 2.5f));
}

TEST(Emergency, WhoWasHelpedIsTakenAlong)
{
    Mission mission("level17");
    mission.Start();
    const EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    EXPECT_TRUE(call.takenAlong->IsActive());
    // Empty until the action has finished, which tells "not yet" from both answers. The listener
    // looks at that very moment, not after the wait.
    std::optional<bool> isLeftBehind;
    // The event belongs to the class and not to this one call, so the listener is tied to the
    // game's life. It refers to a local variable and must not be left for later tests.
    EmergencyCheckpoint::ActionFinished.AddOwned(mission.Game().Life(),
                                                 [&](EmergencyCheckpoint& place) { isLeftBehind = place.takenAlong->IsActive(); });
    mission.Put(call.Position(), call.Object().EulerAngles().y);
    const float begin = GameTime().Now();
    EXPECT_TRUE(mission.RunUntil([&] { return isLeftBehind.has_value(); }, 15));
    // The time taken shrinks as the speed grows: at speed 2 the action would have to end after
    // about 5 s.
    EXPECT_NEAR((GameTime().Now() - begin) * call.actionSpeed, 10, 1.5f);
    EXPECT_EQ(isLeftBehind, false);

    const Handle<SceneObject> baker = mission.Game().Vehicle->Object().FindBelow("hurt_baker");
    ASSERT_TRUE(baker);
    EXPECT_GT(Length(baker->LocalPosition()), 2) << "he runs to the doors";
    ASSERT_TRUE(mission.RunUntil([] { return MenuManager::Instance().GetMenu("Comic")->IsOpenOrOpening(); }, 5));
    EXPECT_LT(Length(baker->LocalPosition()), 0.01f) << "the comic waits until he sits inside";
}

TEST(Emergency, WhoClimbsInIsOnHisWayAgainWhenTimeIsTurnedBack)
{
    Mission mission("level20");
    mission.SendCarsHome();
    mission.Start();
    mission.Wait(1);
    const EmergencyCheckpoint& call = *WaypointManager::Instance()->ActiveWaypoint->Get<EmergencyCheckpoint>();
    mission.Put(call.Position(), call.Object().EulerAngles().y);
    ASSERT_TRUE(mission.RunUntil([&] { return call.isFinished; }, 15));
    const Handle<GuestSeats> seats = mission.Game().Vehicle->FindBelow<GuestSeats>();
    const SceneObject& guest = seats->Object().Child(0).Child(0);
    mission.Wait(1);
    // Taken one second into the climb, so that this moment has the guest between the spot where he
    // waited and his seat, whose place is the local origin.
    const float then = mission.Game().ElapsedTime;
    const Vector3 place = guest.LocalPosition();
    ASSERT_TRUE(mission.RunUntil([&] { return !seats->AreClimbingIn(); }, 5));

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    for (const float time : {then - 3, then}) // back to where the patient waits, and to where they set off
    {
        recorder.SetTime(time);
        mission.Wait(0.1f);
    }
    EXPECT_LT(Distance(guest.LocalPosition(), place), 0.1f);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(0.1f);
    EXPECT_TRUE(seats->AreClimbingIn());
    EXPECT_TRUE(mission.RunUntil([&] { return Length(guest.LocalPosition()) < 0.01f; }, 5));
    // The jump to the earlier moment brought the call's own spot into view for a while; it must be
    // gone again although time then went forward.
    EXPECT_EQ(call.Visual()->Visibility(), 0) << "the spot where he waited was only passed by";
}

TEST(Emergency, WhoHasNoSeatOnTheMotorbikeStaysThere)
{
    Mission mission("level55");
    mission.Start();
    const EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    mission.Put(call.Position(), call.Object().EulerAngles().y);
    ASSERT_TRUE(mission.RunUntil([&] { return call.isFinished; }, 15));
    EXPECT_TRUE(call.takenAlong->IsActive() && call.takenAlong->FindBelow("hurt_woman"));
}

TEST(Emergency, NobodyWorksOnWhereAnotherOneHasToBeHelpedFirstAgain)
{
    Mission mission("level44");
    mission.SendCarsHome();
    mission.Start();
    mission.Wait(1);
    const float before = mission.Game().ElapsedTime;
    // A copy, so that the loop goes over the same two handles whatever the route does meanwhile.
    const std::vector<Handle<Waypoint>> fires = WaypointManager::Instance()->Waypoints;
    ASSERT_EQ(fires.size(), 2);
    for (const Handle<Waypoint>& fire : fires)
    {
        mission.Put(fire->Position(), fire->Object().EulerAngles().y);
        ASSERT_TRUE(mission.RunUntil([&] { return fire->IsBusy(); }, 3));
        // The first fire is fought to the end, but the second only until work on it has begun. The
        // rewind to before both then makes the first one due again, and the work on the second
        // must not go on.
        ASSERT_TRUE(fire == fires.back() || mission.RunUntil([&] { return fire->IsVisited; }, 15));
    }
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(before);
    mission.Wait(1);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(1);
    EXPECT_FALSE(fires.back()->IsBusy());
}

TEST(FrameVisual, ItsBarsEndAtTheCornersHoweverItIsTurned)
{
    Mission mission("level02");
    FrameVisual& frame = *mission.world.Only<FrameVisual>();
    for (const float yaw : {0.0f, 40.0f, 90.0f})
    {
        // The object is turned before it is sized, so a length measured along the world's axes
        // would come out wrong at 40 and 90 degrees.
        frame.Object().SetRotation(Quaternion::Euler(0, yaw, 0));
        frame.SetSize({10, 1, 20});
        const SceneObject& bar = *frame.Object().FindChild("Left");
        EXPECT_NEAR(bar.LocalScale().z, 20 - 2 * 1.1f, 0.1f) << yaw; // a corner takes 1.1 m of each side
    }
}

TEST(PointsOfInterest, GiveTimeAndTakeItBack)
{
    Street street;
    street.Start();
    PointsOfInterestManager& points = *PointsOfInterestManager::Instance();
    const float limit = street.Game().TimeLimit;
    street.Put({-140, 0.1f, -3.5f}, 90);
    street.Wait(0.2f);
    EXPECT_EQ(points.RemainingPoints(), 1);
    // One find is worth 10 s, added at once.
    EXPECT_EQ(street.Game().TimeLimit, limit + 10);
    street.Wait(1);
    for (const Handle<PointOfInterest>& point : points.GetAllPoints())
    {
        EXPECT_EQ(point->Object().Children().back()->IsActive(), !point->IsVisited()) << "its model";
        EXPECT_EQ(std::get<Color>(point->visualRenderer->perDraw.Find("_Color")->value).a > 0, !point->IsVisited()) << "its light";
    }
    // Also reaches the point that was never visited, which must not cost 10 s: the limit has to be
    // exactly what it was at the start.
    for (const Handle<PointOfInterest>& point : points.GetAllPoints())
        point->SetVisited(false);
    EXPECT_EQ(street.Game().TimeLimit, limit);

    street.Game().FinishMonitor = nullptr; // without a goal, the finds are the goal
    for (const Handle<PointOfInterest>& point : points.GetAllPoints())
        point->SetVisited(true);
    EXPECT_EQ(street.Game().GameState(), GameState::EndGameAnimation);
    EXPECT_EQ(street.Game().GameResult, GameResult::Finished);
}

TEST(WaypointArrow, PointsToTheNextPlaceAtOnce)
{
    Mission mission("level74");
    mission.Start();
    mission.Put({54, 0, 94}, 330); // the frame's centre is behind the vehicle
    mission.Wait(0.5f);
    const SceneObject& arrows = mission.world.Only<WaypointArrow>()->Object();
    WaypointManager::Instance()->ActiveWaypoint->VisitWaypoint();
    // No time passes between the visit and this look, so an arrow that swung round over several
    // frames would still show its old direction.
    EXPECT_NEAR(Heading(arrows.Child(arrows.ChildCount() - 1).Forward()), -14, 8);
}

TEST(WaypointArrow, CallsNobodyBack)
{
    struct Case
    {
        const char* level;
        int stopsDone;
        Vector3 place;
        float heading, least, most; ///< degrees; the last two limit the arrow's angle to the right of the heading
    };
    for (const Case& c : {Case{"level51", 0, {60, 0.1f, 64}, 266, -25, 25},   // just before the letter box
                          Case{"level51", 1, {130, 0.1f, 15.5f}, 90, -60, 2}, // overtaking, before a turn to the left
                          Case{"level51", 1, {138, 0.1f, 15.5f}, 90, -60, 2},
                          Case{"level55", 0, {158.6f, 0.1f, 12.6f}, 90, -25, 25}}) // just before the frame
    {
        Mission mission(c.level);
        mission.SendCarsHome();
        mission.Start();
        for (int i = 0; i < c.stopsDone; ++i)
            WaypointManager::Instance()->ActiveWaypoint->VisitWaypoint();
        // Lets the arrow settle 8 m before the place and then moves the vehicle up, so that it is
        // judged as on an approach and not as after a jump from the start.
        mission.Put(c.place - Quaternion::Euler(0, c.heading, 0) * Vector3{0, 0, 8}, c.heading);
        mission.Wait(1);
        mission.Put(c.place, c.heading);
        mission.Wait(0.2f);
        const SceneObject& arrows = mission.world.Only<WaypointArrow>()->Object();
        // Takes the shorter way round and is negative to the left: for a heading of 266, an arrow
        // at -100 is 6 degrees to the left, not 366.
        const float right = DeltaAngle(c.heading, Heading(arrows.Child(arrows.ChildCount() - 1).Forward()));
        EXPECT_TRUE(right > c.least && right < c.most) << c.level << " at " << ToText(c.place) << ": " << right;
    }
}
