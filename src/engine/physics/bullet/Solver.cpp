/*
 * Advances Bullet's world and adds the engine's own drag, contact filtering and corrected mesh
 * normals to it. Step settles the joints, prepares the bodies, runs Bullet and then lets the
 * bodies take over the result. Within Bullet's step, DynamicsWorld slows the bodies before motion
 * is predicted and edits the contacts before the constraint solver reads them. Changes made by
 * code wait in the noted lists until SettleNoted applies them in a fixed order.
 */
#include "Solver.h"

#include "Dispatcher.h"
#include "Resting.h"
#include "ToBullet.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"

#include <BulletCollision/BroadphaseCollision/btDbvtBroadphase.h>
#include <BulletCollision/CollisionDispatch/btDefaultCollisionConfiguration.h>
#include <BulletDynamics/ConstraintSolver/btSequentialImpulseConstraintSolver.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>

namespace engine
{
namespace
{
// Keeps a pair only if at least one side can be pushed: two static or kinematic objects would give
// the solver nothing to move. The client object of a proxy has to be a btCollisionObject for the
// cast to hold.
struct OneMustMove final : btOverlapFilterCallback
{
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override
    {
        const auto fixed = [](const btBroadphaseProxy* proxy) {
            return static_cast<const btCollisionObject*>(proxy->m_clientObject)->isStaticOrKinematicObject();
        };
        return !fixed(a) || !fixed(b);
    }
};

// Hooks into three stages of Bullet's step. It keeps references to the dispatcher, the list of
// bodies and Resting, so these must outlive it.
class DynamicsWorld final : public btDiscreteDynamicsWorld
{
public:
    DynamicsWorld(Dispatcher& dispatcher, btBroadphaseInterface* broadphase, btConstraintSolver* solver,
                  btCollisionConfiguration* configuration, const std::vector<Body*>& bodies, Resting& resting)
        : btDiscreteDynamicsWorld(&dispatcher, broadphase, solver, configuration), dispatcher(dispatcher), bodies(bodies), resting(resting)
    {
    }

    void predictUnconstraintMotion(btScalar seconds) override
    {
        // Has to come before the base version, which predicts where the bodies will go from their
        // velocities.
        for (Body* body : bodies)
            Slow(*body, seconds);
        btDiscreteDynamicsWorld::predictUnconstraintMotion(seconds);
    }

    void computeOverlappingPairs() override
    {
        // Bullet calls this from within its collision detection, after updating the boxes and
        // before making contacts. EndMet thus sees the new pairs before they are dispatched.
        btDiscreteDynamicsWorld::computeOverlappingPairs();
        resting.EndMet();
    }

    void performDiscreteCollisionDetection() override
    {
        btDiscreteDynamicsWorld::performDiscreteCollisionDetection();
        for (int i = 0; i < dispatcher.getNumManifolds(); ++i)
        {
            btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
            const btCollisionObject &a = *manifold.getBody0(), &b = *manifold.getBody1();
            // Once cleared, the manifold has no contacts and the loop below does nothing. The
            // manifold itself stays, as it belongs to its collision algorithm.
            if (!dispatcher.Touch(a, b) || !a.checkCollideWith(&b))
                manifold.clearManifold();
            // Runs backwards because removal moves the last point into the gap. If point 1 of 4 is
            // removed, point 3 takes its place, and that one has already been handled.
            for (int i = manifold.getNumContacts() - 1; i >= 0; --i)
            {
                btManifoldPoint& point = manifold.getContactPoint(i);
                const Fixture *first = FirstOf(manifold, point), *second = SecondOf(manifold, point);
                // A part id of 0 or more marks the side that was hit on a mesh triangle. Bullet's
                // normal points from B to A, so the sign −1 for A and 1 for B makes it point away
                // from the mesh in both cases.
                if (!dispatcher.Touch(first, second))
                    manifold.removeContactPoint(i);
                else if (point.m_partId0 >= 0)
                    Straighten(point, *first, point.m_index0, point.getPositionWorldOnA(), -1);
                else if (point.m_partId1 >= 0)
                    Straighten(point, *second, point.m_index1, point.getPositionWorldOnB(), 1);
            }
        }
    }

private:
    static void Straighten(btManifoldPoint& point, const Fixture& mesh, int triangle, const btVector3& at, float sign)
    {
        // The shape knows its triangles in its own space, so the normal and the place go there
        // first. The sign is applied again on the way back, which restores Bullet's direction.
        const Vector3 normal = Inverse(mesh.pose.rotation) * (FromBullet(point.m_normalWorldOnB) * sign);
        const Vector3 better = mesh.shape->Straighten(triangle, mesh.pose.ToLocal(FromBullet(at)), normal);
        if (better == normal)
            return;
        point.m_normalWorldOnB = ToBullet(mesh.pose.rotation * better * sign);
        // The depth must be measured along the new normal. With A at height 1, B at 1.1 and the
        // normal pointing up, it is −0.1; negative means that they penetrate.
        point.setDistance((point.getPositionWorldOnA() - point.getPositionWorldOnB()).dot(point.m_normalWorldOnB));
    }

    /// Applies drag to the velocity and to what this step's forces will add to it.
    static void Slow(const Body& body, float seconds)
    {
        btRigidBody& solid = *body.solid;
        if (!solid.isActive() || solid.isStaticOrKinematicObject())
            return;
        // One infinite or NaN component makes the whole sum non-finite, so a single test covers
        // force and torque.
        if (!std::isfinite(solid.getTotalForce().length2() + solid.getTotalTorque().length2()))
        {
            solid.clearForces(); // a single infinite force would spoil the whole simulation
            // Bullet has already added gravity to the total force by now, and clearing removed it
            // too.
            solid.applyGravity();
        }
        // With drag 2 and a step of 0.02 s, 0.96 of the velocity is kept. The lower limit of 0
        // makes huge drag stop the body instead of reversing it.
        const float keep = std::max(0.0f, 1 - body.owner.Drag() * seconds);
        const float keepSpin = std::max(0.0f, 1 - body.owner.AngularDrag() * seconds);
        solid.setLinearVelocity(solid.getLinearVelocity() * keep);
        // Forces add up, so adding F · (keep − 1) leaves F · keep: with 0.96, a force of 100
        // becomes 96.
        solid.applyCentralForce(solid.getTotalForce() * (keep - 1));
        btVector3 spin = solid.getAngularVelocity() * keepSpin;
        const float most = body.owner.MaxAngularSpeed();
        // Scaling keeps the axis of the spin. A spin of zero never gets here, so the division by
        // its length is sound.
        if (spin.length2() > most * most)
            spin *= most / spin.length();
        solid.setAngularVelocity(spin);
        solid.applyTorque(solid.getTotalTorque() * (keepSpin - 1));
    }

    Dispatcher& dispatcher;
    const std::vector<Body*>& bodies;
    Resting& resting;
};

/// Preallocates memory for as many contacts as missions have. Further ones are allocated one by one.
btDefaultCollisionConstructionInfo ContactRoom()
{
    btDefaultCollisionConstructionInfo room;
    room.m_defaultMaxPersistentManifoldPoolSize = room.m_defaultMaxCollisionAlgorithmPoolSize = 1024;
    return room;
}
}

// The order of the members matters: the dispatcher needs the configuration, Resting needs the
// dispatcher, and the broadphase uses Resting as its pair cache. They are destroyed in reverse.
struct Solver::Bullet
{
    Bullet(const Layers& layers, std::vector<Body*>& bodies) : dispatcher(&configuration, layers), resting(dispatcher, bodies)
    {
        resting.setOverlapFilterCallback(&filter);
    }

    btDefaultCollisionConfiguration configuration{ContactRoom()};
    Dispatcher dispatcher;
    OneMustMove filter;
    Resting resting;
    btDbvtBroadphase broadphase{&resting};
    btSequentialImpulseConstraintSolver solver;
};

Solver::Solver(Layers& layers, const Vector3& gravity)
    : layers(layers), bullet(std::make_unique<Bullet>(layers, bodies)),
      world(std::make_unique<DynamicsWorld>(bullet->dispatcher, &bullet->broadphase, &bullet->solver, &bullet->configuration, bodies,
                                            bullet->resting))
{
    resting = &bullet->resting;
    resting->Use(*world, bullet->broadphase);
    world->setGravity(ToBullet(gravity));
    // Bullet now refreshes only the boxes of active objects. Whoever changes an inactive one has
    // to update its box, as ForgetContacts does.
    world->setForceUpdateAllAabbs(false);
}

// Defined here, where the types behind both pointers are complete. The world is the last member
// and goes first, since its destructor still uses the broadphase and dispatcher.
Solver::~Solver() = default;

void Solver::SettleNoted()
{
    // Bodies first: the poses of their colliders depend on theirs.
    for (std::size_t i = 0; i < notedBodies.size(); ++i)
        notedBodies[i]->TakeCodePose();
    // The loops go by index and read the size each time, so entries added meanwhile are handled
    // too and can't invalidate an iterator.
    for (std::size_t i = 0; i < notedFixtures.size(); ++i)
        notedFixtures[i]->Settle();
    notedFixtures.clear();
    for (std::size_t i = 0; i < notedBodies.size(); ++i)
        notedBodies[i]->Settle();
    notedBodies.clear();
    // Sorts only when the depths are marked as old, and clears the mark. Parents have a lower
    // depth than their children; bodies of equal depth keep their order.
    if (std::exchange(depthsOld, false))
        std::stable_sort(bodies.begin(), bodies.end(), [](const Body* a, const Body* b) { return a->depth < b->depth; });
}

void Solver::WakeAround(const btCollisionObject& solid)
{
    // The object must be in the world, or it has no broadphase handle to read.
    const btBroadphaseProxy& proxy = *solid.getBroadphaseHandle();
    const Bounds box = Bounds::FromMinMax(FromBullet(proxy.m_aabbMin), FromBullet(proxy.m_aabbMax));
    const btVector3 margin(0.1f, 0.1f, 0.1f); // the solver's boxes are larger by up to this much
    resting->EndWithin(proxy.m_aabbMin - margin, proxy.m_aabbMax + margin);
    moving.Within(box, [](Fixture& fixture) { fixture.body->Wake(); });
}

void Solver::ForgetContacts(btCollisionObject& object)
{
    // Drops the collision algorithms of the object's pairs along with their contacts, but not the
    // pairs. The next step makes new algorithms, which suit the new shape.
    world->getPairCache()->cleanProxyFromPairs(object.getBroadphaseHandle(), world->getDispatcher());
    world->updateSingleAabb(&object);
}

void Solver::Step(float seconds)
{
    for (Joint* joint : joints)
        joint->Settle();
    for (Body* body : bodies)
        body->BeginStep();
    // With 0 as the maximum of substeps, Bullet takes one step of exactly this length instead of
    // dividing it into fixed ones.
    world->stepSimulation(seconds, 0);
    showing = true;
    for (Body* body : bodies)
        body->EndStep();
    showing = false;
    // Stays outside the loops: Resting was given the list of bodies, and a change to it would
    // invalidate their iterators.
    resting->Begin();
}

void Solver::ShowTrue()
{
    showing = true;
    for (Body* body : bodies)
        body->ShowTrue();
    showing = false;
}

void Solver::ShowBetween(float part)
{
    showing = true;
    for (Body* body : bodies)
        body->ShowBetween(part);
    showing = false;
}
}
