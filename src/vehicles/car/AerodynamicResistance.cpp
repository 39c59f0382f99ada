/*
 * Slows a car with a force against its velocity that grows with the square of its speed, using the
 * air density held by its CarDynamics.
 */
#include "AerodynamicResistance.h"

#include "engine/physics/RigidBody.h"
#include "vehicles/Finite.h"
#include "vehicles/wheeled/CarDynamics.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<AerodynamicResistance> registered;
}

void AerodynamicResistance::Describe(Fields<AerodynamicResistance>& fields)
{
    fields.Add<&AerodynamicResistance::Cx, &AerodynamicResistance::Area>();
}

void AerodynamicResistance::OnStart()
{
    body = Get<RigidBody>();
    cardynamics = Get<CarDynamics>();
}

void AerodynamicResistance::OnPhysicsStep()
{
    const Vector3 velocity = body->Velocity();
    const float squaredSpeed = SquaredLength(velocity);
    // With the default factors, 20 m/s and an air density of 1.2, this gives 0.3 * 0.5 * 1.858 *
    // 1.2 * 400, about 134 N.
    dragForce = squaredSpeed > 0.001f ? Cx * 0.5f * Area * cardynamics->airDensity * squaredSpeed : 0;
    body->AddForce(Finite(Normalized(velocity) * -dragForce, "air's resistance"));
}
}
