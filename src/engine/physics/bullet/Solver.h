#pragma once

#include "ColliderTree.h"

class btCollisionObject;
class btDiscreteDynamicsWorld;

namespace engine
{
class Body;
class Joint;
class Layers;
class Resting;

/// Bullet's world, and the trees in which queries and triggers look for colliders.
class Solver
{
public:
    Solver(Layers& layers, const Vector3& gravity);
    ~Solver();

    Layers& layers;
    ColliderTree scenery;
    ColliderTree zones;             ///< triggers without a body
    ColliderTree moving;            ///< colliders of bodies, triggers too
    std::vector<Body*> bodies;      ///< without those at rest; parents come before children
    std::vector<Fixture*> triggers; ///< of bodies
    std::vector<Joint*> joints;
    std::vector<Body*> notedBodies; ///< changed by code and not settled yet, like notedFixtures

    std::vector<Fixture*> notedFixtures;
    Resting* resting = nullptr; ///< never null
    bool showing = false;       ///< the solver is writing poses: these don't count as changes by code
    bool depthsOld = false;

    btDiscreteDynamicsWorld& World() { return *world; }
    void Step(float seconds);
    void ShowTrue();
    void ShowBetween(float part);
    /// Applies all changes that code has made to bodies and colliders.
    void Settle()
    {
        if (!notedBodies.empty() || !notedFixtures.empty())
            SettleNoted();
    }
    /// Wakes the bodies that touch a piece of scenery.
    void WakeAround(const btCollisionObject& solid);
    /// Discards the cached contacts of an object whose shape has changed.
    void ForgetContacts(btCollisionObject& object);

private:
    void SettleNoted();

    struct Bullet;
    std::unique_ptr<Bullet> bullet;
    std::unique_ptr<btDiscreteDynamicsWorld> world;
};
}
