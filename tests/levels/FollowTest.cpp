/*
 * Plays missions frame by frame and checks how the distance between the patrol car and the ghost
 * car ahead decides their outcome. Several cases build a Pursuit, set ElapsedTime to jump along
 * the drive, and then call Hold, which puts the car back at its distance in each frame while play
 * lasts. The verdict is read from the game state, the failure cause and the texts on screen.
 * GhostManager supplies the ghost car, so a mission has to be loaded before its position can be
 * asked for.
 */
#include "Mission.h"
#include "engine/physics/RigidBody.h"
#include "navigation/FollowIndicator.h"
#include "navigation/map/MRRadar.h"
#include "scoring/ghosts/FollowVehicleFinish.h"
#include "scoring/ghosts/GhostManager.h"
#include "scoring/ghosts/GhostPlayer.h"
#include "ui/widgets/BarProgress.h"
#include "ui/widgets/RoundProgress.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// The mission in which a patrol car follows a van.
struct Pursuit : Mission
{
    Pursuit() : Mission("level13")
    {
        Start();
        // Hold moves the car about regardless of what is in the way, so a contact must not end the
        // run before the distance does.
        game->Vehicle->cancollide = false;
    }
    /// Keeps the patrol car at this distance from the van.
    void Hold(float distance, float seconds)
    {
        const SceneObject& van = NorvelGhost::GhostManager::Instance()->ghostCar->Object();
        RunUntil(
            [&] {
                // Once the game is decided the car is left alone, and a further Hold returns
                // without running a frame.
                if (game->GameState() != GameState::Playing)
                    return true;
                // Measured along the van's own heading, so the car follows through bends. A
                // negative distance puts it in front: -25 means 25 ahead. Put also stops the car,
                // which therefore has no speed of its own after a Hold.
                Put(van.Position() - van.Forward() * distance + Vector3::Up() * 0.1f, van.EulerAngles().y);
                return false;
            },
            seconds);
    }
};
}

/// Each case has one distance for the drive, and another for the van's arrival.
TEST(FollowVehicleFinish, AsksForTheRightDistanceAndMostOfAllInTheEnd)
{
    struct Case
    {
        float distance, atEnd;
        GameResult result;
        const char* wanted;
    };
    // The drive at 22 goes well, so in the last two cases only the arrival at 12 or 46 can cause
    // the failure.
    for (const Case& c : {Case{22, 22, GameResult::Finished, "10–35 m"}, Case{12, 12, GameResult::Failed, ""},
                          Case{46, 46, GameResult::Failed, ""}, Case{22, 12, GameResult::Failed, ""}, Case{22, 46, GameResult::Failed, ""}})
    {
        Pursuit mission;
        mission.Game().ElapsedTime = 33; // the van's drive is nearly over
        mission.Hold(c.distance, 10);
        // With equal distances the mission may already be lost here, as 12 or 46 throughout uses
        // up the five seconds within the first ten.
        if (c.distance != c.atEnd)
            EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << c.distance << " m";
        if (*c.wanted)
            EXPECT_EQ(mission.Text("wanted"), c.wanted);
        mission.Hold(c.atEnd, 6);
        // Hold stops at the first state after Playing, so the animation is still on and the end
        // screen not yet reached.
        EXPECT_EQ(mission.Game().GameState(), GameState::EndGameAnimation) << c.distance << " m, then " << c.atEnd;
        EXPECT_EQ(mission.Game().GameResult, c.result) << c.distance << " m, then " << c.atEnd;
    }
}

TEST(FollowVehicleFinish, AWrongDistanceMayLastFiveSecondsEachTime)
{
    Pursuit mission;
    const RoundProgress& timer = *FollowIndicator::Instance()->roundProgressDistance;
    struct Case
    {
        float distance, seconds;
        bool isWarned;
    };
    // Too far for 2 seconds and too near for 1 add up to 3, still below five. The next 4 and 4
    // seconds would make 8 if the time at 22 between them didn't start the count afresh.
    for (const Case& c :
         {Case{46, 2, true}, Case{12, 1, true}, Case{22, 5, false}, Case{12, 4, true}, Case{22, 2, false}, Case{46, 4, true}})
    {
        mission.Hold(c.distance, c.seconds);
        EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << c.distance << " m";
        EXPECT_EQ(timer.Object().IsActive() && timer.IsRunning(), c.isWarned) << c.distance << " m";
    }
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    // The loop ended with 4 seconds at 46. Another 4.5 are survived only if the rewind gives the
    // time back.
    recorder.StartRewind();
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Hold(46, 4.5f);
    EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << "all five seconds lie ahead again";
    MenuManager::Instance().OpenMenu("PauseMenu");
    mission.Wait(2);
    MenuManager::Instance().CloseMenu("PauseMenu");
    mission.RunUntil([&] { return !mission.Game().IsPaused(); }, 5);
    // 4.5 seconds before the pause and 1 after it make 5.5, which is over the limit. Had the pause
    // reset the count, the game would go on.
    mission.Hold(46, 1); // a pause changes nothing
    EXPECT_EQ(mission.Game().FailureCause, Gameplay::FailureCause::TooFar);
}

TEST(FollowVehicleFinish, WhoOvertakesIsSeen)
{
    Pursuit mission;
    mission.Game().ElapsedTime = 10;
    mission.Hold(-25, 1);
    EXPECT_EQ(mission.Messages(), "Stay behind them");
    // Together with the first second this makes 6 in front of the van. Having overtaken counts as
    // too near, even at 25 m.
    mission.Hold(-25, 5);
    EXPECT_EQ(mission.Game().FailureCause, Gameplay::FailureCause::TooNear);
}

TEST(FollowVehicleFinish, WhoFloorsItAtOnceHasThreeSecondsUntilHeIsTooNear)
{
    for (const char* level : {"level13", "level33"})
    {
        Mission mission(level);
        mission.Start();
        mission.world.input->Hold(Key::Up);
        // The test stops at the first frame with another bracket, so false means that the distance
        // was right in all three seconds.
        EXPECT_FALSE(
            mission.RunUntil([] { return FollowIndicator::Instance()->Distance() != FollowIndicator::DistanceBracket::JustRight; }, 3))
            << level << ": " << mission.Text("metres");
    }
}

TEST(FollowVehicleFinish, WhoDrivesIntoThemHasCrashed)
{
    for (const char* level : {"level13", "level33"})
    {
        Mission mission(level);
        mission.Start();
        const SceneObject& ahead = NorvelGhost::GhostManager::Instance()->ghostCar->Object();
        mission.Game().ElapsedTime = 8;
        // Frames have to pass at the new time before the position of the car ahead is read.
        mission.Wait(0.1f);
        mission.Put(ahead.Position() - ahead.Forward() * 13, ahead.EulerAngles().y);
        // Set after Put, which clears the velocity. A plain Mission is used here, as Pursuit
        // switches collisions off.
        mission.Game().Vehicle->Rigidbody()->SetVelocity(ahead.Forward() * 20);
        mission.RunUntil([&] { return !mission.hit.empty(); }, 3);
        EXPECT_TRUE(mission.hit.starts_with("ghost")) << level << ": " << mission.hit;
        EXPECT_EQ(mission.Text("metres"), "0 m") << level;
    }
}

TEST(FollowVehicleFinish, WhoDrivesOnInTheEndStaysBehindTheVan)
{
    Pursuit mission;
    const SceneObject& van = NorvelGhost::GhostManager::Instance()->ghostCar->Object();
    mission.Game().ElapsedTime = 43;
    mission.Hold(17, 12);
    ASSERT_EQ(mission.Game().GameState(), GameState::EndGameAnimation);
    // The car stands still after Hold, so it gets back the speed of someone who simply drives on.
    mission.Game().Vehicle->Rigidbody()->SetVelocity(van.Forward() * 8.4f);
    mission.world.input->Hold(Key::Up);
    float between = 17;
    mission.RunUntil(
        [&] {
            if (mission.Game().GameState() != GameState::EndGameAnimation)
                return true;
            // Keeps the last distance measured during the animation; the end screen stops the run
            // before another is taken.
            between = Distance(van.Position(), mission.Game().Vehicle->Position());
            return false;
        },
        6);
    EXPECT_GT(between, 10);
}

TEST(FollowVehicleFinish, IsTheSameInEveryTry)
{
    Mission mission("level13");
    // Both tries share one Mission. Each ends by loading the level again, so that the next Start
    // finds it waiting for the player.
    for (int i = 0; i < 2; ++i)
    {
        mission.Start();
        const std::vector<BarProgress::ColorZone>& zones = FollowIndicator::Instance()->barProgress->colorZones;
        EXPECT_GT(zones[0].zoneIndicator->Position().x - zones[1].zoneIndicator->Position().x, 30) << "marks on the bar, try " << i + 1;
        ASSERT_TRUE(mission.world.Find<MRRadarPointer>());
        EXPECT_TRUE(mission.world.Find<MRRadarPointer>()->ObjectPointed);
        // Nobody touches the throttle after Start, so the van drives away and the mission is lost
        // as too far.
        EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 15));
        EXPECT_EQ(mission.Game().FailureCause, Gameplay::FailureCause::TooFar);
        MenuManager::Instance().CloseAll(false);
        mission.Game().RestartLevel();
        mission.Load();
    }
    Settings::Chosen().SetLevelName("level16"); // the next mission in this town
    mission.Game().LoadLevel(false);
    mission.Load();
    // The ghost belongs to the pursuit and must not survive into a mission without one.
    EXPECT_FALSE(mission.world.Find<NorvelGhost::GhostPlayer>());
}

TEST(FollowVehicleFinish, TheRadarShowsTheVanOnTheSideOnWhichItIsSeen)
{
    Pursuit mission;
    const SceneObject& van = NorvelGhost::GhostManager::Instance()->ghostCar->Object();
    for (const float side : {1.0f, -1.0f})
    {
        PlayerInput::Instance().SetReverseSteering(side < 0); // a mirrored view
        // The car stands 20 to the left of the van, which is therefore seen on the right, or on
        // the left in the mirrored view. Multiplying by side below makes both offsets positive.
        mission.Put(van.Position() - van.Right() * 20 + Vector3::Up() * 0.1f, van.EulerAngles().y);
        mission.world.Frame();
        const float seen = mission.world.Find<MRRadarPointer>()->Position().x - mission.world.Find("radar")->Position().x;
        EXPECT_GT(seen * side, 10);
    }
}
