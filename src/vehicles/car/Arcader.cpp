/*
 * Implements the steps by which a Modifier helps a sliding car: it lowers the center of mass,
 * turns the car with a torque and hands grip values to the wheels. ResetParameters takes back the
 * first and the last; the torque leaves nothing to undo.
 */
#include "Arcader.h"

#include "engine/math/Approach.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Arcader> registered;
}

void Arcader::Describe(Fields<Arcader>& fields) { fields.Base<Modifier>(); }

void Arcader::COGHelper(float absLateralSlip, float strength)
{
    SetCOGYPosition(COGHelperStrength * Clamp01(absLateralSlip) * 0.35f * strength);
}

void Arcader::SetCOGYPosition(float COGYShift)
{
    // Measured from the stored localPosition, so repeated calls don't add up and a shift of 0
    // restores it.
    if (carDynamics->centerOfMass)
        carDynamics->centerOfMass->SetLocalPosition(carDynamics->localPosition - Vector3{0, COGYShift, 0});
}

void Arcader::TorqueHelper(float lateralSlip, float strength)
{
    const float beyondGrip = std::abs(lateralSlip) - 1;
    // A slip of 1.5 leaves 0.5 beyond grip; a slip within ±1 gets no torque.
    if (beyondGrip > 0)
        body->AddLocalTorque(Vector3::Up() * (-torqueHelperStrength * beyondGrip * Sign(lateralSlip) * 10000 * strength));
}

void Arcader::GripHelper(float absLateralSlip, float strength)
{
    SetGrip(Clamp01(absLateralSlip) * strength, gripHelperStrength * (veloKmh - minVelocity) * 0.0015f * strength);
}

void Arcader::SetGrip(float gripSlip, float gripVelo)
{
    for (const Handle<Wheel>& wheel : axles->allWheels)
    {
        wheel->gripSlip = gripSlip;
        wheel->gripVelo = gripVelo;
    }
}

void Arcader::ResetParameters()
{
    if (carDynamics)
        SetCOGYPosition(0);
    if (axles)
        SetGrip(0, 0);
}
}
