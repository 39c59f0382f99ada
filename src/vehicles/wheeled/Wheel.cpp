/*
 * Simulates a wheel in each physics step. It casts a ray for the ground, and without a hit only
 * the spin goes on. With one, the spring gives the load and the tyre its grip, then the spin is
 * updated and the forces go to the car's body. The order matters: friction is worked out first,
 * from the load of the step before, and spin and sideways deflection use what the tyre has just
 * produced. Slow cars get extra forces that keep them from creeping downhill.
 */
#include "Wheel.h"

#include "Axles.h"
#include "CarDynamics.h"
#include "Drivetrain.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/Finite.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Wheel> registered;

constexpr float step = GameClock::Step();
constexpr float inverseScalar = CarDynamics::invFixedTimeStepScalar;
}

void Wheel::Describe(Fields<Wheel>& fields)
{
    fields.Add<&Wheel::wheelPos, &Wheel::model, &Wheel::caliperModel, &Wheel::mass, &Wheel::width, &Wheel::rotationalInertia,
               &Wheel::wheelFrictionTorque, &Wheel::slipVeloThreshold, &Wheel::tirePressureEnabled, &Wheel::tirePuncture>();
}

void Wheel::DescribeState(StateFields<Wheel>& state)
{
    // Includes values that a step reads before it writes them: the wheel's position needs the last
    // compression, friction the last normalForce and radiusLoaded, and Spin the last
    // angularVelocity. Flags and surface types have nothing in between, so they are stepped.
    state
        .Blended<&Wheel::angularVelocity, &Wheel::compression, &Wheel::springLength, &Wheel::radiusLoaded, &Wheel::normalVelocity,
                 &Wheel::deflectionVelocity, &Wheel::normalForce, &Wheel::steering, &Wheel::brake, &Wheel::handbrake, &Wheel::gripSlip,
                 &Wheel::gripVelo, &Wheel::slipRatio, &Wheel::slipAngle, &Wheel::idealSlipRatio, &Wheel::idealSlipAngle,
                 &Wheel::longitudinalSlip, &Wheel::lateralSlip, &Wheel::relaxLong, &Wheel::relaxLat, &Wheel::m_gripMaterial,
                 &Wheel::lockingTorqueImpulse, &Wheel::drivetrainInertia, &Wheel::wheelImpulse, &Wheel::steadyInertia,
                 &Wheel::wheelTireVelo, &Wheel::wheelRoadVelo, &Wheel::Mz>()
        .Stepped<&Wheel::rotation, &Wheel::slip, &Wheel::onGroundDown, &Wheel::surfaceType, &Wheel::gripMaterial,
                 &Wheel::rollingFrictionCoefficient, &Wheel::staticFrictionCoefficient, &Wheel::isSkidSmoke, &Wheel::isSkidMark,
                 &Wheel::isDirty>();
}

void Wheel::OnPhysicsStep()
{
    if (axlesNumber == 0)
        return;
    // Comes before SpringAxis, which turns its axis by this rotation.
    rotationNow = Rotation();
    pos = Position();
    up = SpringAxis();
    modelPosition = pos + up * (compression - suspensionTravel); // as of the last physics step, not the last frame
    wheelVelo = body->VelocityAt(pos);
    UpdateFriction();

    const std::optional<Hit> hit = FindGround();
    // After a miss hitDown still holds the last ground, so readers have to check onGroundDown
    // first.
    onGroundDown = hit.has_value();
    if (!hit)
        return Fly();
    hitDown = *hit;

    UpdateSpring();
    if (Grips())
        roadForce = RoadForce();
    else
    {
        // Spin and DeflectSideways read these next; leftovers from a step with grip would go on
        // turning the wheel and tilting the car.
        Fx = Fy = roadTorqueImpulse = wheelImpulse = 0;
        roadForce = {};
    }
    Spin();
    DeflectSideways();
    body->AddForceAt(roadForce + hitDown.normal * Finite(suspensionForce, "force of a wheel's suspension"), modelPosition);
    HoldParked();
    CalcSlipVelo();
    if (skidmarks && hitDown.collider->Object().Layer() != noSkidMarksLayer)
        CalcSkidmarks();
}

std::optional<Hit> Wheel::FindGround() const
{
    // With a travel of 0.2 m and a loaded radius of 0.34 m the ray is 0.54 m long: down to the
    // tread of a fully extended wheel.
    return World::Current().Get<Physics>().Raycast({pos, -up}, suspensionTravel + radiusLoaded, layerMask, Triggers::Ignore);
}

void Wheel::UpdateFriction()
{
    const float rollingResistanceTorque = normalForce * rollingFrictionCoefficient * radiusLoaded;
    totalRotationalInertia = rotationalInertia + drivetrainInertia;
    totalFrictionTorque =
        wheelFrictionTorque + rollingResistanceTorque + 2 * brakeFrictionTorque * brake + 2 * handbrakeFrictionTorque * handbrake;
    // Torque times step over inertia is a change of spin in rad/s. Spin and Fly both use it, so
    // this has to run before either.
    frictionAngularDelta = totalFrictionTorque * step / totalRotationalInertia;
}

void Wheel::Fly()
{
    compression = normalForce = suspensionForce = bumpStopForce = 0;
    roadTorqueImpulse = wheelImpulse = 0;
    wheelRoadVeloLat = wheelRoadVelo = wheelTireVelo = 0;
    lateralTireDeflection = 0;
    Fx = Fy = 0;
    slip = {};
    slipRatio = slipAngle = longitudinalSlip = lateralSlip = idealSlipRatio = idealSlipAngle = 0;
    relaxLong = relaxLat = 0;
    slipVelo = slipVeloSmoke = 0;
    roadForce = {};
    // The next ray is to reach as far as an unloaded tyre does.
    radiusLoaded = radius;
    springLength = suspensionTravel;
    rimScraping = false;
    lastSkid = -1;
    // In the air only the drivetrain and friction change the spin. Friction moves it towards 0 and
    // not beyond, so a braked wheel stops rather than turning backwards.
    angularVelocity = Slowed(angularVelocity + lockingTorqueImpulse / totalRotationalInertia, frictionAngularDelta);
}

void Wheel::Spin()
{
    // The road's impulse counts against the drivetrain's. If inverseScalar is 1, a wheel at 10
    // rad/s whose free spin after friction would be 20 gets 15% of the way, to 11.5.
    const float free = angularVelocity + (lockingTorqueImpulse - roadTorqueImpulse) / totalRotationalInertia;
    // Moves only part of the way, because the road must not answer faster than 50 times a second.
    angularVelocity =
        Finite(LerpUnclamped(Slowed(free, frictionAngularDelta), angularVelocity, 0.85f * Clamp01(inverseScalar)), "spin of a wheel");
}

void Wheel::DeflectSideways()
{
    // A sideways force of 3000 N on a stiffness of 150000 shifts the tyre by 0.02 m; under a load
    // of 4000 N that tilts the car with -80 N·m.
    lateralTireDeflection = HasAirSpring() && stiffness.lateral != 0 ? Fy / stiffness.lateral : 0;
    if (std::abs(lateralTireDeflection) <= 0.0001f)
    {
        lateralTireDeflection = overTurningMoment = 0;
        return;
    }
    overTurningMoment = -lateralTireDeflection * normalForce;
    body->AddTorque(rotationNow * Vector3::Forward() * overTurningMoment);
    Mz += Fx * lateralTireDeflection;
}

void Wheel::HoldParked()
{
    const float squaredSpeed = SquaredLength(body->Velocity());
    // Squared, so this is 2 m/s. The brakes' part of the hold begins below 1 m/s.
    if (squaredSpeed > 4)
        return;
    const Vector3& ground = hitDown.normal;
    const float weight = CalculateFractionalMass() * -World::Current().Get<Physics>().Gravity().y;
    const float hold = squaredSpeed < 1 ? std::max(brake, handbrake) : 0;

    // The harder it is braked, the more the direction comes from the wheel's object instead of the
    // steered wheel, so steering a parked car hardly turns the hold.
    const Vector3 side = hold == 0 ? rightNormal : right * (1 - hold) - Cross(rotationNow * Vector3::Forward(), ground) * hold;
    const float mostSideways = weight * staticFrictionCoefficient * m_gripMaterial * sidewaysGripFactor;
    // Cancels the part of the weight that pulls sideways down the slope, but no more than the tyre
    // can grip: on steep or slippery ground the car still slides.
    const float sideways = std::clamp(-weight * side.y * cos, -mostSideways, mostSideways);
    body->AddForceAt(Finite(side * -sideways, "force that holds a parked car"), modelPosition);
    if (hold == 0)
        return;

    // The braked wheels share the weight of the whole car.
    const Vector3 along = Cross(rotationNow * Vector3::Right(), ground);
    const float mostAlong = std::min(weight * staticFrictionCoefficient * m_gripMaterial * forwardGripFactor, totalFrictionTorque);
    // If the braked wheels carry half of the car, each has to hold twice its own share.
    const float lengthwise = std::clamp(weight * along.y / cardynamics->brakedShare, -mostAlong, mostAlong);
    body->AddForceAt(Finite(along * (lengthwise * hold), "force that holds a parked car"), modelPosition);
}

float Wheel::CalculateFractionalMass() const
{
    const std::size_t frontWheels = axles->frontAxle.wheels.size(), otherWheels = axles->allWheels.size() - frontWheels;
    if (frontWheels == 0 || otherWheels == 0) // a trailer
        return body->Mass() / float(frontWheels + otherWheels);
    const float measured = cardynamics->frontRearWeightRepartition;
    // A share of 0 or 1 would leave one end of the car without weight, so it counts as half. With
    // 0.6, a car of 1200 kg on four wheels has 360 kg on each front wheel and 240 kg on each other
    // one.
    const float front = measured == 0 || measured == 1 ? 0.5f : measured;
    const bool isFront = wheelPos == WheelPos::FRONT_LEFT || wheelPos == WheelPos::FRONT_RIGHT;
    return body->Mass() * (isFront ? front / float(frontWheels) : (1 - front) / float(otherWheels));
}

// A pulled handbrake doesn't count on a wheel whose handbrake torque is 0.
bool Wheel::IsBraked() const { return brake * brakeFrictionTorque > 0 || handbrake * handbrakeFrictionTorque > 0; }

void Wheel::CalcSlipVelo()
{
    longitunalSlipVelo = std::abs(wheelTireVelo - wheelRoadVelo);
    lateralSlipVelo = Dot(wheelVelo, cardynamics->Object().Right());
    const float lengthwise = longitunalSlipVelo * longitunalSlipVelo;
    // Slipping 3 m/s lengthwise and 4 m/s sideways makes 5 m/s.
    slipVelo = std::sqrt(lateralSlipVelo * lateralSlipVelo + lengthwise);
    slipVeloSmoke = std::sqrt(lengthwise + 0.001f * std::abs(lateralSlipVelo));
}
}
