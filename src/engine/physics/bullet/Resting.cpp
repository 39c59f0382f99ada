/*
 * Moves sleeping bodies out of the Bullet world's lists and back in. Begin chooses them, stores
 * their contacts with them and removes them from the lists, but their proxies stay in the
 * broadphase. A new overlap therefore still arrives in addOverlappingPair, which notes the resting
 * body in `met` for EndMet to wake. Body::rests ties the steps together: it marks the candidates,
 * steers the removal and tells End whether there is anything to undo.
 */
#include "Resting.h"

#include "Dispatcher.h"
#include "Tell.h"
#include "engine/physics/RigidBody.h"

#include <BulletCollision/BroadphaseCollision/btDbvtBroadphase.h>
#include <BulletDynamics/ConstraintSolver/btTypedConstraint.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <algorithm>

namespace engine
{
namespace
{
const btCollisionObject& ObjectOf(const btBroadphaseProxy& proxy) { return *static_cast<const btCollisionObject*>(proxy.m_clientObject); }

/// False for a body below another one, which moves with it, and for one with OnContactStay callbacks, which are due in every step.
bool CanRest(const Body& body)
{
    for (Handle<SceneObject> above = body.owner.Object().Parent(); above; above = above->Parent())
        if (above->Get<RigidBody>())
            return false;
    return std::ranges::none_of(body.fixtures, [](const Fixture* fixture) { return Hearers::Any(*fixture, Callback::ContactStay); });
}

template <class T>
void RemoveResting(btAlignedObjectArray<T*>& objects)
{
    // Closes the gaps in place and keeps the order. Objects that belong to no Body stay.
    int count = 0;
    for (int i = 0; i < objects.size(); ++i)
        if (const Body* body = Body::Of(*objects[i]); !body || !body->rests)
            objects[count++] = objects[i];
    objects.resizeNoInitialize(count);
}
}

/// Sleeping bodies, except those with joints and those close to another body.
std::vector<Body*> Resting::Choose()
{
    constexpr int settled = 2, again = 50; // steps: until its final pose is shown, and between two attempts
    std::vector<Body*> chosen;
    // With these values a body is tried when stillSteps is 2, 52, 102 and so on, so one that was
    // refused doesn't cost a check in every step.
    for (Body* body : bodies)
        if (body->stillSteps % again == settled && !body->solid->isActive() && CanRest(*body))
        {
            // Only provisional: the loops below clear the flag again for bodies with joints or
            // near another body, and the last step drops those from the list.
            body->rests = true;
            chosen.push_back(body);
        }
    if (chosen.empty())
        return chosen;
    for (int i = 0; i < world->getNumConstraints(); ++i)
        for (const btRigidBody* joined : {&world->getConstraint(i)->getRigidBodyA(), &world->getConstraint(i)->getRigidBodyB()})
            if (Body* body = Body::Of(*joined))
                body->rests = false;
    const btBroadphasePairArray& pairs = getOverlappingPairArray();
    for (int i = 0; i < pairs.size(); ++i)
    {
        Body *a = Body::Of(ObjectOf(*pairs[i].m_pProxy0)), *b = Body::Of(ObjectOf(*pairs[i].m_pProxy1));
        // Both are cleared, even if just one was a candidate, since a body that touches another
        // one can't be left out alone.
        if (a && b)
            a->rests = b->rests = false;
    }
    std::erase_if(chosen, [](const Body* body) { return !body->rests; });
    return chosen;
}

/// Each resting body keeps its own contacts until it wakes.
void Resting::LayContactsAside()
{
    btBroadphasePairArray& pairs = getOverlappingPairArray();
    for (int i = 0; i < pairs.size();)
    {
        btBroadphasePair& pair = pairs[i];
        Body* first = Body::Of(ObjectOf(*pair.m_pProxy0));
        // Choose has refused all bodies paired with another body, so a resting one is the only
        // Body in its pair.
        Body* body = first ? first : Body::Of(ObjectOf(*pair.m_pProxy1));
        if (!body || !body->rests)
        {
            ++i;
            continue;
        }
        if (pair.m_algorithm)
        {
            dispatcher.LayAside(*pair.m_algorithm);
            // Keeps the other proxy's number and not its address, because that proxy may be gone
            // when the body wakes.
            body->contactsAtRest.push_back({(first ? pair.m_pProxy1 : pair.m_pProxy0)->getUid(), pair.m_algorithm});
            // Removing a pair frees its algorithm, so the pair must let go of it first.
            pair.m_algorithm = nullptr;
        }
        removeOverlappingPair(pair.m_pProxy0, pair.m_pProxy1, &dispatcher); // moves the last pair to this index
    }
}

void Resting::Begin()
{
    // Must come before Choose, which clears `rests` on paired bodies. A resting body cleared that
    // way would be stranded outside the lists, because End does nothing without the flag.
    EndMet();
    const std::vector<Body*> chosen = Choose();
    if (chosen.empty())
        return;
    LayContactsAside();
    for (const Body* body : chosen)
    {
        body->solid->setWorldArrayIndex(-1);
        body->solid->setIslandTag(-1);
    }
    RemoveResting(world->getNonStaticRigidBodies());
    btCollisionObjectArray& objects = world->getCollisionObjectArray();
    RemoveResting(objects);
    // Bullet expects each object's index to match its place in this array. If the object at 3
    // leaves, the one at 4 moves to 3 and must be told.
    for (int i = 0; i < objects.size(); ++i)
        objects[i]->setWorldArrayIndex(i);
    std::erase_if(bodies, [](const Body* body) { return body->rests; });
}

void Resting::End(Body& body)
{
    // Makes a second call harmless, for example when several new pairs have put the same body into
    // `met`.
    if (!std::exchange(body.rests, false))
        return;
    ended.push_back(&body.owner);
    body.stillSteps = 0;
    btRigidBody& solid = *body.solid;
    // The size before the object is added is the index that it gets.
    solid.setWorldArrayIndex(world->getNumCollisionObjects());
    world->getCollisionObjectArray().push_back(&solid);
    world->getNonStaticRigidBodies().push_back(&solid);
    // Keeps `bodies` sorted by depth; the body goes behind others of equal depth.
    bodies.insert(std::ranges::upper_bound(bodies, body.depth, {}, &Body::depth), &body);

    const btBroadphasePairArray& pairs = getOverlappingPairArray();
    const int before = pairs.size();
    btBroadphaseProxy& proxy = *solid.getBroadphaseHandle();
    // The box is unchanged, but the forced update makes the broadphase search for overlaps again.
    // The pairs it finds are appended, so those from `before` on are this body's. They can also
    // put other resting bodies into `met`.
    broadphase->setAabbForceUpdate(&proxy, proxy.m_aabbMin, proxy.m_aabbMax, &dispatcher);
    for (const Body::ContactAtRest& contact : std::exchange(body.contactsAtRest, {}))
    {
        dispatcher.PutBack(*contact.algorithm);
        btBroadphasePair pair;
        pair.m_algorithm = contact.algorithm;
        // The stored algorithm goes into the new pair with the same neighbour, so the contact
        // continues with its old points. The local pair is left with what the new one held.
        for (int i = before; i < pairs.size(); ++i)
            if (pairs[i].m_pProxy0->getUid() == contact.otherUid || pairs[i].m_pProxy1->getUid() == contact.otherUid)
                std::swap(getOverlappingPairArray()[i].m_algorithm, pair.m_algorithm);
        cleanOverlappingPair(pair, &dispatcher); // frees the algorithm if what the body touched is gone
    }
    body.BeginStep();
}

void Resting::EndMet()
{
    while (!met.empty())
    {
        Body* body = met.back();
        // Taken off the list first, because End can add further bodies to it.
        met.pop_back();
        End(*body);
    }
}

void Resting::EndWithin(const btVector3& min, const btVector3& max)
{
    struct Finder final : btBroadphaseAabbCallback
    {
        std::vector<Body*> found;
        bool process(const btBroadphaseProxy* proxy) override
        {
            if (Body* body = Body::Of(ObjectOf(*proxy)); body && body->rests)
                found.push_back(body);
            return true;
        }
    } finder;
    // Bodies are collected before any is woken, since End updates the tree that this test walks.
    broadphase->aabbTest(min, max, finder);
    for (Body* body : finder.found)
        End(*body);
}

btBroadphasePair* Resting::addOverlappingPair(btBroadphaseProxy* a, btBroadphaseProxy* b)
{
    // Only notes the body. Ending its rest here would change the pair array while the broadphase
    // is still reporting, and could invalidate the returned pointer.
    btBroadphasePair* pair = btHashedOverlappingPairCache::addOverlappingPair(a, b);
    if (pair)
        for (const btBroadphaseProxy* proxy : {a, b})
            if (Body* body = Body::Of(ObjectOf(*proxy)); body && body->rests)
                met.push_back(body);
    return pair;
}
}
