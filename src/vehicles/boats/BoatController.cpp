/*
 * Drives a floating boat with forces and torques in each physics step. Contact with the water,
 * reported by trigger events, decides whether a step does anything. If so, the input becomes a
 * motor command and a rudder position, the water carries the hull, and then thrust, turning,
 * leaning and engine sound follow from these and from the forward speed. The order matters, as
 * later stages use what earlier ones stored.
 */
#include "BoatController.h"

#include "WaterSurface.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Approach.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "mission/GameManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <cmath>
#include <numbers>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BoatController> registered;

/// Speed and curves tilt the boat less than this. If it tilts further, something has hit it, and it is righted at once.
void RightItself(RigidBody& boat)
{
    constexpr float free = 0.26f;      // sine of the free tilt to the sides, 15 degrees
    constexpr float lengthwise = 3.5f; // the free tilt lengthwise is smaller by this factor, or the sea would cover the deck
    constexpr float stiffness = 300, damping = 18;
    const Vector3 right = boat.Rotation() * Vector3::Right();
    // The axis about which the boat must turn to stand upright; its length is the sine of the
    // tilt.
    Vector3 back = Cross(boat.Rotation() * Vector3::Up(), Vector3::Up());
    // Stretches only the part about the boat's right axis, so pitching reaches the limit at a sine
    // of 0.26 / 3.5 = 0.074, about 4 degrees.
    back += right * (Dot(back, right) * (lengthwise - 1));
    const float tilt = Length(back);
    if (tilt <= free)
        return;
    const Vector3 axis = back / tilt;
    const float spin = Dot(boat.AngularVelocity(), axis);
    // Only the excess tilt counts: a sideways sine of 0.36 gives 300 * 0.1 = 30. Damping acts only
    // while the boat tilts further (negative spin), and doesn't slow its return.
    boat.AddTorque(axis * (stiffness * (tilt - free) - damping * std::min(spin, 0.0f)), ForceMode::Acceleration);
}
}

float MotorCommand(const HelmInput& input, bool autoReverse, const Vector2& limits, bool movesForward)
{
    const float raw = input.throttle - input.brakes;
    const float wanted = autoReverse || raw > 0 ? raw * limits.y : 0;
    // While the boat moves forward, the brake may use as much power as the throttle, whatever the
    // lowest limit. With limits 0 to 0.5, autoReverse and full brake, the command is -0.5 until
    // the boat stops, then 0, so it never goes astern.
    return std::clamp(wanted, movesForward ? -limits.y : limits.x, limits.y);
}

float HeadingChange(float current, float last)
{
    constexpr float deadZone = 0.03f;
    // The short way round: from 359 to 1 degrees is 2, not -358, and is then limited to 1.
    const float change = DeltaAngle(last, current);
    return std::abs(change) <= deadZone ? 0 : std::clamp(change, -1.0f, 1.0f);
}

BoatController::BoatController()
{
    // Propel places the propeller by this box: 1.5 below and 3 behind the boat's position.
    size = {3, 3, 6};
    underwaterForce = 10;
}

void BoatController::Describe(Fields<BoatController>& fields)
{
    fields.Base<FloatingBox>()
        .Add<&BoatController::canControl, &BoatController::engineSound, &BoatController::mass, &BoatController::motorForce,
             &BoatController::rudderSensivity, &BoatController::steerSensivity, &BoatController::autoReverse, &BoatController::angularDrag,
             &BoatController::centerOfMass, &BoatController::clampedMaxTorqueValue, &BoatController::rollSpeed, &BoatController::rollForce,
             &BoatController::maxZrot, &BoatController::addXrotForce, &BoatController::enableFictitiousForce,
             &BoatController::fictitiousForce, &BoatController::inputLimiter>();
}

void BoatController::DescribeState(StateFields<BoatController>& state)
{
    state.Base<FloatingBox>()
        .Blended<&BoatController::motor, &BoatController::steer, &BoatController::forwardVelo, &BoatController::multiT,
                 &BoatController::rpmPitch>()
        .Stepped<&BoatController::lastRotY, &BoatController::onWaterSurface, &BoatController::inputLimiter>();
}

Handle<BoatController> BoatController::Instance() { return World::Current().Find<BoatController>(); }

void BoatController::OnCreate()
{
    rigid = Object().GetOrAdd<RigidBody>();
    rigid->SetMass(mass);
    rigid->SetDrag(0.1f);
    rigid->SetAngularDrag(angularDrag);
    rigid->SetCenterOfMass(centerOfMass);
    rigid->SetInterpolated(true);
    engineAudioSource = Object().GetOrAdd<AudioSource>();
    engineAudioSource->clip = engineSound;
    engineAudioSource->loop = true;
    engineAudioSource->Play();
    waterSurfaceLayer = Layers::Current().Index("WaterSurface");
    waterSurface = WaterSurface::Instance();
}

void BoatController::OnStart()
{
    for (const Handle<Collider>& collider : FindAllBelow<Collider>())
        collider->SetEnabled(true);
    rigid->SetCenterOfMass(centerOfMass);
    rigid->SetInertiaTensor(rigid->InertiaTensor()); // fixes it, so that whatever is tied to the boat later doesn't change it
}

void BoatController::LimitInput(float min, float max)
{
    // The highest limit is never negative and the lowest never exceeds it. MotorCommand relies on
    // both, since std::clamp needs ordered bounds.
    inputLimiter.y = Clamp01(max);
    inputLimiter.x = std::clamp(min, -1.0f, inputLimiter.y);
}

void BoatController::OnTriggerStay(Collider& zone) { onWaterSurface = onWaterSurface || zone.Object().Layer() == waterSurfaceLayer; }

void BoatController::OnPhysicsStep()
{
    // Takes the flag and clears it, so contact must be reported anew before each step. Without it
    // the boat isn't driven, and Steer() and ForwardVelo() keep their last values.
    isAfloat = std::exchange(onWaterSurface, false);
    if (!waterSurface)
        waterSurface = WaterSurface::Instance();
    if (!waterSurface || !isAfloat)
        return;
    ReadInput();
    waterSurface->Carry(*this, *rigid);
    Propel();
    // Propel above still uses the value from the step before; Turn, Lean and Sound come after the
    // update.
    forwardVelo = Dot(rigid->Velocity(), rigid->Rotation() * Vector3::Forward());
    Turn();
    Lean();
    Sound();
}

void BoatController::ReadInput()
{
    // Cleared first, so a boat that can't be controlled coasts with the motor at 0 instead of
    // keeping the last command.
    motor = steer = 0;
    const Handle<GameManager> game = GameManager::Instance();
    if (!canControl || (game && game->IsLoadingLevel)) // until the opening dialogue has ended
        return;
    const PlayerInput& player = PlayerInput::Instance();
    const HelmInput input{player.Throttle(), player.Brakes(), player.SteerInWorld()};
    motor = MotorCommand(input, autoReverse, inputLimiter, Dot(rigid->Velocity(), rigid->Rotation() * Vector3::Forward()) > 0);
    steer = input.steer;
}

/// The propeller is at the bottom of the stern, and the rudder deflects its thrust. Not while the boat brakes, which would turn it the
/// wrong way.
void BoatController::Propel()
{
    const Quaternion rotation = rigid->Rotation();
    Vector3 propeller = rigid->Position() + rotation * Vector3{0, -size.y / 2, -size.z / 2};
    if (propeller.y >= waterLevel)
        return;
    // In radians. With the default sensitivities, full steering gives 45 / 100 = 0.45 degrees.
    const float steeringAngle = steer * RudderSensivity() / 100 * std::numbers::pi_v<float> / 180;
    const Vector3 thrust = rotation * Vector3{-std::sin(steeringAngle), 0, std::cos(steeringAngle)};
    // Limits the height at which the force acts, and with it the lever that pitches the boat.
    propeller.y = std::clamp(propeller.y, -1.0f, 1.0f);
    constexpr float fullAstern = 2; // metres a second
    // Astern, the sideways push grows with the speed backwards: none while still moving ahead,
    // half at 1 m/s, all from 2 m/s.
    const float aside = motor > 0 ? motor : motor * Clamp01(-forwardVelo / fullAstern);
    rigid->AddForceAt(rotation * Vector3{-std::sin(steeringAngle) * aside, 0, std::cos(steeringAngle) * motor} * motorForce, propeller);
    if (enableFictitiousForce && steeringAngle != 0 && std::abs(motor) < 0.5f)
        rigid->AddForceAt(thrust * (std::min(Length(rigid->Velocity()), 30.0f) * forwardVelo * fictitiousForce), propeller);
}

void BoatController::Turn()
{
    const Vector3 up = rigid->Rotation() * Vector3::Up();
    // Proportional to the forward speed, so a boat at rest doesn't turn, and one going astern
    // turns the opposite way. Full steering at 10 m/s with the defaults gives 10 * 3 * 45 = 1350.
    const float torque = steer * forwardVelo * 3 * RudderSensivity();
    rigid->AddTorque(up * std::clamp(torque, -clampedMaxTorqueValue, clampedMaxTorqueValue));
    // With the rudder amidships, the keel soon ends the turn. A finger on the wheel hardly ever holds it there exactly.
    const float amidships = 1 - Clamp01(std::abs(steer) / 0.1f);
    // Damps only the spin about the boat's own up axis, fully at steer 0, by half at 0.05 and not
    // at all from 0.1.
    rigid->AddTorque(up * (-Dot(rigid->AngularVelocity(), up) * angularDrag * amidships), ForceMode::Acceleration);
}

/// Leans into the curve, and raises the bow with the speed.
void BoatController::Lean()
{
    const float dt = GameTime().Delta();
    const Vector3 angles = rigid->Rotation().EulerAngles();
    const float change = HeadingChange(angles.y, std::exchange(lastRotY, angles.y));
    if (distanceFromWaterLevel > defaultUnderwaterPos + 0.5f)
        multiT = Lerp(multiT, 0.0f, dt * 5);
    else
    {
        // DeltaAngle makes the angle signed: 350 degrees counts as a lean of 10, not as one beyond
        // the limit.
        const bool leansTooFar = std::abs(DeltaAngle(0, angles.z)) > maxZrot;
        // At 10 m/s, a heading change of 0.5 and the default rollForce, this is 10 * 0.5 * -2 =
        // -10.
        const float wanted = leansTooFar ? 0 : std::clamp(forwardVelo, -30.0f, 30.0f) * change * -rollForce;
        multiT = Lerp(multiT, wanted, dt * rollSpeed);
    }
    rigid->AddLocalTorque({addXrotForce * forwardVelo, 0, multiT});
    RightItself(*rigid);
}

void BoatController::Sound()
{
    engineAudioSource->volume = std::abs(motor) + 0.3f;
    // The pitch follows the motor slowly, between 0.3 at idle and 1 at full power, ahead or
    // astern.
    rpmPitch = Lerp(rpmPitch, std::abs(motor), GameTime().Delta() * 0.4f);
    engineAudioSource->pitch = rpmPitch * 0.7f + 0.3f;
}
}
