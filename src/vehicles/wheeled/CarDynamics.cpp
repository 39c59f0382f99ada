/*
 * Sets up a car's mass, wheels, brakes and tyres at the start, then measures in every physics step
 * how its weight is spread. OnCreate finds the body, drivetrain and axles and picks the
 * controller; OnStart adopts or creates the centre of mass marker, which the physics step needs. A
 * step first hands a moved marker to the body, then works out speed, anti-roll forces, load,
 * braked share and force feedback. The braked share depends on the speed measured earlier in the
 * same step.
 */
#include "CarDynamics.h"

#include "Axles.h"
#include "Drivetrain.h"
#include "Wheel.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/Skidmarks.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CarDynamics> registered;

float MeanNormalForce(const Axle& axle)
{
    float sum = 0;
    for (const Handle<Wheel>& wheel : axle.wheels)
        sum += wheel->normalForce;
    // An axle without wheels counts as carrying 0, which avoids dividing by zero.
    return axle.wheels.empty() ? 0 : sum / float(axle.wheels.size());
}
}

void Describe(Names<CarDynamics::Controller>& names)
{
    using enum CarDynamics::Controller;
    names.Add<axis, mouse, mobile, external>();
}

void CarDynamics::Describe(Fields<CarDynamics>& fields)
{
    fields.Add<&CarDynamics::controller, &CarDynamics::centerOfMass, &CarDynamics::skidmarks, &CarDynamics::physicMaterials,
               &CarDynamics::transitionDamperVelo, &CarDynamics::dampAbsRoadVelo, &CarDynamics::inertiaFactor,
               &CarDynamics::frontRearBrakeBalance, &CarDynamics::frontRearHandBrakeBalance, &CarDynamics::airDensity,
               &CarDynamics::enableForceFeedback>();
}

void CarDynamics::DescribeState(StateFields<CarDynamics>& state)
{
    // The weight repartition, factor1 and brakedShare keep their last value in steps that can't
    // measure them, so they carry memory from one step to the next.
    state.Blended<&CarDynamics::velo, &CarDynamics::MarkerPosition, &CarDynamics::SetMarkerPosition, &CarDynamics::factor,
                  &CarDynamics::factor1, &CarDynamics::frontRearWeightRepartition, &CarDynamics::brakedShare>();
}

Vector3 CarDynamics::MarkerPosition() const { return centerOfMass ? centerOfMass->LocalPosition() : Vector3(); }

// Moves only the marker; the body follows in the next physics step, which notices the difference.
void CarDynamics::SetMarkerPosition(const Vector3& value)
{
    if (centerOfMass)
        centerOfMass->SetLocalPosition(value);
}

void CarDynamics::OnCreate()
{
    body = Get<RigidBody>();
    drivetrain = Get<Drivetrain>();
    axles = Get<Axles>();
    originalCenterOfMass = body->CenterOfMass();
    // Comes after the drivetrain is found, because SetController also clears the drivetrain's
    // throttle.
    SetController(NameOf(controller));
}

void CarDynamics::OnStart()
{
    // Scales the tensor in place, so running this twice would apply inertiaFactor twice.
    body->SetInertiaTensor(body->InertiaTensor() * inertiaFactor);
    axles->ForEach([](Axle& axle) { axle.oldCamber = axle.camber; });
    SetCenterOfMass();
    SetWheelsParams();
    SetBrakes();
    SetTiresType();
    // Has to follow SetCenterOfMass, which fills localPosition.
    localPosition_orig = localPosition;
}

void CarDynamics::SetCenterOfMass()
{
    // An existing marker wins over the body's own centre of mass; without one, the body's centre
    // becomes the position of a new marker.
    if (centerOfMass)
        return SetCenterOfMass(centerOfMass->LocalPosition());
    SetCenterOfMass(body->CenterOfMass());
}

void CarDynamics::SetCenterOfMass(const Vector3& COGPosition)
{
    if (!centerOfMass)
        centerOfMass = World::Current().NewObject("COG", &Object());
    centerOfMass->SetLocalPosition(COGPosition);
    body->SetCenterOfMass(COGPosition);
    deltaCenterOfMass = originalCenterOfMass - COGPosition;
    localPosition = COGPosition;
}

void CarDynamics::FixBodyPhysics()
{
    body->SetContinuous(true);
    body->SetContinuous(false);
    body->ResetCenterOfMass();
    // The reset brings back the body's own centre, and subtracting original minus chosen leads to
    // the chosen one again: with 0.5 original and 0.3 chosen, 0.5 - 0.2 = 0.3.
    body->SetCenterOfMass(body->CenterOfMass() - deltaCenterOfMass);
}

void CarDynamics::OnPhysicsStep()
{
    const Vector3& marker = centerOfMass->LocalPosition();
    // The body is only touched when the marker has moved.
    if (marker != centerOfMassNow)
        body->SetCenterOfMass(centerOfMassNow = marker);
    velo = std::abs(Object().DirectionToLocal(body->Velocity()).z);
    axles->ForEach([&](const Axle& axle) {
        if (axle.wheels.size() < 2)
            return;
        Wheel &left = *axle.leftWheel, &right = *axle.rightWheel;
        // The more compressed side gets the positive force and the other its opposite:
        // compressions of 0.3 and 0.1 at a rate of 1000 give +200 left and -200 right. The member
        // keeps the value of the last axle with two wheels or more.
        antiRollBarForce = (left.compression - right.compression) * axle.antiRollBarRate;
        left.antiRollBarForce = antiRollBarForce;
        right.antiRollBarForce = -antiRollBarForce;
    });
    MeasureLoad();
    MeasureBrakedShare();
    MeasureForceFeedback();
}

void CarDynamics::MeasureLoad()
{
    normalForceF = MeanNormalForce(axles->frontAxle);
    normalForceR = MeanNormalForce(axles->rearAxle);
    if (const float sum = normalForceF + normalForceR; sum != 0)
        frontRearWeightRepartition = RoundTo(normalForceF / sum, 2);

    // The load at rest, as it follows from the centre of mass.
    const float quarter = body->Mass() * -World::Current().Get<Physics>().Gravity().y * 0.25f;
    frontnforce = (localPosition.z + 1) * quarter;
    backnforce = (1 - localPosition.z) * quarter;
    if (normalForceR != 0)
        factor1 = normalForceF / normalForceR;
    if (backnforce != 0)
        factor2 = frontnforce / backnforce;
    // Moves the ratio at rest a quarter of the way towards 1, then lowers it by its distance from
    // the measured ratio. With 1 at rest, a measured 1.4 gives 0.6, and a measured 1.9 gives 0.1,
    // which is raised to 0.25.
    const float factor3 = factor2 + (1 - factor2) * 0.25f;
    factor = std::clamp(factor3 - std::abs(factor3 - factor1), 0.25f, 1.0f);
}

void CarDynamics::MeasureBrakedShare()
{
    // Above 1 m/s the last share stays in force.
    if (velo > 1)
        return;
    float braked = 0;
    for (const Handle<Wheel>& wheel : axles->allWheels)
        if (wheel->IsBraked())
            braked += wheel->CalculateFractionalMass();
    // With no wheel braked the share is 1, not 0. Braking wheels that carry 600 kg of a 1500 kg
    // car give 0.4.
    brakedShare = braked > 0 ? braked / body->Mass() : 1;
}

void CarDynamics::MeasureForceFeedback()
{
    // Cleared before the check, so it reads 0 while the feedback is switched off.
    forceFeedback = 0;
    if (!enableForceFeedback)
        return;
    int steered = 0;
    for (const Handle<Wheel>& wheel : axles->allWheels)
        if (wheel->maxSteeringAngle != 0)
        {
            forceFeedback += wheel->Mz;
            ++steered;
        }
    if (steered > 0)
        forceFeedback /= float(steered);
}

float CarDynamics::RoundTo(float value, int precision)
{
    const float size = std::pow(10.0f, float(precision));
    // With precision 2, 0.4567 becomes 45.67, then 46, then 0.46.
    return std::nearbyint(value * size) / size;
}

bool CarDynamics::AllWheelsOnGround() const { return axles->NumberOfWheelsOnGround() > 0; }

float CarDynamics::SlipVelo() const
{
    float sum = 0;
    for (const Handle<Wheel>& wheel : axles->allWheels)
        sum += wheel->slipVelo;
    return sum / float(axles->allWheels.size());
}

float CarDynamics::GetCentrifugalAccel() const
{
    float sum = 0;
    for (const Handle<Wheel>& wheel : axles->allWheels)
        sum += wheel->Fy;
    return sum / float(axles->allWheels.size()) / body->Mass();
}
}
