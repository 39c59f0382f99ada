#pragma once

#include "engine/object/Component.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
/// The player's input for a cube car.
class CubeCarController : public engine::Component
{
public:
    float throttle = 0;
    float breaks = 0;
    float steer = 0;

protected:
    void OnUpdate() override;
};

/// The simplest vehicle: a force pushes it forward, and steering sets its rotation speed directly.
class CubeCar : public engine::Component
{
public:
    float maxForwardForce = 100;
    float maxSteerForce = 3; ///< radians a second

    static void Describe(engine::Fields<CubeCar>& fields);

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<CubeCarController> controller;
    engine::Handle<engine::RigidBody> body;
};
}
