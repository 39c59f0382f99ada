/*
 * Plays real missions frame by frame and checks how they start, drive, end and load again. A test
 * usually makes a Mission for a level, calls Start, puts the vehicle somewhere or holds keys, and
 * lets time pass with Wait or RunUntil, whose result tells whether the condition came true within
 * the given seconds. It then reads the game state, the texts on the screen or the told events.
 * After a restart or a change of step, Load has to run before the mission can be started again.
 * Difficulty, purchases and configuration are set through shared singletons, mostly followed by a
 * reload that applies them.
 */
#include "Mission.h"
#include "RoadInSight.h"
#include "cameras/ActionCameraController.h"
#include "cameras/CameraSettingsManager.h"
#include "engine/object/LiveState.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/ParticleSystem.h"
#include "levels/PreciseParkingFinish.h"
#include "menus/MenuCommands.h"
#include "mission/CrashHandling.h"
#include "mission/EndingShow.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelDataManager.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/FrameVisual.h"
#include "navigation/WaypointArrow.h"
#include "navigation/WaypointArrowPlate.h"
#include "navigation/WaypointManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "run/MissionRun.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "scoring/StoreManager.h"
#include "server/LoopbackServer.h"
#include "traffic/people/PedestrianManager.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"
#include "ui/widgets/Label.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

using namespace engine;
using namespace Trevalo;

namespace
{
// Records a drive and then repeats parts of it from stored states with the recorded pads. It fails
// if something that influences the driving is missing from LiveState, because the car would then
// leave its recorded way.
TEST(Mission, ACarPutBackAnywhereInTownGoesTheSameWay)
{
    Mission mission("town");
    Traffic_v2::PedestrianManager::Instance()->Object().SetActive(false); // this driver wouldn't stop for them
    mission.SendCarsHome();
    ActionCameraController::Instance()->Object().SetActive(false); // its shots slow the game down
    ScriptedDriver driver(*mission.world.input);
    driver.way = {{-187.2f, 0, 60}, {-187.2f, 0, 4}, {-184.5f, 0, -4}, {-178, 0, -7.5f}, {-55, 0, -7.5f}};
    const Handle<RigidBody> body = mission.Game().Vehicle->Rigidbody();
    const LiveState state(mission.Game().Vehicle->Object());
    struct Moment
    {
        std::vector<std::byte> state;
        Vector3 position;
        Pad pad;
    };
    std::vector<Moment> drive;
    for (int i = 0; i < 1250; ++i)
    {
        driver.Drive(*mission.Game().Vehicle);
        // Taken after the driver has set the pad but before the frame runs, so each moment holds a
        // state together with the input that leads out of it. Stored after the frame, the two
        // would be one step apart.
        drive.push_back({state.Take(), body->Position(), mission.world.input->NextPads()[0]});
        mission.world.Frame(GameClock::Step());
    }
    // A car that stood still would pass the comparison below without proving anything.
    EXPECT_GT(Distance(drive.front().position, drive.back().position), 140);
    // Twelve starts, from frame 100 to frame 1090. The last one reads up to moment 1239, which is
    // still within the 1250 recorded ones.
    for (std::size_t from = 100; from < 1100; from += 90)
    {
        state.Put(drive[from].state);
        float off = 0;
        for (std::size_t i = from; i < from + 150; ++i)
        {
            // Compared before the frame runs, as the position was recorded then. The first round
            // therefore checks Put itself.
            off = std::max(off, Distance(body->Position(), drive[i].position));
            mission.world.input->NextPads()[0] = drive[i].pad;
            mission.world.Frame(GameClock::Step());
        }
        EXPECT_LT(off, 0.01f) << "from " << ToText(drive[from].position);
    }
}

// What a load tells from its beginning. The first load of a Mission shows just the last three
// words of it.
const char* const loading = "records LoadingLevel preload vehicle WaitingForPlayer loaded";

TEST(Mission, TellsWhatHappensInOneOrder)
{
    Mission mission("level03");
    // Story gives what was told since it was last asked, so each expectation below covers one
    // section of the mission.
    EXPECT_EQ(mission.Story(), "vehicle WaitingForPlayer loaded"); // earlier events were raised before the test listened
    mission.Start();
    EXPECT_EQ(mission.Story(), "Playing started");
    mission.Game().RestartLevel();
    mission.Game().RestartLevel(); // refused: it loads already
    mission.Load();
    // One "restart" and one load, though RestartLevel was called twice.
    EXPECT_EQ(mission.Story(), std::string("restart RestartingLevel ") + loading);
    mission.Start();
    // The goal of level03, facing the way it wants. The car is put there at the very start, which
    // is why the result is three stars.
    mission.Put({-49.5f, 0.1f, -72}, 180);
    mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 8);
    EXPECT_EQ(mission.Story(), "Playing started EndGameAnimation swing EndGameScreen finished");
    EXPECT_EQ(mission.Game().CurrentScoreData()->StarCount, 3);
}

// No frame runs between the two calls, so the restart meets a load that has just been asked for.
// It has to win: the mission is back at level05 and not in its next step.
TEST(Mission, StartsAnewThoughItsNextStepWasLoading)
{
    Mission mission("level05");
    mission.Wait(1);
    mission.Game().LoadLevel(true);
    mission.Game().RestartLevel();
    mission.Wait(1);
    EXPECT_EQ(mission.Game().CurrentLevelSettings->LevelName, "level05");
}

// Once the goal is reached, a crash may change neither the state nor the result. The crash is
// reported directly, so the test doesn't depend on something standing in the way.
TEST(Mission, IsWonWhateverIsHitAfterTheGoal)
{
    Mission mission("level03");
    mission.Start();
    mission.Game().PlayEndGameAnimation();
    mission.Game().StartCrashHandlingProcess(CrashContext::EndAreaCrash);
    mission.world.input->Hold(Key::Up); // a held throttle must not cut the final shot short
    // Short enough for the final shot to be still running. A state of EndGameScreen here would
    // mean that the held key had skipped it.
    mission.Wait(0.4f);
    EXPECT_EQ(mission.Game().GameState(), GameState::EndGameAnimation);
    mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 3);
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
}

TEST(Mission, EndsAtFullSpeedThoughTheGoalIsReachedInSlowMotion)
{
    Mission mission("level03");
    mission.Start();
    mission.Put({-49.5f, 0.1f, -72}, 180);
    // Slow motion is switched on after the car stands at the goal, so that the mission ends while
    // it is in force.
    mission.Game().UnpauseBulletTime();
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameAnimation; }, 0.9f));
    // Waits for the animation itself and not for the result screen, so the scale is read as soon
    // as the last shot is over.
    EXPECT_TRUE(mission.RunUntil([&] { return !mission.Game().EndGameAnimation->IsPlaying(); }, 3));
    EXPECT_EQ(GameTime().Scale(), 1);
}

TEST(Mission, IsLostWhenTheTimeIsUp)
{
    // The third value is the text about the remaining way. It names the mission by its number and
    // gives the distance from the place where the time ran out.
    struct Case
    {
        const char* level;
        Vector3 place;
        const char* left;
    };
    for (const Case& c : {Case{"level01", {-178, 0.1f, -7.4f}, "Mission 1 · 110 m from the goal"},
                          Case{"level51", {110, 0.1f, 11.5f}, "Mission 51 · 360 m from the goal"}})
    {
        Mission mission(c.level);
        mission.Start();
        // Throws away what was told so far, so that the story below begins with the end of the
        // time.
        mission.Story();
        mission.Put(c.place, 90);
        // Five seconds are left. For the next four the mission must go on. The second wait then
        // sees the time run out after about one more second and has five left for the ending.
        mission.Game().ElapsedTime = mission.Game().TimeLimit - 5;
        EXPECT_FALSE(mission.RunUntil([&] { return mission.Game().GameState() != GameState::Playing; }, 4));
        mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 6);
        EXPECT_EQ(mission.Story(), "CheckingContinue EndGameAnimation swing EndGameScreen finished");
        EXPECT_EQ(mission.Game().GameResult, GameResult::Failed);
        EXPECT_EQ(mission.Text("cause"), "Time is up");
        EXPECT_EQ(mission.Text("way left"), c.left);
        // A loss enters no time. Zero stands for no best time yet.
        EXPECT_EQ(mission.Game().CurrentScoreData()->TimeBest, 0);
    }
}

TEST(Mission, CountsUpInTheEasiestDifficulty)
{
    for (const char* level : {"level03", "level18"}) // level18 has no time limit in any difficulty
    {
        Mission mission(level);
        // The difficulty takes effect with the next load, hence the restart.
        Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
        mission.Game().RestartLevel();
        mission.Load();
        mission.Start();
        mission.Game().ElapsedTime = 65;
        mission.Wait(0.1f);
        // The label shows the time driven and not the time left: 65 seconds and a tenth are 1:05.
        EXPECT_EQ(mission.Text("left"), "1:05") << level;
    }
}

// Time that was added must go along into the next step. With a limit of L, the increase makes it L
// + 10 and the elapsed time is set to L + 5. If the next step kept that time but went back to L,
// the player would arrive there with minus 5 seconds.
TEST(Mission, GivesAsMuchMoreTimeInItsNextStep)
{
    Mission mission("level05");
    mission.Start();
    mission.Game().IncreaseTimeLimit(10);
    mission.Game().ElapsedTime = mission.Game().TimeLimit - 5;
    mission.Game().LoadLevel(true);
    mission.Load();
    EXPECT_GT(mission.Game().TimeLeft(), 0);
}

// The driver follows a way that leads into an obstacle. The name of what was hit is checked too,
// so a crash into something else on the way doesn't pass for the intended one.
TEST(Mission, IsLostAfterACrash)
{
    struct Case
    {
        const char* level;
        std::vector<Vector3> way; ///< into a parked car or a shop
        const char* hit;
    };
    for (const Case& c : {Case{"parking", {{-11.7f, 0, -121}, {-11.7f, 0, -90}, {-25.5f, 0, -78}}, "SandSaloon"},
                          Case{"level51", {{139, 0, 80.6f}, {125, 0, 100}}, "ground_3_2"}})
    {
        Mission mission(c.level);
        ScriptedDriver driver(*mission.world.input);
        driver.way = c.way;
        EXPECT_TRUE(mission.Drive(driver, 30));
        EXPECT_EQ(mission.Game().GameResult, GameResult::Failed) << c.level;
        EXPECT_EQ(mission.hit, c.hit);
        EXPECT_EQ(mission.Text("cause"), "You crashed");
    }
}

// Start isn't called here: the held throttle alone has to get the car moving from the waiting
// state.
TEST(Mission, TheHandbrakeHoldsACarThatHasJustMovedOff)
{
    Mission mission("level04");
    mission.world.input->Hold(Key::Up);
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().Vehicle->Velocity() > 4.5f; }, 6));
    // The throttle is let go in the same step in which the handbrake is pulled, so three seconds
    // of braking must bring the car practically to rest.
    mission.world.input->Release(Key::Up).Hold(Key::Space);
    mission.Wait(3);
    EXPECT_LT(mission.Game().Vehicle->Velocity(), 0.05f);
}

TEST(Mission, AQuadStaysInItsBayThoughItsRiderStillAccelerates)
{
    Mission mission("level57");
    mission.Start();
    Vehicle& quad = *mission.Game().Vehicle;
    // With the engine off, a second of full throttle may not move the quad by more than a
    // centimetre.
    quad.StopEngine();
    const Vector3 there = quad.Position();
    mission.world.input->Hold(Key::Up);
    mission.Wait(1);
    EXPECT_LT(Distance(quad.Position(), there), 0.01f);
}

// Runs once with a quad and once with a boat, as both have to come to rest by themselves. The
// throttle stays pressed from before the ending until the check, so it is the ending that has to
// take the controls away.
TEST(Mission, AVehicleStopsBehindTheClosingTalkThoughItsDriverStillAccelerates)
{
    for (const char* const name : {"level28", "level06"})
    {
        SCOPED_TRACE(name);
        Mission mission(name);
        mission.listens = true;
        mission.Start();
        mission.world.input->Hold(Key::Up);
        const Vehicle& vehicle = *mission.Game().Vehicle;
        ASSERT_TRUE(mission.RunUntil([&] { return vehicle.Velocity() > 4; }, 4));
        mission.Game().PlayEndGameAnimation();
        mission.Wait(5);
        EXPECT_LT(vehicle.Velocity(), 0.1f);
    }
}

// The down key brakes and, once the vehicle stands, drives backwards. The mission ends at that
// very moment.
TEST(Mission, TheBrakeOnlyBrakesAsTheMissionEnds)
{
    Mission mission("level51");
    mission.Start();
    const Vehicle& bike = *mission.Game().Vehicle;
    mission.world.input->Hold(Key::Up);
    ASSERT_TRUE(mission.RunUntil([&] { return bike.Velocity() > 4; }, 4));
    mission.world.input->Release(Key::Up).Hold(Key::Down);
    // Almost at rest, with the key still down: without the ending, the next thing would be to
    // reverse.
    ASSERT_TRUE(mission.RunUntil([&] { return bike.Velocity() < 0.6f; }, 4));
    mission.Game().PlayEndGameAnimation();
    mission.Wait(1);
    EXPECT_FALSE(bike.IsReversing());
}

// The same key is held for the same three seconds in two places on one road. Beside the fire the
// vehicle must stay within half a metre, and elsewhere it must roll back more than two metres. The
// second part shows that the first isn't merely a car that can't reverse.
TEST(Mission, TheBrakeDrivesBackwardsButNotAwayFromAFire)
{
    Mission mission("level42");
    mission.Start();
    const Vehicle& car = *mission.Game().Vehicle;
    for (const bool isAtFire : {true, false})
    {
        const Vector3 place = isAtFire ? Vector3{69, 0.1f, 14} : Vector3{30, 0.1f, 14};
        mission.Put(place, 90);
        mission.Wait(0.5f);
        mission.world.input->Hold(Key::Down);
        mission.Wait(3);
        mission.world.input->Release(Key::Down);
        // Put with a yaw of 90 the car faces along positive x, so driving backwards makes x
        // smaller.
        if (isAtFire)
            EXPECT_NEAR(car.Position().x, place.x, 0.5f);
        else
            EXPECT_LT(car.Position().x, place.x - 2);
    }
}

// A player who brakes into a stop and keeps his finger on the key must not roll out of it again
// backwards while the stop is being counted.
TEST(Mission, WhoStopsWhereTheRouteAsksForItMayKeepTheBrakePressed)
{
    // a bay, a bus stop, the first of three calls, and one that ends its step
    for (const char* level : {"level05", "level18", "level20", "level57"})
    {
        Mission mission(level);
        VehicleSettingsManager::Instance().CurrentVehicleSettings->SteeringSettings.ManualReverse = false; // no gear lever
        mission.Start();
        mission.Wait(1); // until the stop has appeared
        const SceneObject& stop = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Object();
        const Vehicle& car = *mission.Game().Vehicle;
        // The height is the car's own, since the stop's middle may lie elsewhere. Position and
        // heading are those of the stop.
        mission.Put({stop.Position().x, car.Position().y, stop.Position().z}, stop.EulerAngles().y);
        // A little speed forwards, so that the key really brakes at first and doesn't begin with
        // reversing.
        mission.Game().Vehicle->Rigidbody()->SetVelocity(stop.Forward() * 2);
        mission.Wait(0.1f);
        mission.world.input->Hold(Key::Down);
        // Enough to come to rest from 2 metres a second. The key stays down from here to the end
        // of the round.
        mission.Wait(1.2f);
        EXPECT_LT(car.Velocity(), 0.1f) << level;
        mission.Wait(9); // until the stop is done with
        EXPECT_FALSE(mission.Game().Vehicle->IsReversing()) << level;
    }
}

// One long drive with the throttle held almost throughout: free road, then through a hedge, then a
// rewind, and finally against a wall. The hint to back out may appear in the last part but not
// while the quad is still getting on.
TEST(Mission, HedgesGiveWayAndWhoPushesAWallIsToldToBackOut)
{
    Mission mission("level28"); // a mission with a quad
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    const auto isTold = [&] {
        return std::ranges::any_of(mission.world.FindAll<TextSprite>(),
                                   [](const Handle<TextSprite>& text) { return text->IsEnabled() && text->Text().starts_with("Stuck?"); });
    };
    mission.world.input->Hold(Key::Up);
    mission.Put({-32.8f, 0.1f, 34.5f}, 255);
    mission.Wait(4);
    EXPECT_GT(mission.Game().Vehicle->Velocity(), 2);
    EXPECT_FALSE(isTold());
    Vehicle& quad = *mission.Game().Vehicle;
    // Drives until the quad has passed z, going south, and gives its speed there. It gives 0 if
    // that takes more than five seconds, and the comparisons below then fail.
    const auto speedAt = [&](float z) { return mission.RunUntil([&] { return quad.Position().z < z; }, 5) ? quad.Velocity() : 0; };
    mission.Put({-41, 0.1f, 46}, 180);
    // The three values are worked out from left to right. So outside is the time at z 34, before
    // the hedge, and behind is measured after a further 2.5 metres.
    const float before = speedAt(34), outside = mission.Game().ElapsedTime, behind = speedAt(31.5f);
    // The hedge has to cost speed, but not stop the quad: at 10 before it, between 3 and 8 are
    // allowed behind it.
    EXPECT_GT(behind, before * 0.3f);
    EXPECT_LT(behind, before * 0.8f);
    // A reference, so the checks during the rewind see the current value and not the one from
    // here.
    const float& bent = Environment::Current().bentHedge.w;
    EXPECT_GT(bent, 0);
    const ParticleSystem& leaves = *mission.world.Find("leaves")->Get<ParticleSystem>();
    EXPECT_TRUE(leaves.IsAlive());
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    const float inside = mission.Game().ElapsedTime;
    recorder.StartRewind();
    // Going back to before the hedge must straighten it, and going forward again must bend it. The
    // leaves may hang in the air at neither time.
    for (const float time : {outside - 0.5f, inside})
    {
        recorder.SetTime(time);
        mission.Wait(0.1f);
        EXPECT_EQ(bent > 0, time == inside);
        EXPECT_FALSE(leaves.IsAlive()) << "from before he was there";
    }
    recorder.StopRewind(StopRewindMethod::Regular);
    quad.cancollide = false; // otherwise the house wall would cause a crash
    mission.Put({-50, 0.1f, 26}, 180);
    mission.Wait(6);
    EXPECT_TRUE(isTold());
}

// The same place is tried twice and just the heading differs. Facing 0 the mission goes on and the
// frame keeps its default colour, and facing 180 it is won.
TEST(Mission, ABayCountsOnlyTheRightWayRound)
{
    Mission mission("level02");
    mission.Start();
    mission.Put({-36.5f, 0.1f, 38}, 0);
    EXPECT_FALSE(mission.RunUntil([&] { return mission.Game().GameState() != GameState::Playing; }, 4));
    const Handle<FrameVisual> frame = mission.world.Only<FrameVisual>();
    EXPECT_EQ(frame->Color(), frame->DefaultColor());
    mission.Put({-36.5f, 0.1f, 38}, 180);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameAnimation; }, 4));
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
}

TEST(Mission, ItsGoalIsStillGreenBehindTheResult)
{
    for (const char* level : {"level02", "level03", "level06"}) // a bay, a spot, a berth
    {
        Mission mission(level);
        mission.Start();
        const SceneObject& goal = mission.Game().FinishMonitor->Object();
        const float above = goal.Position().y; // a berth's middle lies high over the water
        // A goal that lies higher than 1 is taken down by its own height, so a berth at 3 puts the
        // boat at about 0. The others are placed a little above the ground.
        mission.Put(goal.PointToWorld({0, above > 1 ? -above : 0.1f, 0}), goal.EulerAngles().y);
        ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 15)) << level;
        mission.Wait(0.5f);
        // Counted because a goal without any marks would run through the loop without a single
        // check.
        int shown = 0;
        for (const Handle<WaypointVisual>& mark : mission.Game().FinishMonitor->FindAllBelow<WaypointVisual>())
        {
            EXPECT_GT(mark->Color().g, mark->Color().r) << level << " " << mark->Object().Name();
            ++shown;
        }
        EXPECT_GT(shown, 0) << level;
    }
}

// Gives the same ride to three kinds of hands: speed up, turn left, brake. Each hand is a function
// that presses something on the input source, so the steps below are the same for all, apart from
// what a mouse needs on the screen.
TEST(Mission, TheMotorbikeObeysKeysPadAndMouse)
{
    struct Hands
    {
        const char* name;
        std::function<void(InputSource&)> gas, left, brake;
    };
    const auto key = [](Key key) { return [key](InputSource& input) { input.Hold(key); }; };
    const auto pad = [](float Pad::* part, float value) {
        return [part, value](InputSource& input) {
            // Replaces whatever pads there were by a single one in its rest position, and then
            // moves the one part that was asked for.
            input.NextPads().assign(1, {.name = "Pad"});
            input.NextPads()[0].*part = value;
        };
    };
    // Places on the screen are counted from its middle, in units of 6 pixels. {90, -38} becomes
    // pixel {1180, 132}.
    const auto pixel = [](Vector2 at) { return Vector2{640, 360} + at * 6; };
    const auto mouse = [&](Vector2 at) {
        return [=](InputSource& input) { input.TouchDown(pixel(at), 0); };
    }; // the window reports the mouse as a finger
    for (const Hands& hands : {Hands{"keys", key(Key::Up), key(Key::Left), key(Key::Down)},
                               Hands{"pad", pad(&Pad::rightTrigger, 1), pad(&Pad::leftX, -1), pad(&Pad::leftTrigger, 1)},
                               Hands{"mouse", mouse({90, -38}), mouse({-80, -15}), mouse({62, -44.5f})}})
    {
        Mission mission("level51");
        InputSource& input = *mission.world.input;
        mission.Put({60, 0.1f, 11.5f}, 90);
        const Vehicle& bike = *mission.Game().Vehicle;
        // Lets go of finger, keys and pads alike, as it doesn't know which of them is in use, and
        // then gives the game a moment to notice.
        const auto letGo = [&] {
            input.TouchUp(0);
            input.ReleaseAll();
            input.NextPads().clear();
            mission.Wait(0.1f);
        };
        if (hands.name == std::string("mouse")) // a click brings up the controls on the screen
        {
            mouse({0, 10})(input);
            mission.Wait(0.1f);
            input.TouchUp(0);
            mission.Wait(0.5f);
        }
        hands.gas(input);
        EXPECT_TRUE(mission.RunUntil([&] { return bike.Velocity() > 8; }, 6)) << hands.name;
        letGo();
        const Vector3 before = bike.Object().Forward();
        hands.left(input);
        if (std::string(hands.name) == "mouse") // round the wheel
            for (int step = 1; step <= 15; ++step)
            {
                const float angle = float(step) * 0.1f;
                input.TouchMove(pixel({-80 - 18 * std::sin(angle), -33 + 18 * std::cos(angle)}), 0);
                mission.Wait(0.03f);
            }
        else
            mission.Wait(0.45f);
        letGo();
        // The upward part of the cross product is negative for a turn to the left. Its size is the
        // sine of the angle, so at least about 4.6 degrees are wanted.
        EXPECT_LT(Cross(before, bike.Object().Forward()).y, -0.08f) << hands.name;
        hands.brake(input);
        EXPECT_TRUE(mission.RunUntil([&] { return bike.Velocity() < 0.5f; }, 5)) << hands.name;
        letGo();
        EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << hands.name << ": it hit " << mission.hit;
    }
}

// Rides over the kerb at a very flat angle, slowly and fast. The bike may be turned by less than 4
// degrees on the way.
TEST(Mission, AKerbThrowsNoMotorbikeRound)
{
    for (const float speed : {6.0f, 11.0f})
    {
        Mission mission("level53");
        mission.SendPeopleHome();
        mission.Start();
        constexpr float yaw = 95; // along Main Street, slowly drifting to its side
        // Five degrees off the street, the bike needs about 27 metres to drift the 2.4 metres to
        // the pavement. At 6 metres a second that would take longer than the four seconds allowed,
        // so the throttle has to help.
        mission.Put({-143, 0.1f, -8.2f}, yaw);
        mission.Wait(0.3f);
        Vehicle& bike = *mission.Game().Vehicle;
        bike.Rigidbody()->SetVelocity(bike.Object().Forward() * speed);
        mission.world.input->Hold(Key::Up);
        float thrown = 0;
        EXPECT_TRUE(mission.RunUntil(
            [&] {
                // Noted on every question whether the bike is there yet, so a jerk in the middle
                // counts even if the bike has straightened up again by the end.
                thrown = std::max(thrown, std::abs(DeltaAngle(yaw, bike.Object().EulerAngles().y)));
                return bike.Position().z < -10.6f; // with both wheels on the pavement
            },
            4));
        EXPECT_LT(thrown, 4) << speed;
    }
}

// Parks the same car twice in the same place, each time in a mission of its own, with the trailer
// in line and then turned by 15 degrees. That must cost more than a tenth of the precision.
TEST(Mission, ACrookedTrailerCostsPrecision)
{
    const auto park = [](float turned) {
        Mission mission("level38");
        mission.Start();
        mission.Put({-32, 0.05f, -66.4f}, 90);
        // The trailer's heading is given in the world and not relative to the car: 90 is in line,
        // 105 is crooked.
        mission.SwingTrailer(90 + turned);
        mission.Wait(0.2f);
        return mission.world.Only<Levels::PreciseParkingFinish>()->ParkingPrecision();
    };
    const float straight = park(0);
    EXPECT_GT(straight, 0.9f);
    EXPECT_LT(park(15), straight - 0.1f);
}

// A vehicle that gets onto the water has to be turned back within four seconds. The places differ
// in level and shore.
TEST(Mission, NobodyDrivesOverWater)
{
    struct Case
    {
        const char* level;
        Vector3 place;
    };
    for (const Case& c : {Case{"level51", {158, 0.3f, 68}}, Case{"level51", {149, 0.3f, 76}}, Case{"level39", {20, 0.3f, 12}}})
    {
        Mission mission(c.level);
        mission.Start();
        mission.Put(c.place, 0);
        EXPECT_TRUE(mission.RunUntil([&] { return GameStateRecorder::IsTurningBack(); }, 4)) << c.level;
    }
}

// Picks up three passengers at the call, brings them to the goal and checks that all of them walk
// to the person who waits there.
TEST(Mission, WhoIsDrivenHomeGetsOutToWhoWavesThere)
{
    Mission mission("level19");
    mission.Start();
    const EmergencyCheckpoint& call = *mission.world.Only<EmergencyCheckpoint>();
    mission.Put(call.Position(), call.Object().EulerAngles().y);
    ASSERT_TRUE(mission.RunUntil([&] { return call.isFinished; }, 10));
    mission.Wait(5); // until all three sit
    const SceneObject& goal = mission.Game().FinishMonitor->Object();
    mission.Put(goal.Position(), goal.EulerAngles().y);
    const Vector3 mother{19.8f, 0.1f, 41.6f};
    const Handle<SceneObject> seats = mission.Game().Vehicle->Object().FindBelow("guests");
    EXPECT_TRUE(mission.RunUntil(
        [&] {
            // A passenger remains the child of his seat after getting out, so he is looked for
            // there and his own position tells where he went. An empty seat has no child and is
            // skipped.
            return std::ranges::count_if(seats->Children(), [&](const auto& seat) {
                       return seat->ChildCount() > 0 && Distance(seat->Child(0).Position(), mother) < 2;
                   }) == 3;
        },
        5));
}

// Stands beside the middle of the bay by various distances. At 1.25 to either side the player is
// told where to go and the mission goes on, and at 0.6 it is won.
TEST(Mission, ABayWantsTheWholeCarNotHalfOfIt)
{
    Mission mission("level02");
    mission.Start();
    const SceneObject& bay = mission.Game().FinishMonitor->Object();
    const auto stand = [&](float aside) {
        // The offset is in the bay's own directions, so aside is to its right whichever way it
        // faces. Standing at -3 means too far left, hence the advice to go right.
        mission.Put(bay.PointToWorld({aside, 0.1f, 0}), bay.EulerAngles().y);
        mission.Wait(1.5f);
    };
    for (const auto& [aside, told] :
         {std::pair{-3.0f, "Further to the right"}, {1.25f, "Further to the left"}, {-1.25f, "Further to the right"}})
    {
        stand(aside);
        EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << aside;
        EXPECT_EQ(mission.Messages(), told);
    }
    mission.Wait(6);
    EXPECT_EQ(mission.Messages(), "Further to the right") << "he still stands there";
    // Half a metre short but rolling in, and straight behind the middle: there is nothing to
    // correct, so no advice may show.
    mission.Put(bay.PointToWorld({0, 0.1f, -0.5f}), bay.EulerAngles().y);
    mission.Game().Vehicle->Rigidbody()->SetVelocity(bay.Forward());
    mission.Wait(0.1f);
    EXPECT_EQ(mission.Messages(), "") << "he only has to stop";
    stand(0.6f);
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
}

// Looks at the goal from four headings. In each of them the camera has to be behind the car, the
// arrow on the panel has to point to the goal, and the goal may be in the picture just when the
// car faces it.
TEST(Mission, ShowsTheVehicleFromBehindAndTheWayToTheGoal)
{
    Mission mission("level01");
    mission.Start();
    const WaypointArrow& arrow = *mission.world.Only<WaypointArrow>();
    const Camera& eye = *mission.world.Only<WaypointArrowPlate>()->eye;
    struct Case
    {
        float yaw;
        Vector3 arrow;
    }; // yaw from straight ahead, and the arrow's direction on its panel: x right, y up
    // The goal lies along positive x. Turned by -90 the car faces positive z and has the goal on
    // its right, so the arrow must point to {1, 0, 0}.
    for (const Case& c : {Case{0, {0, 1, 0}}, Case{-90, {1, 0, 0}}, Case{90, {-1, 0, 0}}, Case{180, {0, -1, 0}}})
    {
        mission.Put({-90, 0.1f, -7.5f}, 90 + c.yaw); // 20 metres before the goal
        mission.Wait(1.5f);
        ASSERT_EQ(mission.Game().GameState(), GameState::Playing) << "it hit " << mission.hit;
        EXPECT_NEAR(arrow.TargetDistance().value_or(0), 20, 1);

        const SceneObject& car = mission.Game().Vehicle->Object();
        const Camera& camera = *Camera::Main();
        // Two points 2.5 metres behind and before the car's middle, projected onto the picture,
        // where x and y run from 0 to 1 and z is the depth. The tail must be lower and nearer than
        // the nose, or the camera is on the wrong side.
        const Vector3 tail = camera.WorldToViewport(car.Position() - car.Forward() * 2.5f);
        const Vector3 nose = camera.WorldToViewport(car.Position() + car.Forward() * 2.5f);
        EXPECT_NEAR(tail.x, 0.5f, 0.1f);
        EXPECT_TRUE(tail.y > -0.05f && tail.y < nose.y && nose.y < 0.6f) << tail.y << " " << nose.y << " heading " << c.yaw;
        EXPECT_GT(nose.z, tail.z) << "the camera looks at its front";
        const Vector3 goal = camera.WorldToViewport(mission.Game().FinishMonitor->Position());
        // A point behind the camera can also get an x between 0 and 1, so the depth is needed to
        // tell that the goal is really in view.
        EXPECT_EQ(goal.z > 0 && goal.x > 0 && goal.x < 1, c.yaw == 0);
        const Handle<SceneObject> mark = mission.world.Find("upright"); // the arrow over the goal
        ASSERT_TRUE(mark && mark->IsActive() && Distance(mark->Position(), mission.Game().FinishMonitor->Position()) < 1);
        const Handle<engine::Frame> plate = PlateOver(camera.WorldToViewport(mark->FindBelow("arrow")->Position() + Vector3::Up()));
        EXPECT_FALSE(plate && c.yaw == 0) << "it floats behind the HUD";

        const SceneObject& model = arrow.Object().Child(arrow.Object().ChildCount() - 1);
        // The direction as it is seen on the panel: two points along the model are projected and
        // subtracted, and the depth is dropped. 0.95 allows about 18 degrees to the wanted
        // direction.
        Vector3 pointing = eye.WorldToViewport(model.Position() + model.Forward()) - eye.WorldToViewport(model.Position());
        pointing.z = 0;
        EXPECT_GT(Dot(Normalized(pointing), c.arrow), 0.95f) << "heading " << c.yaw;
    }
    mission.Put({-70, 0.1f, -7.5f}, 90);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameAnimation; }, 4));
    // With the goal reached there is no distance left to tell.
    EXPECT_FALSE(arrow.TargetDistance());
}

// The order of the cases matters, as each begins with the view left by the one before. Rolling
// back at 0.8 keeps whatever view there is: first Back, later Front. It takes 3 metres a second
// backwards to turn the view, and driving forwards to turn it back.
TEST(Mission, TheViewTurnsOnlyOnALongerWayBackwards)
{
    Mission mission("level01");
    mission.Start();
    RigidBody& body = *mission.Game().Vehicle->Rigidbody();
    using enum RelativeCameraPosition;
    struct Case
    {
        float speed;
        RelativeCameraPosition view;
    };
    for (const Case& c : {Case{-0.8f, Back}, Case{-3, Front}, Case{-0.8f, Front}, Case{2, Back}})
    {
        body.SetVelocity(mission.Game().Vehicle->Object().Forward() * c.speed);
        mission.Wait(0.1f);
        EXPECT_EQ(CameraSettingsManager::Instance().CurrentCameraPosition(), c.view) << c.speed << " m/s";
    }
}

// Wins the same mission three times with 20, 8 and 15 seconds on the clock. Each run must begin
// with the whole time again, and the best time must go down with the second run and stay there in
// the third.
TEST(Mission, StartsAnewEachTimeAndKeepsTheBestOne)
{
    Mission mission("level03");
    const std::string wholeTime = mission.Text("left");
    EXPECT_NE(mission.Text("reward"), "0");
    float best = 0;
    for (const float time : {20.0f, 8.0f, 15.0f})
    {
        EXPECT_EQ(mission.Text("left"), wholeTime);
        mission.Start();
        EXPECT_LT(mission.Game().ElapsedTime, 1);
        mission.Game().ElapsedTime = time;
        mission.Put({-49.5f, 0.1f, -72}, 180);
        ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 8));
        const float scored = mission.Game().Score->ScoredTime();
        EXPECT_GE(scored, time);
        // Zero means that nothing was scored yet. Without this case the minimum would stay at
        // zero.
        best = best == 0 ? scored : std::min(best, scored);
        EXPECT_EQ(mission.Game().CurrentScoreData()->TimeBest, best);
        MenuManager::Instance().CloseAll(false);
        mission.Game().RestartLevel();
        mission.Load();
        // One more frame before the next round reads the time from the screen.
        mission.world.Frame();
    }
    EXPECT_EQ(mission.Text("reward"), "won");
}

// Wins in Normal, then in Baby, and comes back to Normal. Baby must begin with no star although
// Normal has three by then, and Normal must still have them afterwards.
TEST(Mission, KeepsTheStarsOfOneDifficultyFromAnother)
{
    Mission mission("level03");
    struct Case
    {
        GameDifficulty difficulty;
        int stars; ///< won so far
    };
    for (const Case& c : {Case{GameDifficulty::Normal, 0}, Case{GameDifficulty::Baby, 0}, Case{GameDifficulty::Normal, 3}})
    {
        Settings::Chosen().SetGameDifficulty(c.difficulty);
        mission.Game().RestartLevel();
        mission.Load();
        // Read after loading and before this round is won, so it shows what earlier rounds left
        // behind.
        EXPECT_EQ(mission.Game().CurrentScoreData()->StarCount, c.stars) << NameOf(c.difficulty);
        mission.Start();
        mission.Put({-49.5f, 0.1f, -72}, 180);
        ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 8));
        MenuManager::Instance().CloseAll(false);
    }
}

// The vehicle is bought when the result is already on the screen. The next mission must follow
// from what the player owns at the time of asking: level06 is one for the RIB.
TEST(Mission, LeadsOnToThoseOfTheVehicleThatIsBoughtAtItsEnd)
{
    Mission mission("level05");
    GameManager& game = mission.Game();
    // On to the next step first, so that the mission is finished at its end and not halfway.
    game.LoadLevel(true);
    mission.Load();
    mission.Start();
    game.PlayEndGameAnimation(GameResult::Finished);
    ASSERT_TRUE(mission.RunUntil([&] { return game.GameState() == GameState::EndGameScreen; }, 8));
    Scoring::StoreManager::Instance().UnlockItem(Scoring::StoreItemID::unlock_RIB);
    GameMode mode = GameMode::Marvoss;
    EXPECT_EQ(game.GetNextLevelName(mode, game.LevelIndex), "level06");
    EXPECT_TRUE(game.NextUnlocked);
    EXPECT_EQ(game.CurrentScoreData()->StarCount, 3);
}

// Opens two menus in the short time between the goal and the result. The result has to replace
// them both and be the sole window left, so that a late press on the map's back button leads
// nowhere.
TEST(Mission, ShowsItsResultOverWhateverWasOpenedAtTheGoalWithNoWayBackThere)
{
    Mission mission("level03");
    mission.Start();
    mission.Game().PlayEndGameAnimation(GameResult::Finished);
    MenuManager& menus = MenuManager::Instance();
    for (const char* pressed : {"PauseMenu", "MapMenu"})
        menus.OpenMenu(pressed);
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 8));
    // Taken out of the map menu after the result has come up, and raised directly, because a menu
    // that is closed can't be tapped any more.
    const Handle<Button> back = menus.GetMenu("MapMenu")->FindBelow<MenuBackCommand>()->Get<Button>();
    back->ButtonUp.Raise(*back); // pressed a moment before
    mission.Wait(0.5f);
    ASSERT_TRUE(menus.CurrentMenu());
    EXPECT_EQ(menus.CurrentMenu()->Object().Name(), "EndGameMenu");
    EXPECT_EQ(menus.WindowsInCycle(), 1);
}

// Restarts in the middle of the ending of a lost mission.
TEST(Mission, BeginsAgainWhileItsLossIsStillShown)
{
    Mission mission("level12");
    mission.Start();
    mission.Game().Lose(Gameplay::FailureCause::TimeUp);
    mission.Wait(2.5f);
    ASSERT_EQ(mission.Game().GameState(), GameState::EndGameAnimation);
    mission.Game().RestartLevel();
    mission.Load();
    // Time for anything left over from the old ending to show itself. If it still ran, it would
    // put the new attempt into an end state.
    mission.Wait(3);
    EXPECT_EQ(mission.Game().GameState(), GameState::WaitingForPlayer);
}

// The loading window must tell the target time for the chosen difficulty before the level is
// there. So the text is read first, and compared with the settings once they are loaded.
TEST(Mission, TellsTheTargetTimeOfTheDifficultyWhileItLoads)
{
    Mission mission("level03");
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Kids);
    const Handle<MenuWindow> loading = MenuManager::Instance().GetMenu("Loading");
    MenuManager::Instance().OpenMenu(loading, false);
    const std::string told = loading->Object().FindChild("details")->FindChild("target")->Get<Label>()->Text();
    mission.Game().LoadLevel(false);
    mission.Load();
    EXPECT_EQ(told, "Target " + TextUtils::ClockFormater(mission.Game().CurrentLevelSettings->TargetTime));
}

// Pausing must not hold up the loading, and closing the pause menu must give the controls back.
// The pause comes one frame after the restart, when the load is already going on.
TEST(Mission, CanBeDrivenWhenItHasLoadedBehindThePauseMenu)
{
    Mission mission("level01");
    mission.Game().RestartLevel();
    mission.world.Frame();
    mission.world.SetPaused(true); // the window has lost the focus
    mission.Load();
    mission.world.SetPaused(false);
    mission.Wait(1);
    MenuManager::Instance().CloseMenu("PauseMenu");
    mission.Wait(1);
    PlayerInput::Instance().SetUseRemote(true); // the pedal on the screen: keys would choose the gear themselves
    PlayerInput::Instance().SetThrottle(1);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().Vehicle->DrivingDirection() > 5; }, 5));
}

// A listener that throws may not keep the others, or the game, from finishing the load. One is
// added to each of three events along the way, after the first load, so just the load below meets
// them.
TEST(Mission, StartsThoughAListenerFails)
{
    Mission mission("level03");
    for (Event<>* event : {&mission.Game().LevelPreload, &mission.Game().VehicleLoaded, &mission.Game().LevelLoaded})
        event->Add([] { throw std::runtime_error("a bad listener"); });
    mission.Game().LoadLevel(false);
    mission.Load();
    EXPECT_EQ(mission.Game().GameState(), GameState::WaitingForPlayer);
    EXPECT_FALSE(mission.Game().IsLoadingLevel);
    EXPECT_TRUE(mission.world.log->Has("exception: a bad listener"));
}

// A small server in the same process offers one good level, one without settings and two that are
// no level at all. The answers tell which were taken.
TEST(Mission, CanComeFromTheLevelServer)
{
    Mission mission("level03");
    LoopbackServer server;
    Hubrex::Instance()->platformHubrex->LocalParameters["levelUrl"] = server.Address("/");
    const auto offer = [&](const char* path, const std::vector<std::byte>& level) {
        // The size is given because a level may contain zero bytes, at which a plain C string
        // would end.
        server.Set(path, {std::string(reinterpret_cast<const char*>(level.data()), level.size())});
    };
    // A copy, so that the level manager's own data keeps its settings when they are taken out
    // here.
    Levels::LevelData bare = *Levels::LevelDataManager::Instance().LastLoadedLevelData;
    bare.Settings = nullptr;
    offer("/level01.txt", DataManagement::Serializer::Serialize(bare));
    offer("/level02.txt", Levels::LevelDataManager::Instance().ReadDataFile("Levels/Marvoss/level02"));
    server.Set("/level04.txt", {"no level"});
    std::string answer;
    const auto load = [&](const char* name) {
        // A mark for a callback that isn't called. An empty answer means success, so it couldn't
        // serve for that.
        answer = "none";
        mission.world.Only<MissionRun>()->LoadLevelWWW(name, [&](const std::string& error) { answer = error; });
        // Waits for at most 1000 frames. The pause of a millisecond gives the server's answer real
        // time to arrive, as the frames alone may pass too fast.
        for (int i = 0; i < 1000 && mission.Game().IsLoadingLevel; ++i)
        {
            mission.world.Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    };
    load("level04");
    EXPECT_EQ(answer, "Serialization error");
    load("level05");
    // The server has no level05, and the callback isn't called in that case.
    EXPECT_EQ(answer, "none");
    // The space and the question mark must arrive encoded as %20 and %3F. Put in as they are, the
    // question mark would begin a query and the server would be asked for another path.
    server.Set("/level%2004%3F.txt", {"no level"});
    load("level 04?");
    EXPECT_EQ(answer, "Serialization error") << "a name is no part of an address";
    load("level02");
    EXPECT_EQ(answer, "");
    EXPECT_EQ(mission.Game().GameState(), GameState::WaitingForPlayer);
    EXPECT_EQ(mission.Game().CurrentLevelSettings->LevelName, "level02");
    // The data can be read but has no settings, so the refusal comes later than for unreadable
    // data and is found in the log.
    load("level01");
    EXPECT_TRUE(mission.world.log->Has("error: The level level01 can't be played: it has no settings, or no vehicle"));
}

// A factor of zero, a negative one or one that is no number would leave a mission without usable
// time. Each must be refused with a warning, and the limit must stay as it was.
TEST(Mission, NoConfigurationTakesItsTimeAway)
{
    Mission mission("level03");
    const float limit = mission.Game().TimeLimit;
    for (const std::string value : {"0", "-1", "nan"})
    {
        Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"GAME_CONFIG_TIME_LIMIT_MULTIPLAYER", value}});
        mission.Game().RestartLevel();
        mission.Load();
        EXPECT_EQ(mission.Game().TimeLimit, limit) << value;
        EXPECT_TRUE(mission.world.log->Has("warning: The configuration has \"" + value +
                                           "\" for GAME_CONFIG_TIME_LIMIT_MULTIPLAYER, which is refused"));
    }
}

// A new factor from the server applies to the next attempt and not in the middle of the present
// one. The second step must still have the old limit, and the restart after it gets the shorter
// one.
TEST(Mission, KeepsItsTimeToTheLastStepThoughTheServerNowGivesLess)
{
    Mission mission("level05");
    const float limit = mission.Game().TimeLimit;
    Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"GAME_CONFIG_TIME_LIMIT_MULTIPLAYER", "1.5"}});
    mission.Game().LoadLevel(true);
    mission.Load();
    EXPECT_EQ(mission.Game().TimeLimit, limit);
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_LT(mission.Game().TimeLimit, limit);
}

// Lifts the crane's load by driving to it, ends the mission there and restarts. The load has to
// stay up behind the result and be down again for the new attempt.
TEST(Mission, BeginsWithTheCranesLoadDownAlsoIfTheLastOneEndedBelowIt)
{
    Mission mission("level45");
    // Held across the restart, so the crane's object has to outlive the reload.
    const SceneObject& load = *mission.world.Find("DzwigAnim")->FindBelow("load");
    mission.Start();
    mission.Put({100, 1.4f, -15}, 90);
    mission.Wait(3);
    ASSERT_GT(load.LocalPosition().y, 5);
    mission.Game().PlayEndGameAnimation();
    mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 10);
    mission.Wait(0.1f);
    EXPECT_GT(load.LocalPosition().y, 5) << "beside the result, where the vehicle is still seen";
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_LT(load.LocalPosition().y, 0.2f);
}

// Feeds 300 damaged copies of a level to the reader and the loader. Nothing is checked about a
// single one: the test is that the game gets through all of them.
TEST(Mission, SurvivesDamagedLevels)
{
    Mission mission("level03");
    Levels::LevelDataManager& levels = Levels::LevelDataManager::Instance();
    const std::vector<std::byte> good = levels.ReadDataFile("Levels/Marvoss/level03");
    ASSERT_GT(good.size(), 100u);
    // A fixed seed, so each run makes the same damage and a failure can be repeated.
    std::mt19937 chance(7);
    int readable = 0;
    for (int i = 0; i < 300; ++i)
    {
        std::vector<std::byte> bad = good;
        // Every third copy is cut off somewhere, possibly down to nothing. The others get one to
        // five bytes overwritten: with i = 4 it is five, with i = 5 it is one.
        if (i % 3 == 0)
            bad.resize(chance() % bad.size());
        else
            for (int change = 0; change < 1 + i % 5; ++change)
                bad[chance() % bad.size()] = std::byte(chance());
        const auto data = DataManagement::Serializer::Deserialize<Levels::LevelData>(bad);
        readable += bool(data);
        // Also called with data that couldn't be read, which is then null and has to be borne as
        // well.
        levels.LoadLevel(data);
        mission.world.Frame();
    }
    // If no copy were readable, the loader would have met nothing but null and its handling of
    // wrong values would be untested.
    EXPECT_GT(readable, 0);
}
}
