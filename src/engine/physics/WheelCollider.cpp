/*
 * Simulates a wheel with one downward ray per physics step. The hit sets the spring's travel, from
 * which Push derives the load, the forces on the body and the wheel's spin; in the air, only the
 * torques change the spin. The step ends by advancing the angle, and WorldPose turns travel,
 * steering and angle into a pose for display.
 */
#include "WheelCollider.h"

#include "Physics.h"
#include "RigidBody.h"
#include "engine/object/World.h"
#include "engine/physics/bullet/Body.h"
#include "engine/physics/bullet/ToBullet.h"

#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <numbers>

namespace engine
{
namespace
{
const Registered<WheelCollider> registered;
constexpr float degrees = 180 / std::numbers::pi_v<float>;
}

void WheelCollider::Describe(Fields<WheelCollider>& fields)
{
    fields.Add<&WheelCollider::motorTorque, &WheelCollider::brakeTorque, &WheelCollider::steerAngle, &WheelCollider::radius,
               &WheelCollider::suspensionDistance, &WheelCollider::spring, &WheelCollider::damper, &WheelCollider::grip>();
}

Pose WheelCollider::WorldPose() const
{
    const GameClock& clock = GameTime();
    // Between steps the angle runs behind the simulation like an interpolated body: at a step
    // fraction of 0.25, three quarters of the last step's turn are taken back.
    const float shown = clock.InStep() ? angle : angle - spin * clock.Step() * (1 - clock.StepFraction());
    const Quaternion turn = Rotation();
    return {Position() + turn * Vector3{0, travel - suspensionDistance, 0},
            turn * Quaternion::Euler(0, steerAngle, 0) * Quaternion::Euler(shown * degrees, 0, 0)};
}

void WheelCollider::OnPhysicsStep()
{
    const Handle<RigidBody> owner = FindAbove<RigidBody>();
    Body* body = owner ? owner->Current() : nullptr;
    if (!body)
        return;
    // Only a motor without brake wakes the body, so a parked car with its brake on can stay
    // asleep.
    if (owner->IsSleeping() && motorTorque != 0 && brakeTorque == 0)
        owner->Wake();
    if (owner->IsSleeping() || owner->IsKinematic())
        return;

    const Physics& physics = World::Current().Get<Physics>();
    const LayerMask layers = World::Current().Get<Layers>().TouchedBy(Object().Layer());
    const Vector3 down = -Object().Up();
    ground = physics.Raycast({Position(), down}, suspensionDistance + radius, layers, Triggers::Ignore, owner);
    // With the default sizes the ray is 0.65 long. A hit at 0.5 compresses the spring by 0.15; a
    // miss leaves it fully extended.
    travel = ground ? suspensionDistance + radius - ground->distance : 0;
    const float step = GameClock::Step();
    if (!ground)
    {
        // The brake can stop a free wheel but not reverse it, hence the limit at 0 before the sign
        // returns.
        const float slowed = std::max(0.0f, std::abs(spin) - brakeTorque * step);
        spin = std::copysign(slowed, spin) + (brakeTorque == 0 ? motorTorque * step : 0);
    }
    else
        Push(*body);
    angle = std::remainder(angle + spin * step, 2 * std::numbers::pi_v<float>);
}

void WheelCollider::Push(Body& body)
{
    btRigidBody& solid = *body.solid;
    const Vector3 normal = ground->normal;
    const Vector3 at = ground->point;
    const Vector3 forward = Normalized(ProjectOnPlane(Rotation() * Quaternion::Euler(0, steerAngle, 0) * Vector3::Forward(), normal));
    const Vector3 side = Cross(normal, forward);
    const Vector3 slip = body.VelocityAt(at) - (ground->body ? ground->body->VelocityAt(at) : Vector3());
    const float step = GameClock::Step();
    // Sinking towards the ground makes the dot product negative, so the damper adds load. The
    // limit at 0 keeps the wheel from pulling the body down.
    const float load = std::max(0.0f, spring * travel - damper * Dot(slip, normal));

    // The force that stops this wheel's share of the body along a direction within one step, gravity included.
    constexpr float wheels = 4;
    const Vector3 weight = FromBullet(solid.getGravity()) * body.owner.Mass();
    const auto stopping = [&](const Vector3& along) {
        const float inertia = 1 / solid.computeImpulseDenominator(ToBullet(at), ToBullet(along));
        return -(Dot(slip, along) * inertia / step + Dot(weight, along)) / wheels;
    };
    const float sideways = stopping(side);
    // Braking uses no more than the force that stops the wheel within this step; a stronger brake
    // would push the car backwards.
    const float brake = std::min(std::abs(stopping(forward)), brakeTorque / radius);
    const float ahead = brakeTorque > 0 ? std::copysign(brake, stopping(forward)) : motorTorque / radius;

    const float wanted = std::hypot(sideways, ahead);
    // Side and forward force share one grip limit: with a load of 4000, grip 1 and 5000 wanted,
    // both shrink to 0.8.
    const float held = wanted > load * grip ? load * grip / wanted : 1;
    const bool locked = brakeTorque > 0 && held < 1;
    spin = locked ? 0 : Dot(slip, forward) / radius;

    // Not AddForceAt, which wakes the body: a standing car may fall asleep.
    const Vector3 arm = at - FromBullet(solid.getCenterOfMassPosition());
    solid.applyForce(ToBullet(normal * load + (side * sideways + forward * ahead) * held), ToBullet(arm));
}
}
