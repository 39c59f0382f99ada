#include "levels/Mission.h"
#include "vehicles/car/CarSportMode.h"
#include "vehicles/car/Siren.h"
#include "vehicles/wheeled/CarController.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(VehicleCommands, KeysReachSirenCruiseControlAndSportMode)
{
    Mission mission("level11");
    mission.Start();
    const Vehicle& car = *mission.Game().Vehicle;
    const auto press = [&](Key key) {
        mission.world.input->Hold(key);
        mission.Wait(0.1f);
        mission.world.input->Release(key);
        mission.Wait(0.1f);
    };
    mission.world.input->Hold(Key::Up);
    mission.Wait(2);
    press(Key::R);
    EXPECT_TRUE(Siren::Instance()->IsPlaying());
    press(Key::F);
    EXPECT_TRUE(car.Get<CarSportMode>()->IsOn());
    mission.world.input->Release(Key::Up);
    press(Key::T);
    const float speed = car.Velocity();
    mission.Wait(1.5f);
    EXPECT_NEAR(car.Velocity(), speed, 1);
    EXPECT_TRUE(car.Get<CarController>()->SpeedControl());
    mission.world.input->Hold(Key::Down);
    mission.Wait(0.5f);
    EXPECT_FALSE(car.Get<CarController>()->SpeedControl());
    EXPECT_LT(car.Velocity(), speed - 1);
}
