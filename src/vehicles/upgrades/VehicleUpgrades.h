#pragma once

#include "engine/object/Event.h"
#include "engine/object/Fields.h"

#include <memory>
#include <string>
#include <vector>

namespace Trevalo
{
class Vehicle;

/// An upgrade that improves a vehicle level by level.
class VehicleUpgrade
{
public:
    std::string Name; ///< its level is saved under this name
    float Level = 0;  ///< its file may begin with another one
    bool UpgradeAvailable = false;

    engine::Event<> LevelChanged;
    engine::Event<bool> UpgradeAvailableChanged;

    explicit VehicleUpgrade(std::string name = {}) : Name(std::move(name)) {}
    virtual ~VehicleUpgrade() = default;
    static void Describe(engine::Fields<VehicleUpgrade>& fields);

    virtual void Upgrade();
    virtual void Downgrade();
    /// Adds its effect to the vehicle's current values.
    virtual void ApplyUpgrade(Vehicle& vehicle) = 0;
};

/// Faster shifting.
struct KeltoCarGearUpgrade : VehicleUpgrade
{
    float GearTimeDecrease = 0.15f; ///< seconds

    KeltoCarGearUpgrade() : VehicleUpgrade("Gears") {}
    static void Describe(engine::Fields<KeltoCarGearUpgrade>& fields);
    void ApplyUpgrade(Vehicle& vehicle) override;
};

struct KeltoCarSpeedUpgrade : VehicleUpgrade
{
    float MaxTorqueIncrease = 50; ///< N·m
    float MaxPowerIncrease = 50;  ///< CV

    KeltoCarSpeedUpgrade() : VehicleUpgrade("Speed") {}
    static void Describe(engine::Fields<KeltoCarSpeedUpgrade>& fields);
    void ApplyUpgrade(Vehicle& vehicle) override;
};

struct KeltoCarSteerUpgrade : VehicleUpgrade
{
    float SteerReleaseTimeDecrease = 0.15f; ///< seconds
    float SteerTimeDecrease = 0.15f;

    KeltoCarSteerUpgrade() : VehicleUpgrade("Steer") {}
    static void Describe(engine::Fields<KeltoCarSteerUpgrade>& fields);
    void ApplyUpgrade(Vehicle& vehicle) override;
};

struct KeltoCarGripUpgrade : VehicleUpgrade
{
    float GripForwardIncrease = 0.1f;
    float GripSidewaysIncrease = 0.1f;

    KeltoCarGripUpgrade() : VehicleUpgrade("Grip") {}
    static void Describe(engine::Fields<KeltoCarGripUpgrade>& fields);
    void ApplyUpgrade(Vehicle& vehicle) override;
};

struct KeltoCarBrakesUpgrade : VehicleUpgrade
{
    float BrakeIncreaseFront = 300; ///< N·m
    float BrakeIncreaseRear = 300;
    float BrakeIncreaseOther = 300;

    KeltoCarBrakesUpgrade() : VehicleUpgrade("Brakes") {}
    static void Describe(engine::Fields<KeltoCarBrakesUpgrade>& fields);
    void ApplyUpgrade(Vehicle& vehicle) override;
};

/// All upgrades of a car. A file in content/VehicleUpgrades/ says how much each level brings. The garage sells others, which change a
/// vehicle's setup text: see content/vehicles/upgrades.py.
class KeltoCarUpgrades
{
public:
    KeltoCarGearUpgrade GearUpgrade;
    KeltoCarSpeedUpgrade SpeedUpgrade;
    KeltoCarSteerUpgrade SteerUpgrade;
    KeltoCarGripUpgrade GripUpgrade;
    KeltoCarBrakesUpgrade BrakesUpgrade;

    static void Describe(engine::Fields<KeltoCarUpgrades>& fields);

    std::vector<VehicleUpgrade*> Upgrades() { return {&GearUpgrade, &SpeedUpgrade, &SteerUpgrade, &GripUpgrade, &BrakesUpgrade}; }
    /// Applying them twice adds them twice. Boats and aircraft stay unchanged.
    void ApplyUpgrades(Vehicle& vehicle);
};
}
