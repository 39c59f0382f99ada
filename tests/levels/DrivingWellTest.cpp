/*
 * Plays missions from start to finish or up to a chosen moment and checks how the driving is
 * scored, with comfort points for passengers and with drift points. Every test builds its own
 * Mission and asks for the game's singletons after that. Controls come from a scripted driver or
 * direct input, or the vehicle is simply put in place; judgements are then read from the points,
 * the messages or the log, which Verdicts condenses. TurnBackTo rewinds a running mission, and
 * many tests use it to check that scores, doors, cameras and messages follow the time.
 */
#include "CampaignDriver.h"
#include "Mission.h"
#include "cameras/CabinCamera.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "engine/sprite/TextSprite.h"
#include "hud/bars/DriftReadout.h"
#include "menus/EnterKey.h"
#include "mission/messages/MiscTexts.h"
#include "navigation/WaypointArrow.h"
#include "navigation/WaypointManager.h"
#include "navigation/guidance/TrafficGPS.h"
#include "scoring/Score.h"
#include "scoring/comfort/BusStop.h"
#include "scoring/comfort/ChangeDoorCommand.h"
#include "scoring/comfort/GPSPlayerCar.h"
#include "scoring/drift/PointsManager.h"
#include "ui/input/ObserverCollider.h"
#include "vehicles/driver/InputManager.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/Wheel.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <gtest/gtest.h>

#include <chrono>

using namespace engine;
using namespace Trevalo;
using Scoring::ComfortPoints;

namespace
{
/// Takes the patients home through empty streets, since reactions to other cars would be judged, too.
bool TakeHome(Mission& mission, const Habits& habits, float seconds)
{
    // The streets are emptied before the drive begins, so the result depends on the habits alone.
    mission.SendPeopleHome();
    mission.SendCarsHome();
    CampaignDriver driver(*mission.world.input);
    driver.habits = habits;
    return mission.Drive(driver, seconds);
}

/// The judgements in short: "Seatbelt +40, Crossroad -40". Leaves out good speed, which is rewarded too often.
std::string Verdicts(const Mission& mission)
{
    std::string all;
    // The prefix "Comfort: " has 9 characters, so "Comfort: Sign -40" becomes "Sign -40". The
    // lines keep the order of the log, so tests can check the sequence too. Penalties for speed
    // stay in, as they don't end in "Speed +5".
    for (const std::string& line : mission.world.log->lines)
        if (const std::size_t at = line.find("Comfort: "); at != std::string::npos && !line.ends_with("Speed +5"))
            all += (all.empty() ? "" : ", ") + line.substr(at + 9);
    return all;
}

// The empty habits are the defaults of the struct: belt, lights and signs heeded, the indicator
// used for up to 100 turns, 8 m/s.
TEST(PatientsHome, WhoHeedsTheRulesHasThreeStars)
{
    Mission mission("level18");
    EXPECT_TRUE(TakeHome(mission, {}, 200)) << mission.Story() << " at " << ToText(mission.Game().Vehicle->Position());
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
    EXPECT_EQ(mission.Game().Score->StarCount(), 3);
    EXPECT_GT(mission.Game().Score->finalScore, 900);
    // The whole list is compared, so a missing, doubled or reordered judgement fails even if the
    // stars stay the same.
    EXPECT_EQ(Verdicts(mission),
              "Seatbelt +40, Blinkers +40, Crossroad +40, Blinkers +40, Crossroad +40, Waypoint +40, Doors +40, Sign +40, "
              "Blinkers +40, Crossroad +40, Blinkers +40, Crossroad +40, Blinkers +40, Crossroad +40, Waypoint +40");
}

TEST(PatientsHome, InAMirroredViewOneSignalsToTheSideOnWhichTheCornerIsSeen)
{
    Mission mission("level18");
    mission.Wait(1);
    // With the steering mirrored, the key for the right indicator has to light the left one.
    PlayerInput::Instance().SetReverseSteering(true);
    mission.world.input->Hold(Key::C).Release(Key::C); // the right indicator
    mission.Wait(0.1f);
    EXPECT_TRUE(mission.Game().Vehicle->Get<WheeledVehicle>()->LeftBlinkers);
}

TEST(PatientsHome, OneFingerBucklesUpWhileAnotherHoldsTheWheel)
{
    Mission mission("level18");
    InputManager::UseScreen();
    mission.Wait(2);
    // Finger 0 stays down to the end of the test; the belt has to react to finger 1 while the
    // first touch goes on.
    mission.world.input->TouchDown({160, 250}, 0);
    const Handle<ObserverCollider> belt = mission.world.Find("seatbelt")->Get<ObserverCollider>();
    const Vector3 place = *PlaceToPress(*belt);
    // The waits between the touches let the game run with one state of the fingers before the next
    // one comes.
    mission.Wait(0.1f);
    mission.world.input->TouchDown({place.x, place.y}, 1);
    mission.Wait(0.1f);
    mission.world.input->TouchUp(1);
    mission.Wait(0.1f);
    EXPECT_TRUE(mission.Game().Vehicle->Get<WheeledVehicle>()->Seatbelts);
}

TEST(PatientsHome, WhoStandsNeedsNoBelt)
{
    Mission mission("level18");
    mission.Start();
    mission.Wait(6);
    // Without this check, the empty list of verdicts could also come from a mission that isn't
    // running yet.
    EXPECT_EQ(mission.Game().GameState(), GameState::Playing);
    EXPECT_EQ(Verdicts(mission), "");
}

TEST(PatientsHome, AHurryCostsWhatWasDoneWrong)
{
    Mission mission("level18");
    // One turn is signalled, so the first Blinkers verdict is +40 and the four later ones are -40.
    // The lights are still heeded, which is why all five Crossroad verdicts stay at +40.
    const Habits habits = {.heedsSigns = false, .turnsShown = 1, .speed = 10.42f};
    EXPECT_TRUE(TakeHome(mission, habits, 200));
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
    EXPECT_EQ(mission.Game().Score->StarCount(), 2);
    EXPECT_EQ(Verdicts(mission),
              "Seatbelt +40, Blinkers +40, Crossroad +40, Blinkers -40, Crossroad +40, Waypoint +40, Doors +40, Speed -40, Sign -40, "
              "Blinkers -40, Crossroad +40, Blinkers -40, Speed -40, Crossroad +40, Speed -40, Blinkers -40, Crossroad +40, Waypoint +40");
}

TEST(PatientsHome, TheyGetOffARecklessRideOnce)
{
    Mission mission("level18");
    const Habits habits = {.wearsBelt = false, .heedsLights = false, .heedsSigns = false, .turnsShown = 0, .speed = 13};
    mission.Story();
    // True although the ride is lost: the result tells that the mission came to its end, and
    // GameResult tells how.
    EXPECT_TRUE(TakeHome(mission, habits, 100));
    // The exact comparison also catches an ending that is played twice.
    EXPECT_EQ(mission.Story(), "Playing started EndGameAnimation swing EndGameScreen finished");
    EXPECT_EQ(mission.Game().GameResult, GameResult::Failed);
    // However much went wrong, the points stop at 0 and don't become negative.
    EXPECT_EQ(ComfortPoints::Instance()->currentPoints, 0);
}

TEST(LoadedQuad, IsScoredByHowThePatientIsCarried)
{
    struct Case
    {
        Habits habits;
        int stars;
    };
    // Driving slower than the default costs no star. Leaving out the indicator costs one, and
    // passing the signs at 11 m/s costs two.
    for (const Case& c : {Case{{}, 3}, Case{{.speed = 7}, 3}, Case{{.turnsShown = 0}, 2}, Case{{.heedsSigns = false, .speed = 11}, 1}})
    {
        // A new mission for each case, so that no points are carried over from the one before.
        Mission mission("level57");
        EXPECT_TRUE(TakeHome(mission, c.habits, 200));
        EXPECT_EQ(mission.Game().Score->StarCount(), c.stars) << Verdicts(mission) << " " << mission.Game().Score->finalScore;
    }
}

/// Microseconds per call, the lowest of ten measurements, since other programs disturb them.
template <class Call>
double Cost(Call call)
{
    // One measurement covers 300 calls and is divided by 300, since a single call may be too short
    // for the clock. With ten measurements, the call is made 3000 times, so it must bear
    // repetition.
    constexpr int times = 300;
    double least = INFINITY;
    for (int moment = 0; moment < 10; ++moment)
    {
        const auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < times; ++i)
            call();
        least = std::min(least, std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count() / times);
    }
    return least;
}

// Rewinds to a moment on the scale of the mission's ElapsedTime. The time has to be set between
// start and stop of the rewind. The game then runs on for 0.1 s, so what a test reads afterwards
// is slightly later than the moment asked for.
void TurnBackTo(Mission& mission, float time)
{
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(time);
    recorder.StopRewind(StopRewindMethod::Regular);
    mission.Wait(0.1f);
}

TEST(PatientsHome, ForgetWhatWasTakenBack)
{
    Mission mission("level18");
    WheeledVehicle& car = *mission.Game().Vehicle->Get<WheeledVehicle>();
    // Set before the start, so that the rewind has a moment with the indicator on to return to.
    car.Seatbelts = car.RightBlinkers = true;
    mission.Start();
    mission.Wait(2);
    ComfortPoints& comfort = *ComfortPoints::Instance();
    // Comes after 2 s of play, so that 1.5 s lies before it. The penalty is 40, which makes 460 of
    // 500.
    comfort.DecreasePoints(ComfortPoints::ComfortPointsType::Doors);
    car.RightBlinkers = false; // as after a corner
    mission.Wait(0.5f);
    EXPECT_EQ(comfort.currentPoints, 460);
    TurnBackTo(mission, 1.5f);
    EXPECT_EQ(comfort.currentPoints, 500);
    EXPECT_TRUE(car.RightBlinkers) << "the corner lies ahead again";
}

// The event is raised by hand, once with 6 m/s for the crash and once with 0.4 m/s for the touch
// while backing off.
TEST(PatientsHome, FeelACrashOnceNotAgainWhenBackingOffTheWall)
{
    Mission mission("level18");
    mission.Start();
    mission.Wait(3);
    const ComfortPoints& comfort = *ComfortPoints::Instance();
    const float before = comfort.currentPoints;
    for (const float speed : {6.0f, 0.4f})
    {
        mission.Game().Vehicle->VehicleCollision.Raise({.relativeVelocity = {0, 0, speed}, .object = &comfort.Object()});
        // The same sum is expected both times: crashPoints is added for the first hit, and the
        // second must change nothing.
        EXPECT_EQ(comfort.currentPoints, before + comfort.crashPoints) << speed;
        // Outlasts the pause between two penalties. Otherwise that pause, and not the low speed,
        // could be what spares the second touch.
        mission.Wait(comfort.nextPenalityTimeForCrash + 0.5f);
    }
}

/// Starts in empty streets, with the seat belt and the right indicator on.
WheeledVehicle& StartToTheRight(Mission& mission)
{
    mission.SendPeopleHome();
    mission.SendCarsHome();
    mission.Start();
    WheeledVehicle& car = *mission.Game().Vehicle->Get<WheeledVehicle>();
    // Set directly and not with the dashboard's buttons. No Seatbelt verdict comes from this, so
    // lists that are compared after it begin with what happens on the road.
    car.Seatbelts = car.RightBlinkers = true;
    return car;
}

TEST(PatientsHome, WhoCutsACornerWithHisIndicatorOnIsPraisedOnce)
{
    Mission mission("level18");
    WheeledVehicle& car = StartToTheRight(mission);
    // West of the crossing, facing along +x. The way below then bends to the right, towards
    // smaller z.
    mission.Put({0, 0.1f, 66.1f}, 90);
    mission.Wait(1);
    const ComfortPoints& comfort = *ComfortPoints::Instance();
    // In these pairs x is the reward and y the penalty. The driver passes the stop sign without
    // halting, but signals and has a green light.
    const float due =
        comfort.currentPoints + comfort.signPoints.y + comfort.blinkersPoints.x + comfort.crossroadPoints.x; // there is a stop sign
    ScriptedDriver driver(*mission.world.input);
    driver.way = {{18, 0, 66.1f}, {22, 0, 58}, {24, 0, 45}};
    // The comma first steers for this frame and then tells whether the end of the way is reached.
    EXPECT_TRUE(mission.RunUntil([&] { return driver.Drive(car), driver.hasArrived; }, 15)) << mission.hit;
    mission.Wait(1);
    // The tolerance leaves room for two rewards of 5 for good speed, but not for a second
    // judgement of 40.
    EXPECT_NEAR(comfort.currentPoints, due, 10);
    // The indicator has to go out by itself once the corner is passed.
    EXPECT_FALSE(car.RightBlinkers);
}

TEST(PatientsHome, WhoBacksUpAfterACornerWithHisTailOverTheCrossingIsJudgedOnce)
{
    Mission mission("level18");
    StartToTheRight(mission);
    // Jumps through the corner: before the crossing, inside it, past it at z = 55, back to 59.5
    // with the same heading, and away to 52. The step back brings the tail over the crossing again
    // and must not add a second pair of verdicts.
    for (const Vector3& place : {Vector3{17.5f, 0.1f, 66}, {25, 0.1f, 62}, {26, 0.1f, 55}, {26, 0.1f, 59.5f}, {26, 0.1f, 52}})
    {
        mission.Put(place, place.x < 20 ? 90 : 180); // the last three are in the oncoming lane
        mission.Wait(0.8f);
    }
    mission.Wait(2);
    EXPECT_EQ(Verdicts(mission), "Sign -40, Blinkers +40, Crossroad +40");
}

/// Otherwise the bonus for the lights would hide what the indicator cost.
TEST(PatientsHome, SayWhatTheLightBroughtAfterWhatTheIndicatorCost)
{
    Mission mission("level18");
    // The belt stays on, so the missing indicator is the fault that the corner brings out.
    StartToTheRight(mission).RightBlinkers = false;
    for (const Vector3& place : {Vector3{17.5f, 0.1f, 66}, {25, 0.1f, 62}, {26, 0.1f, 52}})
    {
        mission.Put(place, place.x < 20 ? 90 : 180);
        mission.Wait(0.3f);
    }
    // Waits up to 3 s for exactly this text, because the messages follow one another and the
    // second one isn't there at once.
    const auto reads = [&](const char* words) { return mission.RunUntil([&] { return mission.Messages() == words; }, 3); };
    EXPECT_TRUE(reads(MiscTexts::indicators)) << Verdicts(mission);
    mission.Wait(1);
    // A short rewind between the two messages must not swallow the one about the light.
    TurnBackTo(mission, mission.Game().ElapsedTime - 0.5f);
    EXPECT_TRUE(reads(MiscTexts::greenLight)) << Verdicts(mission);
    // The end of the list is enough here, as a verdict on the stop sign may come before it.
    EXPECT_TRUE(Verdicts(mission).ends_with("Blinkers -40, Crossroad +40")) << Verdicts(mission);
}

TEST(PatientsHome, SayWhatWasWrongEvenWhilePraising)
{
    Mission mission("level18");
    mission.Start();
    // The three calls follow without a wait, so they fall into the same moment of the game. Praise
    // comes both before and after the reproach, and neither may cover it.
    ComfortPoints& comfort = *ComfortPoints::Instance();
    comfort.IncreasePoints(ComfortPoints::ComfortPointsType::Speed);
    comfort.DecreasePoints(ComfortPoints::ComfortPointsType::Sign);
    comfort.IncreasePoints(ComfortPoints::ComfortPointsType::Speed);
    EXPECT_EQ(mission.Messages(), MiscTexts::roadSignMissed);
}

/// Otherwise the rewind would count as leaving the crossing with a wrong indicator.
TEST(PatientsHome, AreTakenBackFromACrossingWithoutPassingIt)
{
    // Stays 0 during the first run and then holds the time at which the indicator was judged. It
    // also tells the lambda below which of the two runs it is in.
    float passed = 0;
    const auto drive = [&](const auto& isThere) {
        Mission mission("level18");
        mission.SendPeopleHome();
        mission.SendCarsHome();
        CampaignDriver driver(*mission.world.input);
        EXPECT_TRUE(mission.RunUntil(
            [&] {
                // The condition is asked from the first frame on, when the vehicle may not be
                // there yet.
                if (mission.Game().Vehicle)
                    driver.Drive(*mission.Game().Vehicle);
                return isThere(mission);
            },
            60));
        const float now = mission.Game().ElapsedTime;
        const std::string judged = Verdicts(mission);
        // The first run just measures. The second turns back 3 s, from the crossing to the street
        // before it, and the list of verdicts must be the same afterwards.
        if (passed > 0)
            TurnBackTo(mission, now - 3);
        EXPECT_EQ(Verdicts(mission), judged);
        return now;
    };
    // Both runs use the same level, driver and empty streets, so the second can rely on the time
    // found by the first. If the verdict came at 20 s, the second run would stop just after 19.7
    // s, still on the crossing.
    passed = drive([](const Mission& mission) { return Verdicts(mission).find("Blinkers") != std::string::npos; });
    drive([&](Mission& mission) { return mission.Game().ElapsedTime > passed - 0.3f; });
}

TEST(PatientsHome, WhoDrivesOffTooEarlyAndTurnsBackTimeCanOpenTheDoorsAgain)
{
    Mission mission("level18");
    mission.SendCarsHome();
    mission.Start();
    const SceneObject& stop = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Object();
    // The button is searched for among inactive objects too, as it is shown only while the doors
    // can be used.
    const SceneObject& button = mission.world.Find<ChangeDoorCommand>(Including::Inactive)->Object();
    // Three metres short of the stop's centre, facing the way the stop does.
    mission.Put(stop.Position() - stop.Forward() * 3, stop.EulerAngles().y);
    mission.Wait(1);
    ASSERT_TRUE(button.IsActive());
    // Taken while the button is visible and the doors are still shut, as this is the state to
    // return to.
    const float before = mission.Game().ElapsedTime;
    ComfortPoints::Instance()->ChangeDoors();
    mission.Wait(0.5f);
    // A push of 5 m/s stands in for driving off; the doors have to close by themselves within a
    // second.
    mission.Game().Vehicle->Rigidbody()->SetVelocity(stop.Forward() * 5);
    ASSERT_TRUE(mission.RunUntil([] { return !ComfortPoints::Instance()->DoorsOpened; }, 1));
    TurnBackTo(mission, before);
    mission.Wait(0.5f);
    EXPECT_TRUE(button.IsActive());
}

TEST(PatientsHome, GetOffOnlyOnTheSpotAsWhoStopsBesideItReads)
{
    Mission mission("level18");
    mission.SendCarsHome();
    mission.Start();
    const SceneObject& stop = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Object();
    // First 8 m to the side, then on the spot. Both happen in one mission, so the second round
    // also checks that the hint goes away.
    for (const auto& [aside, told] : {std::pair{-8.0f, "Stop on the yellow spot"}, {0.0f, ""}})
    {
        mission.Put(stop.PointToWorld({aside, 0.1f, 0}), stop.EulerAngles().y);
        mission.Wait(1.5f);
        EXPECT_EQ(mission.Messages(), told);
    }
}

TEST(PatientsHome, AreInTimeAsLongAsTheDifficultyGivesThem)
{
    for (const GameDifficulty difficulty : {GameDifficulty::Normal, GameDifficulty::Kids, GameDifficulty::Baby})
    {
        Mission mission("level18");
        Settings::Chosen().SetGameDifficulty(difficulty);
        // The level was loaded before the difficulty was chosen, so it is loaded anew before
        // ComfortPoints is looked up.
        mission.Game().RestartLevel();
        mission.Load();
        mission.Start();
        // Baby must still be in time a full minute after BestTime; the other two are tested 5 s
        // before it.
        mission.Game().ElapsedTime = mission.Game().BestTime + (difficulty == GameDifficulty::Baby ? 60.0f : -5.0f);
        const ComfortPoints& comfort = *ComfortPoints::Instance();
        const float before = comfort.currentPoints;
        ComfortPoints::Instance()->ChangeDoors();
        // Opening the doors brings exactly the reward for an arrival in time.
        EXPECT_EQ(comfort.currentPoints, before + comfort.waypointPoints.x) << NameOf(difficulty);
    }
}

TEST(PatientsHome, NobodyGetsOffPastTheStopThoughAnotherCarStandsThere)
{
    Mission mission("level18");
    mission.SendCarsHome();
    mission.Start();
    const SceneObject& stop = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Object();
    mission.Put(stop.Position(), stop.EulerAngles().y);
    // The vehicle must have been at the stop, but moving, so that it hasn't halted there. In 0.1 s
    // it covers about a metre, and the jump below takes it 25 m past the centre.
    mission.Game().Vehicle->Rigidbody()->SetVelocity(stop.Forward() * 10);
    mission.Wait(0.1f);
    mission.Put(stop.Position() + stop.Forward() * 25, stop.EulerAngles().y);
    const Handle<BoxCollider> other = mission.world.New<BoxCollider>("other");
    // Without gravity the body stays where it is put. It must not be taken for the player's
    // vehicle, which has left.
    other->Object().Add<RigidBody>()->SetUsesGravity(false);
    other->Object().SetPosition(stop.Position() + Vector3::Up());
    mission.Wait(0.5f);
    EXPECT_FALSE(mission.world.Find<ChangeDoorCommand>(Including::Inactive)->Object().IsActive());
}

TEST(PatientsHome, AVehicleThatHasRunIntoSomethingAtAStopCanBackAway)
{
    Mission mission("level18");
    mission.Start();
    const SceneObject& stop = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Object();
    const Handle<BoxCollider> wall = mission.world.New<BoxCollider>("wall");
    wall->SetSize({6, 3, 6});
    // The wall is 6 m deep, so its near face is 3 m before its centre. With 4 m added to half the
    // vehicle's length, about 1 m is left to run into it, if the stop faces along an axis.
    wall->Object().SetPosition(stop.Position() + stop.Forward() * (mission.Game().VehicleSize.totalBounds.extents.z + 4));
    mission.Put(stop.Position(), stop.EulerAngles().y);
    mission.world.input->Hold(Key::Up);
    mission.Wait(2);
    // Makes sure that the vehicle is really pressed against the wall before it tries to get away.
    ASSERT_TRUE(mission.Game().Vehicle->LeansOnSomething());
    mission.world.input->Release(Key::Up).Hold(Key::Down);
    mission.Wait(1.5f);
    EXPECT_GT(mission.Game().Vehicle->Velocity(), 1);
}

TEST(PatientsHome, NothingLeadsOnWhileTheDoorsAreOpen)
{
    Mission mission("level18");
    mission.Start();
    // ChangeDoors toggles: the first call opens the doors and the second shuts them.
    for (const bool isOpen : {true, false})
    {
        ComfortPoints::Instance()->ChangeDoors();
        mission.Wait(1);
        // An open door means no distance on the arrow and an empty route; a shut one means that
        // both are back.
        EXPECT_NE(mission.world.Only<WaypointArrow>()->TargetDistance().has_value(), isOpen);
        EXPECT_EQ(Traffic_v2::TrafficGPS::Instance()->Route().IsEmpty(), isOpen);
    }
}

TEST(PatientsHome, TheDriverLooksToTheKerb)
{
    Mission mission("level18");
    mission.Start();
    CameraSettingsManager::Instance().ChangeCameraType(CameraType::Cabin);
    const Handle<SceneObject> head = mission.world.Only<CabinCamera>()->cabCam;
    // Remembered before the doors open, since the head has to return to this angle and not to a
    // fixed one.
    const float ahead = head->LocalEulerAngles().y;
    ComfortPoints::Instance()->ChangeDoors();
    mission.Wait(3);
    EXPECT_NEAR(head->LocalEulerAngles().y, 60, 3);
    mission.Wait(5);
    // DeltaAngle takes care of the wrap at 360 degrees: 359 and 1 are 2 apart, not 358.
    EXPECT_NEAR(DeltaAngle(ahead, head->LocalEulerAngles().y), 0, 3);
}

TEST(PatientsHome, GettingOffTakesNoTimeFromTheWayToTheNextStop)
{
    for (const bool turnsBack : {false, true}) // whether the player rewinds while they get off
    {
        bool hasEnded = false; // must outlive the mission, whose events set it
        Mission mission("level18");
        mission.Start();
        // The event is static, so the handler is bound to the life of this game and not left
        // behind for the next round.
        ComfortPoints::StopShown.AddOwned(mission.Game().Life(), [&](bool isShown) { hasEnded = !isShown; });
        ComfortPoints::Instance()->ChangeDoors();
        // Five seconds into the stop, the rewind goes back by just 0.2 s, so it lands while the
        // passengers are still getting off.
        mission.Wait(turnsBack ? 5 : 0);
        if (turnsBack)
            TurnBackTo(mission, mission.Game().ElapsedTime - 0.2f);
        ASSERT_TRUE(mission.RunUntil([&] { return hasEnded; }, 10));
        const BusStop& next = *Waypoints::WaypointManager::Instance()->ActiveWaypoint->Get<BusStop>();
        // If the way takes 30 s and getting off takes 8, about 30 s must be left at this point,
        // not 22.
        EXPECT_GE(next.TargetTime() - mission.Game().ElapsedTime, next.timeToGetThere - 0.1f) << turnsBack;
    }
}

TEST(PatientsHome, ARewindEndsTheViewOfTheStop)
{
    Mission mission("level18");
    mission.Start();
    mission.Wait(2);
    const CarCameras& camera = *CameraSettingsManager::Instance().CarCamera();
    const Handle<SceneObject> before = camera.target;
    ComfortPoints::Instance()->ChangeDoors();
    mission.Wait(1);
    EXPECT_NE(camera.target, before);
    // The doors were opened after 2 s, so at 1 s there was no view of the stop yet.
    TurnBackTo(mission, 1);
    EXPECT_EQ(camera.target, before);
}

TEST(PatientsHome, ArriveAlsoWhenTimeIsTurnedBackAfterTheLastStop)
{
    Mission mission("level18");
    mission.Start();
    const Waypoints::WaypointManager& route = *Waypoints::WaypointManager::Instance();
    // Visiting a waypoint makes the next one active, so the loop ends with the last one active but
    // not yet visited.
    while (route.ActiveWaypoint != route.Waypoints.back())
        route.ActiveWaypoint->VisitWaypoint();
    ComfortPoints::Instance()->ChangeDoors();
    mission.Wait(1);
    ComfortPoints::Instance()->ForceDoorsShut(); // as when the driver moves off
    mission.Wait(1);
    // Goes back to a moment after the doors were shut. The end that was already on its way must
    // still come.
    TurnBackTo(mission, mission.Game().ElapsedTime - 0.2f);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameAnimation; }, 6));
}

TEST(PatientsHome, JudgingCostsLittle)
{
    // The using-declaration makes the protected step nameable. The pointer taken through it still
    // has the type of a member of Wheel, so it can be called on any wheel without a cast.
    struct OpenWheel : Wheel
    {
        using Wheel::OnPhysicsStep;
    };
    Mission mission("level18");
    mission.Start();
    mission.Wait(1);
    const WheeledVehicle& car = *mission.Game().Vehicle->Get<WheeledVehicle>();
    Traffic_v2::GPSPlayerCar& judge = *car.Get<Traffic_v2::GPSPlayerCar>();
    // Switched on before measuring, so that the cost includes the tracking.
    ComfortPoints::Instance()->trackBraking = true;
    const double rules = Cost([&] {
        judge.JudgeBraking();
        judge.JudgeDriving();
    });
    void (Wheel::* const step)() = &OpenWheel::OnPhysicsStep;
    const double wheels = Cost([&] {
        for (const Handle<Wheel>& wheel : car.Axles()->allWheels)
            ((*wheel).*step)();
    });
    // The limit is relative, so it holds on slow and fast machines alike: if the wheels take 20
    // microseconds, the rules may take less than 2.
    EXPECT_LT(rules, wheels / 10) << rules << " of " << wheels << " microseconds";
}

/// Drifts round a point, with pulls of the handbrake.
struct Slider
{
    Mission mission{"level14"};
    Vector3 middle{-16, 0, -26};
    float radius = 8; ///< the car slides further out
    float speed = 14;
    // Counts only frames in which the car is fast enough but hardly slides, since the conditions
    // before it in the && chain are checked first.
    int frame = 0;

    Slider() { mission.Start(); }
    const PointsManager& Slides() const { return *PointsManager::Instance(); }
    /// Drifts until the test is true or the time is up.
    template <class Test>
    bool Slide(Test test)
    {
        // Replaces the whole list with one fresh pad, so nothing set by an earlier call stays
        // held.
        mission.world.input->NextPads().assign(1, {.name = "Pad"});
        return mission.RunUntil(
            [&] {
                // The end of the mission stops the drive too, so a true result alone doesn't prove
                // that the test was met.
                if (mission.Game().GameState() != GameState::Playing || test())
                    return true;
                const Vehicle& vehicle = *mission.Game().Vehicle;
                const Vector3 out = vehicle.Position() - middle;
                // The tangent of the circle, bent towards it by a sixtieth for each metre that the
                // car is off. At 20 m from the middle with a radius of 8, that is 12 / 60 = 0.2
                // inwards; inside the circle it points outwards.
                const Vector3 along = Normalized(Cross(Vector3::Up(), out)) - out * ((Length(out) - radius) / 60 / Length(out));
                const Vector3 wanted = vehicle.Object().DirectionToLocal(along);
                Pad& pad = mission.world.input->NextPads()[0];
                // Full lock from 0.4 radians on, about 23 degrees.
                pad.leftX = std::clamp(std::atan2(wanted.x, wanted.z) * 2.5f, -1.0f, 1.0f);
                pad.rightTrigger = vehicle.Velocity() < speed ? 1 : 0.5f;
                // Pulls for 18 of 60 counted frames while the slip angle is below 9, to start a
                // slide anew. At a speed of 14 this needs more than 9.1 m/s.
                const bool pulls =
                    vehicle.Velocity() > speed * 0.65f && MeasureDrift(Slides().PoweredWheels()).slipAngle < 9 && frame++ % 60 < 18;
                pulls ? mission.world.input->Hold(Key::Space) : mission.world.input->Release(Key::Space);
                return false;
            },
            60);
    }
};

TEST(Slides, WhoSlidesAroundTheBarrelsReachesTheFinishWithThreeStars)
{
    Slider slider;
    // East of the barrels and within about 37 degrees of the direction to the finish, so that the
    // slide can be left for a straight run.
    const auto headsForTheGate = [&] {
        const SceneObject& car = slider.mission.Game().Vehicle->Object();
        return car.Position().x > 4 && car.Forward().z < -0.8f;
    };
    // Points of the slide still running are included, though they aren't in the total yet.
    ASSERT_TRUE(
        slider.Slide([&] { return slider.Slides().GetTotalPoints() + slider.Slides().run.currentPoints > 5500 && headsForTheGate(); }));
    ASSERT_EQ(slider.mission.Game().GameState(), GameState::Playing) << slider.mission.Game().ElapsedTime;
    // Slide returns before it updates the controls in its last frame, so the handbrake could still
    // be held.
    slider.mission.world.input->Release(Key::Space);
    ScriptedDriver driver(*slider.mission.world.input);
    driver.way = {{2, 0, -48}, {0, 0, -58}, {0, 0, -75}};
    // The last point lies beyond the gate, which has to be crossed without braking for it.
    driver.stopsAtEnd = false;
    EXPECT_TRUE(slider.mission.Drive(driver, 30));
    EXPECT_EQ(slider.mission.Game().GameResult, GameResult::Finished)
        << "it hit " << slider.mission.hit << " at " << ToText(slider.mission.Game().ElapsedTime) << " s";
    EXPECT_EQ(slider.mission.Game().Score->StarCount(), 3);
}

TEST(Slides, TakeThePlaceOfTheClockInEveryTry)
{
    Mission mission("level14");
    // The second round sees the level after a restart, where the clock's parts are new objects and
    // have to be hidden again.
    for (int i = 0; i < 2; ++i)
    {
        for (const Handle<SceneObject>& each : mission.world.Find<DriftReadout>()->hidden)
            EXPECT_EQ(each->Layer(), Layers::Current().Index("GUIInvisible")) << each->Name() << ", try " << i + 1;
        mission.Game().RestartLevel();
        mission.Load();
    }
}

TEST(Slides, OneCurveCountsOnce)
{
    Slider slider;
    ASSERT_TRUE(slider.Slide([&] { return slider.Slides().run.currentPoints > 100; }));
    // Lets go of steering and throttle, so that the slide ends and its points move into the total.
    slider.mission.world.input->NextPads()[0] = {.name = "Pad", .leftTrigger = 1};
    ASSERT_TRUE(slider.mission.RunUntil([&] { return slider.Slides().GetTotalPoints() > 0; }, 2));
    // Back to before the slide was counted: the total must give the points back, or the same curve
    // could be cashed in twice.
    TurnBackTo(slider.mission, 3);
    EXPECT_EQ(slider.Slides().GetTotalPoints(), 0);
}

TEST(Slides, GoOnFromTheMomentThatTimeWasTurnedBackTo)
{
    Slider slider;
    ASSERT_TRUE(slider.Slide([&] { return slider.Slides().run.currentPoints > 300; }));
    const int points = slider.Slides().run.currentPoints;
    const float then = slider.mission.Game().ElapsedTime;
    // The result doesn't matter; these two seconds just change the state that the rewind has to
    // restore.
    slider.Slide([&] { return slider.mission.Game().ElapsedTime > then + 2; });
    TurnBackTo(slider.mission, then);
    EXPECT_EQ(slider.Slides().run.slide, PointsManager::Slide::Running);
    // Some points may be added, because the slide goes on during the 0.1 s that TurnBackTo waits.
    EXPECT_NEAR(slider.Slides().run.currentPoints, points, 60);
}

TEST(Slides, CirclesInOnePlaceAreWorthLittle)
{
    Slider slider;
    slider.radius = 5;
    slider.speed = 8;
    // The condition is never true, so the car circles until the mission is over.
    slider.Slide([] { return false; });
    EXPECT_EQ(slider.mission.Game().GameResult, GameResult::Failed) << "the time is up";
    // Less than half of the 5500 points that the drive around the barrels collects before it makes
    // for the gate.
    EXPECT_LT(slider.Slides().GetTotalPoints() + slider.Slides().run.currentPoints, 2500);
}

TEST(Slides, GoOnAlongTheBoards)
{
    struct Case
    {
        Vector3 from;
        float yaw;
    };
    for (const Case& c : {Case{{-52, 0.1f, -20}, 300}, Case{{-34, 0.1f, -52}, 150}})
    {
        Mission mission("level14");
        mission.Start();
        mission.Put(c.from, c.yaw);
        // Starts at 13 m/s in the direction the car faces, which would take it almost 20 m in the
        // time waited.
        mission.Game().Vehicle->Rigidbody()->SetVelocity(Quaternion::Euler(0, c.yaw, 0) * Vector3::Forward() * 13);
        mission.Wait(1.5f);
        EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << "it hit " << mission.hit;
        // A crash could also show as a rewind instead of an end of the mission, so both are ruled
        // out.
        EXPECT_FALSE(GameStateRecorder::IsTurningBack()) << "it hit " << mission.hit;
    }
}

TEST(Slides, CountAcrossTheFinishButNotIntoABarrel)
{
    for (const bool hits : {true, false})
    {
        Slider slider;
        // Asks for a running slide as well as for points, so that there is something to lose or to
        // keep.
        const auto isSliding = [&] {
            return slider.Slides().run.slide == PointsManager::Slide::Running && slider.Slides().run.currentPoints > 300;
        };
        ASSERT_TRUE(slider.Slide(isSliding));
        const int before = slider.Slides().GetTotalPoints();
        if (hits)
        {
            const SceneObject& car = slider.mission.Game().Vehicle->Object();
            // The direction of travel and not of the nose, as these differ in a slide. The barrel
            // is set 5 m ahead on that line.
            const Vector3 way = Normalized(slider.mission.Game().Vehicle->Rigidbody()->Velocity());
            slider.mission.world.Find("Barrel")->Get<RigidBody>()->SetPosition(car.Position() + way * 5);
            slider.mission.RunUntil([&] { return slider.Slides().run.slide != PointsManager::Slide::Running; }, 1);
            EXPECT_EQ(slider.Slides().run.slide, PointsManager::Slide::Lost);
        }
        else
            slider.mission.Game().PlayEndGameAnimation();
        // A lost slide leaves the total as it was. The finish adds the running one: with 1000
        // before and 320 in the slide, 1320.
        EXPECT_EQ(slider.Slides().GetTotalPoints(), hits ? before : before + slider.Slides().run.currentPoints);
    }
}
}
