/*
 * In each physics step, measures speed and sideways slip and passes them to the helpers of a
 * derived class, or resets these when the car is slow.
 */
#include "Modifier.h"

#include "engine/math/Approach.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;

namespace Trevalo
{
void Modifier::Describe(Fields<Modifier>& fields)
{
    fields.Add<&Modifier::minVelocity, &Modifier::overallStrength, &Modifier::COGHelperStrength, &Modifier::torqueHelperStrength,
               &Modifier::gripHelperStrength>();
}

void Modifier::OnStart()
{
    carDynamics = Get<CarDynamics>();
    axles = Get<Axles>();
    body = Get<RigidBody>();
    // Negative strengths are raised to 0 once, here; overallStrength is limited in each step
    // instead, so it may change while driving.
    for (float* strength : {&COGHelperStrength, &torqueHelperStrength, &gripHelperStrength})
        *strength = std::max(*strength, 0.0f);
}

void Modifier::OnPhysicsStep()
{
    overallStrength = Clamp01(overallStrength);
    // From m/s: 10 becomes 36, just above the default minimum of 35.
    veloKmh = carDynamics->velo * 3.6f;
    if (veloKmh <= minVelocity)
        return ResetParameters();
    const float lateralSlip = MaxLateralSlip();
    COGHelper(std::abs(lateralSlip), overallStrength);
    TorqueHelper(lateralSlip, overallStrength);
    GripHelper(std::abs(lateralSlip), overallStrength);
}

// Returns the slip with its sign: -0.8 and 0.5 give -0.8. Without wheels it is 0.
float Modifier::MaxLateralSlip() const
{
    float most = 0;
    for (const Handle<Wheel>& wheel : axles->allWheels)
        if (std::abs(wheel->lateralSlip) > std::abs(most))
            most = wheel->lateralSlip;
    return most;
}
}
