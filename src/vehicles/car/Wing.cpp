#include "Wing.h"

#include "CarDynamics.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/Finite.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Wing> registered;
}

void Wing::Describe(Fields<Wing>& fields)
{
    fields.Add("dragCoefficient", &Wing::dragCoefficient)
        .Add("angleOfAttack", &Wing::angleOfAttack)
        .Add("area", &Wing::area);
}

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
    if (!(squaredSpeed > 0.1f))
        return;
    dragForce = squaredSpeed * dragCoefficient * 0.5f * area * cardynamics->airDensity;
    downForce = dragForce * float(angleOfAttack);
    body->AddForceAt(Finite(Object().Up() * -downForce - Object().Forward() * dragForce, "force of a wing"), Position());
}
}
