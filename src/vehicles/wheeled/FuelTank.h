#pragma once

#include "UpdateOrder.h"
#include "engine/object/Component.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
class Drivetrain;

/// A fuel tank with a rigid body of its own, whose mass follows the remaining fuel. Fixed to the car above it.
class FuelTank : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::FuelTank;

    static void Describe(engine::Fields<FuelTank>& fields);
    static void DescribeState(engine::StateFields<FuelTank>& state) { state.Blended<&FuelTank::currentFuel>(); }

    float TankCapacity() const { return tankCapacity; } ///< litres
    void SetTankCapacity(float value);
    float CurrentFuel() const { return currentFuel; } ///< litres
    void SetCurrentFuel(float value);
    float TankWeight() const { return tankWeight; } ///< kg, empty
    void SetTankWeight(float value) { tankWeight = value > 0 ? value : 0.001f; }
    float FuelDensity() const { return fuelDensity; } ///< kg a litre
    void SetFuelDensity(float value) { fuelDensity = std::max(value, 0.0f); }

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<engine::RigidBody> fuelTank;
    engine::Handle<Drivetrain> drivetrain;
    float tankCapacity = 50;
    float currentFuel = 50;
    float tankWeight = 10;
    float fuelDensity = 0.73722f;
};
}
