#include "levels/Mission.h"
#include "vehicles/car/CarSportMode.h"
#include "vehicles/car/EmergencyLights.h"
#include "vehicles/car/Siren.h"
#include "vehicles/wheeled/CarController.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
void Press(Mission& mission, Key key)
{
    mission.world.input->Hold(key);
    mission.Wait(0.1f);
    mission.world.input->Release(key);
    mission.Wait(0.1f);
}
}

TEST(VehicleCommands, KeysReachSirenCruiseControlAndSportMode)
{
    Mission mission("level11");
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
    EXPECT_TRUE(car.Get<CarController>()->SpeedControl());
    mission.world.input->Hold(Key::Down);
    mission.Wait(0.5f);
    EXPECT_FALSE(car.Get<CarController>()->SpeedControl());
    EXPECT_LT(car.Velocity(), speed - 1);
}

TEST(VehicleCommands, TheDriverSilencesTheSirenThatACallHasSwitchedOn)
{
    Mission mission("level42");
    mission.Start();
    mission.Wait(1);
    EmergencyLights& lights = *EmergencyLights::Instance();
    EXPECT_TRUE(lights.IsSirenOn());
    EXPECT_FALSE(Siren::Instance()->IsPlaying());
    Press(mission, Key::R);
    lights.SwitchEmergencyLights(true); // another call
    EXPECT_FALSE(lights.IsSirenOn() || Siren::Instance()->IsPlaying());
    EXPECT_TRUE(EmergencyLights::emergencyLightsSwitch);
    Press(mission, Key::R);
    EXPECT_TRUE(Siren::Instance()->IsPlaying());
    lights.SwitchEmergencyLights(false);
    EXPECT_TRUE(Siren::Instance()->IsPlaying()) << "his own goes on";
}
