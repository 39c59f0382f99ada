#include "CarAirAlignUp.h"

#include "CarDynamics.h"
#include "engine/physics/RigidBody.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CarAirAlignUp> registered;
}

void CarAirAlignUp::Describe(Fields<CarAirAlignUp>& fields) { fields.Add<&CarAirAlignUp::strength>(); }

void CarAirAlignUp::OnStart()
{
    dynamics = Get<CarDynamics>();
    rb = Get<RigidBody>();
}

void CarAirAlignUp::OnPhysicsStep()
{
    if (dynamics->AllWheelsOnGround())
        return;
    const Vector3 off = Object().Up() - Vector3::Up();
    const Vector3 torque{-Dot(Object().Forward(), off), 0, Dot(Object().Right(), off)};
    rb->AddLocalTorque(torque * (GameTime().Step() * strength), ForceMode::Acceleration);
}
}
