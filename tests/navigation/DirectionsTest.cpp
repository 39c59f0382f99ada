/*
 * Tests the guidance that leads a player to the next goal: the waypoint arrow, the MissionPath
 * with its steps, and the label or pointer on the screen. Some tests load real levels and cast
 * rays to see that the direction shown is free. Others build a few boxes in a TestWorld, where the
 * expected step can be worked out by hand. In those, a frame runs after the boxes are placed and
 * before the path is asked.
 */
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "levels/Mission.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/TranslatePosition.h"
#include "navigation/WaypointArrow.h"
#include "navigation/WaypointArrowPlate.h"
#include "navigation/WaypointManager.h"
#include "navigation/guidance/MissionPath.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(WaypointArrow, LeadsRoundTheHousesToTheNextFind)
{
    Mission mission("level28");
    mission.Start();
    const auto& finds = PointsOfInterestManager::Instance()->GetAllPoints();
    finds[0]->SetVisited(true);
    finds[1]->SetVisited(true);
    mission.Put({-4, 0.1f, 66}, 90);
    mission.Wait(1);
    const SceneObject& arrows = mission.world.FindAll<WaypointArrow>().at(0)->Object();
    // Reads the last child but one, where the next two tests read the last, so changing the order
    // of the arrow's children changes what is tested.
    const Vector3 ahead = arrows.Child(arrows.ChildCount() - 2).Forward();
    const Ray way{mission.Game().Vehicle->Position() + Vector3::Up(), ahead};
    EXPECT_FALSE(mission.world.Get<Physics>().Raycast(way, 25, Layers::Current().Mask({"Default"}), Triggers::Ignore)) << ToText(ahead);
}

TEST(WaypointArrow, LeadsRoundTheFerryBeforeTheGoal)
{
    Mission mission("level71");
    mission.Start();
    mission.Put({182, 0, 70}, 223);
    mission.Wait(1);
    const SceneObject& arrows = mission.world.FindAll<WaypointArrow>().at(0)->Object();
    const Vector3 ahead = arrows.Child(arrows.ChildCount() - 1).Forward();
    const Ray way{mission.Game().Vehicle->Position() + Vector3::Up(), ahead};
    EXPECT_FALSE(mission.world.Get<Physics>().Raycast(way, 35, Layers::Current().Mask({"Default"}), Triggers::Ignore)) << ToText(ahead);
}

TEST(WaypointArrow, WhoOnlyFollowsItLeapsThroughAllRings)
{
    Mission mission("level26");
    mission.Start();
    const SceneObject& arrows = mission.world.FindAll<WaypointArrow>().at(0)->Object();
    mission.world.input->NextPads().assign(1, {.name = "Pad"});
    // Plays by the arrow alone, and stops when the game is no longer playing or the limit of 40 is
    // reached. In the latter case the state is still Playing and the check below fails.
    mission.RunUntil(
        [&] {
            const Vehicle& quad = *mission.Game().Vehicle;
            const Vector3 ahead = quad.Object().DirectionToLocal(arrows.Child(arrows.ChildCount() - 1).Forward());
            // Full lock from half a radian off course. At a quarter of a radian steer is 0.5 and
            // the speed aimed at 9.75 instead of 13; at full lock it is 6.5. The trigger is either
            // fully pressed or released, with no braking.
            const float steer = std::clamp(std::atan2(ahead.x, ahead.z) * 2, -1.0f, 1.0f);
            const float speed = 13 * (1 - std::abs(steer) / 2);
            mission.world.input->NextPads()[0] = {.name = "Pad", .leftX = steer, .rightTrigger = float(quad.Velocity() < speed)};
            EXPECT_EQ(mission.Messages(), "");
            return mission.Game().GameState() != GameState::Playing;
        },
        40);
    EXPECT_EQ(mission.Game().GameState(), GameState::EndGameAnimation) << ToText(mission.Game().Vehicle->Position());
}

TEST(MissionPath, LeadsOnAlongTheWayWhereSomethingStandsClose)
{
    TestWorld world;
    const Handle<MissionPath> way = world.New<MissionPath>("way");
    for (int i = 0; i <= 10; ++i)
        way->steps.push_back({0, 0, 3.0f * i});
    // The cage lies across the way itself, between the steps at z = 9 and z = 12. The first place
    // is in front of it, the second behind it, where the last step is expected at once.
    const Handle<BoxCollider> cage = world.New<BoxCollider>("cage");
    cage->SetSize({10, 4, 1});
    cage->Object().SetPosition({0, 0, 11});
    world.Frame();
    EXPECT_EQ(way->Ahead({4, 0, 7}, 1), (Vector3{0, 0, 18})) << "not to the step beside him";
    EXPECT_EQ(way->Ahead({4, 0, 14}, 1), (Vector3{0, 0, 30}));
}

TEST(MissionPath, LeadsStraightToAGoalInSightClosePastAShip)
{
    TestWorld world;
    const Handle<MissionPath> way = world.New<MissionPath>("way round her stern");
    for (float i = 0; i < 40; i += 3)
        way->steps.push_back({i, 0, 0});
    for (float i = 0; i < 40; i += 3)
        way->steps.push_back({40, 0, i});
    // Ends at x = 0, so the goal is (0, 0, 40). The way there is about 120 long, but from (0, 0,
    // 10) it is 30 straight ahead, passing the ship's side at a distance of 1.
    for (float i = 0; i < 40; i += 3)
        way->steps.push_back({39 - i, 0, 40});
    const Handle<BoxCollider> ship = world.New<BoxCollider>("ship");
    ship->SetSize({4, 4, 10});
    ship->Object().SetPosition({3, 0, 20});
    world.Frame();
    EXPECT_EQ(way->Ahead({0, 0, 10}, 2), (Vector3{0, 0, 40}));
}

/// Starts on the beach below the quay, and behind the houses that the route passes between.
TEST(MissionPath, LeadsRoundQuayWallsAndHouses)
{
    Mission mission("level29");
    MissionPath& way = *MissionPath::ToNext();
    const LayerMask solid = Layers::Current().Mask({"Default", "IgnoreVehicleCollisions"});
    for (const Vector3& start : {Vector3{-108, 0.6f, 6}, Vector3{30, 1.3f, -62}, Vector3{95, 1.3f, -66}})
    {
        // The first sixty answers are thrown away, so only those given after repeated looks from
        // one place count. The same path serves all the starts, so this also follows the jump from
        // the previous goal to a new start.
        Vector3 place = start;
        for (int look = 0; look < 60; ++look)
            way.Lead(place, 1.6f, {});
        // Jumps from answer to answer, and each leg must be free over its whole length. Twenty
        // legs at most keep a path that leads in circles from running forever; the distance check
        // after the loop then fails.
        for (int turn = 0; turn < 20 && Distance(place, way.steps.back()) > 1; ++turn)
        {
            const Vector3 next = way.Lead(place, 1.6f, {});
            const Ray there{place + Vector3::Up() * 0.5f, Normalized(next - place)};
            EXPECT_FALSE(mission.world.Get<Physics>().Raycast(there, Distance(place, next), solid, Triggers::Ignore))
                << ToText(place) << " to " << ToText(next);
            place = next;
        }
        EXPECT_LT(Distance(place, way.steps.back()), 1) << "from " << ToText(start);
    }
}

TEST(MissionPath, LeadsUpARampToItsRing)
{
    Mission mission("level26");
    MissionPath& way = *MissionPath::ToNext();
    for (int look = 0; look < 60; ++look)
        way.Lead({-90, 1.3f, -12.8f}, 1.6f, {});
    // The places climb from 1.3 to 1.9 and 2.7 as x falls, facing along the ramp. Here the first
    // answer has to be the goal, without further looks.
    for (const Vector3& place : {Vector3{-102.5f, 1.9f, -11.8f}, Vector3{-106.5f, 2.7f, -13.8f}})
        EXPECT_EQ(way.Lead(place, 1.6f, {-1, 0, 0}), way.steps.back()) << ToText(place);
}

TEST(MissionPath, TellsWhoHasToTurnRoundToWhichSide)
{
    TestWorld world;
    const Handle<MissionPath> way = world.New<MissionPath>("way round to the left");
    way->steps = {{0, 0, 0}, {-3, 0, 3}, {-6, 0, 4}, {-9, 0, 3}, {-10, 0, 0}, {-6, 0, -10}, {20, 0, -30}};
    world.Frame();
    EXPECT_EQ(way->Ahead({}, 1, Vector3::Forward()), way->steps.back()) << "nothing lies between, and he may turn as he likes";
    const Handle<BoxCollider> ship = world.New<BoxCollider>("ship");
    // Stands across the straight line to the goal, which passes x = 8 at z = -12. Facing forward,
    // he is then sent to the step directly on his left, which shows the side to turn to; facing
    // back, to the one after it.
    ship->SetSize({8, 4, 1});
    ship->Object().SetPosition({8, 0, -12});
    world.Frame();
    EXPECT_EQ(way->Ahead({}, 1, Vector3::Forward()), way->steps[4]);
    EXPECT_EQ(way->Ahead({}, 1, -Vector3::Forward()), way->steps[5]) << "he has turned already";
}

TEST(MissionPath, ADamagedLevelHasAnotherWayOrNone)
{
    TestWorld world;
    world.New<Waypoints::WaypointManager>("route");
    const Handle<MissionPath> way = world.New<MissionPath>("way");
    // Positions are stored as a flat list, three numbers each, so two numbers make none.
    const auto load = [&](std::initializer_list<float> places) {
        const auto entry = std::make_shared<Levels::LevelElementSerializable>();
        (*entry->ElementParameters)[std::string("index")] = 0;
        (*entry->ElementParameters)[std::string("places")] = engine::Array<float>(places);
        way->SetElementSerializable(entry);
    };
    load({1, 2}); // an incomplete position
    EXPECT_FALSE(MissionPath::ToNext());
    // One leg of 1e12: even a step every thousand units would make a billion of them, so the
    // number of steps has to be bounded.
    load({0, 0, 0, 1e12f, 0, 0});
    EXPECT_TRUE(MissionPath::ToNext());
    EXPECT_LT(way->steps.size(), 1000u);
}

TEST(TranslatePosition, PointersTurnOutwards)
{
    struct Case
    {
        Vector2 place;
        float angle;
    };
    // The corners are expected at exactly 45 degrees although the screen isn't square; the plain
    // direction from the centre to (800, 0) would be about 53. The centre has no direction and
    // gives 0.
    for (const Case& c : {Case{{0, 0}, -45}, Case{{800, 0}, 45}, Case{{0, 600}, -135}, Case{{800, 600}, 135}, Case{{0, 300}, -90},
                          Case{{800, 300}, 90}, Case{{400, 0}, 0}, Case{{400, 600}, 180}, Case{{400, 300}, 0}})
        EXPECT_EQ(TranslatePosition::PointerAngle(c.place, {800, 600}), c.angle) << c.place.x << " " << c.place.y;
}

TEST(TranslatePosition, StaysOverItsTarget)
{
    TestWorld world;
    Screen::Current() = {800, 600};
    const Handle<Camera> outside = world.New<Camera>("outside");
    outside->Object().Add<CarCameras>();
    const Handle<Camera> gui = world.New<Camera>("gui");
    gui->orthographic = true;
    gui->orthographicSize = 60;
    gui->Object().SetPosition({0, 0, -100});
    const Handle<SceneObject> target = world.NewObject("target");
    const Handle<TranslatePosition> label = world.New<TranslatePosition>("label");
    // Only the gui camera is handed over; the outside camera is not assigned to the label. The
    // target at y = -2 with an offset of 2 lies straight ahead of that camera, hence the centre of
    // the screen.
    label->guiCam = gui;
    label->worldTarget = target;
    label->targetOffsetOutsideCam = {0, 2, 0};
    label->clampToScreen = label->scaleWithDistance = true;

    target->SetPosition({0, -2, 10});
    world.Frame();
    EXPECT_NEAR(label->Position().x, 0, 0.01f);
    EXPECT_NEAR(label->Position().y, 0, 0.01f);
    EXPECT_NEAR(label->Position().z, -99.5f, 0.01f);
    EXPECT_NEAR(label->Object().LocalScale().x, 0.1f, 0.001f);

    label->clearOf = world.NewObject("person");
    // The person stands first to the right of the target, then to the left. Both times the label
    // must stay more than 20 gui units to the left of the person.
    for (const float x : {0.5f, -0.5f}) // the label doesn't jump to the other side
    {
        label->clearOf->SetPosition({x, -2, 10});
        world.Frame();
        EXPECT_LT(label->Position().x, label->guiCam->ScreenToWorld(outside->WorldToScreen({x, 0, 10})).x - 20) << x;
    }
    target->SetPosition({0, -2, 40}); // too far to read
    world.Frame();
    EXPECT_EQ(label->Object().LocalScale().x, 0);
    target->SetPosition({0, 3, -10}); // behind the camera, and above
    world.Frame();
    // 60 is the gui camera's orthographic size, so the label is held at the edge of the view.
    // Either the upper or the lower edge is accepted.
    EXPECT_NEAR(std::abs(label->Position().y), 60, 0.01f);
}
