/*
 * Checks which source PlayerInput listens to: the on-screen controls, the keys or values set for
 * remote use. Controls are found by their names, such as "Steer" or "Throttle", so the fixture
 * creates them under a name and gives them a value. The last two tests raise the game's loading
 * events and check the steering range and the moment at which input is enabled.
 */
#include "vehicles/driver/PlayerInput.h"
#include "run/MissionRun.h"

#include "controls/AnalogInputHelper.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/boats/Boat.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct PlayerInputTest : testing::Test
{
    PlayerInputTest() { world.Get<InputSystem>(); }
    Handle<InputControll> Control(const char* name, float value)
    {
        const Handle<InputControll> control = world.New<AnalogInputHelper>(name);
        control->SetValue(value);
        return control;
    }

    TestWorld world;
    PlayerInput& player = PlayerInput::Instance();
};
}

TEST_F(PlayerInputTest, TheControlEnabledLastAnswers)
{
    EXPECT_EQ(player.Steer(), 0);
    const Handle<InputControll> wheel = Control("Steer", 0.25f);
    const Handle<InputControll> tilt = Control("Steer", 0.5f);
    EXPECT_EQ(player.Steer(), 0.5f);
    // Switching a control off doesn't take its answer away: tilt still gives 0.5. Only when wheel
    // is enabled again does it take over. Once wheel is destroyed nothing answers, although tilt
    // still exists, switched off.
    tilt->Object().SetActive(false);
    EXPECT_EQ(player.Steer(), 0.5f);
    wheel->Object().SetActive(false);
    wheel->Object().SetActive(true);
    EXPECT_EQ(player.Steer(), 0.25f);
    wheel->Object().DestroyNow();
    EXPECT_EQ(player.Steer(), 0);

    const Handle<InputControll> lever = Control("lever", 0.75f);
    lever->SetName("Throttle"); // levers rename their control after adding it
    EXPECT_EQ(player.Throttle(), 0.75f);
}

TEST_F(PlayerInputTest, KeysAnswerWhereAControlIsAbsentOrAtRest)
{
    world.input->Hold(Key::Left).Hold(Key::W);
    world.Frame();
    EXPECT_EQ(player.Steer(), -1);
    // A control at rest leaves the answer to the key, which gives 1. As soon as the pedal has a
    // value it wins, even though 0.5 is less than the key's 1.
    const Handle<InputControll> pedal = Control("Throttle", 0);
    EXPECT_EQ(player.Throttle(), 1);
    pedal->SetValue(0.5f);
    EXPECT_EQ(player.Throttle(), 0.5f);
    // The left key is still held, so this reading leaves the keys out.
    EXPECT_EQ(player.GetDeviceSteerInput(), 0);
}

TEST_F(PlayerInputTest, RemoteUseShutsThePlayerOut)
{
    Control("Throttle", 1);
    world.input->Hold(Key::Space);
    world.Frame();
    // The value is stored but has no effect until remote use begins. It also survives switching
    // remote use off and on again, as the end of the test shows.
    player.SetBrakes(1);
    EXPECT_EQ(player.Brakes(), 0);
    player.SetUseRemote(true);
    EXPECT_EQ(player.Brakes(), 1);
    EXPECT_EQ(player.Throttle(), 0);
    EXPECT_EQ(player.HandBrake(), 0);
    player.SetUseRemote(false);
    EXPECT_EQ(player.Throttle(), 1);
    player.SetUseRemote(true);
    EXPECT_EQ(player.Brakes(), 1);
}

TEST_F(PlayerInputTest, ALoadedVehicleLaysDownTheRangeOfItsSteering)
{
    const Handle<GameManager> game = world.New<MissionRun>();
    const auto settings = std::make_shared<VehicleSettingsData>();
    VehicleSettingsManager::Instance().CurrentVehicleSettings = settings;
    int told = 0;
    player.InputSettingsLoaded.Add([&] { ++told; });
    const auto load = [&](Handle<Vehicle> vehicle) {
        // Set back before each load, because loading writes 0.5 here and the second vehicle would
        // otherwise pass on what the first has left.
        settings->SteeringSettings.SteerTimeDeviation = 0; // 0 means that none is set, and becomes 0.5
        vehicle->SetSteeringSensitivity(2);
        game->Vehicle = vehicle;
        game->VehicleLoaded.Raise();
        EXPECT_EQ(settings->SteeringSettings.SteerTimeDeviation, 0.5f);
        EXPECT_TRUE(vehicle->ManualReverse());
    };
    load(world.New<Vehicle>());
    // The range reaches 1 to either side of the vehicle's own sensitivity of 2. For a boat the two
    // ends are swapped.
    EXPECT_EQ(player.minSteerSensitivity, 1);
    EXPECT_EQ(player.maxSteerSensitivity, 3);
    load(world.New<Boat>());
    EXPECT_EQ(player.minSteerSensitivity, 3);
    EXPECT_EQ(player.maxSteerSensitivity, 1);
    EXPECT_EQ(told, 2);
}

TEST_F(PlayerInputTest, IsReadyAMomentAfterEachLevelHasLoaded)
{
    const Handle<GameManager> game = world.New<MissionRun>();
    game->SetEnabled(false); // it has no level to load
    game->LevelLoaded.Raise();
    GameTime().SetScale(0);
    // The delay runs on game time, so nothing happens while the scale is 0.
    world.Run(3);
    EXPECT_FALSE(player.IsEnabled());
    GameTime().SetScale(1);
    world.Run(1);
    // Loading again starts the delay afresh. Input is still off 2 after the first event, which is
    // only 1 after the second, and it is on 1.6 after the second.
    game->LevelLoaded.Raise(); // again, before the first delay is over
    world.Run(1);
    EXPECT_FALSE(player.IsEnabled());
    world.Run(0.6f);
    EXPECT_TRUE(player.IsEnabled());
}
