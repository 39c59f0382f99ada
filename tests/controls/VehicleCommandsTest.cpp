/*
 * Plays levels in a simulated mission and checks how the player's vehicle answers to keys, screen
 * controls, a pad and calls from the game. A test builds a Mission from a level name, changes the
 * held input or the game's state, and lets mission time run with Wait or RunUntil before it looks
 * at the result. Results are read from the vehicle's components and from shared objects such as
 * Siren and PlayerInput. Where a test loads or restarts a level, it calls Load before it looks at
 * the new run.
 */
#include "cameras/CarLights.h"
#include "controls/SteeringButtonsControll.h"
#include "controls/SteeringOptionsManager.h"
#include "engine/render/LensFlare.h"
#include "levels/Mission.h"
#include "scoring/comfort/ComfortPoints.h"
#include "ui/widgets/SwitchButton.h"
#include "vehicles/car/CarSportMode.h"
#include "vehicles/car/EmergencyLights.h"
#include "vehicles/car/Siren.h"
#include "vehicles/driver/InputManager.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
// The second wait keeps two presses in a row from merging into one long hold. A call takes 0.2 s
// of mission time in all, during which the vehicle moves on.
void Press(Mission& mission, Key key)
{
    mission.world.input->Hold(key);
    mission.Wait(0.1f);
    mission.world.input->Release(key);
    mission.Wait(0.1f);
}
}

TEST(VehicleCommands, CruiseControlGoesOnBackwardsToo)
{
    Mission mission("level03");
    mission.Start();
    const Vehicle& car = *mission.Game().Vehicle;
    mission.world.input->Hold(Key::Down);
    // The value is negative in reverse, so this waits until the car backs faster than 3. A car
    // that never got there would make the last check meaningless, hence the ASSERT.
    ASSERT_TRUE(mission.RunUntil([&] { return car.DrivingDirection() < -3; }, 8));
    mission.world.input->Release(Key::Down);
    Press(mission, Key::T);
    mission.Wait(3);
    // Anything from -3.6 to -2.4 passes. No key has been held for three seconds, so a car that
    // merely rolled out would drift towards 0 and fail.
    EXPECT_NEAR(car.DrivingDirection(), -3, 0.6f);
}

TEST(VehicleCommands, CruiseControlTakesOverFromAPressedThrottle)
{
    Mission mission("level12");
    mission.Start();
    const Vehicle& car = *mission.Game().Vehicle;
    mission.world.input->Hold(Key::Up);
    mission.Wait(1);
    // Up is still down here, so cruise control has to start under a pressed throttle and must not
    // take that old press for a wish to end it.
    Press(mission, Key::T);
    mission.Wait(0.5f);
    mission.world.input->Release(Key::Up);
    // Read after the release, because this is the speed that cruise control now has to keep alone.
    const float speed = car.Velocity();
    mission.Wait(2);
    EXPECT_NEAR(car.Velocity(), speed, 0.6f);
    // A new press of the same key, unlike the one held since before T, does end it.
    Press(mission, Key::Up);
    EXPECT_FALSE(car.Get<CarController>()->SpeedControl());
}

TEST(VehicleCommands, CruiseControlLeavesAStandingVehicleAlone)
{
    Mission mission("level41");
    mission.Start();
    mission.Wait(3);
    Press(mission, Key::T);
    // RunUntil returns false when its time runs out, so the test passes if no throttle was seen
    // for five seconds after the press.
    EXPECT_FALSE(mission.RunUntil([&] { return mission.Game().Vehicle->Get<CarController>()->throttleInput > 0; }, 5));
}

TEST(VehicleCommands, CruiseControlEndsWithTheHandbrakeTheGearLeverOrTheMission)
{
    // Each way of ending gets a mission of its own, since cruise control that is already off could
    // prove nothing about the next way.
    for (const std::string_view end : {"handbrake", "gear lever", "mission"})
    {
        Mission mission("level26");
        mission.Start();
        mission.world.input->Hold(Key::Up);
        mission.Wait(2);
        mission.world.input->Release(Key::Up);
        Press(mission, Key::T);
        if (end == "handbrake")
            mission.world.input->Hold(Key::Space);
        else if (end == "gear lever")
            PlayerInput::Instance().GearDown();
        else
            mission.Game().PlayEndGameAnimation();
        mission.Wait(0.5f);
        EXPECT_FALSE(mission.Game().Vehicle->Get<CarController>()->SpeedControl()) << end;
    }
}

TEST(VehicleCommands, WhoBacksByTheGearStickAndTakesTheKeysDrivesAheadWithThem)
{
    Mission mission("level03");
    mission.Start();
    InputManager::UseScreen();
    PlayerInput::Instance().GearDown();
    mission.Wait(2);
    const Vehicle& car = *mission.Game().Vehicle;
    ASSERT_EQ(car.Get<Drivetrain>()->gear, car.Get<Drivetrain>()->firstReverse);
    // Sets the backward speed directly, so the keys take over from a car that is surely rolling
    // back at 4.
    car.Get<RigidBody>()->SetVelocity(car.Object().Forward() * -4);
    mission.Wait(0.1f);
    mission.world.input->Hold(Key::Up);
    mission.Wait(3);
    // Slowing from -4 to a halt is not enough: within three seconds the car must have changed
    // direction and be moving ahead.
    EXPECT_GT(car.DrivingDirection(), 1);
}

TEST(VehicleCommands, TheSensitivityChosenInSportModeOutlivesIt)
{
    Mission mission("level03");
    Vehicle& car = *mission.Game().Vehicle;
    car.Get<CarSportMode>()->ChangeMode();
    // Set between the two mode changes. If the second one put back a sensitivity remembered by the
    // first, 0.3 would be lost.
    car.SetSteeringSensitivity(0.3f);
    car.Get<CarSportMode>()->ChangeMode();
    EXPECT_NEAR(car.SteeringSensitivity(), 0.3f, 1e-5f);
}

TEST(VehicleCommands, KeysReachSirenCruiseControlAndSportMode)
{
    Mission mission("level03");
    mission.Start();
    const Vehicle& car = *mission.Game().Vehicle;
    mission.world.input->Hold(Key::Up);
    mission.Wait(2);
    Press(mission, Key::R);
    EXPECT_TRUE(Siren::Instance()->IsPlaying());
    Press(mission, Key::F);
    EXPECT_TRUE(car.Get<CarSportMode>()->IsOn());
    mission.world.input->Release(Key::Up);
    Press(mission, Key::T);
    const float speed = car.Velocity();
    mission.Wait(1.5f);
    EXPECT_NEAR(car.Velocity(), speed, 1);
    mission.Game().PauseLevel(true);
    // Down ends cruise control while driving, as the end of this block shows, so this press would
    // switch it off if it got through the pause.
    Press(mission, Key::Down);
    mission.Game().PauseLevel(false);
    mission.Wait(0.1f);
    EXPECT_TRUE(car.Get<CarController>()->SpeedControl()) << "the key chose in the pause";
    mission.world.input->Hold(Key::Down);
    mission.Wait(0.5f);
    EXPECT_FALSE(car.Get<CarController>()->SpeedControl());
    EXPECT_LT(car.Velocity(), speed - 1);

    mission.world.input->Release(Key::Down);
    mission.Game().RestartLevel();
    mission.Load();
    mission.Start();
    mission.Wait(1);
    EXPECT_FALSE(Siren::Instance()->IsPlaying());
    // The siren is silent after the restart, so a single press has to start it. A button that
    // still stood at "on" would spend this press on switching off.
    Press(mission, Key::R);
    EXPECT_TRUE(Siren::Instance()->IsPlaying()) << "its button still showed the last run's";
}

TEST(VehicleCommands, SirenAndSportModeStayOnInTheNextStep)
{
    for (const char* level : {"level39", "level17"}) // in the second one, a comic leads to the next step
    {
        Mission mission(level);
        mission.Start();
        mission.Wait(2);
        Press(mission, Key::R);
        Press(mission, Key::F);
        // Moving on to the next step must carry both states over, whereas RestartLevel below must
        // drop sport mode.
        mission.Game().LoadLevel(true);
        mission.Load();
        mission.Wait(1);
        EXPECT_TRUE(mission.Game().Vehicle->Get<CarSportMode>()->IsOn()) << level;
        EXPECT_TRUE(Siren::Instance()->IsPlaying()) << level;
        Press(mission, Key::R);
        EXPECT_FALSE(Siren::Instance()->IsPlaying()) << level << "'s button showed another state";
        mission.Game().RestartLevel();
        mission.Load();
        mission.Wait(1);
        EXPECT_FALSE(mission.Game().Vehicle->Get<CarSportMode>()->IsOn()) << level;
    }
}

TEST(VehicleCommands, HeadlampsBurnAtNight)
{
    for (const bool isNight : {false, true})
    {
        // The day level is the counter-check: lamps that burned all the time would pass at night
        // but fail here.
        Mission mission(isNight ? "level20" : "level17");
        mission.Wait(2);
        const CarLights& lights = *mission.Game().Vehicle->Get<CarLights>();
        EXPECT_EQ(lights.frontFlares.at(0)->brightness > 0, isNight);
    }
}

TEST(VehicleCommands, OneIndicatorGoesOutWhenTheOtherGoesOn)
{
    Mission mission("level18");
    mission.Start();
    mission.Wait(1);
    const WheeledVehicle& car = *mission.Game().Vehicle->Get<WheeledVehicle>();
    const CarLights& lights = *car.Get<CarLights>();
    // A blinking lamp is dark between flashes, so one look is not enough. This returns true at the
    // first flash and false after 1.3 s of darkness.
    const auto blinks = [&](const CarLights::Flares& side) { return mission.RunUntil([&] { return side.at(0)->brightness > 0; }, 1.3f); };
    struct Case
    {
        Key key;
        bool left, right;
    };
    // The cases build on one another: Z starts the left side, C changes over to the right, and C
    // again puts the right out. Their order matters.
    for (const Case& c : {Case{Key::Z, true, false}, Case{Key::C, false, true}, Case{Key::C, false, false}})
    {
        Press(mission, c.key);
        EXPECT_EQ(car.LeftBlinkers, c.left);
        EXPECT_EQ(car.RightBlinkers, c.right);
        mission.Wait(1.3f); // the current blink finishes first
        EXPECT_EQ(blinks(lights.leftFlares), c.left);
        EXPECT_EQ(blinks(lights.rightFlares), c.right);
    }
}

TEST(VehicleCommands, TheDoorsAtTheBackOpenForPassengers)
{
    Mission mission("level18");
    // Open comes first, so that the second round starts with an open door and shows that it closes
    // again.
    for (const bool isOpen : {true, false})
    {
        Scoring::ComfortPoints::Instance()->DoorsOpened = isOpen;
        mission.Wait(1);
        EXPECT_EQ(Angle(mission.world.Find("door_rear_left")->LocalRotation(), {}) > 90, isOpen);
    }
}

TEST(VehicleCommands, AGearStickPutAwayWhileKeysDriveStaysAwayForTheMouse)
{
    Mission mission("level03");
    mission.Start(); // driving with keys
    MenuManager::Instance().OpenMenu("Settings", false);
    mission.world.Frame();
    EXPECT_TRUE(mission.world.Find("Keys")->Get<SwitchButton>()->State());
    // Switched off while keys drive, when the stick is not in use. The choice has to be remembered
    // until the screen controls come back.
    mission.world.Find("gear stick")->Get<SwitchButton>()->SetState(false);
    MenuManager::Instance().CloseMenu("Settings", false);
    mission.Wait(3); // the countdown
    EXPECT_TRUE(SteeringOptionsManager::Instance()->ShowsKeys());
    // A touch on the screen is enough to change from keys to the screen controls.
    mission.world.input->TouchDown({640, 360}, 0);
    mission.Wait(0.1f);
    mission.world.input->TouchUp(0);
    mission.Wait(0.1f);
    EXPECT_FALSE(SteeringOptionsManager::Instance()->ShowsKeys());
    EXPECT_TRUE(mission.Game().Vehicle->Get<Drivetrain>()->autoReverse);
}

TEST(VehicleCommands, TheDriverSilencesTheSirenThatACallHasSwitchedOn)
{
    Mission mission("level42");
    mission.Start();
    mission.Wait(1);
    EmergencyLights& lights = *EmergencyLights::Instance();
    EXPECT_TRUE(lights.IsSirenOn());
    EXPECT_FALSE(Siren::Instance()->IsPlaying());
    EXPECT_TRUE(Siren::Instance()->light->IsActive()) << "its lamps flash for both";
    // The driver's own siren is off, yet this press must silence the one from the call and not
    // start his own. The lamps shared by both show it.
    Press(mission, Key::R);
    EXPECT_FALSE(Siren::Instance()->light->IsActive());
    lights.SwitchEmergencyLights(true); // another call
    // The driver's choice outlasts the call in which he made it: a new call switches its lights on
    // but leaves the siren quiet.
    EXPECT_FALSE(lights.IsSirenOn() || Siren::Instance()->IsPlaying());
    EXPECT_TRUE(EmergencyLights::emergencyLightsSwitch);
    Press(mission, Key::R);
    EXPECT_TRUE(Siren::Instance()->IsPlaying());
    lights.SwitchEmergencyLights(false);
    EXPECT_TRUE(Siren::Instance()->IsPlaying()) << "his own goes on";
}

/// With the controls on the screen, only their gear stick shifts gears.
TEST(VehicleCommands, AMissionWithATalkSetsOffForwardsByThePedalOnTheScreen)
{
    Mission mission("level05", true);
    mission.Wait(1);
    mission.listens = false;
    // Gets through the talk step by step, with a second after each for what follows, before the
    // pedal is used.
    for (int i = 0; i < 5; ++i)
    {
        mission.PassOver();
        mission.Wait(1);
    }
    PlayerInput::Instance().SetUseRemote(true);
    PlayerInput::Instance().SetThrottle(1);
    mission.Wait(3);
    EXPECT_GT(mission.Game().Vehicle->Velocity(), 2);
}

TEST(VehicleCommands, ARaceSetsOffForwardsByThePedalOnTheScreen)
{
    Mission mission("level54");
    InputManager::UseScreen();
    PlayerInput::Instance().SetUseRemote(true);
    // The pedal goes down before the countdown ends and stays down, so the start must also work
    // with a throttle held all along.
    PlayerInput::Instance().SetThrottle(1);
    mission.Wait(7); // includes the countdown
    EXPECT_GT(mission.Game().Vehicle->Velocity(), 2);
}

TEST(VehicleCommands, APadPulledOutWithItsHandbrakeOnLetsTheCarGo)
{
    Mission mission("level03");
    SteeringButtonsControll::Instance()->SetSteeringType(SteeringOptionsManager::stickType); // without a handbrake
    // Makes this pad the only one connected, lets 0.1 s pass and returns the handbrake that
    // results.
    const auto hold = [&](const Pad& pad) {
        mission.world.input->NextPads().assign(1, pad);
        mission.Wait(0.1f);
        return PlayerInput::Instance().HandBrake();
    };
    Pad pad{.name = "Pad"};
    hold(pad);
    pad.held.set(std::size_t(PadButton::B));
    EXPECT_EQ(hold(pad), 1);
    // An empty Pad takes the place of the one with B down. The handbrake must fall from 1 to 0 and
    // not keep its last value, as this steering type offers no other handbrake to release it.
    EXPECT_EQ(hold({}), 0);
}
