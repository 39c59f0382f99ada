/*
 * Holds a body's settings and passes them on to a Body that exists only while the component is
 * enabled. Setters store their value first and then update the Body if there is one, so they work
 * in both states. Whatever depends on the pose goes through Current(), which applies pending
 * transform changes; velocities and central forces go straight to Bullet's body. Poses are written
 * to the object but read from the Body.
 */
#include "RigidBody.h"

#include "Physics.h"
#include "engine/object/World.h"
#include "engine/physics/bullet/Body.h"
#include "engine/physics/bullet/Solver.h"
#include "engine/physics/bullet/ToBullet.h"

#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine
{
namespace
{
const Registered<RigidBody> registered;
}

void Describe(Names<Freeze>& names)
{
    names.Add<Freeze::None, Freeze::PositionX, Freeze::PositionY, Freeze::PositionZ, Freeze::Position, Freeze::RotationX, Freeze::RotationY,
              Freeze::RotationZ, Freeze::Rotation, Freeze::All>();
}

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

void RigidBody::Describe(Fields<RigidBody>& fields)
{
    fields.Add("mass", &RigidBody::Mass, &RigidBody::SetMass)
        .Add<&RigidBody::drag, &RigidBody::angularDrag, &RigidBody::maxAngularSpeed>()
        .Add("friction", &RigidBody::Friction, &RigidBody::SetFriction)
        .Add("centerOfMass", &RigidBody::CenterOfMass, &RigidBody::SetCenterOfMass)
        .Add("inertiaTensor", &RigidBody::InertiaTensor, &RigidBody::SetInertiaTensor)
        .Add("inertiaRotation", &RigidBody::InertiaRotation, &RigidBody::SetInertiaRotation)
        // The setters above mark the three as set; in a copy, these restore the ones that weren't.
        .Add("ownCenterOfMass", &RigidBody::centerOfMass)
        .Add("ownInertiaTensor", &RigidBody::inertiaTensor)
        .Add("ownInertiaRotation", &RigidBody::inertiaRotation)
        .Add("isKinematic", &RigidBody::IsKinematic, &RigidBody::SetKinematic)
        .Add("usesGravity", &RigidBody::UsesGravity, &RigidBody::SetUsesGravity)
        .Add("isInterpolated", &RigidBody::interpolated)
        .Add("isContinuous", &RigidBody::IsContinuous, &RigidBody::SetContinuous)
        .Add("detectsCollisions", &RigidBody::DetectsCollisions, &RigidBody::SetDetectsCollisions)
        .Add("frozen", &RigidBody::Frozen, &RigidBody::SetFrozen);
}

void RigidBody::DescribeState(StateFields<RigidBody>& state)
{
    state
        .Stepped<&RigidBody::IsKinematic, &RigidBody::SetKinematic>() // first: a kinematic body ignores velocities
        .Blended<&RigidBody::Position, &RigidBody::SetPosition, &RigidBody::Rotation, &RigidBody::SetRotation, &RigidBody::Velocity,
                 &RigidBody::SetVelocity, &RigidBody::AngularVelocity, &RigidBody::SetAngularVelocity>();
}

void RigidBody::OnEnable()
{
    body = std::make_unique<Body>(*this, World::Current().Get<Physics>().GetSolver());
    // Bullet's body gets the velocities that were set while there was none; a kinematic one
    // ignores them.
    if (!kinematic)
    {
        body->solid->setLinearVelocity(ToBullet(velocity));
        body->solid->setAngularVelocity(ToBullet(angularVelocity));
    }
    // From here on Bullet's body holds the velocities, and these two are used again only while
    // there is no Body.
    velocity = angularVelocity = {};
}

void RigidBody::OnDisable() { body.reset(); }

Body* RigidBody::Current() const
{
    // Moves made through the object reach the simulation only here, so a caller that skips this
    // may work with an outdated pose.
    if (body)
        body->solver.Settle();
    return body.get();
}

void RigidBody::SetMass(float kilograms)
{
    // Bullet takes a mass of 0 for an immovable body, so 0 and negative values become a tiny mass
    // instead.
    mass = std::max(kilograms, 1e-6f);
    if (Body* now = Current())
        now->UpdateMass();
}

void RigidBody::SetFriction(float value)
{
    friction = value;
    if (Body* now = Current())
        now->UpdateKind();
}

Vector3 RigidBody::CenterOfMass() const
{
    // A value that was set is returned without settling. Otherwise the Body computes it, and
    // without a Body the result is zero.
    const Body* now = centerOfMass ? nullptr : Current();
    return now ? now->Center() : centerOfMass.value_or(Vector3());
}

void RigidBody::SetCenterOfMass(const Vector3& value)
{
    centerOfMass = value;
    if (Body* now = Current())
        now->UpdateCenter();
}

void RigidBody::ResetCenterOfMass()
{
    // An empty optional marks the centre as computed, so UpdateCenter goes back to the colliders.
    centerOfMass.reset();
    if (Body* now = Current())
        now->UpdateCenter();
}

Vector3 RigidBody::InertiaTensor() const
{
    const Body* now = inertiaTensor ? nullptr : Current();
    // With neither a set value nor a Body to compute one, the result is 1 about each axis.
    return now ? now->Inertia() : inertiaTensor.value_or(Vector3::One());
}

void RigidBody::SetInertiaTensor(const Vector3& value)
{
    inertiaTensor = value;
    if (Body* now = Current())
        now->UpdateMass();
}

Quaternion RigidBody::InertiaRotation() const
{
    const Body* now = inertiaRotation ? nullptr : Current();
    return now ? now->Principal() : inertiaRotation.value_or(Quaternion());
}

void RigidBody::SetInertiaRotation(const Quaternion& value)
{
    inertiaRotation = value;
    if (Body* now = Current())
        now->UpdateMass();
}

// Uses the simulated pose, so between steps it can differ from where the object is shown.
Vector3 RigidBody::WorldCenterOfMass() const { return Pose{Position(), Rotation()}.Point(CenterOfMass()); }

Vector3 RigidBody::Position() const
{
    const Body* now = Current();
    return now ? now->pose.position : Object().Position();
}

// Goes through the object, so the Body follows at the next Settle. The rotation passed along is
// the simulated one; the object's own may be interpolated.
void RigidBody::SetPosition(const Vector3& value) { Object().SetPose(value, Rotation()); }

Quaternion RigidBody::Rotation() const
{
    const Body* now = Current();
    return now ? now->pose.rotation : Object().Rotation();
}

// Position() settles first, so a SetPosition just before this call isn't lost.
void RigidBody::SetRotation(const Quaternion& value) { Object().SetPose(Position(), value); }

// Bullet's linear velocity is that of the centre of mass; for another point of a turning body use
// VelocityAt.
Vector3 RigidBody::Velocity() const { return body ? FromBullet(body->solid->getLinearVelocity()) : velocity; }

void RigidBody::SetVelocity(const Vector3& value)
{
    if (!body)
        velocity = value;
    else if (!kinematic)
    {
        body->solid->setLinearVelocity(ToBullet(value));
        // Setting zero doesn't wake the body, so stopping one that sleeps leaves it asleep.
        if (value != Vector3())
            Wake();
    }
}

Vector3 RigidBody::AngularVelocity() const { return body ? FromBullet(body->solid->getAngularVelocity()) : angularVelocity; }

void RigidBody::SetAngularVelocity(const Vector3& value)
{
    if (!body)
        angularVelocity = value;
    else if (!kinematic)
    {
        body->solid->setAngularVelocity(ToBullet(value));
        if (value != Vector3())
            Wake();
    }
}

Vector3 RigidBody::VelocityAt(const Vector3& worldPoint) const
{
    const Body* now = Current();
    return now ? now->VelocityAt(worldPoint) : Vector3();
}

void RigidBody::SetKinematic(bool value)
{
    if (value == kinematic)
        return;
    kinematic = value;
    if (Body* now = Current())
        now->UpdateKind();
}

void RigidBody::SetUsesGravity(bool value)
{
    gravity = value;
    if (Body* now = Current())
        now->UpdateKind();
}

void RigidBody::SetContinuous(bool value)
{
    continuous = value;
    if (Body* now = Current())
        now->UpdateKind();
}

void RigidBody::SetDetectsCollisions(bool value)
{
    detectsCollisions = value;
    // A body asleep on the ground would otherwise stay there after it has stopped colliding.
    Wake();
}

void RigidBody::SetFrozen(Freeze axes)
{
    frozen = axes;
    if (Body* now = Current())
        now->UpdateKind();
}

void RigidBody::Sleep()
{
    Body* now = Current();
    if (!now || kinematic)
        return;
    // Speed and gathered forces are cleared, so that the body doesn't move off with them when it
    // wakes.
    now->solid->setLinearVelocity({0, 0, 0});
    now->solid->setAngularVelocity({0, 0, 0});
    now->solid->clearForces();
    // Unlike setActivationState, this takes effect even if the body's state forbids deactivation.
    now->solid->forceActivationState(ISLAND_SLEEPING);
}

void RigidBody::Wake()
{
    if (body)
        body->Wake();
}

bool RigidBody::IsSleeping() const
{
    const Body* now = Current();
    // A disabled component counts as neither asleep nor at rest.
    return now && !now->solid->isActive();
}

bool RigidBody::IsAtRest() const
{
    const Body* now = Current();
    return now && now->rests;
}

void RigidBody::AddForce(const Vector3& force, ForceMode mode)
{
    // A central force acts the same in every pose, so this does without Current() and its
    // settling.
    if (!body || kinematic)
        return;
    body->Wake();
    // An acceleration becomes a force through the mass: 3 m/s² on 2 kg are 6 newtons.
    body->solid->applyCentralForce(ToBullet(mode == ForceMode::Force ? force : force * mass));
}

void RigidBody::AddForceAt(const Vector3& force, const Vector3& worldPoint, ForceMode mode)
{
    Body* now = kinematic ? nullptr : Current();
    if (!now)
        return;
    now->Wake();
    btRigidBody& solid = *now->solid;
    // Bullet wants the lever arm from the centre of mass, in world axes: a point at (1, 2, 0) with
    // the centre at (1, 0, 0) gives (0, 2, 0). This is why the pose has to be up to date.
    solid.applyForce(ToBullet(mode == ForceMode::Force ? force : force * mass), ToBullet(worldPoint) - solid.getCenterOfMassPosition());
}

void RigidBody::AddExplosionForce(float force, const Vector3& from, float radius, float lift)
{
    const float away = Distance(WorldCenterOfMass(), from);
    // The strength falls linearly with the distance from `from` itself, while `lift` changes only
    // the direction. A force of 100 with radius 10 is 60 at 4 metres. A radius of 0 never gets
    // past the check, so nothing is divided by zero.
    if (away < radius)
        AddForce(Normalized(WorldCenterOfMass() - (from - Vector3::Up() * lift)) * (force * (1 - away / radius)));
}

void RigidBody::AddTorque(const Vector3& torque, ForceMode mode)
{
    Body* now = kinematic ? nullptr : Current();
    if (!now)
        return;
    now->Wake();
    // The principal axes in the world. Only about these is the inertia three separate numbers.
    const Quaternion axes = now->pose.rotation * now->Principal();
    // An angular acceleration is turned into the principal axes, multiplied by the inertia there
    // and turned back. With inertia (1, 2, 4) and axes along the world's, (0, 3, 0) needs a torque
    // of (0, 6, 0).
    now->solid->applyTorque(ToBullet(mode == ForceMode::Force ? torque : axes * Scale(now->Inertia(), Inverse(axes) * torque)));
}

void RigidBody::AddLocalTorque(const Vector3& torque, ForceMode mode) { AddTorque(Rotation() * torque, mode); }
}
