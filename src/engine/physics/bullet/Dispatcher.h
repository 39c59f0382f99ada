#pragma once

#include "Body.h"
#include "Fixture.h"

#include <BulletCollision/BroadphaseCollision/btCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btCollisionDispatcher.h>
#include <BulletCollision/CollisionDispatch/btCollisionObject.h>

namespace engine
{
/// Filters collisions by layer. Checks the layers in every step, since objects don't report a change of layer.
class Dispatcher final : public btCollisionDispatcher
{
public:
    Dispatcher(btCollisionConfiguration* configuration, const Layers& layers) : btCollisionDispatcher(configuration), layers(layers) {}

    bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override
    {
        return Touch(*a, *b) && btCollisionDispatcher::needsCollision(a, b);
    }

    bool Touch(const btCollisionObject& a, const btCollisionObject& b) const
    {
        const Body* first = Body::Of(a);
        if (!first)
            return Body::Of(b) && Touch(b, a);
        const Body* second = Body::Of(b);
        return first->touched & (second ? second->layers : 1u << static_cast<Fixture*>(b.getUserPointer())->Layer());
    }

    /// Per collider, since a body may have colliders on several layers.
    bool Touch(const Fixture* a, const Fixture* b) const { return a && b && layers.Touch(a->Layer(), b->Layer()); }

    /// Hides a pair's contacts from the solver, but keeps them alive for PutBack.
    void LayAside(btCollisionAlgorithm& algorithm)
    {
        ForEachManifold(algorithm, [this](btPersistentManifold& manifold) {
            btPersistentManifold*& last = m_manifoldsPtr[m_manifoldsPtr.size() - 1];
            last->m_index1a = manifold.m_index1a;
            m_manifoldsPtr[manifold.m_index1a] = last;
            m_manifoldsPtr.pop_back();
        });
    }
    void PutBack(btCollisionAlgorithm& algorithm)
    {
        ForEachManifold(algorithm, [this](btPersistentManifold& manifold) {
            manifold.m_index1a = m_manifoldsPtr.size();
            m_manifoldsPtr.push_back(&manifold);
        });
    }

private:
    template <class Use>
    static void ForEachManifold(btCollisionAlgorithm& algorithm, Use use)
    {
        btManifoldArray manifolds;
        algorithm.getAllContactManifolds(manifolds);
        for (int i = 0; i < manifolds.size(); ++i)
            use(*manifolds[i]);
    }

    const Layers& layers;
};
}
