/*
 * Sails boats through levels loaded by name and checks what the player is told, what counts as a
 * hit and how the mission ends. A typical test starts the mission, puts the boat at a point
 * measured from a berth, gate or person in need, gives her a speed or an input, and runs the world
 * until a state or message appears. A few leave the steering to a scripted helmsman instead.
 * Points at a berth are in its own space: z grows in the direction in which she enters, and a y of
 * about -3.15 puts her on the water.
 */
#include "CampaignDriver.h"
#include "Mission.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "levels/BoatZoneFinish.h"
#include "levels/LevelLoader.h"
#include "mission/messages/MiscTexts.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/TowableBoat.h"
#include "navigation/Waypoint.h"
#include "navigation/WaypointArrow.h"
#include "navigation/WaypointManager.h"
#include "navigation/WaypointVisual.h"
#include "scoring/Score.h"
#include "scoring/StoreManager.h"
#include "vehicles/boats/BoatController.h"
#include "vehicles/boats/WaterSurface.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
// Each case gives the helmsman a course that leads into an obstacle. Failing isn't enough: the
// name of what was hit has to match too, so that a crash into something else on the way doesn't
// pass.
TEST(BoatMission, IsLostByRammingTheQuayAndOnTheBeach)
{
    struct Case
    {
        std::string level;
        std::vector<Vector3> way;
        std::string hit;
    };
    for (const Case& c :
         {Case{"level71", {{186, 0, 74}, {171, 0, 58}, {164, 0, 36}, {172, 0, -40}}, "quay wall"},
          Case{"level08", {{-150, 0, 40}, {-150, 0, -20}}, "sand"}, Case{"level73", {{-12, 0, 168}, {-40, 0, 186}, {-90, 0, 190}}, "sand"}})
    {
        Mission mission(c.level);
        ScriptedDriver helmsman(*mission.world.input);
        helmsman.way = c.way;
        EXPECT_TRUE(mission.Drive(helmsman, 40));
        EXPECT_EQ(mission.Game().GameResult, GameResult::Failed);
        EXPECT_EQ(mission.hit, c.hit);
    }
}

/// A player who only holds the throttle must not hit anything at first.
TEST(BoatMission, TheFirstOfEachBoatLeavesFiveSecondsFree)
{
    for (const int number : {6, 21, 31, 46, 66, 71})
    {
        Mission mission(NameOfLevel(number));
        mission.Start();
        // The throttle is held for five seconds without any steering. An empty `hit` afterwards
        // means that the boat's starting direction is clear for that long.
        mission.world.input->Hold(Key::Up);
        mission.Wait(5);
        EXPECT_EQ(mission.hit, "") << number << " at ";
    }
}

TEST(BoatMission, TheBuoysTurnABoatBackUprightAndSheIsToldWhy)
{
    Mission mission("level06");
    mission.Start();
    mission.Put({30, 0, 209}, 0); // the buoys are 30 m ahead
    mission.world.input->Hold(Key::Up);
    const Vehicle& boat = *mission.Game().Vehicle;
    // The comparison is with the whole text on display, so another message at the same time would
    // make it false.
    const auto isTold = [&] { return mission.Messages() == MiscTexts::levelEndZoneWarning; };
    EXPECT_TRUE(mission.RunUntil(isTold, 8));
    // This wait is meant to run out: for eight seconds her up axis must not fall below 0.97, a
    // heel of about 14 degrees.
    EXPECT_FALSE(mission.RunUntil([&] { return boat.Object().Up().y < 0.97f; }, 8)) << "she heels";
    EXPECT_TRUE(mission.RunUntil(isTold, 0.5f)) << "they still hold her";
    // The buoys lie at about z = 239, 30 m from where she was put at 209, and she must still be on
    // the near side of them.
    EXPECT_LT(boat.Position().z, 239);
    EXPECT_GT(boat.Velocity(), 5) << "she is stuck";
}

TEST(BoatMission, ATapOnAKeyCorrectsTheCourseByAHair)
{
    Mission mission("level06");
    mission.Start();
    mission.Put({60, 0, 204}, 270);
    mission.world.input->Hold(Key::Up);
    // She needs way on before the tap, and her course is read after these six seconds so that the
    // run-up doesn't count.
    mission.Wait(6);
    const SceneObject& boat = mission.Game().Vehicle->Object();
    const float course = boat.EulerAngles().y;
    mission.world.input->Hold(Key::Right);
    mission.Wait(0.1f);
    mission.world.input->Release(Key::Right);
    mission.Wait(2);
    // A tap of 0.1 s may turn her by 1 to 4 degrees to the right, measured two seconds after the
    // release. DeltaAngle keeps the result right if the course passes from 360 to 0.
    EXPECT_NEAR(DeltaAngle(course, boat.EulerAngles().y), 2.5f, 1.5f);
}

TEST(BoatMission, WithTheLowestSensitivityOneStillGetsRoundTheYachts)
{
    Mission mission("level22");
    PlayerInput& player = PlayerInput::Instance();
    player.SetSteeringSensitivity(player.maxSteerSensitivity); // the slider's lower end
    CampaignDriver helmsman(*mission.world.input);
    EXPECT_TRUE(mission.Drive(helmsman, 100));
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << "it hit " << mission.hit << " at " << mission.hitAt;
}

TEST(BoatMission, ABumpAgainstThePierOfItsBerthIsNoCrash)
{
    Mission mission("level06");
    mission.Start();
    const SceneObject& berth = mission.world.Only<Levels::BoatZoneFinish>()->Object();
    const Handle<SceneObject> pier = mission.world.NewObject("pier");
    // The box is 3 m long and centred 9 m ahead of the berth's origin, so its near face is at 7.5
    // m. At 8 m/s from 4 m short of the origin the boat reaches the berth first and then the pier.
    pier->SetPosition(berth.PointToWorld({0, -3, 9}));
    pier->Add<BoxCollider>()->SetSize({3, 6, 3});
    mission.Put(berth.PointToWorld({0, -3.15f, -4}), berth.EulerAngles().y);
    // The result is dropped on purpose. This clears what has been recorded up to now, so that the
    // last check sees just what follows.
    mission.Story();
    mission.Game().Vehicle->Rigidbody()->SetVelocity(berth.Forward() * 8);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() != GameState::Playing; }, 10));
    EXPECT_EQ(mission.Story(), "EndGameAnimation swing");
}

TEST(BoatMission, ABerthWantsTheWholeBoatNotItsBowAlone)
{
    Mission mission("level06");
    mission.Start();
    const Levels::BoatZoneFinish& berth = *mission.world.Only<Levels::BoatZoneFinish>();
    // Puts her beside and ahead of the berth's origin, parallel to it, and waits a second for the
    // berth to judge her and for the message to change.
    const auto lieAt = [&](float aside, float ahead) {
        mission.Put(berth.Object().PointToWorld({aside, -3.15f, ahead}), berth.Object().EulerAngles().y);
        mission.Wait(1);
    };
    struct Case
    {
        float aside, ahead;
        std::string told;
    };
    // One case for each direction: 5.5 m short, 4 m too far right, 5 m too far ahead. In all three
    // she touches the zone, yet the game must go on and the advice must name the way back.
    for (const Case& c : {Case{0, -5.5f, "Further in"}, {4, 0, "Further to the left"}, {0, 5, "A little back"}})
    {
        lieAt(c.aside, c.ahead);
        EXPECT_TRUE(berth.IsInFinishZone());
        EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << c.told;
        EXPECT_EQ(berth.WayIn(), c.told);
        EXPECT_EQ(mission.Messages(), c.told) << "what was true before doesn't stay";
    }
    // One metre aside and two short is close enough, so the mission has to end without further
    // steering.
    lieAt(1, -2);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() != GameState::Playing; }, 1));
}

TEST(BoatMission, ABerthLeadsOnToTheNextStepUnlessTheTimeWasUp)
{
    for (const bool isLate : {false, true})
    {
        Mission mission("level06");
        Levels::BoatZoneFinish& berth = *mission.world.Only<Levels::BoatZoneFinish>();
        // The parameters are changed and the same element is then handed back through the setter,
        // so that the berth takes up the new value. This and the name of the next step are set
        // before Start().
        const auto entry = berth.ElementSerializable();
        (*entry->ElementParameters)["hasNextStep"] = true;
        berth.SetElementSerializable(entry);
        (*mission.Game().MainLevelSetting->LevelSteps)[1] = "level73a";
        mission.Start();
        // The berth ends the course after the waypoints, so all of them are visited by hand. The
        // loop relies on each visit making another waypoint active.
        while (!Waypoints::WaypointManager::Instance()->VisitedAll())
            Waypoints::WaypointManager::Instance()->ActiveWaypoint->VisitWaypoint();
        // The time runs out before she reaches the berth. She is then put there all the same, and
        // the mission must end instead of leading on to level73a.
        if (isLate)
            mission.Game().Lose(FailureCause::TimeUp);
        mission.Put(berth.Object().PointToWorld({0, -3.15f, 0}), berth.Object().EulerAngles().y);
        mission.Wait(4);
        EXPECT_EQ(mission.Game().CurrentLevelSettings->LevelName, isLate ? "level06" : "level73a");
        EXPECT_EQ(mission.Game().GameState() == GameState::EndGameScreen, isLate);
    }
}

TEST(BoatMission, ABerthWantsTheTowedBoatBehindHer)
{
    Mission mission("level23");
    mission.Start();
    // Both boats are placed by hand: the towing one straight in the berth, the towed one behind
    // her and swung to the side by a given angle.
    const Levels::BoatZoneFinish& berth = *mission.world.Only<Levels::BoatZoneFinish>();
    RigidBody& towed = *mission.world.Only<TowableBoat>()->Get<RigidBody>();
    struct Case
    {
        float ahead, swung; ///< metres, degrees
        std::string told;
    };
    // The cases show which advice comes first. At 0 m she is told to go further in although the
    // tow is 60 degrees off; at 5 m the 40 degrees matter; at 8 m she has gone too far. The empty
    // text stands for the position that is accepted, where the game must leave the Playing state.
    for (const Case& c : {Case{0, 60, "Further in"}, {5, 40, "Straighten up"}, {8, 0, "Sail round and come in again"}, {5, 0, ""}})
    {
        const float yaw = berth.Object().EulerAngles().y;
        const Quaternion turned = Quaternion::Euler(0, yaw + c.swung, 0);
        mission.Put(berth.Object().PointToWorld({0, -3.15f, c.ahead}), yaw);
        // The towed boat's origin goes 9.6 m behind the point, measured along her own direction,
        // so she swings about the boat ahead. With 0 degrees both lie in one line.
        towed.SetPosition(berth.Object().PointToWorld({0, -3.1f, c.ahead}) - turned * Vector3{0, 0, 9.6f});
        towed.SetRotation(turned);
        // Without this she would keep the speed from the case before and drift out of the tested
        // position.
        towed.SetVelocity({});
        mission.Wait(1.2f);
        EXPECT_EQ(mission.Messages(), c.told) << c.ahead << " " << c.swung;
        EXPECT_EQ(mission.Game().GameState() == GameState::Playing, !c.told.empty()) << c.told;
    }
}

TEST(BoatMission, TheTowedBoatMissesTheSwimmersOnEitherSideOfTheWay)
{
    for (const float turned : {-10.0f, 10.0f}) // the waves decide to which side the first pull turns her
    {
        Mission mission("level23");
        RigidBody& towed = *mission.world.Only<TowableBoat>()->Get<RigidBody>();
        // Multiplying from the left turns her about the world's vertical axis, whatever her own
        // tilt is. It is done before the drive begins, so the first pull already meets the changed
        // direction.
        towed.SetRotation(Quaternion::Euler(0, turned, 0) * towed.Rotation());
        CampaignDriver helmsman(*mission.world.input);
        EXPECT_TRUE(mission.Drive(helmsman, 60));
        EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << turned;
    }
}

TEST(BoatMission, WhoMeetsTheBuoysTurnsToTheSideToWhichHeSteers)
{
    Mission mission("level71");
    mission.Start();
    for (const float steering : {-1.0f, 1.0f})
    {
        mission.Put({226, 0, 9}, 90); // out to sea
        // Replaces whatever pads there were by one with the throttle fully open and the stick
        // centred, so the steering of the round before is gone.
        mission.world.input->NextPads().assign(1, {.name = "Pad", .rightTrigger = 1});
        mission.Wait(4);
        mission.world.input->NextPads()[0].leftX = steering;
        const SceneObject& boat = mission.Game().Vehicle->Object();
        // She starts out along +x. Steering right (1) must bring her round to -z and steering left
        // (-1) to +z, so the product is close to 1 in both cases.
        EXPECT_TRUE(mission.RunUntil([&] { return boat.Forward().z * -steering > 0.95f; }, 4)) << steering;
    }
}

TEST(BoatMission, TheQuayNeitherHoldsHerNorLeadsHerOutOfTheBay)
{
    Mission mission("level06");
    mission.Start();
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby); // the boat may touch the quay
    const SceneObject& boat = mission.Game().Vehicle->Object();
    mission.Put({172, 0, 4.5f}, 180);
    // Ten spells of two seconds, alternately ahead (i even) and astern (i odd), while she lies
    // against the quay. The recorder must not start to turn back time in any of them.
    for (int i = 0; i < 10; ++i)
    {
        mission.world.input->NextPads().assign(1, {.name = "Pad", .leftTrigger = float(i % 2), .rightTrigger = float(1 - i % 2)});
        EXPECT_FALSE(mission.RunUntil(GameStateRecorder::IsTurningBack, 2)) << "as if she were stuck, after " << 2 * i << " s";
    }
    mission.Put({225, 0, 6.5f}, 120);
    mission.world.input->NextPads()[0] = {.name = "Pad", .rightTrigger = 1};
    // Meant to run out: with the throttle open for 30 s she must not get beyond x = 245.
    EXPECT_FALSE(mission.RunUntil([&] { return boat.Position().x > 245; }, 30)) << "between the last buoy and the quay";
}

TEST(BoatMission, ABerthWantsHerStraightAndStill)
{
    Mission mission("level68");
    mission.Start();
    // With the whole course visited, the berth's advice about her position isn't replaced by the
    // demand to finish the course.
    while (!Waypoints::WaypointManager::Instance()->VisitedAll())
        Waypoints::WaypointManager::Instance()->ActiveWaypoint->VisitWaypoint();
    const Levels::BoatZoneFinish& berth = *mission.world.Only<Levels::BoatZoneFinish>();
    const Vehicle& boat = *mission.Game().Vehicle;
    const auto lieAt = [&](float ahead, float turned) {
        mission.Put(berth.Object().PointToWorld({0, -3.15f, ahead}), berth.Object().EulerAngles().y + turned);
    };
    // An angle of 35 degrees has to be corrected, but at 25 degrees and two metres short the
    // distance is what she is told about.
    for (const auto& [ahead, turned, told] : {std::tuple{0, 35, "Straighten up"}, {0, 80, "Straighten up"}, {-2, 25, "Further in"}})
    {
        lieAt(float(ahead), float(turned));
        mission.Wait(1);
        EXPECT_EQ(mission.Messages(), told) << turned;
    }
    lieAt(-3, 5);
    mission.Game().Vehicle->Rigidbody()->SetVelocity(berth.Object().Forward() * 1.4f);
    const Handle<WaypointVisual> frame = berth.FindBelow<WaypointVisual>();
    float speed = 0, greenFrom = 0;
    ASSERT_TRUE(mission.RunUntil(
        [&] {
            // Leaves before the speed is read, so `speed` keeps the value of the last frame in
            // which the game was still being played.
            if (mission.Game().GameState() != GameState::Playing)
                return true;
            speed = boat.Velocity();
            // Holds the highest speed since the frame last turned green, and falls back to 0
            // whenever it isn't green. If it turns green at 1.2 m/s and stays so while she slows
            // to 0.5, the value remains 1.2.
            greenFrom = frame->Color().g > frame->Color().r ? std::max(greenFrom, speed) : 0;
            return false;
        },
        4))
        << "her crew moor her";
    EXPECT_GT(greenFrom, 1) << "she only has to stop";
    // The berth may accept her before she lies quite still, but not above this speed.
    EXPECT_LT(speed, 0.6f);
}

TEST(BoatMission, WhoRacesThroughHerBerthIsToldToStopThere)
{
    Mission mission("level06");
    mission.Start();
    const SceneObject& berth = mission.world.Only<Levels::BoatZoneFinish>()->Object();
    // She faces against the berth's direction and is given 10 m/s the same way, so she runs bow
    // first through the frame without stopping.
    mission.Put(berth.PointToWorld({0, -3.15f, -4}), berth.EulerAngles().y + 180);
    mission.Game().Vehicle->Rigidbody()->SetVelocity(berth.Forward() * -10);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Messages() == "Stop in the yellow frame"; }, 3));
}

TEST(BoatMission, OnlyWhoStopsInHerBerthTooEarlyIsToldToFinishTheCourse)
{
    Mission mission("level07"); // its route leads through the berth
    mission.Start();
    const SceneObject& berth = mission.world.Only<Levels::BoatZoneFinish>()->Object();
    // From 20 m short at 10 m/s she is inside the zone two seconds later, still moving. No message
    // may come then, because the route itself leads through here.
    mission.Put(berth.PointToWorld({0, -3.15f, -20}), berth.EulerAngles().y);
    mission.Wait(6); // until the message about the missed ring is gone
    mission.Game().Vehicle->Rigidbody()->SetVelocity(berth.Forward() * 10);
    mission.Wait(2);
    EXPECT_TRUE(mission.world.Only<Levels::BoatZoneFinish>()->IsInFinishZone());
    EXPECT_EQ(mission.Messages(), "");
    // Now she lies still in the middle of the berth with waypoints left, and this is what brings
    // up the message.
    mission.Put(berth.PointToWorld({0, -3.15f, 0}), berth.EulerAngles().y);
    mission.Wait(1);
    EXPECT_EQ(mission.Messages(), MiscTexts::finishCourseFirst);
}

/// Passes the next gate, this many metres beside its centre.
void DriveBy(Mission& mission, float aside)
{
    // The gate is fetched once, before the loop. If the pass counts as a visit, another waypoint
    // becomes active, and the boat must still go on through this one.
    const SceneObject& gate = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Object();
    // Small steps of 10 cm with a frame after each, from 3 m before the gate to 3 m behind it, so
    // that the game sees her pass and not just jump across.
    for (float ahead = -3; ahead < 3; ahead += 0.1f)
    {
        mission.Put(gate.PointToWorld({aside, 0, ahead}), gate.EulerAngles().y);
        mission.world.Frame();
    }
}

TEST(BoatMission, WhoHasTurnedBackThroughAGateIsNoLongerToldTo)
{
    Mission mission("level68");
    mission.Start();
    // Eight metres aside misses the gate, which therefore stays active, and the second call goes
    // through the middle of the same one.
    DriveBy(mission, -8);
    DriveBy(mission, 0);
    EXPECT_EQ(mission.Messages(), "");
}

TEST(BoatMission, WhoMissesAGateIsToldSoAndBesideTheDiverAgain)
{
    Mission mission("level68");
    mission.Start();
    DriveBy(mission, -8);
    EXPECT_EQ(mission.Messages(), "You missed one. Turn back!");
    const SceneObject& diver = mission.world.FindAll<EmergencyCheckpoint>().front()->Object();
    mission.Put(diver.Position(), diver.EulerAngles().y);
    // Long enough for the first message to go. The diver can't be helped before the missed gate,
    // so she is told again to finish the course.
    mission.Wait(6);
    EXPECT_EQ(mission.Messages(), MiscTexts::finishCourseFirst);
}

/// The hull has several colliders, and the zone begins above the water.
TEST(BoatMission, ABoatThatBobsInItsBerthIsStillThere)
{
    Mission mission("level21");
    mission.Start();
    const Levels::BoatZoneFinish& berth = *mission.world.Only<Levels::BoatZoneFinish>();
    // Both heights are tried at the same place, 0.6 m above her usual one and then exactly there.
    // The wait is just 0.1 s, so that she is judged before she settles.
    for (const float height : {0.6f, 0.0f})
    {
        mission.Put(berth.Object().PointToWorld({0, height - 3.15f, -8}), berth.Object().EulerAngles().y);
        mission.Wait(0.1f);
        EXPECT_TRUE(berth.IsInFinishZone()) << height;
    }
}

TEST(BoatMission, WhoHasSailedPastTheBerthSeesItBehindHer)
{
    Mission mission("level06");
    mission.Start();
    const SceneObject& berth = mission.world.Only<Levels::BoatZoneFinish>()->Object();
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    mission.Put(berth.PointToWorld({0, -3.15f, -16}), berth.EulerAngles().y);
    mission.Wait(2);
    // While she approaches, the camera is behind her. Once she is 16 m past the berth it has to
    // change to the front, from where it looks back.
    EXPECT_EQ(cameras.CurrentCameraPosition(), RelativeCameraPosition::Back);
    mission.Put(berth.PointToWorld({0, -3.15f, 16}), berth.EulerAngles().y);
    mission.Wait(2);
    EXPECT_EQ(cameras.CurrentCameraPosition(), RelativeCameraPosition::Front);
    // The height in the picture is 0 at its lower edge, so the far end of the berth must lie at
    // least a tenth of the way up.
    const Vector3 edge = cameras.CarCamera()->camera->WorldToViewport(berth.PointToWorld({0, -3.15f, 8}));
    EXPECT_GT(edge.y, 0.1f) << "below the picture";
}

TEST(BoatMission, WhoIsTakenAlongStaysAboardInTheNextStepToo)
{
    Mission mission("level73");
    // Searches the current vehicle afresh at each call, because the vehicle and the passenger are
    // different objects after the next level has loaded. The handle is empty if she isn't aboard.
    const auto aboard = [&] { return mission.Game().Vehicle->Object().FindBelow("woman"); };
    mission.Start();
    EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    EXPECT_FALSE(aboard());
    mission.Put(call.Position(), call.Object().EulerAngles().y);
    ASSERT_TRUE(mission.RunUntil([&] { return call.isFinished; }, 10));
    ASSERT_TRUE(aboard());
    call.SetFinished(false); // as a rewind does
    EXPECT_FALSE(aboard());
    // Undoing the rescue must also bring her back to where she was waiting, and visibly so.
    EXPECT_TRUE(call.takenAlong->FindBelow("woman")->IsActive());
    call.SetFinished(true);

    mission.Wait(1);
    // The second step loads by itself once the first is finished. She has to be aboard there, near
    // the boat's own position, whereas a restart must begin without her.
    mission.Load();
    ASSERT_EQ(mission.Game().CurrentLevelSettings->LevelName, "level73a");
    ASSERT_TRUE(aboard());
    EXPECT_LT(Distance(aboard()->Position(), mission.Game().Vehicle->Position()), 5);

    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_FALSE(aboard());
}

TEST(BoatMission, WhoeverLeapsAboardDoesSoAgainWhileTimeIsTurnedBackAndForth)
{
    Mission mission("level73");
    mission.Start();
    EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    mission.Put(call.Position(), call.Object().EulerAngles().y);
    // Stops shortly before the rescue is complete, so that `before` is a moment at which she
    // hasn't leapt yet.
    ASSERT_TRUE(mission.RunUntil([&] { return call.percentFinished > 0.9f; }, 10));
    const float before = mission.Game().ElapsedTime;
    ASSERT_TRUE(mission.RunUntil([&] { return call.isFinished; }, 3));
    mission.Wait(0.2f); // during the leap
    const float after = mission.Game().ElapsedTime;
    const SceneObject& woman = *mission.Game().Vehicle->Object().FindBelow("woman");
    const Vector3 place = woman.LocalPosition();
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // Goes back to before the leap and then forward into the middle of it. She must be in the same
    // place relative to the boat as when it was first played, and upright.
    for (const float time : {before, after})
        recorder.SetTime(time);
    EXPECT_LT(Distance(woman.LocalPosition(), place), 0.1f);
    EXPECT_GT(woman.Up().y, 0.9f);
}

TEST(BoatMission, WhoStillGoesAsternSeesHerWayAndThenWhoIsHelped)
{
    Mission mission("level73");
    mission.Start();
    const EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    mission.Wait(1);
    mission.world.input->Hold(Key::Down);
    mission.Wait(0.1f);
    // Her floating height is kept for the next placement, so that she isn't dropped or pushed up
    // by the move and only the key decides what the camera does.
    const float afloat = mission.Game().Vehicle->Position().y;
    mission.Put({call.Position().x, afloat, call.Position().z}, call.Object().EulerAngles().y);
    const CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    mission.Wait(0.7f);
    // The help has begun already, yet while she is still held astern the camera keeps showing the
    // way. It turns to the scene after the key is released.
    EXPECT_TRUE(call.IsBusy());
    EXPECT_TRUE(rig.ShowsTheWay());
    mission.world.input->Release(Key::Down);
    mission.Wait(1);
    EXPECT_FALSE(rig.ShowsTheWay());
}

TEST(BoatMission, HerCrewHoldABoatWhereSheHelps)
{
    Mission mission("level71");
    mission.Start();
    const EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    // Visits everything that comes before the call in the route, so that the call is next in turn.
    for (const Handle<Waypoints::Waypoint>& place : mission.world.FindAll<Waypoints::Waypoint>())
        if (place->Index < call.Index)
            place->VisitWaypoint();
    // The direction from whoever waits to the call's position, with the height removed, so that
    // the distance below is measured along the water.
    const Vector3 waits = call.takenAlong->Position(), side = Normalized(Scale(call.Position() - waits, {1, 0, 1}));
    const Vector3 near = waits + side * 7.5f; // the bows are two metres apart
    mission.Put({near.x, 0, near.z}, Heading(-side));
    // She faces those who wait and drifts towards them at 1.4 m/s. Without being held she would
    // cover the permitted 0.6 m in less than half a second.
    mission.Game().Vehicle->Rigidbody()->SetVelocity(side * -1.4f);
    ASSERT_TRUE(mission.RunUntil([&] { return call.IsBusy(); }, 2));
    EXPECT_FALSE(mission.world.Only<WaypointArrow>()->TargetDistance()) << "it calls her away";
    const Vector3 from = mission.Game().Vehicle->Position();
    EXPECT_TRUE(mission.RunUntil([&] { return call.isFinished; }, 10));
    EXPECT_EQ(mission.hit, "");
    EXPECT_LT(Distance(mission.Game().Vehicle->Position(), from), 0.6f);
}

TEST(BoatMission, OnlyAnEmptyRaftIsPushedAside)
{
    Mission mission("level74");
    mission.Start();
    const Handle<SceneObject> raft = mission.world.Find("LifeRaft");
    const Vector3 there = raft->Position();
    // Runs at the raft from 15 m away at 12 m/s and returns how far it is from its first place.
    // The first run has to leave it there, or the second distance would include an older shift.
    const auto run = [&] {
        mission.Put({there.x + 15, 0, there.z}, 270);
        mission.Game().Vehicle->Rigidbody()->SetVelocity({-12, 0, 0});
        mission.Wait(3);
        return Distance(raft->Position(), there);
    };
    EXPECT_LT(run(), 0.1f);
    // Finishing all calls empties the raft, after which the same run must push it by more than two
    // metres. Neither run may count as a hit.
    for (const Handle<EmergencyCheckpoint>& call : mission.world.FindAll<EmergencyCheckpoint>())
        call->SetFinished(true);
    EXPECT_GT(run(), 2);
    EXPECT_EQ(mission.hit, "");
}

TEST(BoatMission, WhoIsBroughtHomeLeapsToWhoeverWavesThere)
{
    Mission mission("level08");
    mission.Start();
    EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    mission.Put(call.Position(), call.Object().EulerAngles().y);
    ASSERT_TRUE(mission.RunUntil([&] { return call.isFinished; }, 10));
    mission.Wait(1);
    const SceneObject& berth = mission.world.Only<Levels::BoatZoneFinish>()->Object();
    mission.Put(berth.PointToWorld({0, -3.15f, 0}), berth.EulerAngles().y);
    const Handle<SceneObject> swimmer = mission.Game().Vehicle->Object().FindBelow("man");
    EXPECT_LT(Distance(swimmer->Position(), berth.Position()), 6);
    Vector3 last;
    ASSERT_TRUE(mission.RunUntil(
        [&] {
            // His place is noted in every frame while he exists, because he is gone by the time
            // the end screen appears. The last one noted is compared with where the child stands.
            if (swimmer) // exists until the final dialogue
                last = swimmer->Position();
            return mission.Game().GameState() == GameState::EndGameScreen;
        },
        10));
    EXPECT_LT(Distance(last, {-66.8f, 1.3f, -1.2f}), 1) << "beside the child";
}

/// Passengers must get off whichever way the boat lies in its berth, even if fewer people wait ashore.
TEST(BoatMission, NobodyIsLeftOnDeckAlone)
{
    for (const float turned : {0.0f, 180.0f})
    {
        Mission mission("level74");
        mission.Start();
        for (const Handle<EmergencyCheckpoint>& call : mission.world.FindAll<EmergencyCheckpoint>())
        {
            mission.Put(call->Position(), call->Object().EulerAngles().y);
            ASSERT_TRUE(mission.RunUntil([&] { return call->isFinished; }, 10));
        }
        mission.Wait(2);
        // One of those who wait ashore is removed, so that there are fewer of them than in the
        // level as it was built.
        mission.world.Find("Rescuer")->Destroy();
        const SceneObject& berth = mission.world.Only<Levels::BoatZoneFinish>()->Object();
        // She lies two metres aside of the centre and 0.9 m off along the berth, with the sign
        // following the way she is turned.
        mission.Put(berth.PointToWorld({2, -3.15f, turned > 0 ? 0.9f : -0.9f}), berth.EulerAngles().y + turned);
        const Handle<SceneObject> seats = mission.Game().Vehicle->Object().FindBelow("guests");
        int aboard = 0, ashore = 0;
        ASSERT_TRUE(mission.RunUntil(
            [&] {
                aboard = ashore = 0;
                // Passengers remain children of their seats even after they have got off, so the
                // distance to the seat tells where they are: less than a metre is aboard, more is
                // ashore. Empty seats are skipped. Both counts start again in each frame, and six
                // must be ashore at once.
                for (const Handle<SceneObject>& seat : seats->Children())
                    if (seat->ChildCount() > 0)
                        ++(Distance(seat->Child(0).Position(), seat->Position()) < 1 ? aboard : ashore);
                return ashore == 6;
            },
            6))
            << aboard << " stay aboard, turned by " << turned;
    }
}

TEST(BoatMission, ABurningYachtStaysAfloatUntilTheLastSeconds)
{
    Mission mission("level70");
    mission.Start();
    const SceneObject& hull = *mission.world.Find("SinkingYacht")->FindBelow("hull");
    const SceneObject& flames = *mission.world.Only<EmergencyCheckpoint>()->emergencyObject;
    // The flames' place is kept in the hull's own space, so the last check tells whether they
    // moved with her as she sank and tilted.
    const Vector3 aboard = hull.PointToLocal(flames.Position());
    const float upright = hull.Up().y;
    // The height above the sea of a point 1.2 m up in the hull. It falls below 0 when that point
    // goes under.
    const auto deck = [&] { return hull.PointToWorld({0, 1.2f, 0}).y; };
    EXPECT_LT(mission.Game().BestTime, mission.Game().TimeLimit) << "three stars are for who saves her earlier";
    mission.Wait(mission.Game().TimeLimit * 0.8f);
    EXPECT_GT(deck(), 0.5f);
    EXPECT_LT(hull.Up().y, upright - 0.02f);
    // Adds up to 98 % of the time. With a limit of 100 s the deck is checked at 80 s, when it must
    // be dry, and at 98 s, when it must be under.
    mission.Wait(mission.Game().TimeLimit * 0.18f);
    EXPECT_LT(deck(), 0);
    EXPECT_LT(Distance(hull.PointToLocal(flames.Position()), aboard), 0.05f);
}

TEST(BoatMission, AShipStaysAfloatForAsLongAsTheClockSays)
{
    Mission mission("level34");
    mission.Start();
    // Nothing that the boat touches may end the mission, since this test is about the clock.
    mission.Game().Vehicle->cancollide = false;
    // True if the game is still being played after nine seconds, so each use also takes nine
    // seconds off the clock.
    const auto playsOn = [&] { return !mission.RunUntil([&] { return mission.Game().GameState() != GameState::Playing; }, 9); };
    mission.Wait(mission.Game().TimeLimit - 3);
    mission.Game().CallCrashHandling(CrashContext::StuckCrash);
    GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular); // now there are ten seconds left
    EXPECT_TRUE(playsOn());
    // The item is needed for the offer to continue when the time is up. After ContinueGame() the
    // ship must again stay afloat for at least nine seconds.
    Scoring::StoreManager::Instance().AddGameItems(Scoring::GameItemID::continue_level, 1);
    ASSERT_TRUE(mission.RunUntil([] { return CrashHandling::Instance()->IsHandlingCrash; }, 3)) << "no life ring is offered";
    CrashHandling::Instance()->ContinueGame();
    EXPECT_TRUE(playsOn());
}

TEST(BoatMission, RunsAgroundAlsoAfterAMissionOnLand)
{
    // A land mission is loaded first, and the boat mission then follows in the same world. This
    // checks that what the first one built doesn't decide which ground the second one gets.
    Mission mission("level30");
    Settings::Chosen().SetLevelName("level31");
    LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
    mission.Load();
    ASSERT_TRUE(mission.Game().Vehicle->Get<BoatController>());
    EXPECT_TRUE(mission.world.Find("sand banks"));
    EXPECT_FALSE(mission.world.Find("sea bed"));
}

TEST(BoatMission, WhoLeavesTheBayAsHeWinsMayNotLeaveItInTheNextOne)
{
    Mission mission("level06");
    // Starts the mission, puts the boat outside the bay and tells whether the game stops her
    // within a second. It is used for both levels, so they are tested alike.
    const auto isStoppedOutside = [&] {
        mission.Start();
        mission.Put({-274, 0.3f, -20}, 0);
        return mission.RunUntil([&] { return mission.Game().GameState() == GameState::CheckingContinue; }, 1);
    };
    ASSERT_TRUE(isStoppedOutside());
    // She wins while she is still stopped outside. The next level must notice a boat outside
    // again, so that state may not be carried over.
    mission.Game().PlayEndGameAnimation();
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 10));
    Settings::Chosen().SetLevelName("level07");
    LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
    mission.Load();
    EXPECT_TRUE(isStoppedOutside());
}

TEST(BoatMission, AStrandedBoatLiesHeeledUntilItIsPulledOff)
{
    Mission mission("level23");
    const SceneObject& deck = *mission.world.Find("TowedBoat")->FindBelow("deck");
    mission.Start();
    // An up axis below 0.96 is a heel of more than 16 degrees. After ten seconds of pulling, above
    // 0.98, less than 12 degrees may be left.
    EXPECT_LT(deck.Up().y, 0.96f);
    mission.world.input->Hold(Key::Up);
    mission.Wait(10);
    EXPECT_GT(deck.Up().y, 0.98f);
}

TEST(BoatMission, ABoatInTowDoesNotRunIntoWhoBrakes)
{
    for (const char* level : {"level23", "level35"})
    {
        Mission mission(level);
        const SceneObject& bow = *mission.world.Find("TowedBoat")->FindBelow("bow");
        const SceneObject& cleat = *mission.world.Find("cleat");
        mission.Start();
        mission.world.input->Hold(Key::Up);
        mission.Wait(5);
        // The throttle is released before the brake is held, so that the two keys don't work
        // against each other.
        mission.world.input->Release(Key::Up);
        mission.world.input->Hold(Key::Down);
        float nearest = 100;
        // The condition returns false in every frame, so this runs for the full 15 s and keeps the
        // smallest distance. The bow's z is negated because it lies behind the cleat; a result of
        // 0 or less would mean that the towed boat had come level with it.
        mission.RunUntil([&] { return nearest = std::min(nearest, -cleat.PointToLocal(bow.Position()).z), false; }, 15);
        EXPECT_GT(nearest, 0) << level;
    }
}

TEST(BoatMission, HighWaterLiftsAllThatFloats)
{
    Mission mission("level49");
    const Handle<SceneObject> moored = mission.world.Find("moored"), pier = mission.world.Find("pier"),
                              barrel = mission.world.Find("DriftingBarrel");
    // Both heights are read before the start, while the water hasn't risen yet, and serve as the
    // reference for what floats and what stands fast.
    const float boat = mission.Game().Vehicle->Position().y, top = pier->Get<Collider>()->WorldBounds().Max().y;
    mission.Start();
    mission.Wait(20);
    const float risen = WaterSurface::Instance()->Level();
    EXPECT_GT(risen, 0.3f);
    // The boat must rise by as much as the water. The moored boat and the barrel are compared with
    // the level itself, the barrel more loosely, and the top of the pier must not move at all.
    EXPECT_NEAR(mission.Game().Vehicle->Position().y, boat + risen, 0.05f);
    EXPECT_NEAR(moored->Position().y, risen, 0.01f);
    EXPECT_NEAR(barrel->Position().y, risen, 0.2f);
    EXPECT_EQ(pier->Get<Collider>()->WorldBounds().Max().y, top);
    mission.Game().RestartLevel();
    mission.Load();
    // A restart has to let the water fall again, or the next run would begin at high water.
    EXPECT_LT(WaterSurface::Instance()->Level(), risen - 0.05f);
}
}
