// Spring, tyre and the forces between tyre and ground.
#include "CarDynamics.h"
#include "Drivetrain.h"
#include "Wheel.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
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
constexpr float step = GameClock::Step();
constexpr float scalar = CarDynamics::fixedTimeStepScalar;
constexpr float inverseScalar = CarDynamics::invFixedTimeStepScalar;
constexpr float mostLoad = 20; // kN up to which the tyres' curves are valid
}

void Wheel::SetTireStiffness() { stiffness = TyreStiffness::Of(radius, rimRadius, width, pressure, optimalPressure, mass); }

void Wheel::CalculateIdealSlipRatioIdealSlipAngle(int tablesize)
{
    // The table holds for the grip at the time of this call; CalcForces changes m_gripMaterial
    // afterwards without rebuilding it.
    idealSlip.Build(coefficients, forwardGripFactor * m_gripMaterial, sidewaysGripFactor * m_gripMaterial, tablesize);
}

void Wheel::UpdatePressure()
{
    // Half the optimal pressure gives a factor of 0.5 and a grip of about 0.71. Too much pressure
    // costs no grip here, and a puncture leaves 0.1 whatever the pressure.
    pressureFactor = HasAirSpring() ? std::max(pressure / optimalPressure, 0.5f) : 1;
    gripPressure = tirePuncture ? 0.1f : std::min(std::sqrt(pressureFactor), 1.0f);
    rimScraping = tirePuncture;
}

// Works from the ground contact to normalForce, which CalcForces later takes as the tyre's load.
// The tyre's force has to come before the suspension's, because SuspensionForce moves the wheel by
// the difference between the two.
void Wheel::UpdateSpring()
{
    cos = Dot(hitDown.normal, up);
    roadDistance = hitDown.distance;
    const float before = normalVelocity;
    // Positive while the wheel moves towards the ground. On nearly level ground it is measured
    // along the ground's normal, otherwise along the car's up.
    normalVelocity = cos >= 0.99f ? -Dot(wheelVelo, hitDown.normal) * cos : -Dot(wheelVelo, up);
    deltaVelocity = normalVelocity - before;
    // Assumes that the velocity changes as much again in the next step: after 1.0 and 1.2 it
    // expects 1.4.
    const float nextVelocity = normalVelocity + deltaVelocity;

    UpdatePressure();
    if (!HasAirSpring())
    {
        // Without an air spring the tyre is rigid and the spring takes the rest of the distance:
        // 0.5 to the road with a radius of 0.3 leaves a spring of 0.2. With one, SuspensionForce
        // carries springLength on from step to step.
        radiusLoaded = tirePuncture ? rimRadius : radius;
        springLength = roadDistance - radiusLoaded;
    }
    compression = suspensionTravel - springLength;
    const float nextCompression = compression + nextVelocity * step;
    // Taken before the clamp, which would cut off what goes beyond the travel.
    overTravel = compression - suspensionTravel;
    compression = std::clamp(compression, 0.0f, suspensionTravel + (springLimits.beyondTravel ? radiusLoaded : 0));

    if (HasAirSpring())
        tireForce = TireForce();
    else
    {
        deflectionVelocity = tireForce = 0;
        stiffness = {};
    }
    suspensionForce = std::clamp(SuspensionForce(), springLimits.leastForce, springLimits.mostForce);
    bumpStopForce = 0;
    // Also acts when the next step is expected to use up the travel, so the stop is met before it
    // is passed.
    if (overTravel >= 0 || nextCompression >= suspensionTravel)
    {
        // Only what the suspension doesn't carry already: a stop of 5000 over a suspension force
        // of 3000 adds 2000, and normalForce becomes 5000.
        bumpStopForce = std::max(BumpStopForce(overTravel) - suspensionForce, 0.0f);
        body->AddForceAt(up * Finite(bumpStopForce * springLimits.bumpStopForceFactor, "force of a wheel's bump stop"), pos);
    }
    normalForce = suspensionForce + bumpStopForce;
}

float Wheel::TireForce()
{
    // Whatever the spring leaves of the distance squeezes the tyre: 0.48 to the road less a spring
    // of 0.2 loads a radius of 0.3 to 0.28. Off the ground the clamp gives the full radius, thus
    // no deflection, and the result is never a pull.
    radiusLoaded = std::clamp(roadDistance - springLength, rimRadius, radius);
    return std::max((radius - radiusLoaded) * stiffness.vertical + deflectionVelocity * stiffness.damping, 0.0f);
}

float Wheel::SuspensionForce()
{
    // Takes out the tyre's own deflection, so the damper sees the speed of the spring alone, and a
    // twentieth of the latest change.
    normalVelocity -= deltaVelocity * 0.05f + deflectionVelocity;
    const float damping = damper.Force(normalVelocity, cardynamics->transitionDamperVelo);
    const float force = std::max(suspensionRate * compression + damping + antiRollBarForce, 0.0f);
    if (!HasAirSpring())
        return force;

    // The wheel's mass moves between spring and tyre.
    deflectionVelocity += (force - tireForce) / std::max(150 * inverseScalar, mass) * step;
    // The spring shortens when the body sinks faster than the tyre gives way: 1.0 against 0.4 over
    // 0.02 s takes off 0.012.
    springLength += (deflectionVelocity - normalVelocity) * step;
    const bool pressedTogether = springLength <= 0;
    springLength = std::clamp(springLength, 0.0f, suspensionTravel);
    // With steps this coarse, no deflection velocity is carried into the next step.
    if constexpr (inverseScalar >= 1)
        deflectionVelocity = 0;
    // A spring pressed together passes the tyre's force on: the result is the larger of force and
    // damping + tireForce, so 4000 against 500 + 5000 gives 5500.
    return pressedTogether ? force + std::max(damping + tireForce - force, 0.0f) : force;
}

// A stiff spring with critical damping, 2 * sqrt(mass * rate), for the wheel's share of the body:
// 1200 kg on two axles with two wheels each is 300 kg. The result can be negative when the wheel
// moves away; UpdateSpring cuts that off.
float Wheel::BumpStopForce(float overtravel) const
{
    const float carried = body->Mass() / float(axlesNumber) / float(axleWheelsLength);
    const float rate = carried * -World::Current().Get<Physics>().Gravity().y * 32 * Clamp01(2 * scalar) * float(axleWheelsLength);
    const float velocity = cos >= 0.8f ? -Dot(wheelVelo, hitDown.normal) * cos : -Dot(wheelVelo, up);
    return (overtravel + 0.01f) * rate + velocity * 2 * std::sqrt(carried * rate) * scalar;
}

void Wheel::LookUpSurface()
{
    // While isDirty is set, the values of the last surface stay.
    const std::vector<MyPhysicMaterial>& materials = cardynamics->physicMaterials;
    if (materials.empty() || isDirty)
        return;
    physicMaterial = hitDown.collider->material;
    const auto found = std::ranges::find(materials, physicMaterial, &MyPhysicMaterial::physicMaterial);
    // A material that isn't listed counts as the first entry, so the order of the list matters.
    const MyPhysicMaterial& surface = found != materials.end() ? *found : materials.front();
    gripMaterial = surface.grip;
    rollingFrictionCoefficient = surface.rollingFriction;
    staticFrictionCoefficient = surface.staticFriction;
    isSkidSmoke = surface.isSkidSmoke;
    isSkidMark = surface.isSkidMark;
    isDirty = surface.isDirty;
    surfaceType = surface.surfaceType;
}

Vector3 Wheel::RoadForce()
{
    LookUpSurface();
    right = rotationNow * (Quaternion::AngleAxis(maxSteeringAngle * steering, Vector3::Up()) * Vector3::Right());
    const Vector3& ground = hitDown.normal;
    const float lean = Dot(right, ground);
    // Removes the part along the ground's normal, so that the side force acts within the road's
    // plane.
    rightNormal = right - ground * lean;
    forwardNormal = Cross(rightNormal, ground);
    // The inner clamp keeps rounding from pushing the sine past 1, where asin has no result.
    inclination = std::clamp(-(std::asin(std::clamp(lean, -1.0f, 1.0f)) * degreesPerRadian + camber), -15.0f, 15.0f);
    wheelRoadVelo = Dot(wheelVelo, forwardNormal);
    wheelRoadVeloLat = Dot(wheelVelo, rightNormal);
    CalcForces();

    roadTorqueImpulse = Fx * radiusLoaded * step;
    wheelImpulse = 0;
    if (drivetrain && drivetrain->ratio != 0 && drivetrain->clutch.clutch_position != 0)
    {
        const float friction = totalFrictionTorque * step;
        // Friction can take away no more than the wheel's own spin: with a friction impulse of 2,
        // a momentum of 0.5 gives 0.5 and one of 10 gives 2.
        wheelImpulse = -(std::clamp(totalRotationalInertia * angularVelocity, -friction, friction) + roadTorqueImpulse);
    }
    return forwardNormal * Fx + rightNormal * Fy;
}

void Wheel::CalcForces()
{
    const float load = std::min(normalForce * 0.001f, mostLoad);
    // 30 kN gives a load of 20 and an overload of 1.5; from 40 kN on it stays at 2.
    const float overload = std::clamp(normalForce * 0.001f / mostLoad, 1.0f, 2.0f); // above that, grip grows in proportion
    if (!idealSlip.IsEmpty())
    {
        const IdealSlip ideal = idealSlip.Lookup(load);
        idealSlipRatio = ideal.ratio;
        idealSlipAngle = ideal.angle;
    }
    wheelTireVelo = angularVelocity * radiusLoaded;
    const float velo = cardynamics->velo * 3.6f;
    const bool isRear = wheelPos == WheelPos::REAR_LEFT || wheelPos == WheelPos::REAR_RIGHT;
    // Uses the slip angle of the previous step, since the new one needs this shaping first. The
    // relaxation lengths below are also from the previous step.
    const float shaping = isRear ? RearSlipShaping(slipAngle, idealSlipAngle, cardynamics->factor) : 1;
    const float longLength = RelaxationLength(relaxLong, 0.35f * inverseScalar, velo);
    slip.Follow(wheelTireVelo, wheelRoadVelo, wheelRoadVeloLat, std::max(std::abs(wheelRoadVelo), cardynamics->dampAbsRoadVelo), longLength,
                RelaxationLength(relaxLat, 0.5f * inverseScalar, velo), step);
    slipRatio = slip.Ratio();
    slipAngle = slip.Angle(shaping);
    // Slip as a fraction of the ideal one, so that both directions can be compared and combined.
    longitudinalSlip = idealSlipRatio != 0 ? slipRatio / idealSlipRatio : 0;
    lateralSlip = idealSlipAngle != 0 ? slipAngle / idealSlipAngle : 0;

    // Both slips share one grip: each gets its part of the force for the combined slip.
    m_gripMaterial = overload * (gripMaterial + gripSlip + gripVelo) * gripPressure;
    // With 0.6 along and 0.8 across, the combined slip is 1: both curves are read at their ideal
    // slip, and the forces get 0.6 and 0.8 of the result. The lower limit avoids 0 / 0 for a wheel
    // without slip.
    const float both = std::max(std::sqrt(longitudinalSlip * longitudinalSlip + lateralSlip * lateralSlip), 0.0001f);
    const float sidewaysGrip = sidewaysGripFactor * m_gripMaterial;
    const TyreForce along = CalcLongitudinalForce(coefficients, load, both * idealSlipRatio, forwardGripFactor * m_gripMaterial);
    const TyreForce across =
        CalcLateralForce(coefficients, load, both * idealSlipAngle, inclination, sidewaysGrip, Clamp01(100 * std::abs(wheelRoadVelo)));
    steadyInertia = 0.6f * 100 * along.stiffness * step * step * radiusLoaded * radiusLoaded / longLength;
    relaxLong = HasAirSpring() && stiffness.longitudinal > 0 ? along.stiffness / stiffness.longitudinal : 0;
    relaxLat = HasAirSpring() && stiffness.lateral > 0 ? across.stiffness / stiffness.lateral : 0;
    Fx = Finite(longitudinalSlip / both * along.force, "tyre's force along the wheel");
    Fy = Finite(lateralSlip / both * across.force, "tyre's force across the wheel");
    Mz = cardynamics->enableForceFeedback && maxSteeringAngle != 0
             ? CalcAligningForce(coefficients, load, slipAngle, inclination, sidewaysGrip).force
             : 0;
}
}
