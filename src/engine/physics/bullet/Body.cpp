/*
 * Couples a RigidBody to a Bullet body in both directions. Changes by game code only set flags and
 * note the body with the solver; TakeCodePose and Settle apply them later. BeginStep and EndStep
 * enclose the simulation: a free body's result goes to its object, while a kinematic body follows
 * its object. Three frames are involved: the world, the object, and the solver's frame at the
 * centre of mass along the principal axes, with Frame() converting between the last two. The pose
 * read back after each write tells moves by code from the body's own.
 */
#include "Body.h"

#include "Fixture.h"
#include "Resting.h"
#include "Solver.h"
#include "ToBullet.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"

#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine
{
Body* Body::Of(const btCollisionObject& object)
{
    // The user index marks objects whose user pointer is a Body; without this check the cast could
    // misread another type.
    return object.getUserIndex() == 1 ? static_cast<Body*>(object.getUserPointer()) : nullptr;
}

Body::Body(RigidBody& owner, Solver& solver) : owner(owner), solver(solver), compound(std::make_unique<btCompoundShape>(false))
{
    btRigidBody::btRigidBodyConstructionInfo info(1, nullptr, compound.get(), {1, 1, 1});
    info.m_startWorldTransform = ToBullet({owner.Object().Position(), owner.Object().Rotation()}); // else new bodies collide at the origin
    info.m_linearSleepingThreshold = 0.1f;
    info.m_angularSleepingThreshold = 0.15f;
    solid = std::make_unique<btRigidBody>(info);
    solid->setUserPointer(this);
    solid->setUserIndex(1);
    // Keeps addRigidBody from applying the world's gravity, because UpdateKind sets it for each
    // body.
    solid->setFlags(BT_DISABLE_WORLD_GRAVITY);

    SceneObject& object = owner.Object();
    object.Watch(*this);
    // All three start equal, so that the first frames neither blend from the origin nor take the
    // start pose for a move by code.
    pose = before = written = {object.Position(), object.Rotation()};
    solver.bodies.push_back(this);
    UpdateDepth();
    solver.World().addRigidBody(solid.get());
    UpdateKind();
    PlaceSolid();
    Note();
    for (const Handle<Collider>& collider : object.FindAllBelow<Collider>())
        if (collider->fixture)
            collider->fixture->OnMoved(); // it may belong to this body now
}

Body::~Body()
{
    owner.Object().Unwatch(*this);
    // Relies on LeaveBody to take the fixture off this list; the loop ends only when none is left.
    while (!fixtures.empty())
        fixtures.back()->LeaveBody();
    for (Joint* joint : solver.joints)
        if (joint->own == this || joint->other == this)
            joint->Release();
    solver.resting->End(*this);
    // The solver's lists hold plain pointers, so the body must leave them before it is gone.
    if (noted)
        std::erase(solver.notedBodies, this);
    std::erase(solver.bodies, this);
    solver.World().removeRigidBody(solid.get());
    solver.resting->Forget(*this);
}

void Body::Note()
{
    if (noted)
        return;
    noted = true;
    solver.notedBodies.push_back(this);
}

void Body::UpdateDepth()
{
    int now = 0;
    for (Handle<SceneObject> above = owner.Object().Parent(); above; above = above->Parent())
        ++now;
    // The flag is shared by all bodies, so it is only ever raised here: an unchanged depth must
    // not clear what another body has set.
    solver.depthsOld |= now != depth;
    depth = now;
}

void Body::Add(Fixture& fixture)
{
    fixtures.push_back(&fixture);
    MarkReshaped();
}

void Body::Remove(Fixture& fixture)
{
    std::erase(fixtures, &fixture);
    // The compound uses the shape until the next Rebuild, so the piece stays and merely loses its
    // fixture. Lookups by contact then return null instead of a dangling pointer.
    for (Piece& piece : pieces)
        if (piece.fixture == &fixture)
            piece.fixture = nullptr;
    MarkReshaped();
}

Fixture* Body::Part(int index) const
{
    // With a single piece the answer is clear whatever the index says, even if it is negative or
    // names a triangle.
    if (pieces.size() == 1)
        return pieces.front().fixture;
    return index >= 0 && std::size_t(index) < pieces.size() ? pieces[index].fixture : nullptr;
}

Fixture* Body::PartAt(const Vector3& point) const
{
    for (const Piece& piece : pieces)
        if (piece.fixture && !piece.shape->ForSolver().isConvex())
        {
            Bounds box = BoxAt(*piece.shape, piece.fixture->pose);
            // A contact point may lie slightly off the mesh, so the box gets 0.1 of room on each
            // side.
            box.extents += Vector3::One() * 0.1f;
            if (box.Contains(point))
                return piece.fixture;
        }
    return Part(0);
}

void Body::OnMoved()
{
    // While the solver itself writes poses to objects, the resulting notifications are not moves
    // by code.
    if (solver.showing)
        return;
    moved = true;
    Note();
}

void Body::MarkReshaped()
{
    reshaped = true;
    Note();
}

void Body::MarkRearranged()
{
    rearranged = true;
    Note();
}

void Body::TakeCodePose()
{
    if (!moved)
        return;
    moved = false;
    solver.resting->End(*this);
    UpdateDepth();
    const SceneObject& object = owner.Object();
    const Pose now{object.Position(), object.Rotation()};
    if (now == written) // only its scale or its parent has changed
        return;
    // Setting all three together makes the move a jump: nothing is interpolated across it, and the
    // next comparison finds no change.
    pose = before = written = now;
    PlaceSolid();
    for (Fixture* fixture : fixtures)
        fixture->Follow();
}

void Body::Settle()
{
    noted = false;
    // Rebuild also weighs the pieces, so it covers a rearrangement noted at the same time.
    if (reshaped)
        Rebuild();
    else if (rearranged)
        Weigh();
    reshaped = rearranged = false;
}

void Body::Rebuild()
{
    solver.resting->End(*this);
    pieces.clear();
    for (Fixture* fixture : fixtures)
        if (fixture->shape && !fixture->IsTrigger())
        {
            // A shape made of parts contributes one piece per part, and one without parts is a
            // piece itself. Triggers add neither mass nor contacts.
            for (const ShapePtr& part : fixture->shape->Parts())
                pieces.push_back({fixture, part, {}});
            if (fixture->shape->Parts().empty())
                pieces.push_back({fixture, fixture->shape, {}});
        }
    while (compound->getNumChildShapes() > 0)
        compound->removeChildShapeByIndex(compound->getNumChildShapes() - 1);
    // Children are added in the order of the pieces, because Part and PlacePieces use the same
    // index for both.
    for (const Piece& piece : pieces)
        compound->addChildShape(btTransform::getIdentity(), &piece.shape->ForSolver());
    Weigh();
    // Old contacts may name child indices that now mean another piece.
    solver.ForgetContacts(*solid);
    Wake();
}

void Body::Weigh()
{
    weight = {};
    for (Piece& piece : pieces)
    {
        piece.place = piece.fixture->inBody;
        weight = weight + Placed(piece.shape->Weigh(), piece.place);
    }
    UpdateMass();
}

void Body::UpdateMass()
{
    principal = PrincipalAxes(weight, inertia);
    // The summed inertia is that of density 1, so it is scaled to the real mass: 1200 kg over a
    // volume of 6 gives a factor of 200. Without volume, ones stand in to avoid a division by
    // zero.
    inertia = weight.volume > 0 ? inertia * (owner.mass / weight.volume) : Vector3::One();
    inertia = owner.inertiaTensor.value_or(inertia);
    principal = owner.inertiaRotation.value_or(principal);
    center = owner.centerOfMass.value_or(weight.center);
    PlacePieces();
    UpdateKind();
}

void Body::UpdateCenter()
{
    const Vector3 next = owner.centerOfMass.value_or(weight.center);
    if (next == center)
        return;
    center = next;
    PlacePieces();
}

void Body::PlacePieces()
{
    solver.resting->End(*this);
    ++frameVersion;
    // Pieces are stored relative to the object, but Bullet wants them relative to the centre of
    // mass. With the centre at (0, 0.5, 0) and no rotation, a piece at the origin goes to (0,
    // -0.5, 0).
    const Pose back = Inverse(Frame());
    for (std::size_t i = 0; i < pieces.size(); ++i)
        compound->updateChildTransform(int(i), ToBullet(back * pieces[i].place), false);
    // The updates above skip the bounding box, so that it is computed once for all children.
    compound->recalculateLocalAabb();
    solid->setCenterOfMassTransform(ToBullet(pose * Frame()));
}

void Body::UpdateKind()
{
    solver.resting->End(*this);
    const bool free = !owner.kinematic;
    // Must be read before setMassProps, which itself marks a body of mass 0 as static.
    const bool wasFree = !solid->isStaticOrKinematicObject();
    solid->setMassProps(free ? owner.mass : 0, free ? ToBullet(inertia) : btVector3(0, 0, 0));
    using Flag = btCollisionObject;
    const int flags = solid->getCollisionFlags() & ~(Flag::CF_STATIC_OBJECT | Flag::CF_KINEMATIC_OBJECT);
    // Mass 0 has just set the static flag; it is replaced by the kinematic one, so that the body
    // can push others as it moves.
    solid->setCollisionFlags(free ? flags : flags | Flag::CF_KINEMATIC_OBJECT);
    solid->setFriction(owner.friction);
    const unsigned frozen = unsigned(owner.frozen);
    const auto axis = [&](Freeze which) { return frozen & unsigned(which) ? 0.0f : 1.0f; };
    solid->setLinearFactor({axis(Freeze::PositionX), axis(Freeze::PositionY), axis(Freeze::PositionZ)});
    solid->setAngularFactor({axis(Freeze::RotationX), axis(Freeze::RotationY), axis(Freeze::RotationZ)});
    solid->updateInertiaTensor();
    if (owner.continuous)
    {
        btVector3 min, max;
        solid->getCollisionShape()->getAabb(btTransform::getIdentity(), min, max);
        const btVector3 half = (max - min) / 2;
        const float thinnest = half[half.minAxis()];
        // Sweeping begins once a step's motion exceeds half the thinnest side. A box of 2 x 1 x 4
        // gets a threshold of 0.5 and a swept radius of 0.4; a threshold of 0 turns sweeping off.
        solid->setCcdMotionThreshold(thinnest);
        solid->setCcdSweptSphereRadius(thinnest * 0.8f); // smaller, to stay clear of the ground that the body slides on
    }
    else
        solid->setCcdMotionThreshold(0);
    solid->setGravity(owner.gravity ? solver.World().getGravity() : btVector3(0, 0, 0));
    if (free != wasFree)
    {
        // A body that changes kind starts at rest, and its new broadphase proxy drops the pairs
        // found for the old kind.
        solid->setLinearVelocity({0, 0, 0});
        solid->setAngularVelocity({0, 0, 0});
        solid->clearForces();
        solver.World().refreshBroadphaseProxy(solid.get());
        solid->activate(true);
    }
}

void Body::PlaceSolid()
{
    const btTransform there = ToBullet(pose * Frame());
    // A kinematic body pushes others at the speed at which code moves it, but a teleport must not count as speed.
    const bool jump = (there.getOrigin() - solid->getWorldTransform().getOrigin()).length2() > 4;
    solid->setWorldTransform(there);
    // The length is squared, so a jump is more than 2 metres. For a shorter kinematic move the old
    // interpolation transform stays, and Bullet derives the speed from the difference.
    if (jump || !owner.kinematic)
        solid->setInterpolationWorldTransform(there);
    solid->updateInertiaTensor();
    if (solid->getActivationState() == DISABLE_SIMULATION) // Bullet disables bodies that get too far away
        solid->forceActivationState(ACTIVE_TAG);
    solid->activate(true);
    solver.World().updateSingleAabb(solid.get());
}

Vector3 Body::VelocityAt(const Vector3& point) const
{
    return FromBullet(solid->getVelocityInLocalPoint(ToBullet(point) - solid->getCenterOfMassPosition()));
}

void Body::Wake()
{
    solver.resting->End(*this);
    solid->activate(true);
}

void Body::BeginStep()
{
    oldVelocity = FromBullet(solid->getLinearVelocity());
    layers = touched = 0;
    // Builds bit masks from the solid pieces: layer 3 sets bit 8. Without collision detection both
    // masks stay 0.
    for (const Piece& piece : pieces)
        if (piece.fixture && owner.detectsCollisions)
        {
            const int layer = piece.fixture->Layer();
            layers |= 1u << layer;
            touched |= solver.layers.TouchedBy(layer);
        }
}

void Body::EndStep()
{
    stillSteps = solid->isActive() ? 0 : stillSteps + 1;
    before = pose;
    if (owner.kinematic)
    {
        // Game code or a moving parent may have moved it.
        const SceneObject& object = owner.Object();
        const Pose now{object.Position(), object.Rotation()};
        if (now == written)
            return;
        pose = before = written = now;
        PlaceSolid();
    }
    else
    {
        const bool active = solid->isActive();
        // Undoes Frame() to get from the centre of mass to the object. A sleeping body keeps its
        // pose, which spares it rounding drift.
        if (active)
            pose = FromBullet(solid->getWorldTransform()) * Inverse(Frame());
        // Needed even at rest, since ShowBetween may have left the object at a blended pose.
        Show(pose);
        if (!active)
            return;
    }
    for (Fixture* fixture : fixtures)
        fixture->Follow();
}

void Body::ShowBetween(float part)
{
    if (owner.kinematic)
        return;
    const bool rests = before == pose || !owner.interpolated;
    // At a part of 0.25, a move from 2 to 4 shows 2.5.
    Show(rests ? pose : Pose{before.position + (pose.position - before.position) * part, Nlerp(before.rotation, pose.rotation, part)});
}

void Body::Show(const Pose& next)
{
    SceneObject& object = owner.Object();
    // Both conditions count: the same pose must be written again if code has moved the object
    // meanwhile.
    if (shown == next && Pose{object.Position(), object.Rotation()} == written)
        return;
    object.SetPose(next.position, next.rotation);
    shown = next;
    written = {object.Position(), object.Rotation()};
    for (const Fixture* fixture : fixtures)
        fixture->collider.Object().LocalToWorld(); // reads the pose, so that OnMoved reports the next change
}
}
