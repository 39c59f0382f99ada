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
    std::vector<Body*> bodies;      ///< without those at rest; those whose object stands above another's come first
    std::vector<Fixture*> triggers; ///< of bodies
    std::vector<Joint*> joints;
    std::vector<Body*> notedBodies; ///< changed by code, like the next

    std::vector<Fixture*> notedFixtures;
    Resting* resting = nullptr; ///< never null
    bool showing = false;       ///< poses are written by the solver, not by code
    bool depthsOld = false;

    btDiscreteDynamicsWorld& World() { return *world; }
    void Step(float seconds);
    void ShowTrue();
    void ShowBetween(float part);
    /// From here on everything stands where code has put it.
    void Settle()
    {
        if (!notedBodies.empty() || !notedFixtures.empty())
            SettleNoted();
    }
    /// The bodies that touch a piece of scenery.
    void WakeAround(const btCollisionObject& solid);
    /// The solver forgets what it knew of an object's contacts: its form is another now.
    void ForgetContacts(btCollisionObject& object);

private:
    void SettleNoted();

    struct Bullet;
    std::unique_ptr<Bullet> bullet;
    std::unique_ptr<btDiscreteDynamicsWorld> world;
};
}
