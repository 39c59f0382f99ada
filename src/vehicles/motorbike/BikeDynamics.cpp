/*
 * Keeps a two-wheeler upright without simulating its balance. After the car physics, each step
 * takes the roll out of the body and, if wheelies are enabled, Rear shifts the centre of mass and
 * limits how far the front rises. The visible lean is separate: Lean works it out per frame and
 * turns only the chassis object. LeansOnSomething, answered by the Vehicle on the same object,
 * changes all three, so that the bike neither creeps into a wall nor climbs it.
 */
#include "BikeDynamics.h"

#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/Vehicle.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BikeDynamics> registered;
}

BikeDynamics::BikeDynamics()
{
    controller = Controller::external;
    habits = {.maxVelo = 0.25f, .aidsCutThrottle = false, .handbrakeHoldsIt = false, .fastestBack = 2.2f};
    logName = "KeltoBike";
    setupName = "BikeSetup";
}

void BikeDynamics::Describe(Fields<BikeDynamics>& fields)
{
    fields.Base<CarDynamics>()
        .Add<&BikeDynamics::useWheelie, &BikeDynamics::disableOnSteer, &BikeDynamics::useOnAllGears, &BikeDynamics::wheelieStopForce,
             &BikeDynamics::maxWheelieAngle, &BikeDynamics::wheelieCenterOfMass, &BikeDynamics::chassis, &BikeDynamics::chassisVerticalLean,
             &BikeDynamics::chassisForwardHorizontalLean, &BikeDynamics::chassisReverseHorizontalLean, &BikeDynamics::pedalsChainRing>();
}

void BikeDynamics::DescribeState(StateFields<BikeDynamics>& state)
{
    state.Base<CarDynamics>()
        .Blended<&BikeDynamics::horizontalLean, &BikeDynamics::verticalLean, &BikeDynamics::ChassisTurn, &BikeDynamics::SetChassisTurn>()
        .Stepped<&BikeDynamics::InWheelie>();
}

Quaternion BikeDynamics::ChassisTurn() const { return chassis ? chassis->LocalRotation() : Quaternion(); }

void BikeDynamics::SetChassisTurn(const Quaternion& value)
{
    if (chassis)
        chassis->SetLocalRotation(value);
}

void BikeDynamics::SetController(std::string_view) { CarDynamics::SetController(NameOf(Controller::external)); }

void BikeDynamics::OnStart()
{
    CarDynamics::OnStart();
    body->SetMaxAngularSpeed(2);
}

void BikeDynamics::OnPhysicsStep()
{
    CarDynamics::OnPhysicsStep();
    StandUpright();
    if (useWheelie)
        Rear();
}

void BikeDynamics::StandUpright()
{
    if (drivetrain->OnGround())
    {
        constexpr float height = 0.8f; // metres, of the part that hits a wall
        const Vector3 angles = Object().EulerAngles();
        const Quaternion upright = Quaternion::Euler(angles.x, angles.y, 0);
        // How far a point 0.8 m up the body would jump sideways when the roll is taken out: on
        // level ground, a roll of 10 degrees gives about 0.14 m.
        const Vector3 rolled = (body->Rotation() * Vector3::Up() - upright * Vector3::Up()) * height;
        if (LeansOnSomething()) // or it would get into the wall bit by bit
            body->SetPosition(body->Position() + ProjectOnPlane(rolled, Vector3::Up()));
        body->SetRotation(upright);
    }
    const Vector3 forward = Object().Forward(), turning = body->AngularVelocity();
    // In the air too, spin about the long axis is taken out, while pitching and turning stay.
    body->SetAngularVelocity(turning - forward * Dot(turning, forward));
}

bool BikeDynamics::LeansOnSomething() const
{
    const Handle<Vehicle> vehicle = Get<Vehicle>();
    return vehicle && vehicle->LeansOnSomething();
}

void BikeDynamics::Rear()
{
    const Wheel& rear = *axles->rearAxle.leftWheel;
    // Gear 2 is the first gear, to which wheelies are limited unless useOnAllGears is set.
    const bool allowed = (useOnAllGears || drivetrain->gear == 2) && (!disableOnSteer || std::abs(carController->steering) < 0.02f);
    const bool rears = allowed && rear.onGroundDown && velo > 4;
    float throttle = 0;
    InWheelie = false;
    if (rears || (rear.onGroundDown && LeansOnSomething())) // or it would climb a wall until it stands on end
    {
        // Measured against the ground, not the horizon, since riding up a steep street is no wheelie.
        const float raised =
            std::asin(std::clamp(Dot(Object().Forward(), rear.hitDown.normal), 0.0f, 1.0f)) * degreesPerRadian / maxWheelieAngle;
        // The eighth power leaves low wheelies nearly free and stops high ones hard: with the
        // defaults, 20 degrees give 0.5^8 * 8000, about 31 N·m, 40 degrees the full 8000, and
        // beyond that it goes on growing.
        body->AddLocalTorque({std::pow(raised, 8.0f) * wheelieStopForce, 0, 0});
        InWheelie = rears && raised > 0.1f;
        throttle = rears ? carController->throttle : 0;
    }
    // Set in each call, so that the centre returns to its place as soon as the throttle no longer
    // counts.
    body->SetCenterOfMass(centerOfMass->LocalPosition() + wheelieCenterOfMass * throttle);
}

void BikeDynamics::OnUpdate()
{
    const float time = GameTime().Delta();
    if (chassis)
        Lean(); // also during a rewind
    if (pedalsChainRing)
        pedalsChainRing->SetLocalRotation(
            pedalsChainRing->LocalRotation() *
            Quaternion::AngleAxis(120 * velo * drivetrain->gearRatios[drivetrain->gear] * carController->throttle * time,
                                  Vector3::Right()));
}

void BikeDynamics::Lean()
{
    if (!drivetrain->OnGround() && !LeansOnSomething())
        return; // in the air the chassis keeps its lean
    const float time = GameTime().Delta();
    const Vector3 turning = Object().DirectionToLocal(body->AngularVelocity());
    // Eases towards the wanted angle: in a frame of 0.02 s, a tenth of the difference is made up.
    verticalLean = std::clamp(Lerp(verticalLean, turning.x * chassisVerticalLean, time * 5), -10.0f, 10.0f);
    if (LeansOnSomething()) // or its colliders would lean into the wall
        horizontalLean = Lerp(horizontalLean, 0.0f, time * 3);
    else
    {
        const bool forward = Dot(body->Velocity(), Object().Forward()) > 0;
        // With the defaults, turning right at 0.5 rad/s asks for -6 degrees when riding forward,
        // but for 0.5 to the other side in reverse.
        const float wanted = turning.y * (forward ? -chassisForwardHorizontalLean : chassisReverseHorizontalLean);
        horizontalLean = std::clamp(Lerp(horizontalLean, wanted, time * 3), -50.0f, 50.0f);
    }
    chassis->SetLocalEulerAngles({verticalLean, 0, horizontalLean});
}
}
