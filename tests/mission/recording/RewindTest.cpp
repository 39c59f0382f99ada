/*
 * Plays missions and turns their time back, through the recorder, the crash handling and the keys
 * or touches of the player. The usual path is a drive that ends in a crash, the state Rewinding, a
 * time chosen with SetTime or by input, and then StopRewind to go on or GiveUp to lose. The Rewind
 * fixture holds a mission, its recorder and a scripted driver, and notes the recorder's states so
 * that their order can be compared as a story. Other tests put single things into the world and
 * ask whether they come back as they were at the chosen time.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Screen.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Template.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/Sprite.h"
#include "hud/bars/ProgressBar.h"
#include "hud/endscreen/EndScreen.h"
#include "hud/labels/RemainingTime.h"
#include "levels/Mission.h"
#include "levels/TriggerZoneFinish.h"
#include "levels/things/Obstacle.h"
#include "menus/EnterKey.h"
#include "mission/CrashHandling.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/PointOfInterest.h"
#include "publisher/common/RemoteConfig.h"
#include "scoring/Score.h"
#include "scoring/StoreManager.h"
#include "scoring/pickups/Pickup.h"
#include "traffic/town/TrafficGroupTrigger.h"
#include "ui/input/ObserverCollider.h"
#include "vehicles/driver/InputManager.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
const std::vector<Vector3> intoAParkedCar{{-11.7f, 0, -121}, {-11.7f, 0, -90}, {-25.5f, 0, -78}};
const std::vector<Vector3> intoTheBay{{-11.7f, 0, -92}, {-13.5f, 0, -86},    {-19, 0, -83.5f}, {-26, 0, -82.5f},
                                      {-30.5f, 0, -84}, {-31.5f, 0, -87.5f}, {-31.5f, 0, -91}};

// Mission is a base, so its world exists before the recorder is bound to it; the driver is made
// last, as Take needs the world's input.
struct Rewind : testing::Test, Mission
{
    Rewind() : Mission("parking"), recorder(*world.Only<GameStateRecorder>())
    {
        // The brackets tell the recorder's states from the mission's own notes in Story().
        recorder.StateChanged.Add([this](RecorderState state) { Note("(" + NameOf(state) + ")"); });
        Take(intoAParkedCar);
    }
    void Take(const std::vector<Vector3>& way) { driver.emplace(*world.input).way = way; }
    /// Drives until the recorder is in this state.
    bool DriveUntil(RecorderState state)
    {
        // The condition itself drives: it is asked again and again, so the vehicle is steered
        // until the state is reached or the 40 seconds are over.
        return RunUntil(
            [&] {
                driver->Drive(*Game().Vehicle);
                return recorder.State() == state;
            },
            40);
    }
    // Waits after both key changes, so that the game has frames to notice the press and the
    // release.
    void Press(Key key)
    {
        world.input->Hold(key);
        Wait(0.05f);
        world.input->Release(key);
        Wait(0.05f);
    }

    GameStateRecorder& recorder;
    std::optional<ScriptedDriver> driver;
};
}

TEST_F(Rewind, ItsMessageStandsBesideItsPanelsOnANarrowScreen)
{
    Screen::Current() = {1024, 768};
    ASSERT_TRUE(DriveUntil(RecorderState::Rewinding));
    Wait(0.5f);
    // Without a message the loop below would check nothing.
    ASSERT_FALSE(Messages().empty());
    const Bounds headline = world.Find("headline")->Get<HitBox>()->WorldBounds();
    for (const auto& label : world.FindAll<MessageLabel>())
        if (label->plate->IsEnabled())
            EXPECT_LT(label->plate->WorldBounds().Max().y, headline.Min().y);
}

TEST_F(Rewind, WhoGivesUpHasHisDisplaysBackThoughTheMachineHung)
{
    const SpritePlane& plate = *world.Find("speed in digits")->FindBelow<SpritePlane>();
    const float seen = plate.Color().a;
    ASSERT_TRUE(DriveUntil(RecorderState::Rewinding));
    Wait(1.6f);
    EXPECT_EQ(plate.Color().a, 0);
    Press(Key::Escape);
    EXPECT_EQ(Text("question"), "Again to\ngive up");
    EXPECT_EQ(recorder.State(), RecorderState::Rewinding) << "he may have wanted to pause";
    world.input->Hold(Key::Escape);
    world.Frame();
    world.input->Release(Key::Escape);
    ASSERT_TRUE(RunUntil([&] { return Game().GameState() == GameState::EndGameAnimation; }, 1));
    EXPECT_GT(plate.Object().Position().y, 60) << "they mustn't be seen again before that";
    // One frame of ten seconds is the hang: the displays must reach their full colour although no
    // frame falls in between.
    world.Frame(10); // the whole end animation
    ASSERT_EQ(Game().GameState(), GameState::EndGameScreen);
    EXPECT_EQ(plate.Color().a, seen);
}

TEST_F(Rewind, EscapeAsksBeforeItDeclinesToGoOnToo)
{
    Scoring::StoreManager::Instance().AddGameItems(Scoring::GameItemID::continue_level, 1);
    Start();
    // Time runs out 0.1 s into the wait, which brings up the offer to go on.
    Game().ElapsedTime = Game().TimeLimit - 0.1f;
    Wait(1);
    for (int time = 0; time < 2; ++time)
    {
        EXPECT_EQ(Text("question"), "");
        Press(Key::Escape);
        EXPECT_EQ(Text("question"), "Again to give up");
        EXPECT_EQ(Game().GameState(), GameState::CheckingContinue);
        // The question lasts less than five seconds: after the first round it is gone and Escape
        // asks anew, after the second it still stands and the next Escape declines.
        Wait(time == 0 ? 5 : 1);
    }
    Press(Key::Escape);
    Wait(0.5f);
    EXPECT_EQ(Game().GameState(), GameState::EndGameAnimation);
}

TEST_F(Rewind, AStarThatComesBackStaysHiddenWithItsBarAndTheClock)
{
    Game().PenaltyTime = Game().BestTime;
    ASSERT_TRUE(DriveUntil(RecorderState::Rewinding));
    Wait(0.5f);
    Game().PenaltyTime = 0;
    Game().TimeLimit = Game().ElapsedTime + 5; // shown in red by the clock
    Wait(0.1f);
    EXPECT_EQ(world.Only<RemainingTime>()->Get<TextSprite>()->Color().a, 0);
    for (const Handle<Sprite>& star : world.Only<ProgressBar>()->stars)
        EXPECT_EQ(star->Color().a, 0);
}

TEST_F(Rewind, ACrashIsTakenBackAndTheMissionWon)
{
    // Empties the story, so the one compared at the end begins with this drive.
    Story();
    ASSERT_TRUE(DriveUntil(RecorderState::Rewinding));
    const float crashed = Game().ElapsedTime;
    const Vector3 there = Game().Vehicle->Position();
    driver->LetGo();
    Wait(0.5f);
    world.input->Hold(Key::Left); // rewinds
    EXPECT_TRUE(RunUntil([&] { return Game().ElapsedTime < crashed - 5; }, 10));
    world.input->Release(Key::Left);
    Wait(0.4f);
    // The label shows how far the chosen time lies before the end of the recording, with one
    // decimal.
    EXPECT_EQ(Text("seconds"), "−" + ToText(recorder.RecordingEndTime() - Game().ElapsedTime, 1) + " s");
    EXPECT_GT(Distance(Game().Vehicle->Position(), there), 10);
    // The body and the object have to go back together, or physics would go on from another place.
    EXPECT_EQ(Game().Vehicle->Rigidbody()->Position(), Game().Vehicle->Position());

    // The old way would lead into the parked car again.
    Take(intoTheBay);
    Press(Key::Return); // drive on
    EXPECT_TRUE(CrashHandling::Instance()->CrashProtectionActive());
    EXPECT_TRUE(Drive(*driver, 60));
    EXPECT_EQ(Game().GameResult, GameResult::Finished) << "it hit " << hit << " at " << hitAt;
    EXPECT_EQ(Story(),
              "Playing started CheckingContinue (Rewinding) (Recording) Playing EndGameAnimation swing EndGameScreen (Idle) finished");
}

TEST_F(Rewind, WhoDrivesOnTurnsWithinASecond)
{
    // The comma operator drives at each step and lets the clock alone decide, so this goes on
    // until three seconds of the mission have passed.
    RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().ElapsedTime > 3; }, 5);
    driver->LetGo();
    recorder.StartRewind();
    recorder.StopRewind(StopRewindMethod::BulletTime);
    const Vector3 ahead = Game().Vehicle->Object().Forward();
    world.input->Hold(Key::Left);
    Wait(1);
    EXPECT_GT(Angle(ahead, Game().Vehicle->Object().Forward()), 3);
}

TEST_F(Rewind, WhoHardlyTurnsBackTimeCanStillGetRoundWhatHeHit)
{
    ASSERT_TRUE(DriveUntil(RecorderState::Rewinding));
    const float crashed = Game().ElapsedTime;
    driver->LetGo();
    ASSERT_TRUE(GoOn(0.1f));
    // Time goes back by more than 0.8 s although turning back was asked for during 0.1 s; less
    // would leave little room to steer clear.
    EXPECT_LT(Game().ElapsedTime, crashed - 0.8f);
}

TEST_F(Rewind, WhoCantCrashFindsNobodyInHisWay)
{
    const Vector3 stood{-11.7f, 0, -100};
    const Handle<SceneObject> man = Template::Copy("Prefabs/PerLevel/Props/Man", {.position = stood});
    ASSERT_TRUE(DriveUntil(RecorderState::Rewinding));
    // The way leads towards larger z, so a vehicle stopped by the man is still short of his -100.
    EXPECT_LT(Game().Vehicle->Position().z, stood.z) << "it ran through him";
    const float before = Game().ElapsedTime - 1;
    recorder.SetTime(before);
    recorder.StopRewind(StopRewindMethod::Regular);
    // Forgets the first hit, so that a new one would show.
    hit = "";
    EXPECT_TRUE(RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().Vehicle->Position().z > -96; }, 5));
    EXPECT_EQ(hit, "");
    recorder.StartRewind();
    recorder.SetTime(before);
    EXPECT_LT(Distance(man->Position(), stood), 0.01f) << "he doesn't go back in time";
}

TEST(RewindOnTheMole, WhoLeapsAsideStaysOnIt)
{
    Mission mission("level52");
    mission.Start();
    mission.Game().StartCrashHandlingProcess(CrashContext::CruelCrash);
    // Going on after a crash brings crash protection, and the man then has to leap out of the
    // vehicle's way.
    ASSERT_TRUE(mission.GoOn());
    const Handle<SceneObject> man = Template::Copy("Prefabs/PerLevel/Props/Man", {.position = Vector3{152.9f, 1.7f, 20}});
    mission.Put({152.5f, 1.8f, 8}, 0);
    mission.world.input->Hold(Key::Up);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().Vehicle->Position().z > 24; }, 5));
    // From 152.9 he may move by 0.5 at most towards larger x, where the water is.
    EXPECT_LT(man->Position().x, 153.4f) << "he stands in the air over the water";
}

TEST_F(Rewind, WhoStillSteersTurnsNoTimeBack)
{
    RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().ElapsedTime > 3; }, 5);
    driver->LetGo();
    // Held since before the crash, so it means steering and must not turn into rewinding.
    world.input->Hold(Key::Left);
    Wait(0.1f);
    Game().StartCrashHandlingProcess(CrashContext::CruelCrash);
    const float crashed = Game().ElapsedTime;
    Wait(0.1f);
    world.input->Release(Key::Left);
    Wait(0.1f);
    // A new press 0.2 s after the crash is still too early to count.
    Press(Key::Left);
    Wait(1);
    EXPECT_EQ(Game().ElapsedTime, crashed);

    InputManager::UseScreen();
    world.input->Hold(Key::Left);
    Wait(1);
    EXPECT_LT(Game().ElapsedTime, crashed);
    // The key turns time back here, but it doesn't become the driving device of someone who plays
    // on the screen.
    EXPECT_FALSE(InputManager::ActiveDevice()) << "who drives with the mouse keeps his stick";
}

TEST_F(Rewind, WhoStillReachesForTheControlsDoesNotMoveTheBar)
{
    RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().ElapsedTime > 3; }, 5);
    driver->LetGo();
    InputManager::UseScreen();
    const Vector2 bar{640 - 30.5f * 6, 360 - 50.5f * 6}; // the cruise control button, where the rewind bar appears
    // Holds for the given time, then moves the finger 60 to the left, the direction that turns
    // time back, and lifts it.
    const auto drag = [&](float seconds) {
        Wait(seconds);
        world.input->TouchMove(bar + Vector2{-60, 0}, 0);
        Wait(0.1f);
        world.input->TouchUp(0);
        Wait(0.1f);
    };
    world.input->TouchDown(bar, 0);
    Wait(0.1f);
    Game().StartCrashHandlingProcess(CrashContext::CruelCrash);
    const float crashed = Game().ElapsedTime;
    drag(0.2f);
    EXPECT_EQ(Game().ElapsedTime, crashed) << "held since before the crash";
    // This touch begins 0.4 s after the crash, which is too early; that it is held for a second
    // before it moves doesn't help.
    world.input->TouchDown(bar, 0);
    drag(1);
    EXPECT_EQ(Game().ElapsedTime, crashed) << "pressed as the bar came";
    // By now about 1.6 s have passed since the crash, and the bar takes the touch.
    world.input->TouchDown(bar, 0);
    drag(0.1f);
    EXPECT_LT(Game().ElapsedTime, crashed - 1);
}

TEST_F(Rewind, ACrashThatIsToldLaterRunsBackToBeforeIt)
{
    Take({{-11.7f, 0, -121}, {-11.7f, 0, -60}});
    RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().ElapsedTime > 3; }, 5);
    Story();
    const float crashed = Game().ElapsedTime;
    // The crash is told one second late: one at 3.0 is reported at 4.0, and time then runs back to
    // 2.8, which is 0.2 before it.
    Game().StartCrashHandlingProcess(CrashContext::RegularCrash, 1);
    EXPECT_TRUE(DriveUntil(RecorderState::Rewinding));
    EXPECT_NEAR(Game().ElapsedTime, crashed - 0.2f, 0.001f);
    // A second start or stop has to change nothing, which the story below confirms: Rewinding and
    // Recording appear once.
    recorder.StartRewind(); // pressed once more
    recorder.SetTime(crashed + 1);
    EXPECT_NEAR(Game().ElapsedTime, crashed - 0.2f, 0.001f); // the time after the crash can't be chosen
    recorder.StopRewind(StopRewindMethod::Regular);
    recorder.StopRewind(StopRewindMethod::Regular);
    EXPECT_EQ(Story(), "CheckingContinue (ForcingRewind) (Rewinding) (Recording) Playing");
    Wait(1);
    recorder.StartRewind();
    // The limit of the earlier crash is gone: the recording ends at the present again.
    EXPECT_EQ(recorder.RecordingEndTime(), Game().ElapsedTime) << "this time nothing was hit";
}

TEST_F(Rewind, IsOfferedWhereNothingCanBeLost)
{
    RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().ElapsedTime > 3; }, 5);
    driver->LetGo();
    Settings::GameSettings::Instance().levelSettings.SetGameDifficulty(GameDifficulty::Baby);
    Story();
    recorder.RewindOnDemandStateChanged.Add([this](bool offered) { Note(offered ? "offer" : "no offer"); });
    // On Baby a crash doesn't end the mission: the game returns to Playing and offers the rewind,
    // and the offer is withdrawn before the rewinding begins.
    Game().StartCrashHandlingProcess(CrashContext::StuckCrash);
    Wait(1);
    recorder.StartRewind();
    Wait(0.5f);
    EXPECT_EQ(Text("give up"), ""); // no button, since nothing can be lost
    recorder.SetTime(1);
    recorder.StopRewind(StopRewindMethod::BulletTime);
    Wait(1);
    EXPECT_EQ(Story(), "CheckingContinue offer Playing no offer (Rewinding) (Recording)");
}

TEST_F(Rewind, ItsButtonIsThereOnlyWhileItIsOffered)
{
    const auto canPress = [] { return bool(PlaceToPress(*World::Current().Find("turn back")->Get<ObserverCollider>())); };
    EXPECT_FALSE(canPress());
    recorder.SetRewindOnDemandActive(true);
    Wait(0.5f);
    EXPECT_TRUE(canPress());

    RemoteConfig::Instance().RemoteParameters["ENABLE_TIME_REWIND"] = "false"; // pressing it would then freeze the game
    // The setting takes effect with a newly loaded scene, which also brings a new GameManager that
    // game must point to.
    KeltoSceneManager::LoadKeltoScene("game");
    world.Frame();
    game = GameManager::Instance();
    Load();
    Wait(0.5f);
    EXPECT_FALSE(canPress());

    RemoteConfig::Instance().RemoteParameters["ENABLE_TIME_REWIND"] = "true"; // a new configuration arrives
    EXPECT_FALSE(CrashHandling::Instance()->WeHaveCrashProtection()) << "a crash would freeze the game: the window isn't there";
}

TEST_F(Rewind, WhoGivesUpHasLostWhereTheCrashWas)
{
    ASSERT_TRUE(DriveUntil(RecorderState::Rewinding));
    const Vector3 there = Game().Vehicle->Position();
    // Time is back at second 2, away from the crash, so giving up has to bring the vehicle to the
    // end again.
    recorder.SetTime(2);
    Story();
    Wait(0.6f);
    // Must not count in full towards the time before GiveUp is accepted: 3.2 s go by in the world,
    // and the first call below still comes too early.
    world.Frame(2); // a long frame, as when the machine hangs
    Wait(0.6f);
    CrashHandling::Instance()->GiveUp();
    EXPECT_EQ(Story(), "") << "he had reached for the pause as he crashed";
    Wait(0.3f);
    CrashHandling::Instance()->GiveUp();
    EXPECT_EQ(Story(), "EndGameAnimation (Idle) swing");
    EXPECT_LT(Distance(Game().Vehicle->Position(), there), 0.2f);
    EXPECT_FALSE(Game().IsPaused());
    const std::string driven = TextUtils::TimeFormater(Game().ElapsedTime);
    EXPECT_TRUE(RunUntil([&] { return EndScreen::Instance()->timeFont->Text() == driven; }, 10)) << driven;
}

TEST_F(Rewind, WhatWasPassedWaitsForThePlayerAgain)
{
    const Vector3 ahead{-11.7f, 0, -108};
    const auto starter = Template::Copy("Prefabs/PerLevel/Traffic/Trigger", {.position = ahead})->Get<Traffic_v2::TrafficGroupTrigger>();
    const auto balloons = Template::Copy("Prefabs/PerLevel/Pickups/Balloons", {.position = ahead})->Get<Pickup>();
    const auto find = Template::Copy("Prefabs/PerLevel/PointOfInterest/Point", {.position = ahead})->Get<PointOfInterest>();
    const auto stop = Template::Copy("Prefabs/PerLevel/Finish/Alarm", {.position = ahead})->Get<Levels::TriggerZoneFinish>();
    stop->Get<SphereCollider>()->SetRadius(2);
    world.Frame();
    // The things were copied in after the level had loaded, so the event is raised again for them.
    Game().LevelLoaded.Raise();
    // All four stand at one spot, so one drive past it visits the lot.
    const auto isPassed = [&] { return starter->wasVisited && stop->WasVisited() && balloons->IsTaken() && find->IsVisited(); };
    ASSERT_TRUE(RunUntil([&] { return driver->Drive(*Game().Vehicle), isPassed(); }, 10));
    const float passed = Game().ElapsedTime;
    // Falls right after the things were passed, so the penalty too must be gone at -0.5 and back
    // at 0.2.
    Game().ApplyTimePenalty(4);
    Wait(0.5f);
    recorder.StartRewind();
    // Back, forward and back again: the things have to follow the time in both directions.
    for (const float after : {-0.5f, 0.2f, -0.5f})
    {
        recorder.SetTime(passed + after);
        EXPECT_EQ(starter->wasVisited, after > 0) << after;
        EXPECT_EQ(stop->WasVisited(), after > 0) << after;
        EXPECT_EQ(balloons->IsTaken(), after > 0) << after;
        EXPECT_EQ(find->IsVisited(), after > 0) << after;
        EXPECT_EQ(Game().PenaltyTime, after > 0 ? 4 : 0) << after;
    }
    recorder.StopRewind(StopRewindMethod::Regular);
    EXPECT_TRUE(RunUntil([&] { return driver->Drive(*Game().Vehicle), isPassed(); }, 5));

    const auto alarm = [this] {
        return std::ranges::any_of(world.FindAll<TextSprite>(), [](const Handle<TextSprite>& text) {
            return text->IsEnabled() && text->Text() == MiscTexts::stopForEmergency;
        });
    };
    EXPECT_TRUE(alarm());
    recorder.StartRewind();
    recorder.StopRewind(StopRewindMethod::Regular);
    EXPECT_TRUE(alarm()); // the player still has to stop
}

TEST_F(Rewind, AConeThatLayStillForLongIsPutBackWhereItLay)
{
    const Handle<SceneObject> ground = world.NewObject("ground");
    // With a height of 2 and its centre at -1 the ground ends at 0, where the cone stands.
    ground->SetPosition({500, -1, 0});
    ground->Add<BoxCollider>()->SetSize({50, 2, 50});
    const Handle<RigidBody> cone = Template::Copy("Prefabs/PerLevel/Props/Cone", {.position = Vector3{500, 0, 0}})->Get<RigidBody>();
    // Keeps the mission from running out of time during the waits.
    Game().IsInfiniteTime = true;
    RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().ElapsedTime > 1; }, 5);
    driver->LetGo();
    Wait(5);
    ASSERT_TRUE(cone->IsAtRest());
    const Vector3 lay = cone->Position();
    const float pushed = Game().ElapsedTime;
    cone->SetVelocity({8, 0, 0});
    Wait(0.5f);
    const Vector3 flew = cone->Position();
    ASSERT_GT(Distance(flew, lay), 1);
    recorder.StartRewind();
    // Both times lie in the long rest before the push. A blend across that rest, from its start to
    // the first frame of the flight, would show the cone on its way already.
    for (const float before : {3.0f, 0.2f})
    {
        recorder.SetTime(pushed - before);
        EXPECT_LT(Distance(cone->Position(), lay), 0.01f) << before;
    }
    recorder.SetTime(pushed + 0.5f);
    EXPECT_LT(Distance(cone->Position(), flew), 0.3f);
}

TEST_F(Rewind, ASignThatWasRunOverStandsAgainEachTime)
{
    const auto sign = Template::Copy("Prefabs/PerLevel/Props/Sign", {.position = Vector3{500, 0, 0}})->Get<Levels::AnimatedObstacle>();
    RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().ElapsedTime > 2; }, 5);
    driver->LetGo();
    // The second round needs a sign that can be run over again after it was put back.
    for (int time = 0; time < 2; ++time)
    {
        const Handle<SceneObject> vehicle = world.NewObject("vehicle");
        vehicle->SetLayer(Layers::Current().Index("Vehicle"));
        vehicle->SetPosition({498, 1, 0});
        vehicle->Add<BoxCollider>();
        const Handle<RigidBody> body = vehicle->Add<RigidBody>();
        // There is no ground under the box out here, so it would fall before it gets to the sign.
        body->SetUsesGravity(false);
        body->SetVelocity({6, 0, 0});
        ASSERT_TRUE(RunUntil([&] { return sign->HasFallen(); }, 2));
        const float fallen = Game().ElapsedTime;
        // Removed before time is turned back, so it can't knock the sign over again.
        vehicle->DestroyNow();
        Wait(0.3f);
        recorder.StartRewind();
        recorder.SetTime(fallen + 0.1f);
        EXPECT_TRUE(sign->HasFallen());
        recorder.SetTime(fallen - 0.1f);
        EXPECT_FALSE(sign->HasFallen());
        recorder.StopRewind(StopRewindMethod::Regular);
    }
}

TEST_F(Rewind, ASignAtTheRoadsideBendsWithoutACrashAndRisesBehind)
{
    const Handle<SceneObject> sign = world.Find("signs")->FindChild("limit, Station Street: Ring Road north to School Lane");
    // Up().y is the cosine of the tilt: above 0.99 the sign leans by less than about 8 degrees,
    // below 0.3 by more than 72.
    const auto stands = [&] { return sign->Up().y > 0.99f; };
    const auto lies = [&] { return sign->Up().y < 0.3f; };
    RunUntil([&] { return driver->Drive(*Game().Vehicle), Game().ElapsedTime > 2; }, 5);
    driver->LetGo();
    const Handle<RigidBody> vehicle = Game().Vehicle->Rigidbody();
    // Starts 4.5 to the side and drives at 8 towards the sign, so after 0.1 s it has gone about
    // 0.8 and the sign still stands.
    vehicle->SetPosition(sign->Position() + Vector3{4.5f, 0.3f, 0});
    vehicle->SetRotation(Quaternion::Euler(0, -90, 0));
    vehicle->SetVelocity({-8, 0, 0});
    Wait(0.1f);
    EXPECT_TRUE(stands());
    const float before = Game().ElapsedTime;
    EXPECT_TRUE(RunUntil(lies, 1));
    EXPECT_LT(sign->Up().x, -0.9f) << "not the way that he drives";
    const float over = Game().ElapsedTime;
    EXPECT_TRUE(RunUntil(stands, 3));
    EXPECT_LT(vehicle->Velocity().x, -3);
    vehicle->SetVelocity({});
    Wait(2);
    EXPECT_TRUE(stands());
    EXPECT_EQ(Game().GameState(), GameState::Playing) << hit;

    recorder.StartRewind();
    for (const bool isOver : {true, false, true})
    {
        recorder.SetTime(isOver ? over : before);
        Wait(0.1f);
        EXPECT_TRUE(isOver ? lies() : stands()) << isOver;
    }
}

TEST_F(Rewind, WhoIsRecordedMayWakeOthers)
{
    // A recorder that rests from the start: it counts its frames and gets another one when it is
    // woken.
    struct Sleeper : IObjectStateRecorder
    {
        std::function<void()> wakeOthers = [] {};
        int frames = 0;

        void InitObject(float) override {}
        void Reset() override {}
        void RecordFrame(float) override
        {
            ++frames;
            wakeOthers();
        }
        bool Rests() const override { return true; }
        void StartRewind(float) override {}
        void SetFrame(float) override {}
        void StopRewind(float) override {}
    };
    // The vector has its full size before registering, as the recorder is handed references to its
    // elements.
    std::vector<Sleeper> all(1000);
    for (Sleeper& each : all)
        recorder.RegisterRecorder(each);
    Start();
    Wait(0.1f);
    for (Sleeper& each : all)
        each.frames = 0;
    // While the first is recorded it wakes all 1000, itself included, so more are woken in the
    // middle of the recorder's pass. Still, one frame for each is expected.
    all.front().wakeOthers = [&] {
        for (Sleeper& each : all)
            recorder.Wake(each);
    };
    recorder.Wake(all.front());
    Wait(0.1f);
    for (Sleeper& each : all)
    {
        EXPECT_EQ(each.frames, 1);
        // The sleepers end with this test body, before the recorder does, so they must be taken
        // out.
        recorder.DeregisterRecorder(each);
    }
}

TEST(Recorders, TheCranesLoadAndABarrierHangWhereTheyHung)
{
    struct Case
    {
        const char *level, *thing, *part;
        // Where the vehicle is put so that it runs into the hanging part.
        Vector3 below;
    };
    for (const Case& c : {Case{"level27", "DzwigAnim", "load", {100, 0.1f, -15}}, {"level16", "Barrier", "white", {-79, 0.1f, -65.6f}}})
    {
        Mission mission(c.level);
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        const SceneObject& part = *mission.world.Find(c.thing)->FindBelow(c.part);
        mission.Start();
        mission.Wait(1);
        const Vector3 before = part.Position();
        const float time = mission.Game().ElapsedTime;
        mission.Wait(0.6f); // until the recorder's next frame
        mission.Put(c.below, 90);
        mission.Wait(1.5f);
        EXPECT_GT(Distance(part.Position(), before), 2) << c.thing;
        recorder.StartRewind();
        recorder.SetTime(time);
        mission.Wait(0.1f);
        EXPECT_LT(Distance(part.Position(), before), 0.2f) << c.thing;
        recorder.StopRewind(StopRewindMethod::Regular);
        mission.Wait(0.5f);
        // Restoring the pose isn't enough: the part must also stay there when time runs again,
        // with no swing left over.
        EXPECT_LT(Distance(part.Position(), before), 0.2f) << c.thing << ", when time goes on";
    }
}

TEST(Recorders, TurnNothingBackFartherThanTheVehicleAlsoAfterABetterPictureWasChosen)
{
    using enum Performance::DevicePerformanceClass;
    Mission mission("level02", false, Slow);
    mission.SendCarsHome();
    mission.Start();
    // The better class comes during the mission, when the recorders are already at work; its
    // buffer length is expected after the restart below.
    Performance::DevicePerformance::Instance().SetPerformanceClass(Fast);
    const Vector3 place = mission.Game().Vehicle->Position();
    const float begin = mission.Game().ElapsedTime;
    for (int second = 0; second < 20; ++second)
    {
        // Turned by 10 degrees a second, the vehicle shows by its heading which second it was put
        // back to.
        mission.Put(place, 10.0f * float(second));
        mission.Wait(1);
    }
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // Asks for the earliest time there is; the clock and the heading must stop at the same moment,
    // with 15 degrees, or 1.5 s, to spare.
    recorder.SetTime(0);
    EXPECT_NEAR(mission.Game().Vehicle->Object().EulerAngles().y, 10 * (mission.Game().ElapsedTime - begin), 15);
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_EQ(recorder.BufferLengthSeconds(), recorder.bufferLengthSecondsHighPerformance);
}
