#pragma once

#include "engine/object/Handle.h"

#include <BulletCollision/BroadphaseCollision/btOverlappingPairCache.h>

#include <vector>

class btDbvtBroadphase;
class btDiscreteDynamicsWorld;

namespace engine
{
class Body;
class Dispatcher;
class RigidBody;

/// Leaves sleeping bodies that touch only scenery out of physics steps, until something comes near or code changes them. Then they continue
/// with the contacts that they had.
class Resting final : public btHashedOverlappingPairCache
{
public:
    Resting(Dispatcher& dispatcher, std::vector<Body*>& bodies) : dispatcher(dispatcher), bodies(bodies) {}

    void Use(btDiscreteDynamicsWorld& takes, btDbvtBroadphase& finds) { world = &takes, broadphase = &finds; }

    /// Takes bodies that can rest out of the solver's lists.
    void Begin();
    void End(Body& body);
    /// Ends the rest of all bodies that something has come near.
    void EndMet();
    void EndWithin(const btVector3& min, const btVector3& max);
    void Forget(const Body& body) { std::erase(met, &body); }

    std::vector<Handle<RigidBody>> ended; ///< bodies whose RestEnded is still to be raised

    btBroadphasePair* addOverlappingPair(btBroadphaseProxy* a, btBroadphaseProxy* b) override;

private:
    std::vector<Body*> Choose();
    void LayContactsAside();

    Dispatcher& dispatcher;
    std::vector<Body*>& bodies;
    btDiscreteDynamicsWorld* world = nullptr;
    btDbvtBroadphase* broadphase = nullptr;
    std::vector<Body*> met;
};
}
