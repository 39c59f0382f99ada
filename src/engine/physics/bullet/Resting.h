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

/// Bodies that sleep and touch only scenery are left out of every step, until something comes near or code changes them. Then
/// they go on from the very contacts that they had.
class Resting final : public btHashedOverlappingPairCache
{
public:
    Resting(Dispatcher& dispatcher, std::vector<Body*>& bodies) : dispatcher(dispatcher), bodies(bodies) {}

    void Use(btDiscreteDynamicsWorld& takes, btDbvtBroadphase& finds) { world = &takes, broadphase = &finds; }

    /// Takes those that can rest out of the solver's lists.
    void Begin();
    void End(Body& body);
    /// Of all that something has come near to since.
    void EndMet();
    void EndWithin(const btVector3& min, const btVector3& max);
    void Forget(const Body& body) { std::erase(met, &body); }

    std::vector<Handle<RigidBody>> ended; ///< whose rest is over, until they are told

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
