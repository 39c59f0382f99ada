/*
 * Keeps the solver's view of a collider in line with the game object. Changes merely note the
 * fixture in the solver's list; Settle later applies them in order: body, shape, pose, collision
 * object, tree. Follow is the short way for a fixture whose body has moved. Solid scenery gets a
 * collision object of its own, while a fixture with a body is added to that body, and each settled
 * fixture that has a shape keeps a box in one of three trees.
 */
#include "Fixture.h"

#include "Body.h"
#include "Solver.h"
#include "ToBullet.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SurfaceMaterial.h"

#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>

namespace engine
{
namespace
{
// Shared by all fixtures and raised before use, so the first one gets 1.
std::uint32_t lastNumber = 0;

/// The shape's pose relative to a parent object. Avoids world coordinates, whose rounding errors would make it jitter.
Pose PoseBelow(const SceneObject& object, const SceneObject& above, const Vector3& center)
{
    Pose pose{center, {}};
    // Each round goes from an object's axes to its parent's. `above` must be the object itself or
    // one of its ancestors, or the walk would run past the root.
    for (const SceneObject* at = &object; at != &above; at = at->Parent().Get())
        pose = {at->LocalPosition() + at->LocalRotation() * Scale(pose.position, at->LocalScale()), at->LocalRotation() * pose.rotation};
    // A body's pose has no scale, so the scale goes into the position: 3 along x below an object
    // of scale 2 becomes 6.
    return {Scale(pose.position, above.Scale()), pose.rotation};
}
}

namespace
{
/// A contact's index is that of a child shape of the body or, if `part` is set, of a triangle. Then the point tells the collider.
Fixture* FixtureOf(const btCollisionObject* object, int part, int index, const btVector3& point)
{
    const Body* body = Body::Of(*object);
    // Scenery has no Body; PlaceSolid has stored the fixture itself in the object.
    if (!body)
        return static_cast<Fixture*>(object->getUserPointer());
    return part < 0 ? body->Part(index) : body->PartAt(FromBullet(point));
}
}

Fixture* FirstOf(const btPersistentManifold& manifold, const btManifoldPoint& point)
{
    return FixtureOf(manifold.getBody0(), point.m_partId0, point.m_index0, point.getPositionWorldOnA());
}

Fixture* SecondOf(const btPersistentManifold& manifold, const btManifoldPoint& point)
{
    return FixtureOf(manifold.getBody1(), point.m_partId1, point.m_index1, point.getPositionWorldOnB());
}

Bounds BoxAt(const Shape& shape, const Pose& pose) { return Matrix4::Pose(pose.position, pose.rotation).Box(shape.Extent()); }

Fixture::Fixture(Collider& collider, Solver& solver) : collider(collider), number(++lastNumber), solver(solver)
{
    collider.Object().Watch(*this);
    Note();
}

Fixture::~Fixture()
{
    collider.Object().Unwatch(*this);
    // The solver's lists hold plain pointers, so the fixture has to leave them before it dies.
    if (noted)
        std::erase(solver.notedFixtures, this);
    Attach(nullptr);
    if (looksAround)
        std::erase(solver.triggers, this);
    if (solid)
    {
        // Bodies that rest on it must wake up to notice that it is gone.
        solver.WakeAround(*solid);
        solver.World().removeCollisionObject(solid.get());
    }
    // Attach returns early without a body, so a fixture of scenery still has its leaf here.
    LeaveTree();
}

Fixture* Fixture::Find(const Handle<Collider>& collider, std::uint32_t number)
{
    Fixture* fixture = collider ? collider->fixture.get() : nullptr;
    // A collider may have got a new fixture since: if the caller remembers number 5 and finds 9,
    // that is not the one it means.
    return fixture && fixture->number == number ? fixture : nullptr;
}

int Fixture::Layer() const { return collider.Object().Layer(); }
bool Fixture::IsTrigger() const { return collider.IsTrigger(); }
Bounds Fixture::WorldBox() const { return BoxAt(*shape, pose); }

void Fixture::Note()
{
    // `noted` keeps the fixture from entering the list twice. While the solver is `showing`,
    // changes are not noted at all.
    if (noted || solver.showing)
        return;
    noted = true;
    solver.notedFixtures.push_back(this);
}

void Fixture::MarkReshaped()
{
    reshaped = true;
    Note();
}

void Fixture::Attach(Body* to)
{
    if (body == to)
        return;
    // The choice of tree depends on `body`, so the leaf goes before that changes. PlaceInTree adds
    // a new one.
    LeaveTree();
    if (body)
        body->Remove(*this);
    body = to;
    if (body)
        body->Add(*this);
}

void Fixture::LeaveBody()
{
    Attach(nullptr);
    // The next Settle finds it another body or makes it scenery.
    Note();
}

void Fixture::Settle()
{
    // Cleared first, so that a later change can note the fixture again.
    noted = false;
    SceneObject& object = collider.Object();
    RigidBody* owner = collider.Body().Get();
    Attach(owner ? owner->body.get() : nullptr);

    const Vector3 nowScale = object.Scale(); // jitters below a rotating parent
    // Compares with the scale the shape was built for, not with that of the last call, so a slow
    // drift adds up until it counts. At scale (1, 1, 1), a difference up to about 0.00017 is
    // ignored.
    const bool other = reshaped || !shape || Length(nowScale - scale) > 1e-4f * Length(scale);
    if (other)
    {
        scale = nowScale;
        shape = collider.MakeShape(scale);
    }
    const Pose oldInBody = inBody;
    if (body)
    {
        inBody = PoseBelow(object, body->owner.Object(), collider.ShapeCenter());
        pose = body->pose * inBody;
    }
    else
        pose = {object.PointToWorld(collider.ShapeCenter()), object.Rotation()};
    const bool trigger = IsTrigger();
    // A new shape or a switch to or from trigger reshapes the body; a solid collider that just
    // moved within it only rearranges it. A trigger that moves does neither.
    if (body && (other || trigger != wasTrigger))
        body->MarkReshaped();
    else if (body && !trigger && inBody != oldInBody)
        body->MarkRearranged();
    PlaceSolid(other || trigger != wasTrigger);
    PlaceInTree();
    // The list changes only when the answer does. Triggers without a body are not in it.
    if (const bool looks = body && trigger; looks != std::exchange(looksAround, looks))
    {
        if (looks)
            solver.triggers.push_back(this);
        else
            std::erase(solver.triggers, this);
    }
    wasTrigger = trigger;
    reshaped = false;
}

void Fixture::Follow()
{
    // Needs a body. There is no collision object to move, since PlaceSolid gives one only to
    // scenery.
    pose = body->pose * inBody;
    PlaceInTree();
}

void Fixture::PlaceInTree()
{
    ColliderTree& its = body ? solver.moving : IsTrigger() ? solver.zones : solver.scenery;
    // Becoming a trigger can change the tree without a change of body, so Attach alone doesn't
    // cover this.
    if (!shape || tree != &its)
        LeaveTree();
    if (leaf)
        tree->Update(leaf, WorldBox(), body ? 0.1f : 0);
    else if (shape)
        leaf = (tree = &its)->Add(*this, WorldBox());
}

void Fixture::LeaveTree()
{
    if (leaf)
        tree->Remove(leaf);
    leaf = nullptr;
}

void Fixture::PlaceSolid(bool reshapedNow)
{
    btDiscreteDynamicsWorld& world = solver.World();
    if (solid)
        solver.WakeAround(*solid); // at its old position
    if (solid && (body || !shape || IsTrigger()))
    {
        world.removeCollisionObject(solid.get());
        solid.reset();
    }
    if (body || !shape || IsTrigger())
        return;
    const bool isNew = !solid;
    if (isNew)
    {
        solid = std::make_unique<btCollisionObject>();
        solid->setUserPointer(this);
        solid->forceActivationState(ISLAND_SLEEPING); // else every step would update its bounds
    }
    // Bullet's object keeps a bare pointer to the shape, so it needs the new one after a rebuild.
    if (isNew || reshapedNow)
        solid->setCollisionShape(&shape->ForSolver());
    if (const float along = collider.material ? collider.material->frictionAlong : 1; along != 1)
        solid->setAnisotropicFriction({along, 1, along});
    if (collider.GivesWay())
        solid->setContactStiffnessAndDamping(0, collider.material->drag);
    solid->setWorldTransform(ToBullet(pose));
    if (isNew)
        world.addCollisionObject(solid.get());
    else
    {
        // Contacts found with the old shape don't hold for the new one.
        if (reshapedNow)
            solver.ForgetContacts(*solid);
        // Bullet doesn't refresh the bounds of a sleeping object by itself.
        world.updateSingleAabb(solid.get());
    }
    solver.WakeAround(*solid);
}
}
