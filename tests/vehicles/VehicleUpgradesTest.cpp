/*
 * Checks that bought upgrade levels survive saving and change a car's values when applied. Levels
 * go through the manager's saved state: the test saves them for a vehicle type, and applying then
 * names only the car and that type.
 */
#include "base/records/Serializer.h"
#include "vehicles/car/Car.h"
#include "vehicles/car/TestCar.h"
#include "vehicles/upgrades/VehicleUpgradeManager.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(VehicleUpgrades, LevelsAreKeptAndAddToTheCar)
{
    TestCar car(0, "vehicles/ambulance");
    VehicleUpgradeManager& manager = VehicleUpgradeManager::Instance();
    const std::shared_ptr<KeltoCarUpgrades> bought = manager.LoadUpgrades(VehicleType::Ambulance);
    ASSERT_TRUE(bought);
    bought->GearUpgrade.Downgrade(); // there is no level to lose yet
    for (int i = 0; i < 20; ++i)
        bought->GearUpgrade.Upgrade();
    bought->SpeedUpgrade.Upgrade();
    bought->GripUpgrade.Upgrade();
    manager.SaveUpgradesState(VehicleType::Ambulance, *bought);

    // The plain values must be read before the upgrade, since applying changes these fields in
    // place.
    const float power = car.drivetrain->maxPower, grip = car.axles->rearAxle.sidewaysGripFactor;
    manager.ApplyUpgrade(*car.car->Add<Car>(), VehicleType::Ambulance);
    // Even 20 upgrades end at exactly 0, so the shift time never turns negative.
    EXPECT_EQ(car.drivetrain->shiftTime, 0);
    EXPECT_FLOAT_EQ(car.drivetrain->maxPower, power + 20); // the value in its file
    EXPECT_FLOAT_EQ(car.axles->rearAxle.sidewaysGripFactor, grip + 0.1f);
    EXPECT_FLOAT_EQ(car.axles->rearAxle.leftWheel->sidewaysGripFactor, grip + 0.1f); // also reaches the wheels
    // A type without upgrades gives an empty pointer, which callers have to check.
    EXPECT_FALSE(manager.LoadUpgrades(VehicleType::RIB));
}

TEST(VehicleUpgrades, AFileMayBeginWithLevels)
{
    using DataManagement::Serializer;
    KeltoCarUpgrades made;
    // Only one level differs from a new object, so the value read back must come from the file.
    made.GripUpgrade.Level = 2;
    const std::vector<std::byte> file = Serializer::SerializeXML(made);
    EXPECT_EQ(Serializer::DeserializeXML<KeltoCarUpgrades>(file)->GripUpgrade.Level, 2);
}
