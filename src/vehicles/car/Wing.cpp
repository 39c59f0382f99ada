/*
 * Pushes a car's body down and back at the wing's place, by forces that grow with the square of
 * the horizontal speed.
 */
#include "Wing.h"

#include "engine/physics/RigidBody.h"
#include "vehicles/Finite.h"
#include "vehicles/wheeled/CarDynamics.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Wing> registered;
}

void Wing::Describe(Fields<Wing>& fields) { fields.Add<&Wing::dragCoefficient, &Wing::angleOfAttack, &Wing::area>(); }

void Wing::OnStart()
{
    body = FindAbove<RigidBody>();
    cardynamics = FindAbove<CarDynamics>();
}

void Wing::OnPhysicsStep()
{
    if (!body)
        return;
    const Vector3 velocity = body->Velocity();
    const float squaredSpeed = velocity.x * velocity.x + velocity.z * velocity.z;
    // The negated comparison also returns for NaN.
    if (!(squaredSpeed > 0.1f))
        return;
    // At 20 m/s, 400 * 0.05 * 0.5 * 1 gives 10 times the air density; an angle of 3 triples that
    // for the downforce.
    dragForce = squaredSpeed * dragCoefficient * 0.5f * area * cardynamics->airDensity;
    downForce = dragForce * float(angleOfAttack);
    body->AddForceAt(Finite(Object().Up() * -downForce - Object().Forward() * dragForce, "force of a wing"), Position());
}
}
