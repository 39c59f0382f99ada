/*
 * Turns upgrade levels into changes of a vehicle's driving values. Each upgrade adds level times
 * increase to what the component holds at that moment, and KeltoCarUpgrades runs them all before
 * it has CarDynamics pass the new values on. The effects are not undone by Downgrade, which
 * changes only the level.
 */
#include "VehicleUpgrades.h"

#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/TouchScreenCarController.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
void VehicleUpgrade::Describe(Fields<VehicleUpgrade>& fields)
{
    fields.Add<&VehicleUpgrade::Name, &VehicleUpgrade::Level, &VehicleUpgrade::UpgradeAvailable>();
}

void VehicleUpgrade::Upgrade()
{
    ++Level;
    LevelChanged.Raise();
}

void VehicleUpgrade::Downgrade()
{
    // At level 0 the level stays, but LevelChanged is raised all the same.
    if (Level > 0)
        --Level;
    LevelChanged.Raise();
}

void KeltoCarGearUpgrade::Describe(Fields<KeltoCarGearUpgrade>& fields)
{
    fields.Base<VehicleUpgrade>().Add<&KeltoCarGearUpgrade::GearTimeDecrease>();
}

void KeltoCarGearUpgrade::ApplyUpgrade(Vehicle& vehicle)
{
    float& shiftTime = vehicle.Get<Drivetrain>()->shiftTime;
    // Stops at 0, since a shift can't take negative time. With the default 0.15, level 2 turns 0.5
    // s into 0.2 s, and level 4 would give -0.1 s and so gives 0.
    shiftTime = std::max(shiftTime - Level * GearTimeDecrease, 0.0f);
}

void KeltoCarSpeedUpgrade::Describe(Fields<KeltoCarSpeedUpgrade>& fields)
{
    fields.Base<VehicleUpgrade>().Add<&KeltoCarSpeedUpgrade::MaxTorqueIncrease, &KeltoCarSpeedUpgrade::MaxPowerIncrease>();
}

void KeltoCarSpeedUpgrade::ApplyUpgrade(Vehicle& vehicle)
{
    Drivetrain& engine = *vehicle.Get<Drivetrain>();
    // With the default of 50, level 3 adds 150 to both values.
    engine.maxPower += Level * MaxPowerIncrease;
    engine.maxTorque += Level * MaxTorqueIncrease;
}

void KeltoCarSteerUpgrade::Describe(Fields<KeltoCarSteerUpgrade>& fields)
{
    fields.Base<VehicleUpgrade>().Add<&KeltoCarSteerUpgrade::SteerReleaseTimeDecrease, &KeltoCarSteerUpgrade::SteerTimeDecrease>();
}

void KeltoCarSteerUpgrade::ApplyUpgrade(Vehicle& vehicle)
{
    CarController& driver = *vehicle.Get<CarController>();
    driver.steerTime -= Level * SteerTimeDecrease;
    driver.steerReleaseTime -= Level * SteerReleaseTimeDecrease;
}

void KeltoCarGripUpgrade::Describe(Fields<KeltoCarGripUpgrade>& fields)
{
    fields.Base<VehicleUpgrade>().Add<&KeltoCarGripUpgrade::GripForwardIncrease, &KeltoCarGripUpgrade::GripSidewaysIncrease>();
}

void KeltoCarGripUpgrade::ApplyUpgrade(Vehicle& vehicle)
{
    // The factors are raised by addition, not multiplied: from 1, level 2 at the default 0.1 gives
    // 1.2 on each axle.
    vehicle.Get<Axles>()->ForEach([&](Axle& axle) {
        axle.forwardGripFactor += Level * GripForwardIncrease;
        axle.sidewaysGripFactor += Level * GripSidewaysIncrease;
    });
}

void KeltoCarBrakesUpgrade::Describe(Fields<KeltoCarBrakesUpgrade>& fields)
{
    fields.Base<VehicleUpgrade>()
        .Add<&KeltoCarBrakesUpgrade::BrakeIncreaseFront, &KeltoCarBrakesUpgrade::BrakeIncreaseRear,
             &KeltoCarBrakesUpgrade::BrakeIncreaseOther>();
}

void KeltoCarBrakesUpgrade::ApplyUpgrade(Vehicle& vehicle)
{
    Axles& axles = *vehicle.Get<Axles>();
    axles.ForEach([&](Axle& axle) {
        // Axles are told apart by address, which works because ForEach passes references to the
        // members themselves. At level 2 with the default 300, a torque of 1500 becomes 2100.
        axle.brakeFrictionTorque += Level * (&axle == &axles.frontAxle  ? BrakeIncreaseFront
                                             : &axle == &axles.rearAxle ? BrakeIncreaseRear
                                                                        : BrakeIncreaseOther);
    });
}

void KeltoCarUpgrades::Describe(Fields<KeltoCarUpgrades>& fields)
{
    fields.Add<&KeltoCarUpgrades::GearUpgrade, &KeltoCarUpgrades::SpeedUpgrade, &KeltoCarUpgrades::SteerUpgrade,
               &KeltoCarUpgrades::GripUpgrade, &KeltoCarUpgrades::BrakesUpgrade>();
}

void KeltoCarUpgrades::ApplyUpgrades(Vehicle& vehicle)
{
    const Handle<CarDynamics> dynamics = vehicle.Get<CarDynamics>();
    // The upgrades use Drivetrain, CarController and Axles without a check, so a vehicle that gets
    // past this line must have them too.
    if (!vehicle.Get<WheeledVehicle>() || !dynamics)
        return;
    for (VehicleUpgrade* upgrade : Upgrades())
        upgrade->ApplyUpgrade(vehicle);
    // Has to follow the loop: the upgrades change only the Axle values, and the wheels get these
    // through SetWheelsParams and SetBrakes.
    dynamics->SetWheelsParams();
    dynamics->SetBrakes();
    dynamics->SetTiresType();
}
}
