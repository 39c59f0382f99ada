/*
 * Simulates a fuel tank as a separate body fixed to the car, so that its weight acts where the
 * tank sits. OnStart finds the Drivetrain above and joins the two bodies. Each physics step then
 * takes this tank's share of the consumption and adjusts the mass to what is left.
 */
#include "FuelTank.h"

#include "Drivetrain.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/RigidBody.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FuelTank> registered;
}

void FuelTank::Describe(Fields<FuelTank>& fields)
{
    fields.Add("tankCapacity", &FuelTank::TankCapacity, &FuelTank::SetTankCapacity)
        .Add("currentFuel", &FuelTank::CurrentFuel, &FuelTank::SetCurrentFuel)
        .Add("tankWeight", &FuelTank::TankWeight, &FuelTank::SetTankWeight)
        .Add("fuelDensity", &FuelTank::FuelDensity, &FuelTank::SetFuelDensity);
}

void FuelTank::SetTankCapacity(float value)
{
    tankCapacity = std::max(value, 0.0f);
    // Applies the limit again: a tank holding 50 litres that shrinks to 30 keeps 30.
    SetCurrentFuel(currentFuel);
}

void FuelTank::SetCurrentFuel(float value) { currentFuel = std::clamp(value, 0.0f, tankCapacity); }

void FuelTank::OnStart()
{
    // The search starts at the parent, so the tank must be a child object somewhere below the
    // drivetrain.
    drivetrain = Object().Parent()->FindAbove<Drivetrain>();
    Object().SetLayer(drivetrain->Object().Layer());
    if (!Get<BoxCollider>())
        Object().Add<BoxCollider>()->SetSize({0.7f, 0.25f, 0.6f});
    fuelTank = Object().GetOrAdd<RigidBody>();
    fuelTank->SetDrag(0);
    fuelTank->SetAngularDrag(0);
    fuelTank->SetUsesGravity(true);
    fuelTank->SetKinematic(false);
    Object().GetOrAdd<FixedJoint>()->SetConnectedBody(drivetrain->Get<RigidBody>());
}

void FuelTank::OnPhysicsStep()
{
    // All tanks drain equally, whatever they hold. Below 20 rpm nothing is used.
    if (const std::size_t tanks = drivetrain->fuelTanks.size(); tanks > 0 && drivetrain->rpm >= 20)
        SetCurrentFuel(currentFuel - drivetrain->istantConsumption * GameTime().Step() / float(tanks));
    const float mass = currentFuel * fuelDensity + tankWeight;
    // A full default tank weighs 50 * 0.73722 + 10 = 46.861 kg. Differences of up to a gram are
    // left to add up before the body is changed.
    if (std::abs(mass - fuelTank->Mass()) > 0.001f)
        fuelTank->SetMass(mass);
}
}
