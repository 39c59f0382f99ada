#include "Modifier.h"

#include "Axles.h"
#include "CarDynamics.h"
#include "Wheel.h"
#include "engine/math/Approach.h"
#include "engine/physics/RigidBody.h"

using namespace engine;

namespace Trevalo
{
void Modifier::Describe(Fields<Modifier>& fields)
{
    fields.Add("minVelocity", &Modifier::minVelocity)
        .Add("overallStrength", &Modifier::overallStrength)
        .Add("COGHelperStrength", &Modifier::COGHelperStrength)
        .Add("torqueHelperStrength", &Modifier::torqueHelperStrength)
        .Add("gripHelperStrength", &Modifier::gripHelperStrength);
}

void Modifier::OnStart()
{
    carDynamics = Get<CarDynamics>();
    axles = Get<Axles>();
    body = Get<RigidBody>();
    for (float* strength : {&COGHelperStrength, &torqueHelperStrength, &gripHelperStrength})
        *strength = std::max(*strength, 0.0f);
}

void Modifier::OnPhysicsStep()
{
    overallStrength = Clamp01(overallStrength);
    veloKmh = carDynamics->velo * 3.6f;
    if (veloKmh <= minVelocity)
        return ResetParameters();
    const float lateralSlip = MaxLateralSlip();
    COGHelper(std::abs(lateralSlip), overallStrength);
    TorqueHelper(lateralSlip, overallStrength);
    GripHelper(std::abs(lateralSlip), overallStrength);
}

float Modifier::MaxLateralSlip() const
{
    float most = 0;
    for (const Handle<Wheel>& wheel : axles->allWheels)
        if (std::abs(wheel->lateralSlip) > std::abs(most))
            most = wheel->lateralSlip;
    return most;
}
}
