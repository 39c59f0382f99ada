/*
 * Drives a cube from the player's input: the controller copies the input on each update, and the
 * car reads that copy in its physics step.
 */
#include "CubeCar.h"

#include "engine/physics/RigidBody.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CubeCar, CubeCarController> registered;
}

void CubeCarController::OnUpdate()
{
    const PlayerInput& input = PlayerInput::Instance();
    throttle = input.Throttle();
    breaks = input.Brakes();
    steer = input.Steer();
}

void CubeCar::Describe(Fields<CubeCar>& fields) { fields.Add<&CubeCar::maxForwardForce, &CubeCar::maxSteerForce>(); }

void CubeCar::OnStart()
{
    controller = Get<CubeCarController>();
    body = Get<RigidBody>();
}

void CubeCar::OnPhysicsStep()
{
    // Braking subtracts from throttle: 1 and 0.25 with a force of 100 push with 75. More brake
    // than throttle pushes backward.
    body->AddForce(body->Rotation() * Vector3::Forward() * (maxForwardForce * (controller->throttle - controller->breaks)));
    body->SetAngularVelocity({0, maxSteerForce * controller->steer, 0});
}
}
