#pragma once

#include "engine/object/Component.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
/// What the player asks of a cube car.
class CubeCarController : public engine::Component
{
public:
    float throttle = 0;
    float breaks = 0;
    float steer = 0;

protected:
    void OnUpdate() override;
};

/// The simplest vehicle: pushed forward, and turned by hand.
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
