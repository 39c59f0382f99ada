/*
 * Drives a ship by its thrusters. OnUpdate copies the controller's input, and each physics step
 * hands every thruster its share of it: Forward and Brakes thrusters go to Push, Horizontal ones
 * to Turn. The ThrustersType then decides whether that becomes a force, a torque or a direct
 * change of velocity and rotation.
 */
#include "Spaceship.h"

#include "engine/math/Approach.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Thruster, TouchSpaceshipController, Spaceship> registered;
constexpr float simpleShare = 1 / 10000.0f;
}

void Describe(Names<Thruster::ThrusterType>& names)
{
    using enum Thruster::ThrusterType;
    names.Add<Forward, Brakes, Horizontal, Vertical>();
}

void Describe(Names<Spaceship::ThrustersType>& names)
{
    using enum Spaceship::ThrustersType;
    names.Add<AtPosition, Relative, Simple>();
}

void Thruster::Describe(Fields<Thruster>& fields) { fields.Add<&Thruster::maxForce, &Thruster::type>(); }

void Spaceship::Describe(Fields<Spaceship>& fields) { fields.Base<Vehicle>().Add<&Spaceship::type, &Spaceship::centerOfMass>(); }

SpaceshipInput TouchSpaceshipController::GetInput() const
{
    const PlayerInput& player = PlayerInput::Instance();
    return {.throttle = player.Throttle(), .brakes = player.Brakes(), .horizontalTurn = player.Steer()};
}

void Spaceship::OnCreate()
{
    // Collected once, so a thruster added below the ship later has no effect.
    thrusters = FindAllBelow<Thruster>();
    controller = Get<SpaceshipController>();
    // A local position counts from the parent, so the marker belongs directly below the ship's
    // object.
    if (centerOfMass)
        Rigidbody()->SetCenterOfMass(centerOfMass->LocalPosition());
}

void Spaceship::OnUpdate()
{
    // Without a controller the input keeps its zeros and the thrusters stay idle.
    if (controller)
        input = controller->GetInput();
}

float Spaceship::InputOf(const Thruster& thruster) const
{
    switch (thruster.type)
    {
    case Thruster::ThrusterType::Forward: return input.throttle;
    case Thruster::ThrusterType::Brakes: return input.brakes;
    case Thruster::ThrusterType::Horizontal: return input.horizontalTurn;
    case Thruster::ThrusterType::Vertical: return input.verticalTurn;
    }
    return 0;
}

void Spaceship::OnPhysicsStep()
{
    Vehicle::OnPhysicsStep();
    for (const Handle<Thruster>& thruster : thrusters)
    {
        const float share = InputOf(*thruster);
        if (share == 0 || thruster->type == Thruster::ThrusterType::Vertical)
            continue;
        thruster->type == Thruster::ThrusterType::Horizontal ? Turn(*thruster, share) : Push(*thruster, share);
    }
    if (type == ThrustersType::Relative)
        input.spinAngle = 0;
}

void Spaceship::Push(const Thruster& thruster, float share)
{
    // Forward is where the exhaust goes, so the ship is pushed the opposite way.
    const Vector3 push = -thruster.Object().Forward() * (thruster.maxForce * share);
    RigidBody& body = *Rigidbody();
    // Here a nozzle off the centre of mass also turns the ship. In the Simple case mass plays no
    // part: a maxForce of 50000 at full share adds 5 m/s each second.
    if (type == ThrustersType::AtPosition)
        body.AddForceAt(push, thruster.Position());
    else if (type == ThrustersType::Relative)
        body.AddForce(push);
    else
        body.SetVelocity(Lerp(body.Velocity(), body.Velocity() + push * simpleShare, GameTime().Delta()));
}

void Spaceship::Turn(const Thruster& thruster, float share)
{
    const Vector3 turn = thruster.Object().Up() * (thruster.maxForce * share);
    RigidBody& body = *Rigidbody();
    // Simple turns about the world's y axis, whatever the ship's tilt; 50000 at full share gives 5
    // degrees a second.
    if (type == ThrustersType::Simple)
        body.SetRotation(Quaternion::Euler(0, thruster.maxForce * simpleShare * share * GameTime().Delta(), 0) * body.Rotation());
    else
        body.AddTorque(turn);
}
}
