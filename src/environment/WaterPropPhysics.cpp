/*
 * Looks up the body and the water once at start, then lets the water carry the body in each
 * physics step, with this component's own FloatingBox part as its shape.
 */
#include "WaterPropPhysics.h"

#include "engine/physics/RigidBody.h"
#include "vehicles/boats/WaterSurface.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaterPropPhysics> registered;
}

void WaterPropPhysics::Describe(Fields<WaterPropPhysics>& fields) { fields.Base<FloatingBox>().Add<&WaterPropPhysics::COG>(); }

void WaterPropPhysics::OnStart()
{
    rigidBody = Get<RigidBody>();
    waterSurface = WaterSurface::Instance();
}

void WaterPropPhysics::OnPhysicsStep()
{
    if (!waterSurface || !rigidBody || size == Vector3())
        return;
    waterSurface->Carry(*this, *rigidBody);
    // Speed along the body's nose, negative when it moves backwards.
    forwardVelo = Dot(rigidBody->Velocity(), rigidBody->Rotation() * Vector3::Forward());
}
}
