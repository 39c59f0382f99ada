/*
 * Puts vehicles into places they cannot leave, or can only just leave, and checks whether the game
 * sends them back in time, lets them play on or ends the mission. Most tests use Carefree, which
 * starts a level without counting collisions, so that a rewind comes from being stuck. The last
 * tests use a plain Mission, where crashes count, and check when they are forgiven. Many waits
 * last 12 seconds, because the slow device class remembers only ten.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "levels/Mission.h"

#include <gtest/gtest.h>

#include <random>

namespace Trevalo
{
namespace
{
using engine::Key;
using engine::Pad;
using engine::Vector3;

/// The easiest difficulty, where collisions don't count, on a slow machine, which records ten seconds for a rewind.
struct Carefree : Mission
{
    explicit Carefree(const std::string& level) : Mission(level, false, Performance::DevicePerformanceClass::Slow)
    {
        Start();
        Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
        Wait(3);
    }
    // Places a wall across the car's path, in the car's own space at this moment; a negative
    // distance puts it behind. The wall is 1 thick, so at 3.8 its near face is 3.3 from the car's
    // origin.
    void PutWall(float ahead)
    {
        const engine::SceneObject& car = Game().Vehicle->Object();
        const engine::Handle<engine::BoxCollider> wall = world.New<engine::BoxCollider>("wall");
        wall->SetSize({8, 4, 1});
        wall->Object().SetPose(car.PointToWorld({0, 1, ahead}), car.Rotation());
    }
    static bool IsGoingBack() { return GameStateRecorder::Instance()->State() == RecorderState::Rewinding; }
    bool IsSentBack(float seconds) { return RunUntil(IsGoingBack, seconds); }
    // The key is released whether or not the rewind came, so the next attempt starts with free
    // controls.
    bool IsSentBack(Key key, float seconds)
    {
        world.input->Hold(key);
        const bool isSentBack = IsSentBack(seconds);
        world.input->Release(key);
        return isSentBack;
    }
    // Reversing is only tried if four seconds forwards did not bring a rewind, so one call takes
    // at most eight seconds.
    bool IsSentBackTryingBothWays() { return IsSentBack(Key::Up, 4) || IsSentBack(Key::Down, 4); }
    void GoOn()
    {
        // Hides the base method and fails the test when the mission refuses to go on.
        EXPECT_TRUE(Mission::GoOn()) << "he can only give up";
        Wait(0.5f);
    }
};
}

TEST(StuckVehicle, WhoLiesOnHisSideOrRoofGoesBackToWhenHeStood)
{
    // One car lies just past its side, the other on its roof.
    for (const float roll : {95.0f, 180.0f})
    {
        Carefree mission("level01");
        const engine::SceneObject& car = mission.Game().Vehicle->Object();
        for (int i = 0; i < 5; ++i)
        {
            mission.Put(car.Position() + Vector3::Up() * 1.5f, 0);
            // Set after Put, which gives the vehicle a heading of its own; the added height keeps
            // the rolled car out of the ground.
            mission.Game().Vehicle->Rigidbody()->SetRotation(engine::Quaternion::Euler(0, 0, roll));
            ASSERT_TRUE(mission.IsSentBack(6)) << roll;
            // An upward part above 0.9 means a tilt of less than about 26 degrees.
            EXPECT_GT(car.Up().y, 0.9f) << roll << ", " << i;
            EXPECT_EQ(mission.Game().FailureCause, FailureCause::Stuck);
            mission.GoOn();
        }
    }
}

TEST(StuckVehicle, WhoFallsThroughTheGroundGoesBackToTheStreet)
{
    Carefree mission("level51");
    const engine::SceneObject& motorbike = mission.Game().Vehicle->Object();
    mission.Put(motorbike.Position() - Vector3::Up() * 1.5f, 0);
    ASSERT_TRUE(mission.IsSentBack(6));
    EXPECT_GT(motorbike.Position().y, -0.5f);
}

TEST(StuckVehicle, WhoIsWedgedGoesBackHoweverOftenHeGoesOnAtOnce)
{
    for (const float room : {3.8f, 4.8f}) // the larger gap leaves room to move to and fro
    {
        Carefree mission("level03");
        const engine::SceneObject& car = mission.Game().Vehicle->Object();
        // Trap and walls are all measured from the starting pose, before the car is moved. With
        // walls 1 thick, the free length is 2 * 3.8 - 1 = 6.6 or 2 * 4.8 - 1 = 8.6.
        const Vector3 trap = car.PointToWorld({0, 0.1f, 20});
        mission.PutWall(20 - room);
        mission.PutWall(20 + room);
        for (int i = 0; i < 5; ++i)
        {
            mission.Put(trap, car.EulerAngles().y);
            // The second round of both directions runs only if the first brought nothing, which
            // allows up to 16 seconds.
            ASSERT_TRUE(mission.IsSentBackTryingBothWays() || mission.IsSentBackTryingBothWays()) << room << ", " << i;
            EXPECT_GT(Distance(car.Position(), trap), 10) << room << ", " << i;
            mission.GoOn();
        }
    }
}

TEST(StuckVehicle, WhoWasWedgedForLongerThanIsRememberedLosesInTheEnd)
{
    Carefree mission("level03");
    mission.PutWall(3.8f);
    mission.PutWall(-3.8f);
    // Longer than the ten seconds remembered, so each recorded place lies between the walls and
    // going back cannot free the car.
    mission.Wait(12);
    ASSERT_TRUE(mission.IsSentBackTryingBothWays());
    mission.GoOn();
    EXPECT_FALSE(mission.IsSentBackTryingBothWays());
    EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << "he may still get away";
    // The first round after going on leaves the game playing; these two add up to 16 more seconds,
    // after which the mission must be lost.
    for (int i = 0; i < 2; ++i)
        EXPECT_FALSE(mission.IsSentBackTryingBothWays());
    EXPECT_EQ(mission.Game().GameResult, GameResult::Failed);
    EXPECT_EQ(mission.Game().FailureCause, FailureCause::Stuck);
}

TEST(StuckVehicle, WhoseWheelsHangInTheAirGoesBackOnceHeHasTriedBothWays)
{
    Carefree mission("level03");
    const engine::Handle<engine::BoxCollider> edge = mission.world.New<engine::BoxCollider>("edge");
    edge->SetSize({1, 1, 2});
    edge->Object().SetLayer(engine::Layers::Current().Index("IgnoreVehicleCollisions"));
    const engine::SceneObject& car = mission.Game().Vehicle->Object();
    // Placed by the car's pose before the car is lifted, so the car comes down on top of the
    // block.
    edge->Object().SetPose(car.PointToWorld({0, 0.3f, 0}), car.Rotation());
    mission.Put(car.Position() + Vector3::Up(), car.EulerAngles().y);
    // Four seconds forwards are not enough on their own; the rewind may come only once reversing
    // has failed too.
    EXPECT_FALSE(mission.IsSentBack(Key::Up, 4));
    EXPECT_TRUE(mission.IsSentBack(Key::Down, 4));
}

TEST(StuckVehicle, WhoRacesUpTheBeachWithABoatGetsAwayOrGoesBack)
{
    for (const char* level : {"level21", "level31", "level46"}) // gets stuck, slides along it, ends up ashore
    {
        Carefree mission(level);
        const engine::SceneObject& boat = mission.Game().Vehicle->Object();
        mission.Put({-150, 0, 30}, 180);
        // At a heading of 180 degrees forwards is -z, so the boat runs bow first at the shore.
        mission.Game().Vehicle->Rigidbody()->SetVelocity({0, 0, -16});
        const bool isSentBack = mission.IsSentBack(Key::Up, 10);
        const Vector3 there = boat.Position();
        // Either outcome will do: the boat backs off by more than 10, or the game sends it back.
        const auto isAway = [&] { return mission.IsGoingBack() || Distance(boat.Position(), there) > 10; };
        mission.world.input->Hold(Key::Down);
        EXPECT_TRUE(isSentBack || mission.RunUntil(isAway, 20)) << level << " is held there";
    }
}

TEST(StuckVehicle, WhoCrashesAgainAndAgainInACornerGetsOutOfIt)
{
    for (unsigned seed = 0; seed < 3; ++seed)
    {
        Mission mission("level42", false, Performance::DevicePerformanceClass::Slow);
        mission.SendPeopleHome();
        mission.SendCarsHome();
        const Vector3 corner{-83.5f, 0.1f, -12.6f}; // between a shop, a lamp post and a traffic light
        mission.Put(corner, 90);
        mission.Start();
        mission.Wait(12); // the recording no longer reaches back to before the corner
        int crashes = 0;
        // Drives with one steering and one pedal until the car is more than 8 from the corner or
        // the time is up. Rewinds on the way are counted and resumed inside the condition, so one
        // attempt may span several.
        const auto getsOut = [&](float steer, bool back, float seconds) {
            std::vector<Pad>& pads = mission.world.input->NextPads();
            return mission.RunUntil(
                [&] {
                    // The pad is neutral while the game goes on, so the pedal of this attempt is
                    // not already pressed then.
                    pads.assign(1, {.name = "Pad"});
                    if (GameStateRecorder::Instance()->State() == RecorderState::Rewinding)
                    {
                        // Adds one for a crash only; being sent back as stuck does not count.
                        crashes += mission.Game().FailureCause == FailureCause::Crash;
                        EXPECT_TRUE(mission.GoOn(0.1f));
                    }
                    pads.assign(1, {.name = "Pad", .leftX = steer, .leftTrigger = float(back), .rightTrigger = float(!back)});
                    return Distance(mission.Game().Vehicle->Position(), corner) > 8;
                },
                seconds);
        };
        std::mt19937 chance(seed);
        const auto random = [&](float from, float to) { return std::uniform_real_distribution<float>(from, to)(chance); };
        bool isOut = false;
        // Rounding a number from -1.4 to 1.4 gives -1, 0 or 1, so the wheel is straight or fully
        // turned. Even attempts reverse, odd ones drive forwards.
        for (int i = 0; i < 40 && !isOut; ++i)
            isOut = getsOut(std::round(random(-1.4f, 1.4f)), i % 2 == 0, random(1, 4));
        EXPECT_TRUE(isOut) << seed;
        EXPECT_LE(crashes, 2) << seed << ", on the way out";
    }
}

TEST(StuckVehicle, WhoTakesLongToParkCrashesAtEveryTouch)
{
    Mission mission("level05", false, Performance::DevicePerformanceClass::Slow);
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    mission.Put({-25.9f, 0.1f, -86}, 0); // behind the car beside the bay
    // Here too the recording holds nothing but this place, yet each touch must still count as a
    // crash: waiting alone earns no forgiveness.
    mission.Wait(12);
    const auto crashes = [&](Key key, float seconds) {
        mission.world.input->Hold(key);
        const bool hasCrashed = mission.RunUntil(Carefree::IsGoingBack, seconds);
        mission.world.input->Release(key);
        return hasCrashed;
    };
    for (int i = 0; i < 5; ++i)
    {
        ASSERT_TRUE(crashes(Key::Up, 5)) << i;
        ASSERT_TRUE(mission.GoOn());
        // Whether backing off or braking ends in a rewind does not matter here; only the forward
        // touches are required to crash.
        crashes(Key::Down, 2);
        crashes(Key::Space, 3);
    }
}

TEST(StuckVehicle, WhoStartsAnewCrashesAtTheFirstTouch)
{
    Mission mission("level03", false, Performance::DevicePerformanceClass::Slow);
    mission.SendPeopleHome();
    mission.SendCarsHome();
    const engine::SceneObject& car = mission.Game().Vehicle->Object();
    const engine::Handle<engine::BoxCollider> wall = mission.world.New<engine::BoxCollider>("wall");
    wall->SetSize({8, 4, 1});
    // Stands ahead of the starting pose, so the restarted car must meet it again.
    wall->Object().SetPose(car.PointToWorld({0, 1, 7}), car.Rotation());
    const auto hold = [&](Key key, float seconds) {
        mission.world.input->Hold(key);
        const bool hasCrashed = mission.RunUntil(Carefree::IsGoingBack, seconds);
        mission.world.input->Release(key);
        return hasCrashed;
    };
    // Two crashes in the same place make up a history that the restart has to forget.
    for (int i = 0; i < 2; ++i)
    {
        ASSERT_TRUE(hold(Key::Up, 5));
        ASSERT_TRUE(mission.GoOn());
        hold(Key::Down, 1);
        mission.Wait(5); // until crashes count again
    }
    mission.Game().RestartLevel();
    mission.Load();
    mission.Start();
    hold(Key::Space, 12); // the recording no longer reaches back to the start
    EXPECT_TRUE(hold(Key::Up, 5)) << "forgiven for the crashes of the run before";
}

TEST(StuckVehicle, WhoCanGetAwayIsNotStuck)
{
    Carefree mission("level03");
    mission.world.input->Hold(Key::Space);
    EXPECT_FALSE(mission.IsSentBackTryingBothWays()) << "the handbrake is on";
    mission.world.input->Release(Key::Space);
    mission.PutWall(3.8f);
    EXPECT_FALSE(mission.IsSentBack(Key::Up, 12));
    // Reversing for 1.2 s and advancing for 0.9 s looks like struggling in a gap, but the car has
    // free road behind it, so no rewind may come.
    for (int i = 0; i < 5; ++i)
        EXPECT_FALSE(mission.IsSentBack(Key::Down, 1.2f) || mission.IsSentBack(Key::Up, 0.9f)) << "he has room behind";
}
}
