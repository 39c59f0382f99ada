/*
 * Turns a joint into a Bullet constraint and keeps the two in step. OnEnable only lists the joint
 * with the solver; Settle creates the constraint, moves its frames or drops it, depending on which
 * bodies exist and what has changed since its last run. Setters that need a fresh constraint call
 * Release and leave the rebuilding to the next Settle. Derived classes supply the anchors through
 * OwnPlace and OtherAnchor, and the limits through Configure.
 */
#include "Joint.h"

#include "Physics.h"
#include "RigidBody.h"
#include "engine/object/World.h"
#include "engine/physics/bullet/Body.h"
#include "engine/physics/bullet/Solver.h"
#include "engine/physics/bullet/ToBullet.h"

#include <BulletDynamics/ConstraintSolver/btGeneric6DofSpring2Constraint.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>

namespace engine
{
namespace
{
/// Bullet assumes that a joint's two anchors coincide. A limit that holds them apart, as a tow pole does, also needs the lever arm between
/// them in the first body's Jacobian, or that body flips over.
class PoleConstraint final : public btGeneric6DofSpring2Constraint
{
public:
    using btGeneric6DofSpring2Constraint::btGeneric6DofSpring2Constraint;

    void getInfo1(btConstraintInfo1* info) override
    {
        btGeneric6DofSpring2Constraint::getInfo1(info);
        // getInfo2 isn't told the number of rows, so it relies on this having run first.
        rows = info->m_numConstraintRows;
    }

    void getInfo2(btConstraintInfo2* info) override
    {
        btGeneric6DofSpring2Constraint::getInfo2(info);
        const btVector3 apart = getCalculatedTransformB().getOrigin() - getCalculatedTransformA().getOrigin();
        // Bullet's arrays hold one row every rowskip scalars, so `at` is the row's offset and not
        // its index.
        for (int at = 0; at < rows * info->rowskip; at += info->rowskip)
        {
            const btScalar* axis = info->m_J1linearAxis + at;
            const btVector3 along(axis[0], axis[1], axis[2]);
            const btScalar distance = apart.dot(along);
            // A force limit of 0 means that the row can push one way only. A row without a linear
            // axis has distance 0 and stays as it is.
            const bool holdsOff = (distance > 0 && info->m_upperLimit[at] == 0) || (distance < 0 && info->m_lowerLimit[at] == 0);
            // Only the part of the gap that is off the axis adds leverage: (1, 0, 2) apart along
            // (0, 0, 1) gives a turn of (0, -1, 0).
            const btVector3 turn = holdsOff ? apart.cross(along) : btVector3(0, 0, 0);
            for (int i = 0; i < 3; ++i)
                info->m_J1angularAxis[at + i] += turn[i];
        }
    }

private:
    int rows = 0;
};
}

Joint::Joint() = default;
Joint::~Joint() = default;

void Joint::Describe(Fields<Joint>& fields)
{
    fields.Add("connectedBody", &Joint::ConnectedBody, &Joint::SetConnectedBody)
        .Add("letsCollide", &Joint::LetsCollide, &Joint::SetLetsCollide);
}

void Joint::OnEnable() { World::Current().Get<Physics>().GetSolver().joints.push_back(this); }

void Joint::OnDisable()
{
    Release();
    std::erase(World::Current().Get<Physics>().GetSolver().joints, this);
}

void Joint::SetConnectedBody(Handle<RigidBody> value)
{
    toWorld = !value;
    connected = value;
    // The next Settle then measures the relative rotation anew, even if the body is the same as
    // before.
    Release();
}

void Joint::SetLetsCollide(bool value)
{
    collide = value;
    // Bullet takes this setting only when a constraint is added, so the joint has to be built
    // again.
    Release();
}

void Joint::Release()
{
    if (!constraint)
        return;
    // Needs `own` alive, and the constraint must leave Bullet's world before it is deleted.
    own->solver.World().removeConstraint(constraint.get());
    own->Wake();
    constraint.reset();
}

void Joint::Settle()
{
    const Handle<RigidBody> owner = Get<RigidBody>();
    Body* first = owner ? owner->body.get() : nullptr;
    Body* second = connected ? connected->body.get() : nullptr;
    // An empty handle without toWorld means that the connected body is gone: the joint lets go
    // rather than hold on to the world.
    if (!first || (!second && !toWorld))
        return Release();
    // Must come before `own` is reassigned below, since Release removes the constraint through the
    // old one.
    if (constraint && (first != own || second != other))
        Release();
    if (constraint && !changed && ownFrame == first->FrameVersion() && (!second || otherFrame == second->FrameVersion()))
        return;

    const bool isNew = !constraint;
    own = first;
    other = second;
    const Pose otherPose = other ? other->pose : Pose();
    const Vector3 otherScale = other ? other->owner.Object().Scale() : Vector3::One();
    const Pose place = OwnPlace();
    inOwn = {Scale(place.position, Object().Scale()), place.rotation};
    if (isNew || changed)
    {
        // This object's anchor and axes as they lie in the other body's pose, or in the world,
        // where otherPose is the identity.
        const Pose now = Inverse(otherPose) * own->pose * inOwn;
        // OtherAnchor works in the object's scaled coordinates: 3 metres at scale 2 are 1.5, and
        // scaling the result gives 3 again. A scale of 0 yields 0 instead of a division by zero.
        const auto unscaled = [](float v, float scale) { return scale == 0 ? 0 : v / scale; };
        const Vector3 at{unscaled(now.position.x, otherScale.x), unscaled(now.position.y, otherScale.y),
                         unscaled(now.position.z, otherScale.z)};
        inOther.position = Scale(OtherAnchor(at), otherScale);
        // Kept for the constraint's whole life. Taking it again after a mere change would make the
        // current angle the new zero.
        if (isNew)
            inOther.rotation = now.rotation;
    }
    ownFrame = own->FrameVersion();
    otherFrame = other ? other->FrameVersion() : 0;
    changed = false;

    // The connected body comes first, so that angles are those of this object's body relative to it.
    const btTransform ownPlace = ToBullet(Inverse(own->Frame()) * inOwn);
    const btTransform otherPlace = ToBullet(other ? Inverse(other->Frame()) * inOther : inOther);
    if (isNew)
    {
        btRigidBody& against = other ? *other->solid : btTypedConstraint::getFixedBody();
        constraint = std::make_unique<PoleConstraint>(against, *own->solid, otherPlace, ownPlace);
        own->solver.World().addConstraint(constraint.get(), !collide);
    }
    else
        constraint->setFrames(otherPlace, ownPlace);
    Configure(*constraint);
    for (int axis = 0; axis < 6; ++axis)
        constraint->setParam(BT_CONSTRAINT_STOP_ERP, 0.6f, axis); // share of the error that a step corrects
    own->Wake();
    if (other)
        other->Wake();
}
}
