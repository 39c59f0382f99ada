/*
 * Plays through crashes in real levels: who may drive on under protection, who has to turn back
 * time, and how vehicles behave against walls, vans and houses meanwhile. Some tests raise a crash
 * or a contact by hand and look at the answers, the messages or the recorder. Others place the
 * vehicle, hold keys and measure how far it gets, how high it climbs or whether it leans on
 * something. The protection lasts six seconds, so tests that need its end wait for 6.1.
 */
#include "mission/CrashHandling.h"

#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "vehicles/driver/InputManager.h"

#include <gtest/gtest.h>

namespace Trevalo
{
// The listeners write into one string, so that it shows which events came and in which order. With
// the difficulty Baby, the first crash after the start gives protection and the game goes on; with
// Normal, there is no answer until the game is ended.
TEST(CrashHandling, TheYoungestDriveOnUnderProtection)
{
    Mission mission("level03");
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
    CrashHandling& crashes = *CrashHandling::Instance();
    std::string told;
    crashes.ShouldGameEnd.Add([&](CrashHandlingResult result) { told += engine::NameOf(result) + " "; });
    crashes.InvulnerabilityStarted.Add([&](float seconds) { told += "for " + std::to_string(int(seconds)) + " "; });
    // Clears the string first, so that the result tells of this one crash only.
    const auto tell = [&](CrashContext context) {
        told.clear();
        crashes.HandleCrash(context);
        return told;
    };

    EXPECT_EQ(tell(CrashContext::RegularCrash), "ContinueGame "); // before the start: no protection is spent
    mission.Start();
    EXPECT_EQ(tell(CrashContext::RegularCrash), "for 6 ContinueGame ");
    EXPECT_TRUE(crashes.CrashProtectionActive());
    EXPECT_EQ(tell(CrashContext::RegularCrash), "ContinueGame "); // absorbed
    // The condition is never met, so this just lets the time pass until the protection is over.
    mission.RunUntil([] { return false; }, 6.1f);
    EXPECT_FALSE(crashes.CrashProtectionActive());
    // Two seconds are left, fewer than the protection lasts. The crash has to raise them to ten.
    mission.Game().ElapsedTime = mission.Game().TimeLimit - 2;
    mission.Game().CallCrashHandling(CrashContext::RegularCrash);
    EXPECT_NEAR(mission.Game().TimeLeft(), 10, 0.01f) << "there is no time to drive on";
    // Lets the second protection run out as well, or it would absorb the next crash, and the empty
    // answer below would prove nothing.
    mission.RunUntil([] { return false; }, 6.1f);

    Settings::Chosen().SetGameDifficulty(GameDifficulty::Normal);
    EXPECT_EQ(tell(CrashContext::RegularCrash), ""); // the player may rewind
    crashes.EndGame();
    EXPECT_EQ(told, "EndGame ");
}

// The warning would stay for four seconds, but the crash comes right after it. The hint about the
// rewind has to replace it and not wait for its end.
TEST(CrashHandling, AWarningOfAMomentAgoMakesRoomForTheRewind)
{
    Mission mission("level03");
    mission.Start();
    MessageDisplayManager::Instance()->DisplayMessage("Stuck?", {.duration = 4});
    EXPECT_EQ(mission.Messages(), "Stuck?");
    mission.Game().CallCrashHandling(CrashContext::RegularCrash);
    EXPECT_EQ(mission.Messages(), MiscTexts::canRewind);
}

TEST(CrashHandling, WhoLeavesTheAreaDrivesUntilItCounts)
{
    Mission mission("level03");
    mission.Start();
    // The crash counts after one second. After 0.5 seconds the player still drives, and after 2.5
    // seconds the rewind has taken over the controls.
    mission.Game().StartCrashHandlingProcess(CrashContext::EndAreaCrash, 1);
    mission.Wait(0.5f);
    EXPECT_EQ(InputManager::Profile(), ProfileState::Gameplay) << "his keys would choose among the buttons of the HUD";
    mission.Wait(2);
    EXPECT_EQ(InputManager::Profile(), ProfileState::Menu) << "he turns back time";
}

// The van is turned in three ways and met from six metres away on a line that is a little off its
// middle, so that the quad hits it at a corner.
TEST(CrashHandling, UnderProtectionAQuadBumpsIntoAParkedVanAndDoesNotClimbIt)
{
    Mission mission("level56");
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    const engine::Vector3 place{-50, 0.1f, -66};
    const auto van = engine::Template::Copy("Prefabs/PerLevel/Props/DeliveryVan", {.position = place});
    const Vehicle& quad = *mission.Game().Vehicle;
    const engine::Camera& camera = *CameraSettingsManager::Instance().CarCamera()->camera;
    for (const auto& [turn, aside] : {std::pair{135.0f, -1.6f}, {205.0f, -1.0f}, {235.0f, 1.7f}}) // the van's corners
    {
        van->SetRotation(engine::Quaternion::Euler(0, turn, 0));
        mission.Put(place + engine::Vector3{aside, 0, -6}, 0);
        mission.Wait(1);
        // The crash is called and its rewind is stopped at once, which leaves the quad under
        // protection where it stands.
        mission.Game().CallCrashHandling(CrashContext::RegularCrash);
        GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular);
        mission.world.input->Hold(engine::Key::Up);
        float up = 0, tilt = 0;
        // The condition serves as a probe: it keeps the greatest height and tilt of the whole run
        // and returns false, so that all four seconds are driven.
        mission.RunUntil(
            [&] {
                up = std::max(up, quad.Position().y);
                // The height of the camera's right-hand direction is the sine of its roll, so the
                // limit of 0.15 below is a bit less than 9 degrees.
                tilt = std::max(tilt, std::abs(camera.Object().Right().y));
                return false;
            },
            4);
        mission.world.input->Release(engine::Key::Up);
        // Makes sure that the quad has met the van. Had it driven past, the limits below would
        // hold for no good reason.
        EXPECT_TRUE(quad.LeansOnSomething()) << turn;
        EXPECT_LT(up, 0.4f) << turn;
        EXPECT_LT(tilt, 0.15f) << turn << ": the picture";
    }
}

// Builds a ramp and a wall beside it, then steers the quad against the wall while it climbs. It
// has to touch the wall and still be moving, so the wall may slow it but not hold it.
TEST(CrashHandling, UnderProtectionAQuadDrivesUphillAlongAWall)
{
    Mission mission("level56");
    mission.SendCarsHome();
    mission.Start();
    const engine::Vector3 place{-50, 0, -66};
    const engine::Quaternion uphill = engine::Quaternion::Euler(-10, 0, 0);
    const auto stand = [&](const engine::Vector3& size, const engine::Vector3& at, const engine::Quaternion& turn) {
        const engine::Handle<engine::BoxCollider> box = mission.world.New<engine::BoxCollider>();
        box->SetSize(size);
        box->Object().SetPose(place + at, turn);
        return box;
    };
    // The wall is one metre thick with its middle at 1.3, so its near face is at 0.8. The quad
    // starts at 0.1, which leaves 0.7 metres from its middle to the wall.
    stand({1, 20, 40}, {1.3f, 0, 10}, {});
    // The box is one metre thick, so its middle lies half a metre below the slope and 20 metres
    // along it. That way its upper face starts at the place itself and rises from there.
    stand({6, 1, 40}, uphill * engine::Vector3{0, -0.5f, 20}, uphill)
        ->Object()
        .SetLayer(engine::Layers::Current().Index("IgnoreVehicleCollisions"));
    // Three metres along, the slope is about 0.53 metres high. The quad starts above it and has a
    // second to settle.
    mission.Put(place + engine::Vector3{0.1f, 0.8f, 3}, 0);
    mission.Wait(1);
    mission.Game().CallCrashHandling(CrashContext::RegularCrash);
    GameStateRecorder::Instance()->StopRewind(StopRewindMethod::Regular);
    mission.world.input->Hold(engine::Key::Up);
    mission.world.input->Hold(engine::Key::Right);
    mission.Wait(3);
    EXPECT_TRUE(mission.Game().Vehicle->LeansOnSomething());
    EXPECT_GT(mission.Game().Vehicle->Velocity(), 2);
}

// Lets the motorbike crash for real, then stops the rewind almost at the moment of the crash, so
// that the protection begins right beside the house.
TEST(CrashHandling, UnderProtectionAMotorbikeStaysOutsideTheHouseThatItHit)
{
    Mission mission("level55");
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    const Vehicle& motorbike = *mission.Game().Vehicle;
    mission.Put({-54, 0.1f, -9.3f}, 135);
    mission.Game().Vehicle->Rigidbody()->SetVelocity(motorbike.Object().Forward() * 8);
    mission.world.input->Hold(engine::Key::Up);
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    // The rest makes sense only after a crash, so the test ends here if none happens within three
    // seconds.
    ASSERT_TRUE(mission.RunUntil([&] { return recorder.State() == RecorderState::Rewinding; }, 3));
    // Goes back by a tenth of a second only, which at 8 metres per second is less than a metre.
    recorder.SetTime(recorder.RecordingEndTime() - 0.1f);
    recorder.StopRewind(StopRewindMethod::BulletTime);
    mission.Wait(5);
    EXPECT_GT(motorbike.Position().y, 0) << "it has sunk in where there is no ground";
}

// The pad steers fully to the left at full throttle in all three rounds, as nothing lets go of it
// in between.
TEST(CrashHandling, AMotorbikeThatIsSteeredIntoAHouseStaysOutside)
{
    Mission mission("level54");
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    const Vehicle& motorbike = *mission.Game().Vehicle;
    mission.world.input->NextPads().assign(1, {.name = "Pad", .leftX = -1, .rightTrigger = 1});
    for (const float yaw : {235.0f, 245.0f, 255.0f})
    {
        mission.Put({-138.5f, 0.15f, -13}, yaw);
        mission.Game().Vehicle->Rigidbody()->SetVelocity(motorbike.Object().Forward() * 9);
        // Inside means x between -146 and -140 and z below -14.03. The run stops as soon as this
        // is met, so false means that the motorbike has stayed out for the whole five seconds.
        const auto isInside = [&] { return std::abs(motorbike.Position().x + 143) < 3 && motorbike.Position().z < -14.03f; };
        EXPECT_FALSE(mission.RunUntil(isInside, 5)) << yaw;
    }
}

// Six runs in the same level, with two directions and three speeds. The negative speed makes the
// motorbike roll backwards, towards greater z, where the house begins at about 25.6.
TEST(CrashHandling, AMotorbikeThatBacksIntoACarBesideAHouseStaysOnTheGround)
{
    Mission mission("level51");
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    Vehicle& motorbike = *mission.Game().Vehicle;
    for (const float turn : {140.0f, 150.0f})
        for (const float speed : {5.0f, 8.5f, 11.0f})
        {
            mission.Put({155.1f, 0.15f, 24}, turn);
            motorbike.Rigidbody()->SetVelocity(motorbike.Object().Forward() * -speed);
            mission.world.input->Hold(engine::Key::Down);
            float up = 0;
            // Keeps the greatest height and also ends the run above two metres, since the limit of
            // 0.6 is broken by then anyway.
            mission.RunUntil([&] { return (up = std::max(up, motorbike.Position().y)) > 2; }, 5);
            EXPECT_LT(up, 0.6f) << turn << ", " << speed;
            EXPECT_LT(motorbike.Position().z, 25.6f) << turn << ", " << speed << ": it has got into the house";
        }
}

TEST(CrashHandling, AMotorbikeThatBacksIntoAParkedCarStaysOutside)
{
    struct Case
    {
        float x, turn, speed;
    };
    for (const Case& c : {Case{156.8f, 184, 3}, {156.8f, 184, 6}, {156.4f, 172, 8}})
    {
        // Each case loads the level anew, so that whatever an earlier run has moved is back in its
        // place.
        Mission mission("level51");
        Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
        mission.SendPeopleHome();
        mission.SendCarsHome();
        mission.Start();
        const Vehicle& motorbike = *mission.Game().Vehicle;
        mission.Put({c.x, 0.15f, 21.5f}, c.turn);
        mission.Game().Vehicle->Rigidbody()->SetVelocity(motorbike.Object().Forward() * -c.speed);
        mission.world.input->Hold(engine::Key::Down);
        mission.Wait(6);
        EXPECT_LT(motorbike.Position().z, 25.6f) << c.x << ", " << c.turn << ", " << c.speed;
    }
}

// One crate is touched during the protection, the other one only after it. The first stays
// forgiven, the second counts as a crash, which also shows that the protection has really ended.
TEST(CrashHandling, WhatWasPushedAsideUnderProtectionMayBeTouchedAgain)
{
    Mission mission("level39");
    mission.Start();
    std::vector<engine::Contact> crates;
    for (const auto& body : mission.world.FindAll<engine::RigidBody>())
        if (body->Object().Name() == "Crate")
            crates.push_back({.body = body, .object = &body->Object()});
    ASSERT_GT(crates.size(), 1);
    // Raises the collision by hand, so no crate has to be driven into, and tells whether it is
    // handled as a crash.
    const auto touch = [&](const engine::Contact& crate) {
        mission.Game().Vehicle->VehicleCollision.Raise(crate);
        return CrashHandling::Instance()->IsHandlingCrash;
    };
    // Baby is chosen for this one crash, because it gives protection without a rewind. Normal is
    // set again before the contacts, so that a crash that counts has to wait for an answer and can
    // be seen in the flag.
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
    CrashHandling::Instance()->HandleCrash(CrashContext::RegularCrash);
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Normal);
    EXPECT_FALSE(touch(crates[0]));
    mission.Wait(6.1f);
    EXPECT_FALSE(touch(crates[0]));
    EXPECT_TRUE(touch(crates[1]));
}

// Here the contact has no body, unlike the crates above. It is forgiven while the vehicle is still
// beside it, even after the protection, but counts again once the vehicle has been away.
TEST(CrashHandling, WhoLeansOnSomethingAsTheProtectionEndsMayGetAwayFromIt)
{
    Mission mission("level03");
    mission.Start();
    const engine::Contact wall{.object = mission.world.NewObject("wall")};
    const auto touch = [&] {
        mission.Game().Vehicle->VehicleCollision.Raise(wall);
        return CrashHandling::Instance()->IsHandlingCrash;
    };
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
    CrashHandling::Instance()->HandleCrash(CrashContext::RegularCrash);
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Normal);
    EXPECT_FALSE(touch());
    mission.Wait(6.1f);
    EXPECT_FALSE(touch());
    const engine::Vector3 place = mission.Game().Vehicle->Position();
    // Moves the vehicle three metres ahead in the same direction, and the short wait gives the
    // game time to notice that it has left the wall.
    mission.Put(place + mission.Game().Vehicle->Object().Forward() * 3, mission.Game().Vehicle->Object().EulerAngles().y);
    mission.Wait(0.1f);
    EXPECT_TRUE(touch());
}

// The quad runs along a wall under protection, brakes and stands still. It must still count as
// leaning on the wall then, though it no longer pushes against it.
TEST(CrashHandling, AQuadThatStopsBesideAWallLeansOnItStill)
{
    Mission mission("level57");
    mission.Start();
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
    CrashHandling::Instance()->HandleCrash(CrashContext::RegularCrash);
    const Vehicle& quad = *mission.Game().Vehicle;
    const engine::Handle<engine::BoxCollider> wall = mission.world.New<engine::BoxCollider>("wall");
    wall->SetSize({1, 4, 20});
    // The wall is placed as seen from the quad, with its middle 1.3 metres to the right and 4
    // ahead. The turn by 8 degrees brings it about 0.14 metres closer with each metre, so the quad
    // meets it at a flat angle just by driving straight on.
    wall->Object().SetPose(quad.Object().PointToWorld({1.3f, 1, 4}), quad.Object().Rotation() * engine::Quaternion::Euler(0, -8, 0));
    mission.world.input->Hold(engine::Key::Up);
    ASSERT_TRUE(mission.RunUntil([&] { return quad.LeansOnSomething(); }, 4));
    mission.world.input->Release(engine::Key::Up).Hold(engine::Key::Down);
    // The brake is let go below 0.6, before the quad would start to back away from the wall.
    ASSERT_TRUE(mission.RunUntil([&] { return quad.Velocity() < 0.6f; }, 4));
    mission.world.input->Release(engine::Key::Down);
    mission.Wait(1);
    EXPECT_TRUE(quad.LeansOnSomething()) << "else it counts as parked";
}

// The same level gives different answers by the kind of crash: a regular one lets the player drive
// on, while being stuck or outside the area starts the rewind. Each kind gets its own mission, so
// that no rewind is left over from the one before.
TEST(CrashHandling, PatientsForgiveABumpButWhoCannotDriveOnTurnsBackTime)
{
    using enum CrashContext;
    for (const auto& [context, turnsBack] : {std::pair{RegularCrash, false}, {StuckCrash, true}, {EndAreaCrash, true}})
    {
        Mission mission("level18");
        mission.Start();
        mission.Wait(1);
        mission.Game().StartCrashHandlingProcess(context);
        EXPECT_EQ(GameStateRecorder::IsTurningBack(), turnsBack) << engine::NameOf(context);
    }
}

TEST(CrashHandling, WhatComesAfterTheGoalIsNoCrash)
{
    Mission mission("level05");
    GameManager& game = mission.Game();
    // Leaves a crash pending: it would count after 2.5 seconds, and only two have passed when this
    // returns.
    const auto leaveTheArea = [&] {
        mission.Start();
        mission.Wait(2);
        game.StartCrashHandlingProcess(CrashContext::EndAreaCrash, 2.5f);
        mission.Wait(2);
    };
    leaveTheArea();
    game.LoadLevel(true); // the first step's goal was reached
    mission.Load();
    // This second goes past the moment at which the old crash would have counted. Loading the next
    // step has to drop it.
    mission.Wait(1);
    EXPECT_FALSE(GameStateRecorder::IsTurningBack());
    leaveTheArea();
    // The second way to reach the goal: the same level goes on, and the animation of the end has
    // to call off the pending crash.
    game.PlayEndGameAnimation();
    mission.Wait(1);
    EXPECT_FALSE(GameStateRecorder::IsTurningBack());
    EXPECT_FALSE(CrashHandling::Instance()->IsHandlingCrash);
}
}
