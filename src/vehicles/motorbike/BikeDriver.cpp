/*
 * Poses the rider in two passes: OnUpdate tilts the hip by how far a simulated mass trails behind
 * it, and OnAnimate gives the limbs their targets and turns the head. OnStart places the mass at
 * the hip, so that the ride begins without sway, and stores the head's rest pose, on which
 * TurnHead builds. The mass's position and velocity and the hip's last position carry over from
 * frame to frame and belong to the blended state.
 */
#include "BikeDriver.h"

#include "engine/animation/Limbs.h"
#include "engine/math/Approach.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/CarDynamics.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BikeDriver> registered;
constexpr float mostWay = 15;  // metres in a frame; beyond it the vehicle was put elsewhere
constexpr float mostLean = 40; // degrees, or the rider would fold up in a crash
}

void BikeDriver::Describe(Fields<BikeDriver>& fields)
{
    fields.Add<&BikeDriver::enableDriverMotions, &BikeDriver::leftHandTarget, &BikeDriver::rightHandTarget, &BikeDriver::leftFootTarget,
               &BikeDriver::rightFootTarget, &BikeDriver::headMotion, &BikeDriver::driverBodyTilt, &BikeDriver::legsSpacing,
               &BikeDriver::forBicycle, &BikeDriver::bodyMotions, &BikeDriver::driverMass, &BikeDriver::d_stiffness, &BikeDriver::d_damping,
               &BikeDriver::xForceStrength, &BikeDriver::zForceStrength>();
}

void BikeDriver::DescribeState(StateFields<BikeDriver>& state)
{
    state.Blended<&BikeDriver::d_vel, &BikeDriver::d_dynamicPosition, &BikeDriver::hipPosition>();
}

void BikeDriver::OnStart()
{
    limbs = Get<Limbs>();
    dynamics = FindAbove<CarDynamics>();
    if ((head = Object().FindBelow("Head")))
        oriHeadRotation = head->LocalRotation();
    d_dynamicPosition = hipPosition = Object().Parent()->Position();
    Object().Parent()->SetLocalRotation(Quaternion::Euler(driverBodyTilt, 0, 0));
    for (const auto& [leg, side] : {std::pair{&limbs->leftFoot, -1.0f}, {&limbs->rightFoot, 1.0f}})
        leg->bend = Quaternion::AngleAxis(side * legsSpacing, Vector3::Up()) * Vector3::Forward();
}

void BikeDriver::OnUpdate()
{
    // Sway divides by the mass, and by a number of steps that would be 0 in a frame without time.
    if (enableDriverMotions && bodyMotions && driverMass > 0 && GameTime().Delta() > 0)
        Sway();
}

void BikeDriver::Sway()
{
    SceneObject& hip = *Object().Parent();
    const Vector3 now = hip.Position();
    if (Distance(now, hipPosition) > mostWay)
    {
        const Handle<RigidBody> body = FindAbove<RigidBody>();
        d_vel = body ? body->Velocity() : Vector3{};
        d_dynamicPosition = hipPosition = now;
    }
    // In steps of equal length, or the sway would depend on the frame rate.
    const int steps = int(std::ceil(GameTime().Delta() / GameClock::Step()));
    const float time = GameTime().Delta() / float(steps);
    for (int i = 1; i <= steps; ++i)
    {
        // Each step pulls towards a point further along the hip's way in this frame: with three
        // steps, at one third, two thirds and the end.
        const Vector3 force = (Lerp(hipPosition, now, float(i) / float(steps)) - d_dynamicPosition) * d_stiffness;
        d_vel += force / driverMass * ((1 - d_damping) * time / GameClock::Step());
        // The force also moves the mass directly, which calms the swing; at constant speed d_vel
        // takes on the hip's speed and the lag fades.
        d_dynamicPosition += (d_vel + force) * time;
    }
    hipPosition = now;
    const Vector3 lag = hip.DirectionToLocal(d_dynamicPosition - now);
    const auto lean = [](float angle) { return std::clamp(angle, -mostLean, mostLean); };
    // With xForceStrength 1, a sideways lag of 0.1 m gives 2 degrees of roll. The clamp comes
    // before driverBodyTilt is added, so with its default of 10 the pitch ranges from -30 to 50.
    hip.SetLocalEulerAngles({lean(lag.z * zForceStrength) + driverBodyTilt, 0, lean(lag.x * xForceStrength * 20)});
}

void BikeDriver::OnAnimate()
{
    if (!enableDriverMotions)
        return;
    const auto hold = [&](LimbGoal goal, const Handle<SceneObject>& target, bool turns = true) {
        if (!target)
            return;
        if (turns)
            limbs->SetGoal(goal, 1, *target);
        else
            limbs->SetGoal(goal, 1, target->Position());
    };
    hold(LimbGoal::LeftHand, leftHandTarget);
    hold(LimbGoal::RightHand, rightHandTarget);
    hold(LimbGoal::LeftFoot, leftFootTarget, !forBicycle);
    hold(LimbGoal::RightFoot, rightFootTarget, !forBicycle);
    if (headMotion && head)
        TurnHead();
}

void BikeDriver::TurnHead()
{
    // The rider looks ahead and into the curve, however the body leans.
    const Handle<CarController> controller = dynamics ? dynamics->carController : nullptr;
    const SceneObject& seat = dynamics ? dynamics->Object() : *Object().Parent()->Parent();
    const Quaternion ahead = Quaternion::Look(ProjectOnPlane(seat.Forward(), Vector3::Up()));
    const Quaternion curve = Quaternion::AngleAxis(controller ? controller->steering * 30 : 0, Vector3::Up());
    // The gaze is built in world space, so the model's own rotation is taken out first; a steering
    // of 0.5 turns it by 15 degrees.
    head->SetLocalRotation(Inverse(Object().Rotation()) * ahead * curve * oriHeadRotation);
}
}
