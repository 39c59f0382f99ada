/*
 * Applies a torque in each physics step while not all wheels are on the ground.
 */
#include "CarAirAlignUp.h"

#include "CarDynamics.h"
#include "engine/physics/RigidBody.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float slowestLeap = 3; ///< m/s; slower vehicles only drop off a kerb

const Registered<CarAirAlignUp> registered;
}

void CarAirAlignUp::Describe(Fields<CarAirAlignUp>& fields) { fields.Add<&CarAirAlignUp::strength, &CarAirAlignUp::damping>(); }

void CarAirAlignUp::OnStart()
{
    dynamics = Get<CarDynamics>();
    rb = Get<RigidBody>();
}

void CarAirAlignUp::OnPhysicsStep()
{
    if (dynamics->AllWheelsOnGround())
        return;
    // The cross product is the axis that tips the vehicle's up towards the world's, and it shrinks
    // to zero as they align.
    Vector3 off = Cross(Object().Up(), Vector3::Up());
    if (damping > 0)
    {
        const Vector3 way = Object().DirectionToLocal(rb->Velocity());
        if (way.z < slowestLeap)
            return;
        // Adds the heading error in radians: moving equally far right and forward gives about
        // 0.79, a turn to the right.
        off += Vector3::Up() * std::atan2(way.x, way.z);
    }
    rb->AddTorque(off * (GameTime().Step() * strength) - rb->AngularVelocity() * damping, ForceMode::Acceleration);
}
}
