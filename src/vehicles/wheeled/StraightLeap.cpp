#include "StraightLeap.h"

#include "CarDynamics.h"
#include "engine/physics/RigidBody.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float pull = 60, damping = 14; ///< per radian off its way, and per radian a second
constexpr float slowest = 3;             ///< m/s: who falls off a kerb has no way

const Registered<StraightLeap> registered;
}

void StraightLeap::OnStart()
{
    dynamics = Get<CarDynamics>();
    body = Get<RigidBody>();
}

void StraightLeap::OnPhysicsStep()
{
    const Vector3 way = Object().DirectionToLocal(body->Velocity());
    if (dynamics->AllWheelsOnGround() || way.z < slowest)
        return;
    const Vector3 off = Cross(Object().Up(), Vector3::Up()) + Vector3::Up() * std::atan2(way.x, way.z);
    body->AddTorque(off * pull - body->AngularVelocity() * damping, ForceMode::Acceleration);
}
}
