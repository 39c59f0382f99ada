/*
 * Holds and releases the space key, then turns the car over, to check with a SettingsMenu in the
 * world that the driving aids go and come back and that the car is righted.
 */
#include "vehicles/car/SettingsMenu.h"
#include "TestCar.h"
#include "vehicles/car/Arcader.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(SettingsMenu, GivesTheAidsBackAndSetsAFallenCarUpright)
{
    TestCar car(0, "vehicles/classic");
    car.world.New<SettingsMenu>("menu")->selectedCar = car.car;
    const CarController& driver = *car.dynamics->carController;
    car.Hold(Key::Space);
    car.world.Run(0.5f);
    EXPECT_FALSE(car.car->Get<Arcader>()->IsEnabled());
    EXPECT_FALSE(driver.ABS || driver.ESP || driver.steerAssistance);
    car.Release(Key::Space);
    car.world.Run(0.2f);
    // The aids return in steps: ABS within 0.2 s, ESP and steering assistance later.
    EXPECT_TRUE(driver.ABS && !driver.ESP && !driver.steerAssistance);
    car.Hold(Key::Space);
    car.world.Run(0.2f);
    EXPECT_FALSE(driver.ABS) << "also soon after";
    car.Release(Key::Space);
    car.world.Run(2);
    EXPECT_TRUE(driver.ABS);
    EXPECT_TRUE(driver.ESP && driver.steerAssistance);

    car.body->SetPosition({0, 2.6f, 0});
    car.body->SetRotation(Quaternion::Euler(0, 40, 180));
    // After 1.5 s the car must still lie on its roof. It is righted during the next 5 s and keeps
    // its heading of 40 degrees.
    car.world.Run(1.5f);
    EXPECT_LT(car.car->Up().y, -0.8f);
    car.world.Run(5);
    EXPECT_GT(car.car->Up().y, 0.99f);
    EXPECT_NEAR(car.car->EulerAngles().y, 40, 5);
}
