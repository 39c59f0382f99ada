/*
 * Adapts the general vehicle to a boat by passing driving permission, reverse mode and steering
 * sensitivity on to the boat's controller. Setters write to the base class as well, and getters
 * fall back on it while there is no controller. In physics steps where the boat can't be driven,
 * it is also slowed down.
 */
#include "Boat.h"

#include "BoatController.h"
#include "engine/object/World.h"
#include "engine/physics/RigidBody.h"
#include "mission/level/GameFinishMonitor.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Boat> registered;
constexpr float hold = 4;    ///< fraction of the speed that HoldStill takes away per second
constexpr float hardest = 3; ///< m/s², so that nobody falls overboard
}

Handle<BoatController> Boat::BoatController() const
{
    // Looked up at first use and then kept; an empty handle is looked up again at the next call.
    if (!boatController)
        boatController = Get<Trevalo::BoatController>();
    return boatController;
}

void Boat::SetCanDrive(bool value)
{
    Vehicle::SetCanDrive(value);
    if (const auto controller = BoatController())
        controller->canControl = value;
}

bool Boat::ManualReverse() const
{
    const auto controller = BoatController();
    return controller ? controller->autoReverse : Vehicle::ManualReverse();
}

void Boat::SetManualReverse(bool value)
{
    Vehicle::SetManualReverse(value);
    if (const auto controller = BoatController())
        controller->autoReverse = value;
}

float Boat::SteeringSensitivity() const
{
    const auto controller = BoatController();
    return controller ? controller->steerSensivity : Vehicle::SteeringSensitivity();
}

void Boat::SetSteeringSensitivity(float value)
{
    Vehicle::SetSteeringSensitivity(value);
    if (const auto controller = BoatController())
        controller->steerSensivity = value;
}

void Boat::OnPhysicsStep()
{
    Vehicle::OnPhysicsStep();
    if (!CanDrive())
        HoldStill();
}

void Boat::HoldStill()
{
    const PlayerInput& player = PlayerInput::Instance();
    // Multiplying by the driving direction makes this hold for reversing too: a net brake of -1
    // times a direction of -1 is positive, so the boat is left alone.
    if (CanDrive() && (player.Throttle() - player.Brakes()) * DrivingDirection() > 0)
        return;
    RigidBody& hull = *Rigidbody();
    // The vertical part stays 0, so the boat can still move with the waves. Drifting at 0.5 m/s it
    // is slowed by 2 m/s²; from 0.75 m/s on, the limit of 3 applies.
    hull.AddForce(ClampLength(Scale(hull.Velocity(), {-hold, 0, -hold}), hardest), ForceMode::Acceleration);
    hull.AddTorque(Scale(hull.AngularVelocity(), {0, -hold, 0}), ForceMode::Acceleration);
}

bool Boat::CorrectApproachAngle() const
{
    const Handle<Levels::GameFinishMonitor> goal = World::Current().Find<Levels::GameFinishMonitor>();
    return (goal && goal->AcceptsAnyAngle()) || Vehicle::CorrectApproachAngle();
}
}
