/*
 * Plays the flight missions, mostly in a full Mission and twice in a bare TestWorld, and checks
 * rings, landings, crashes, rewinding, controls and displays. Input goes in through pads, keys,
 * touches or a ScriptedPilot, time passes in RunUntil, Wait or single frames, and the outcome is
 * read from the game, flight, waypoint and recorder managers. The functions given to RunUntil
 * often steer as well as test, so they act anew each time they are asked. Pad input stays as it
 * was last set, and NextPads()[0] is written only once a pad exists, added by the test or present
 * with the pilot. Many tests put the aircraft straight where the interesting moment begins.
 */
#include "Mission.h"
#include "ScriptedPilot.h"
#include "controls/SteeringButtonsControll.h"
#include "engine/data/ResourceStore.h"
#include "engine/input/InputSystem.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/Sprite.h"
#include "engine/sprite/SpritePlane.h"
#include "engine/sprite/TextSprite.h"
#include "engine/sprite/Translations.h"
#include "flight/BreakButton.h"
#include "flight/FlightSimulator.h"
#include "flight/FlyScript.h"
#include "flight/HeliController.h"
#include "flight/HeliParts.h"
#include "hud/endscreen/FailureReport.h"
#include "hud/hints/HintsBox.h"
#include "hud/labels/AltitudeMeter.h"
#include "levels/MissionSummary.h"
#include "menus/missions/LevelCommands.h"
#include "menus/shop/CurrencyMenus.h"
#include "menus/shop/OpenCurrencyMenus.h"
#include "mission/GameSettings.h"
#include "navigation/WaypointManager.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/StoreManager.h"
#include "ui/input/Button.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"
#include "vehicles/driver/InputManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;
using Trevalo::Waypoints::WaypointManager;

namespace
{
// Carries the name of a mission, so each TEST_P below runs once for flight01 to flight04. The
// helicopter of flight05 is tested separately, as it is steered and landed differently.
class Flights : public testing::TestWithParam<const char*>
{
};

TEST_P(Flights, TakeOffPassTheRingsAndLand)
{
    Mission mission(GetParam());
    ScriptedPilot pilot(mission);
    // The comma operator steers and then yields false, so the condition is never met and the pilot
    // flies for the whole second.
    mission.RunUntil([&] { return pilot.Fly(), false; }, 1);
    // A signed angle is needed, as a pitch of 359 degrees has to count as -1 and not as far from
    // 0.
    EXPECT_NEAR(SignedAngle(mission.Game().Vehicle->Object().EulerAngles().x), 0, 2) << "on its tail, which then strikes the runway";
    // Both are latched, because the button and the message may be gone again by the time the end
    // screen appears.
    bool hasBrake = false, isToldHowSlowly = false;
    const bool ended = mission.RunUntil(
        [&] {
            pilot.Fly();
            hasBrake = hasBrake || mission.world.Find("BreakButton");
            // The message counts only after the last ring. It is recognised by its unit, so that
            // the speed in it may differ from flight to flight.
            isToldHowSlowly = isToldHowSlowly || (WaypointManager::Instance()->VisitedAll() &&
                                                  Translations::Current().Shown(mission.Messages()).ends_with("km/h"));
            return mission.Game().GameState() == GameState::EndGameScreen;
        },
        150);
    EXPECT_TRUE(ended) << mission.story;
    EXPECT_TRUE(isToldHowSlowly) << "to land";
    // Comparing with a std::string compares the text; two const char* would compare addresses.
    EXPECT_EQ(hasBrake, GetParam() == std::string("flight04")) << "the one that lands by a button";
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << "it hit " << mission.hit << " at " << mission.hitAt;
    EXPECT_EQ(Scoring::LevelScoreDataManager::Instance().LoadModeScores().front()->StarCount, 0) << "no star for the first mission";
    EXPECT_GT(Camera::Main()->Position().y, 2) << "the result stands before the island as it looks from below";
    EXPECT_EQ(mission.Text("reward"), "") << "there was none to win";
}

TEST_P(Flights, AreStillWonByWhoCrashesOnTheWayAndBrakesTooEarly)
{
    Mission mission(GetParam());
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby); // after a crash, the flight goes on two seconds later
    ScriptedPilot pilot(mission);
    const WaypointManager& route = *WaypointManager::Instance();
    const ReturningAircraft& aircraft = *FlightManager::Instance()->aircraft;
    // Sets place, turn, speed and spin together, so that nothing of the motion before carries over
    // into the staged moment.
    const auto place = [&](const Vector3& position, const Vector3& angles, const Vector3& velocity, float spin = 0) {
        RigidBody& body = *mission.Game().Vehicle->Rigidbody();
        body.SetPosition(position);
        body.SetRotation(Quaternion::Euler(angles));
        body.SetVelocity(velocity);
        body.SetAngularVelocity({spin, 0, 0});
    };
    // Also serves as the stage of the script: 0 before the first crash, 1 until the second, and 2
    // from then on, when neither is staged again.
    int crashes = 0;
    // A brakedAt of 0 means that the landing has not been staged yet. The lowest height is
    // followed only after all rings are visited, so the crashes before do not count.
    float brakedAt = 0, lowest = 2;
    const auto fly = [&] {
        pilot.Fly();
        const GameManager& game = mission.Game();
        // While there is no vehicle, or it lies crashed, nothing may be staged, or the second
        // crash would be counted during the first.
        if (!game.Vehicle || !game.IsGameStarted || aircraft.IsCrashed())
            return;
        if (game.Vehicle->Position().y > 12 && crashes == 0)
            ++crashes, place({60, 2.2f, 0}, {15, 0, 0}, {0, -5, 45}, -2); // before the first ring, nose first
        else if (crashes == 1 && route.ActiveWaypointIndex == 1)
            ++crashes, place({60, 8, 0}, {20, 0, 100}, {0, -25, 40}); // onto a wing
        // The landing part below waits for the last ring; until then the pilot's own input stands.
        if (!FlyScript::Instance() || !route.VisitedAll())
            return;
        // Happens once, as the elapsed time replaces the 0. The aircraft is set low over the
        // runway at 20 m/s, well before the place to stop.
        if (brakedAt == 0)
            brakedAt = game.ElapsedTime, place({0, 2.05f, -270}, {}, {0, 0, 20});
        // Pressed and let go before the next frame, and again in each frame in which the button is
        // still there.
        if (mission.world.Find("BreakButton"))
            mission.world.input->Hold(Key::Space).Release(Key::Space);
        // Overrides what the pilot has just set, so it must come after Fly. With brakedAt at 60 s,
        // the throttle stays at 0 until 68 s and is then fully open, which rolls an aircraft that
        // stopped too early onwards.
        mission.world.input->NextPads()[0] = {.name = "Pad", .rightTrigger = float(game.ElapsedTime > brakedAt + 8)};
        lowest = std::min(lowest, game.Vehicle->Position().y);
    };
    const bool hasEnded = mission.RunUntil([&] { return fly(), mission.Game().GameState() == GameState::EndGameScreen; }, 250);
    EXPECT_TRUE(hasEnded) << "crash " << crashes << ", ring " << route.ActiveWaypointIndex << ", at " << mission.hitAt;
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
    EXPECT_EQ(crashes, 2);
    EXPECT_GT(lowest, 1.85f) << "its brake drives the wheels into the runway, which holds them";
}

// The second argument names each case after its mission, so a failure reads
// All/Flights.TakeOffPassTheRingsAndLand/flight03 and not /2.
INSTANTIATE_TEST_SUITE_P(All, Flights, testing::Values("flight01", "flight02", "flight03", "flight04"),
                         [](const auto& flight) { return std::string(flight.param); });

TEST(Flight, ShowsItsAircraftAndTipsForPilotsWhileItLoads)
{
    Mission mission("flight05");
    MenuManager::Instance().OpenMenu("Loading");
    mission.Wait(1);
    const Handle<MenuWindow> window = MenuManager::Instance().GetMenu("Loading");
    const std::shared_ptr<Atlas> picture = window->FindBelow<MissionSummary>()->vehicle->Atlas();
    // The comparison below would also hold if both atlases were null, so the picture has to exist
    // first.
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture, Resources().Load<Atlas>("atlases/vehicles/helicopter"));
    const std::string& tip = window->FindBelow<HintsBox>()->hintFont->Text();
    // Exactly one match: the tip has to come from the helicopter's set, and that set may not hold
    // it twice.
    EXPECT_EQ(std::ranges::count(*HintsDataManager().LoadHintSet("helicopter"), tip), 1) << tip;
}

TEST(Flight, OnlyWhoFliesThroughARingHasIt)
{
    struct Case
    {
        const char* flight;
        float aside, above; ///< metres from the ring's centre
        bool counts;
    };
    // The limits are tried from both sides: 7 m aside or above counts for the helicopter, 12 m
    // above does not. At 8 m aside and 8 m above it is about 11.3 m from the centre, and that is
    // too far as well.
    for (const Case& c : {Case{"flight05", 0, 7, true}, Case{"flight05", 0, 12, false}, Case{"flight05", 7, 0, true},
                          Case{"flight05", 8, 8, false}, Case{"flight02", 11, 0, true}, // only a wing passes through
                          Case{"flight02", 15, 0, false}})
    {
        Mission mission(c.flight);
        const WaypointManager& route = *WaypointManager::Instance();
        const Vector3 ring = route.ActiveWaypoint->Position();
        // Goes from 30 m before the ring to 29.5 m behind it in steps of half a metre, one frame
        // each. Putting it anew each time keeps gravity and its own speed from changing the offset
        // under test.
        for (float ahead = -30; ahead < 30; ahead += 0.5f)
        {
            mission.Put(ring + Vector3{c.aside, c.above, ahead}, 0);
            mission.world.Frame();
        }
        EXPECT_EQ(route.ActiveWaypointIndex == 1, c.counts) << c.flight << " " << c.aside << " m aside, " << c.above << " m above";
    }
}

TEST(Flight, EachRingIsSeenFromTheOneBefore)
{
    for (const char* flight : {"flight01", "flight02", "flight03", "flight04", "flight05"})
    {
        Mission mission(flight);
        const std::vector<Handle<Waypoints::Waypoint>>& rings = WaypointManager::Instance()->Waypoints;
        // Starts at 1, since the first ring has none before it.
        for (std::size_t i = 1; i < rings.size(); ++i)
        {
            const Vector3 from = rings[i - 1]->Position(), way = rings[i]->Position() - from;
            // The ray goes 40 m beyond the ring, so with rings 300 m apart it is 340 m long. It
            // takes in every layer but leaves out triggers, so only solid things count as being in
            // the way.
            const auto hit = mission.world.Get<Physics>().Raycast({from, Normalized(way)}, Length(way) + 40, ~0u, Triggers::Ignore);
            EXPECT_FALSE(hit) << flight << ": " << hit->collider->Object().Name() << " hides ring " << i + 1
                              << " or stands right behind it";
        }
    }
}

TEST(Flight, WhoFliesIntoAHillCrashes)
{
    Mission mission("flight02");
    mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 4);
    mission.Put({0, 60, 700}, 0);
    // Turning back is the sign that the crash has ended the flight. The checks below then make
    // sure that it was the ground that was hit, and that the player is told so.
    mission.RunUntil([] { return GameStateRecorder::IsTurningBack(); }, 12);
    EXPECT_EQ(mission.hit, "airfield") << mission.Game().Vehicle->Position().z;
    EXPECT_STREQ(TextOf(mission.Game().FailureCause), "You crashed");
}

TEST(Flight, WhoClimbsUntilNoSpeedIsLeftFallsAndFliesOn)
{
    for (const char* flight : {"flight01", "flight03"})
    {
        Mission mission(flight);
        ScriptedPilot pilot(mission);
        mission.RunUntil([&] { return pilot.Fly(), mission.Game().Vehicle->Position().y > 40; }, 60);
        Vehicle& aircraft = *mission.Game().Vehicle;
        // Pulls the stick right back and, as this replaces the whole pad, lets go of the throttle
        // that the pilot had set.
        mission.world.input->NextPads()[0] = {.name = "Pad", .leftY = -1};
        EXPECT_TRUE(mission.RunUntil([&] { return aircraft.Rigidbody()->Velocity().y < -10; }, 20)) << flight << " hangs in the air";
        mission.world.input->NextPads()[0] = {.name = "Pad", .rightTrigger = 1};
        // Measures the speed along the nose. An aircraft that falls flat or tail first may be
        // fast, but does not reach 20 here.
        EXPECT_TRUE(mission.RunUntil([&] { return Dot(aircraft.Object().Forward(), aircraft.Rigidbody()->Velocity()) > 20; }, 10))
            << flight;
    }
}

TEST(Flight, GoesOnFromTheLastRingAfterACrash)
{
    for (const char* flight : {"flight02", "flight04"}) // one begins in the air
    {
        Mission mission(flight);
        Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby); // crashes are forgiven
        ScriptedPilot pilot(mission);
        if (flight == std::string("flight02"))
        {
            ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 4)) << "it waits for throttle in the air";
            EXPECT_GT(mission.Game().Vehicle->Velocity(), 20);
        }
        ASSERT_TRUE(mission.RunUntil(
            [&] {
                pilot.Fly();
                return WaypointManager::Instance()->ActiveWaypointIndex == 1;
            },
            40));
        // Where the aircraft was when the ring was counted, not the ring's centre.
        const Vector3 ring = mission.Game().Vehicle->Position();
        const ReturningAircraft& aircraft = *FlightManager::Instance()->aircraft;
        mission.world.input->NextPads()[0] = {.name = "Pad", .leftY = 1}; // into the ground
        ASSERT_TRUE(mission.RunUntil([&] { return aircraft.IsCrashed(); }, 20)) << flight;
        EXPECT_TRUE(mission.world.Find("explosion")) << flight;
        EXPECT_FALSE(mission.world.Find("look")) << flight << " is still seen";
        // Full throttle is held while it lies crashed, so the next check shows that input does not
        // move the wreck or the camera that follows it.
        mission.world.input->NextPads()[0] = {.name = "Pad", .rightTrigger = 1};
        const Vector3 there = mission.Game().Vehicle->Position();
        mission.Wait(1.5f);
        EXPECT_LT(Distance(mission.Game().Vehicle->Position(), there), 2) << flight << " took the camera on through the ground";
        // Together with the 1.5 s before, this makes 5 s, enough for the return two seconds after
        // the crash and some flight after it.
        mission.Wait(3.5f);
        EXPECT_FALSE(aircraft.IsCrashed()) << flight;
        EXPECT_TRUE(mission.world.Find("look")) << flight;
        EXPECT_EQ(mission.Game().GameState(), GameState::Playing);
        // It has to come back near the ring it had passed, and the checks below want it high and
        // fast enough to stay in the air.
        EXPECT_LT(Distance(mission.Game().Vehicle->Position(), ring), 150) << flight;
        EXPECT_GT(mission.Game().Vehicle->Position().y, 22) << flight;
        EXPECT_GT(mission.Game().Vehicle->Velocity(), 20) << flight;
    }
}

TEST(Flight, WhoGoesOnFromBeforeARingHasNotMissedIt)
{
    Mission mission("flight02");
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby);
    mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 4);
    const Vector3 ring = WaypointManager::Instance()->ActiveWaypoint->Position();
    // Half a second 20 m below the ring comes first, so that being 20 m behind it in the next step
    // counts as having missed it.
    mission.Put(ring - Vector3::Up() * 20, 0);
    mission.Wait(0.5f);
    mission.Put({ring.x, 8, ring.z + 20}, 0);
    // With the nose 80 degrees down at a height of 8 m, it hits the ground almost at once, while
    // the message still stands.
    mission.Game().Vehicle->Rigidbody()->SetRotation(Quaternion::Euler(80, 0, 0));
    ASSERT_TRUE(mission.RunUntil([] { return FlightManager::Instance()->aircraft->IsCrashed(); }, 8));
    EXPECT_NE(mission.Messages().find("You missed one"), std::string::npos);
    mission.Wait(2.5f);
    // The return sets it before the ring again, so the ring can still be flown through and the
    // message about it has to go.
    EXPECT_LT(mission.Game().Vehicle->Position().z, ring.z);
    EXPECT_EQ(mission.Messages(), "");
}

TEST(Flight, AHelicopterPassesTheRingsAndLands)
{
    Mission mission("flight05");
    ScriptedPilot pilot(mission);
    EXPECT_TRUE(mission.RunUntil([&] { return pilot.Fly(), mission.Game().GameState() == GameState::EndGameScreen; }, 150));
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << "it hit " << mission.hit << " at " << mission.hitAt;
}

TEST(Flight, TheBrakeLiesBesideTheStickForTheLeftHandToo)
{
    Mission mission("flight04");
    InputManager::UseScreen();
    SteeringButtonsControll::Instance()->SetSteeringHand(SteeringHand::Left);
    BreakButton::SetShown(true);
    mission.Wait(1);
    const auto box = [&](const char* name) { return mission.world.Find(name)->Get<HitBox>()->WorldBounds(); };
    // Compares the right edge of the button with the left edge of the stick, so the two may not
    // overlap anywhere along x.
    EXPECT_LT(box("BreakButton").Max().x, box("stick").Min().x);
}

TEST(Flight, AHelicoptersStickOnTheScreenRestsInTheMiddleOfItsRing)
{
    Mission mission("flight05");
    InputManager::UseScreen();
    mission.Wait(1);
    const Vector2 middle{160, 162};
    mission.world.input->TouchDown(middle);
    for (const float up : {130.0f, 0.0f}) // to the rim and back
    {
        mission.Wait(0.1f);
        mission.world.input->TouchMove(middle + Vector2{0, up});
        mission.Wait(0.1f);
        // The comparison turns into 1 or 0: at the rim the throttle has to be exactly 1, and back
        // in the middle exactly 0, without any rest from the way there.
        EXPECT_EQ(PlayerInput::Instance().Throttle(), up > 0);
    }
}

TEST(Flight, AHelicopterIsToLandInTheSquare)
{
    Mission mission("flight05");
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightY = 1});
    mission.Wait(2);
    mission.world.input->NextPads()[0] = {.name = "Pad"};
    // Stands in for flying through the rings. The manager is told after all flags are set, so it
    // sees the finished route at once.
    for (const Handle<Waypoints::Waypoint>& ring : WaypointManager::Instance()->Waypoints)
        ring->IsVisited = true;
    WaypointManager::Instance()->WaypointStateChanged();
    mission.Put({45, 4, -150}, 0);
    mission.Wait(0.3f);
    EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << "it hovers";
    // The same spot as before and only 2 m lower, so it is the height alone that decides between
    // hovering and having landed.
    mission.Put({45, 2, -150}, 0);
    mission.Wait(0.3f);
    EXPECT_NE(mission.Game().GameState(), GameState::Playing);
}

TEST(Flight, WhoLandsPastTheSquareIsNotToldToRollIntoIt)
{
    // Both landings are alike but for z: from 0 it can still reach the square by rolling, from 160
    // it is already past it.
    for (const auto& [z, told] : {std::pair{0.0f, "Roll into the yellow square"}, {160.0f, "Too far! Take off again"}})
    {
        Mission mission("flight04");
        mission.world.input->NextPads().assign(1, {.name = "Pad", .rightTrigger = 1});
        ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 3));
        for (const Handle<Waypoints::Waypoint>& ring : WaypointManager::Instance()->Waypoints)
            ring->IsVisited = true;
        WaypointManager::Instance()->WaypointStateChanged();
        mission.Put({0, 6, z}, 0);
        // Sinks at 3 m/s from a height of 6 m while moving on at 40. Letting go of the throttle in
        // the next step keeps it from climbing away.
        mission.Game().Vehicle->Rigidbody()->SetVelocity({0, -3, 40});
        mission.world.input->NextPads()[0] = {.name = "Pad"};
        EXPECT_TRUE(mission.RunUntil([&] { return mission.Messages().find(told) != std::string::npos; }, 4)) << mission.Messages();
    }
}

TEST(Flight, NothingOfTheClosedMapIsSeen)
{
    Mission mission("flight01");
    const Handle<SceneObject> map = mission.world.Find("MapMenu");
    mission.Put({-900, 60, 0}, 0); // the closed map waits to the right of the screen; marks this far west could reach it
    mission.Wait(0.1f);
    // A part fails only if it is enabled and its centre is near the middle in x; what is disabled
    // may lie anywhere.
    for (const Handle<Renderer>& part : map->FindAllBelow<Renderer>())
        EXPECT_FALSE(part->IsEnabled() && std::abs(part->WorldBounds().center.x) < 107) << part->Object().Name();
}

TEST(Flight, TheFirstWordsLeaveTheAltitudeFree)
{
    for (const char* flight : {"flight01", "flight05"})
    {
        Mission mission(flight);
        mission.world.input->NextPads().assign(1, {.name = "Pad"}); // hides the touch controls in the corners
        mission.Wait(1.5f);
        // Without a message there would be no plate that could cover the altitude, and the test
        // would show nothing.
        ASSERT_NE(mission.Messages(), "");
        // Sets the depth of every centre to 0. Otherwise two plates that overlap on the screen but
        // lie at different depths would not intersect.
        const auto box = [](const Renderer& plate) {
            const Bounds all = plate.WorldBounds();
            return Bounds{{all.center.x, all.center.y, 0}, all.extents};
        };
        const Bounds altitude = box(*mission.world.FindAll<AltitudeMeter>().at(0)->FindBelow<Renderer>());
        for (const Handle<MessageLabel>& label : mission.world.FindAll<MessageLabel>())
            EXPECT_FALSE(label->plate->IsEnabled() && box(*label->plate).Intersects(altitude)) << flight;
    }
}

TEST(Flight, TheAltimeterTellsWhetherTheNextRingIsHigher)
{
    Mission mission("flight02");
    mission.Wait(3);
    const AltitudeMeter& altitude = *mission.world.FindAll<AltitudeMeter>().at(0);
    struct Case
    {
        float height;
        bool tells;
        float turned;
    };
    // At 115 the ring is 40 m lower and the arrow points down, at 55 it is 20 m higher and the
    // arrow points up. At 76 the metre between them is too little to show an arrow.
    for (const Case& c : {Case{115, true, 180}, Case{76, false, 0}, Case{55, true, 0}}) // the ring is at 75
    {
        mission.Put({0, c.height, -300}, 0);
        // Short enough that the aircraft has hardly left the height under test.
        mission.Wait(0.05f);
        EXPECT_EQ(altitude.arrow->IsEnabled(), c.tells) << c.height;
        EXPECT_NEAR(altitude.arrow->Object().LocalRotation().EulerAngles().z, c.turned, 0.1f) << c.height;
    }
}

TEST(Flight, TheSeaEndsNowhereThatOneFlies)
{
    Mission mission("flight02");
    mission.Wait(3);
    mission.Put({0, 80, -12000}, 180);
    mission.Wait(0.1f);
    // The reference cast throws if the vehicle is no FlightSimulator. The tolerance of 4 leaves
    // room for what the aircraft moves in the tenth of a second before.
    EXPECT_NEAR(dynamic_cast<FlightSimulator&>(*mission.Game().Vehicle).Altitude(), 80, 4);
}

TEST(Flight, BladesAreSeenAgainWhereThePropellerSlowsDown)
{
    Mission mission("flight04");
    const Handle<SceneObject> blades = mission.world.Find("propeller");
    // Blades can be hidden by their object or by their renderer, so both are asked.
    const auto areSeen = [&] { return blades->IsActive() && blades->Get<Renderer>()->IsEnabled(); };
    mission.Wait(1);
    EXPECT_TRUE(areSeen());
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightTrigger = 1});
    EXPECT_TRUE(mission.RunUntil([&] { return !areSeen(); }, 10)) << "they are a blur";
    mission.world.input->NextPads()[0] = {.name = "Pad"};
    EXPECT_TRUE(mission.RunUntil(areSeen, 40));
}

TEST(Flight, IsWonWithTheLowestSensitivityToo)
{
    Mission mission("flight01");
    PlayerInput& player = PlayerInput::Instance();
    player.SetSteeringSensitivity(player.maxSteerSensitivity); // the slider's lower end
    ScriptedPilot pilot(mission);
    mission.RunUntil([&] { return pilot.Fly(), mission.Game().GameState() == GameState::EndGameScreen; }, 150);
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << "it hit " << mission.hit << " at " << mission.hitAt;
    EXPECT_EQ(mission.Game().GameState(), GameState::EndGameScreen);
}

/// Presses a button of the settings page.
void Choose(Mission& mission, const char* button)
{
    const Handle<SceneObject> found = mission.world.Find(button);
    // A failed assertion leaves only this function. The test that called it goes on with the
    // setting unchanged.
    ASSERT_TRUE(found) << button;
    ObserverTouch finger(0, *DragObserver::Instance());
    // Hands the touch straight to the button's collider, so it works wherever the button lies and
    // whether or not the page is open.
    found->Get<ObserverCollider>()->OnTouchDown(finger);
}

TEST(Flight, IsWonInEachWayThatAPilotCanChoose)
{
    for (const auto& [flight, choice] :
         {std::pair{"flight01", "pro"}, {"flight03", "pro"}, {"flight03", "up climbs"}, {"flight04", "up climbs"}})
    {
        Mission mission(flight);
        Choose(mission, choice);
        ScriptedPilot pilot(mission);
        mission.RunUntil([&] { return pilot.Fly(), mission.Game().GameState() == GameState::EndGameScreen; }, 150);
        EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << flight << ", " << choice << ": hit " << mission.hit;
        EXPECT_EQ(mission.Game().GameState(), GameState::EndGameScreen) << flight << ", " << choice;
    }
}

TEST(Flight, AProLiesAsHeDidUntilHeLetsGoOfTheStickOnTheScreen)
{
    Mission mission("flight02");
    Choose(mission, "pro");
    InputManager::UseScreen();
    mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 4);
    // The finger has to rest on the stick before the aircraft is tilted: a held stick keeps the
    // lean, a free one lets it level out.
    mission.world.input->TouchDown({160, 162}); // the stick's centre
    mission.Wait(0.1f);
    RigidBody& aircraft = *mission.Game().Vehicle->Rigidbody();
    aircraft.SetRotation(Quaternion::Euler(0, 0, 50));
    mission.Wait(1);
    // Held for a second, the lean stays within 3 degrees of 50. After the finger is lifted, two
    // seconds have to bring it below 20.
    EXPECT_NEAR(SignedAngle(aircraft.Rotation().EulerAngles().z), 50, 3);
    mission.world.input->TouchUp();
    mission.Wait(2);
    EXPECT_LT(SignedAngle(aircraft.Rotation().EulerAngles().z), 20);
}

TEST(Flight, WhatAPilotHasChosenHoldsInTheNextOneToo)
{
    Mission mission("flight01");
    Choose(mission, "pro");
    Choose(mission, "up climbs");
    // Loads the scene anew, as going to another mission does. One frame lets the new scene come
    // up, and then the mission has to be given the new GameManager before Load, as it still holds
    // that of the old scene.
    KeltoSceneManager::LoadKeltoScene("game");
    mission.world.Frame();
    mission.game = GameManager::Instance();
    mission.Load();
    InputManager::UseScreen();
    mission.Wait(0.1f);
    // Fetched only after the reload, so the choices are read from the new manager and not from the
    // one they were made in.
    const FlightManager& flight = *FlightManager::Instance();
    EXPECT_EQ(flight.flightSimulatorType, FlightSimulatorTypes::pro);
    EXPECT_TRUE(flight.IsInputModeInvert());
    EXPECT_GT(mission.world.Find("CLIMB")->Position().y, mission.world.Find("DIVE")->Position().y) << "on the stick";
}

TEST(Flight, InAMirroredViewTheyLeanTheOtherWay)
{
    for (const char* flight : {"flight02", "flight05"}) // an airplane, and a helicopter that rises
    {
        Mission mission(flight);
        PlayerInput::Instance().SetReverseSteering(true);
        // Holds the throttle of both kinds at once, the trigger for the airplane and the right
        // stick for the helicopter, so one pad serves either mission.
        mission.world.input->NextPads().assign(1, {.name = "Pad", .leftX = 1, .rightY = 1, .rightTrigger = 1});
        mission.Wait(4);
        EXPECT_GT(SignedAngle(mission.Game().Vehicle->Object().EulerAngles().z), 5) << flight;
    }
}

/// Wins the mission, and presses the end screen's button that has this command.
template <class Command>
void WinAndPress(Mission& mission)
{
    mission.Start();
    // Sets the result directly, without a flight, so the end screen appears just as after a win.
    mission.Game().PlayEndGameAnimation(GameResult::Finished);
    mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 10);
    // The end screen's state begins before its buttons are all in place, so they get time to
    // appear.
    mission.Wait(4);
    const Handle<ButtonCommand> next = mission.world.Find<Command>();
    ASSERT_TRUE(next) << "another button stands in its place";
    // Raises the button's own event, without a touch on the screen. As above, a missing button
    // leaves only this function.
    next->Get<Button>()->ButtonUp.Raise(*next->Get<Button>());
}

TEST(Flight, LeadsOnToTheMissionWithWhichTheMenuGoesOn)
{
    Mission mission("flight02");
    WinAndPress<LoadNextLevelCommand>(mission);
    EXPECT_EQ(Settings::Chosen().LevelName(), "level01");
}

TEST(Flight, OffersTheVehicleThatThePlayerCanPay)
{
    Mission mission("flight02");
    Scoring::StoreManager& store = Scoring::StoreManager::Instance();
    // Money, the unlocked item and ten stars have to be there before the mission is won, for they
    // settle which button the end screen shows and which vehicle it offers.
    store.SetCurrencyCount(5000);
    store.UnlockItem(Scoring::StoreItemID::unlock_RIB);
    const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
    for (int i = 0; i < 10; ++i)
        records[i]->StarCount = 1;
    WinAndPress<OpenCurrencyEndScreenMenu>(mission);
    EXPECT_EQ(CurrencyMenus::OfferedVehicle(), VehicleType::Marvoss);
}

TEST(Flight, ACrashIsTakenBackWhileItFlies)
{
    Mission mission("flight02");
    ScriptedPilot pilot(mission);
    // Looked up at each use, as the vehicle may be another one after a crash.
    const auto aircraft = [&] { return dynamic_cast<FlightSimulator*>(mission.Game().Vehicle.Get()); };
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    mission.RunUntil([&] { return pilot.Fly(), mission.Game().ElapsedTime > 3; }, 10);
    // Place and time are taken together, so that turning back to this time can be checked against
    // this place.
    const Vector3 there = aircraft()->Position();
    const float time = mission.Game().ElapsedTime;
    mission.world.input->NextPads()[0] = {.name = "Pad", .leftY = 1};
    // The difficulty is left as it is here, so the crash leads to turning back time and not to a
    // return by itself.
    ASSERT_TRUE(mission.RunUntil([&] { return recorder.State() == RecorderState::Rewinding; }, 20));
    EXPECT_TRUE(aircraft()->IsCrashed());
    EXPECT_TRUE(aircraft()->airplaneVisualModel->IsActive()) << "only its shadow is seen while time is turned back";
    recorder.SetTime(time);
    EXPECT_LT(Distance(aircraft()->Position(), there), 3);
    mission.Wait(2);
    EXPECT_LT(Angle(Camera::Main()->Rotation(), aircraft()->Object().Rotation()), 15) << "seen from above, as it dived";
    EXPECT_EQ(mission.world.FindAll<AltitudeMeter>().at(0)->arrow->Color().a, 0) << "alone, without its plate";
    recorder.StopRewind(StopRewindMethod::Regular);
    // The pilot takes over for three seconds more: the aircraft has to fly on for over 50 m and
    // not just hang where it was put.
    mission.RunUntil([&] { return pilot.Fly(), false; }, 3);
    EXPECT_FALSE(aircraft()->IsCrashed());
    EXPECT_GT(Distance(aircraft()->Position(), there), 50);
}

TEST(Flight, WhoStartsAnewWhileItExplodesStandsOnTheRunwayAgain)
{
    Mission mission("flight01");
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby); // after a crash, the flight goes on two seconds later
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightTrigger = 1});
    const auto aircraft = [&] { return dynamic_cast<FlightSimulator*>(mission.Game().Vehicle.Get()); };
    mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 3);
    mission.Put({0, 20, 0}, 0);
    aircraft()->Rigidbody()->SetRotation(Quaternion::Euler(80, 0, 0));
    ASSERT_TRUE(mission.RunUntil([&] { return aircraft()->IsCrashed(); }, 10));
    mission.world.input->NextPads()[0] = {.name = "Pad"};
    // Restarts at once, before the two seconds are over after which the crashed flight would go
    // on.
    mission.Game().RestartLevel();
    mission.Load();
    mission.Wait(5);
    // Five seconds are longer than that delay. A return left over from the old run would by now
    // have put the aircraft into the air with speed.
    EXPECT_EQ(aircraft()->SpeedRelativeToMax(), 0);
}

TEST(Flight, ItsBrakeGoesWithTheRunThatHasLanded)
{
    Mission mission("flight04");
    // Shown directly, without a landing, as only its going away at the restart matters here.
    BreakButton::Show();
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_FALSE(mission.world.Find("BreakButton"));
}

TEST(Flight, WhoTakesOffAgainAfterBrakingCanBrakeOnTheNextLanding)
{
    Mission mission("flight04");
    // The flight begins with the throttle, here by key. It is let go again as soon as the game has
    // started.
    mission.world.input->Hold(Key::W);
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 3));
    mission.world.input->Release(Key::W);
    for (const Handle<Waypoints::Waypoint>& ring : WaypointManager::Instance()->Waypoints)
        ring->IsVisited = true;
    WaypointManager::Instance()->WaypointStateChanged();
    // Used for both landings, so that the second differs from the first only in that the brake has
    // been used before.
    const auto landsAndIsOfferedTheBrake = [&] {
        mission.Put({0, 4, 170}, 0); // past the square
        mission.Game().Vehicle->Rigidbody()->SetVelocity({0, -2, 30});
        return mission.RunUntil([&] { return bool(mission.world.Find("BreakButton")); }, 5);
    };
    ASSERT_TRUE(landsAndIsOfferedTheBrake());
    mission.world.input->Hold(Key::Space);
    mission.Wait(0.1f);
    mission.world.input->Release(Key::Space);
    // Pressing the brake has to take the button away, or the second landing would find the one
    // from the first.
    ASSERT_FALSE(mission.world.Find("BreakButton"));
    EXPECT_TRUE(landsAndIsOfferedTheBrake());
}

TEST(Flight, WhoRollsFastDownTheRunwayMayHop)
{
    Mission mission("flight01");
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightTrigger = 1});
    const Vehicle& aircraft = *mission.Game().Vehicle;
    // Full throttle and no hand on the stick, so any hop comes from the runway itself and must not
    // end the run before 200 m.
    EXPECT_TRUE(mission.RunUntil([&] { return aircraft.Position().z > 200; }, 30)) << "crashed at " << mission.hitAt;
}

TEST(Flight, WhoHopsOntoAWingAfterTheLandingIsStillSeenBesideTheResult)
{
    Mission mission("flight02");
    ScriptedPilot pilot(mission);
    // The animation starts once the landing is won, before the end screen, and the aircraft still
    // moves then.
    ASSERT_TRUE(mission.RunUntil([&] { return pilot.Fly(), mission.Game().GameState() == GameState::EndGameAnimation; }, 150));
    const ReturningAircraft& aircraft = *FlightManager::Instance()->aircraft;
    // A metre up and tilted by 40 degrees, it comes down on a wing, which would be a crash during
    // play.
    mission.Put(mission.Game().Vehicle->Position() + Vector3::Up(), 0);
    mission.Game().Vehicle->Rigidbody()->SetRotation(Quaternion::Euler(0, 0, 40));
    mission.Wait(1);
    EXPECT_FALSE(aircraft.IsCrashed());
}

TEST(Flight, WhoLandsTooFastOrBesideTheRunwayReadsIt)
{
    struct Case
    {
        float x, throttle;
        const char* cause;
    };
    // The last case is both too fast and beside the runway, and it has to name the runway: that
    // cause goes before the speed.
    for (const char* flight : {"flight02", "flight03", "flight04"})
        for (const Case& c : {Case{0, 1, "Too fast to land"}, Case{-40, 0.4f, "Off the runway"}, Case{-40, 1, "Off the runway"}})
        {
            Mission mission(flight);
            ScriptedPilot pilot(mission);
            mission.RunUntil([&] { return pilot.Fly(), mission.Game().Vehicle->Position().y > 20; }, 40);
            mission.Put({c.x, 40, -900}, 0);
            // Gives the pilot a point on the ground to come down at, in line with where it was
            // put, so x alone decides whether it meets the runway.
            pilot.aim = {c.x, 0, -50};
            const auto comesDown = [&] {
                pilot.Fly();
                // Has to follow Fly, which sets the pad itself. This way the pilot steers but the
                // case decides the speed.
                mission.world.input->NextPads()[0].rightTrigger = c.throttle;
                return GameStateRecorder::Instance()->State() == RecorderState::Rewinding;
            };
            EXPECT_TRUE(mission.RunUntil(comesDown, 60)) << flight;
            EXPECT_STREQ(TextOf(mission.Game().FailureCause), c.cause) << flight << " hit " << mission.hit << " at " << mission.hitAt;
        }
}

TEST(Flight, WhoSteersFromTheFirstFrameGetsOffTheGround)
{
    for (const char* flight : {"flight01", "flight03"})
        for (const float atLiftOff : {0.0f, 1.0f})
        {
            Mission mission(flight);
            const Vehicle& aircraft = *mission.Game().Vehicle;
            // The reference stays valid because no further pad is added. The stick is fully to the
            // left from the first frame on and for the next half second.
            Pad& pad = mission.world.input->NextPads().emplace_back(Pad{.name = "Pad", .leftX = -1, .rightTrigger = 1});
            mission.Wait(0.5f);
            const bool flies = mission.RunUntil(
                [&] {
                    // Asked anew each frame, not remembered: below 30 m/s the stick rests in the
                    // middle, above it is pulled back a little and, in the second case, pushed
                    // fully to the right.
                    const bool takesOff = aircraft.Velocity() > 30;
                    pad.leftY = takesOff ? -0.4f : 0.0f;
                    pad.leftX = takesOff ? atLiftOff : 0.0f;
                    return aircraft.Position().y > 15;
                },
                20);
            EXPECT_TRUE(flies) << flight << " hit " << mission.hit << " at " << mission.hitAt << ", steering at lift-off: " << atLiftOff;
        }
}

TEST(Flight, WhoSteersAsHeTouchesDownStandsOnAllWheels)
{
    Mission mission("flight04");
    const Vehicle& aircraft = *mission.Game().Vehicle;
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightTrigger = 1});
    // Runs up to speed on the runway first, so that the aircraft is flying when it is set over the
    // runway for its landing.
    mission.RunUntil([&] { return aircraft.Velocity() > 33; }, 25);
    mission.world.input->NextPads()[0] = {.name = "Pad"};
    mission.Put({0, 6, -250}, 0);
    mission.Game().Vehicle->Rigidbody()->SetVelocity({0, 0, 45});
    // Just about the height at which the wheels touch, so the stick goes over at that very moment
    // and stays there for the four seconds that follow.
    mission.RunUntil([&] { return aircraft.Position().y < 2.1f; }, 5);
    mission.world.input->NextPads()[0].leftX = -1;
    mission.Wait(4);
    EXPECT_NEAR(SignedAngle(aircraft.Object().EulerAngles().z), 0, 2) << "leaning on one, it never rolls on";
}

TEST(Flight, SmokeLeavesItsEngineAsFastAsItFlies)
{
    Mission mission("flight04");
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightTrigger = 1});
    const Vehicle& aircraft = *mission.Game().Vehicle;
    ASSERT_TRUE(mission.RunUntil([&] { return aircraft.Velocity() > 15; }, 20));
    // Compared while the aircraft still gathers speed, so a fixed value would soon be off by more
    // than 1.
    EXPECT_NEAR(mission.world.Find("trail")->Get<ParticleSystem>()->startSpeed, aircraft.Velocity(), 1);
}

TEST(Flight, AHelicopterRisesAsBeforeAfterTimeWasTurnedBackToALowerPlace)
{
    Mission mission("flight05");
    const auto height = [&] { return mission.Game().Vehicle->Position().y; };
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightY = 1});
    ASSERT_TRUE(mission.RunUntil([&] { return height() > 8; }, 15));
    // The speed belongs to a height of 8 m. The flight then goes on to 40 m, so turning back sets
    // it well below where it was.
    const float time = mission.Game().ElapsedTime, speed = mission.Game().Vehicle->Velocity();
    ASSERT_TRUE(mission.RunUntil([&] { return height() > 40; }, 15));
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    // Time is turned back by hand here, without a crash.
    recorder.StartRewind();
    recorder.SetTime(time);
    recorder.StopRewind(StopRewindMethod::Regular);
    // The stick is still held up, so after a tenth of a second it has to rise about as fast as it
    // did at this moment before.
    mission.Wait(0.1f);
    EXPECT_NEAR(mission.Game().Vehicle->Velocity(), speed, 2);
}

TEST(Flight, AHelicopterIsSeenFromBehindWhileTheRightStickFliesIt)
{
    Mission mission("flight05");
    const float pitch = Camera::Main()->Object().EulerAngles().x;
    // Half to the side as well as up: if this stick also turned the camera, pitch or yaw would
    // drift away within the two seconds.
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightX = 0.5f, .rightY = 1});
    mission.Wait(2);
    const Vector3 angles = Camera::Main()->Object().EulerAngles();
    EXPECT_NEAR(SignedAngle(angles.x), pitch, 2);
    EXPECT_NEAR(SignedAngle(angles.y), 0, 5);
}

TEST(Flight, AHelicopterFiresByKeysAndByTheMouse)
{
    TestWorld world;
    // The result is not used. The call is there so that the input system exists in this otherwise
    // empty world.
    world.Get<InputSystem>();
    const Handle<SceneObject> helicopter = world.NewObject("helicopter");
    helicopter->Add<RigidBody>();
    helicopter->Add<HeliController>();
    HeliWeapons& weapons = *world.New<HeliWeapons>("weapons", helicopter);
    // All three pivots are the helicopter itself, as only the counts matter and not where the
    // shots begin.
    weapons.WeaponsPivot.assign(3, helicopter);
    world.Frame();
    const int bullets = weapons.Bullets, rockets = weapons.Rockets;
    world.input->Hold(Key::LeftControl).Hold(Key::LeftAlt);
    world.Frame();
    EXPECT_EQ(std::pair(weapons.Bullets, weapons.Rockets), std::pair(bullets - 1, rockets - 1));
    world.input->Release(Key::LeftControl).Release(Key::LeftAlt);
    // Long enough for both weapons to be ready again. That exactly two of each are gone afterwards
    // also shows that nothing was fired in the meantime.
    world.Run(2);
    world.input->PressMouse(0, true);
    world.input->PressMouse(1, true);
    world.Frame();
    EXPECT_EQ(std::pair(weapons.Bullets, weapons.Rockets), std::pair(bullets - 2, rockets - 2));
}

TEST(Flight, SparksFlyWhereARotorTouchesAWall)
{
    TestWorld world;
    world.Get<InputSystem>();
    Scenes().Load("helicopter");
    world.Run(0.1f);
    world.input->Hold(Key::W);
    world.Run(1);
    const Handle<SceneObject> rotor = world.Find("main rotor");
    const Handle<BoxCollider> wall = world.New<BoxCollider>("wall");
    wall->SetSize({20, 20, 20});
    // The wall is 20 m wide and its centre lies 13 m away, so its near side is 3 m from the
    // rotor's axis, within reach of the blades. Sparks at the place of contact are thus less than
    // 4 m away, while the wall's centre is not.
    wall->Object().SetPosition(rotor->Position() + Vector3{13, 0, 0});
    world.Run(0.1f);
    EXPECT_LT(Distance(world.Find("sparks")->Position(), rotor->Position()), 4);
}

TEST(Flight, ARingWaitsAgainWhenTimeWasTurnedBackToBeforeIt)
{
    Mission mission("flight02");
    mission.RunUntil([&] { return mission.Game().ElapsedTime > 1; }, 10);
    const float time = mission.Game().ElapsedTime;
    const WaypointManager& route = *WaypointManager::Instance();
    const Vector3 ring = route.ActiveWaypoint->Position();
    mission.Put(ring - Vector3::Forward() * 20, 0);
    ASSERT_TRUE(mission.RunUntil([&] { return route.ActiveWaypointIndex == 1; }, 5));
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    // Dives from 10 m with the nose 80 degrees down. It is used twice, once to go back before the
    // ring and once to go on without choosing a time.
    const auto crash = [&] {
        mission.Put({0, 10, -300}, 0);
        mission.Game().Vehicle->Rigidbody()->SetRotation(Quaternion::Euler(80, 0, 0));
        return mission.RunUntil([&] { return recorder.State() == RecorderState::Rewinding; }, 8);
    };
    ASSERT_TRUE(crash());
    recorder.SetTime(time);
    recorder.StopRewind(StopRewindMethod::Regular);
    // The ring was passed after the chosen time, so it has to be the next one again.
    EXPECT_EQ(route.ActiveWaypointIndex, 0);
    mission.Wait(6.1f); // until the protection ends
    ASSERT_TRUE(crash());
    recorder.StopRewind(StopRewindMethod::Regular); // and on at once, with another aircraft
    mission.Wait(2.5f);
    EXPECT_LT(mission.Game().Vehicle->Position().z, ring.z) << "it has to be passed yet";
}

TEST(Flight, AfterACrashItFliesOnFromAnyMomentAsItDidThen)
{
    for (const char* flight : {"flight01", "flight02", "flight03", "flight04", "flight05"})
    {
        Mission mission(flight);
        ScriptedPilot pilot(mission);
        Pad& pad = mission.world.input->NextPads()[0];
        const Handle<Vehicle> aircraft = mission.Game().Vehicle;
        const WaypointManager& route = *WaypointManager::Instance();
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        const bool rises = flight == std::string("flight05");
        // Both branches of the conditional need the same type, hence the cast of the assignment to
        // void.
        const auto fly = [&] { rises ? void(pad = {.name = "Pad", .rightY = 1}) : pilot.Fly(); };
        const auto isOnItsWay = [&] {
            fly();
            // The moment to return to lies just before something happens: the airplane is 60 m
            // from its first ring, and the helicopter is climbing.
            return rises ? aircraft->Position().y > 25 : Distance(aircraft->Position(), route.Waypoints[0]->Position()) < 60;
        };
        ASSERT_TRUE(mission.RunUntil(isOnItsWay, 40)) << flight;
        const float time = mission.Game().ElapsedTime, speed = aircraft->Velocity();
        const Vector3 there = aircraft->Position();
        // Two seconds under the same steering. It runs once before the crash and once after
        // turning back, and both have to end at the same place.
        const auto flyOn = [&] {
            mission.RunUntil([&] { return fly(), false; }, 2);
            return aircraft->Position();
        };
        const Vector3 later = flyOn();
        EXPECT_EQ(route.ActiveWaypointIndex, rises ? 0 : 1) << flight;

        mission.Put({-45, 60, 2000}, 0);
        // One pad brings both kinds down: the left stick and throttle dive the airplane, the right
        // stick lowers the helicopter.
        pad = {.name = "Pad", .leftY = 1, .rightY = -1, .rightTrigger = 1}; // into the sea
        ASSERT_TRUE(mission.RunUntil([&] { return recorder.State() == RecorderState::Rewinding; }, 20)) << flight;
        EXPECT_EQ(mission.Game().FailureCause, FailureCause::Crash) << flight << " hit " << mission.hit;
        recorder.SetTime(time);
        recorder.StopRewind(StopRewindMethod::Regular);
        // Exactly equal, as the clock has to take the chosen time and not that of the nearest
        // recorded step.
        EXPECT_EQ(mission.Game().ElapsedTime, time) << flight;
        EXPECT_EQ(route.ActiveWaypointIndex, 0) << flight;
        EXPECT_LT(Distance(aircraft->Position(), there), 2) << flight; // the aircraft is shown between two physics steps
        EXPECT_NEAR(aircraft->Velocity(), speed, 0.5f) << flight;
        // The message adds how far the two seconds led, so a miss of 3 m can be judged against the
        // whole way.
        EXPECT_LT(Distance(flyOn(), later), 2) << flight << " of " << Distance(there, later);
        EXPECT_EQ(route.ActiveWaypointIndex, rises ? 0 : 1) << flight;
    }
}

TEST(Flight, AHelicopterLandsWhereverThereIsGroundAndRisesAgain)
{
    struct Case
    {
        const char* place;
        float x, z;
        bool isCrash;
    };
    for (const Case& c : {Case{"grass", 45, -100, false}, Case{"runway", 0, -100, false}, Case{"sea", 0, 2000, true}})
    {
        Mission mission("flight05");
        mission.world.input->NextPads().assign(1, {.name = "Pad", .rightY = 1});
        mission.Wait(3);
        mission.Put({c.x, 20, c.z}, 0); // it comes down fast
        mission.world.input->NextPads()[0].rightY = -1;
        // RunUntil tells whether time was turned back within six seconds: it has to be so over the
        // sea and must not be on grass or runway.
        EXPECT_EQ(mission.RunUntil([] { return GameStateRecorder::IsTurningBack(); }, 6), c.isCrash) << c.place;
        mission.world.input->NextPads()[0].rightY = 1;
        // After a crash the vehicle does not answer the stick, so rising above 10 m is expected
        // only where it has landed.
        EXPECT_EQ(mission.RunUntil([&] { return mission.Game().Vehicle->Position().y > 10; }, 5), !c.isCrash) << c.place;
    }
}

TEST(Flight, AHelicopterRisesAgainHoweverFastItFell)
{
    Mission mission("flight05");
    const Vehicle& helicopter = *mission.Game().Vehicle;
    mission.world.input->NextPads().assign(1, {.name = "Pad", .rightY = 1});
    mission.Wait(3);
    // At 30 m/s a step of 0.05 m shifts the touch by 1/600 s, so the whole range of 0.6 m spreads
    // it over 0.02 s.
    for (float height = 6; height < 6.6f; height += 0.05f) // touches the ground at different times within a physics step
    {
        mission.Put({45, height, -100}, 0);
        mission.Game().Vehicle->Rigidbody()->SetVelocity({0, -30, 0});
        mission.world.input->NextPads()[0].rightY = -1;
        // The stick is held down for a second, long enough for the fall to end on the ground,
        // before it is pushed up again.
        mission.Wait(1);
        mission.world.input->NextPads()[0].rightY = 1;
        EXPECT_TRUE(mission.RunUntil([&] { return helicopter.Position().y > 5; }, 5)) << height;
    }
}
}
