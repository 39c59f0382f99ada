/*
 * Takes the driver's input once per frame and turns it into throttle, brake and steering in each
 * physics step. OnUpdate fills the input fields, where cruise control and automatic reverse may
 * still change them. OnPhysicsStep moves the smoothed values towards these, lets the aids limit
 * them, and passes them to the drivetrain and the wheels. The smoothed values carry over, so a cut
 * by an aid is also where the next step's smoothing starts.
 */
#include "CarController.h"

#include "Axles.h"
#include "CarDynamics.h"
#include "Drivetrain.h"
#include "Wheel.h"
#include "engine/math/Approach.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/InputSmoothing.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float step = GameClock::Step();
constexpr float standstill = 0.5f; // m/s
}

void CarController::Describe(Fields<CarController>& fields)
{
    fields.Add<&CarController::smoothInput, &CarController::throttleTime, &CarController::throttleReleaseTime,
               &CarController::maxThrottleInReverse, &CarController::brakesTime, &CarController::brakesReleaseTime,
               &CarController::steerTime, &CarController::steerReleaseTime, &CarController::veloSteerTime,
               &CarController::veloSteerReleaseTime, &CarController::steerCorrectionFactor, &CarController::steerAssistance,
               &CarController::SteerAssistanceMinVelocity, &CarController::TCS, &CarController::TCSThreshold,
               &CarController::TCSMinVelocity, &CarController::ABS, &CarController::ABSThreshold, &CarController::ABSMinVelocity,
               &CarController::ESP, &CarController::ESPStrength, &CarController::ESPMinVelocity>();
}

void CarController::DescribeState(StateFields<CarController>& state)
{
    state
        .Blended<&CarController::steering, &CarController::throttle, &CarController::brake, &CarController::steerInput,
                 &CarController::throttleInput, &CarController::brakeInput, &CarController::handbrakeInput, &CarController::clutchInput,
                 &CarController::velo, &CarController::veloKmh>()
        .Stepped<&CarController::startEngineInput, &CarController::brakeKey, &CarController::accelKey, &CarController::reverse,
                 &CarController::speedControl, &CarController::limitSpeedValue, &CarController::steerLimit, &CarController::onlyBrakes,
                 &CarController::stillAccelerates>();
}

void CarController::OnStart()
{
    body = Get<RigidBody>();
    cardynamics = Get<CarDynamics>();
    drivetrain = Get<Drivetrain>();
    axles = Get<Axles>();
    vehicle = Get<Vehicle>();
    // A brake held from before the start must be released before it can drive the vehicle
    // backwards.
    onlyBrakes = PlayerInput::Instance().Brakes() > 0; // since the stop that ended the step before
}

void CarController::SetSpeedControl(bool value)
{
    speedControl = value;
    limitSpeedValue = velo;
    // Between updates throttleInput is the pedal that drives, even in reverse, because
    // ChooseDirection has swapped the two by then.
    stillAccelerates = value && throttleInput > 0;
}

void CarController::OnUpdate()
{
    if (GameTime().Scale() == 0)
        return; // the keys control a menu or the rewind then
    const DriverInput input = GetInput();
    throttleInput = input.throttle;
    brakeInput = input.brake;
    steerInput = PlayerInput::Instance().ReverseSteering() ? -input.steer : input.steer;
    handbrakeInput = input.handbrake;
    clutchInput = input.clutch;
    startEngineInput = input.startEngine;
    // Runs before ChooseDirection and so sees the pedals unswapped, with the direction of the last
    // update. The raw input is read anew each time, so a throttle set by cruise control is not
    // taken for the driver's.
    HoldSpeed();
    if (!drivetrain->changingGear && input.targetGear != drivetrain->gear)
        drivetrain->Shift(input.targetGear);
    ChooseDirection();
    // Taken after the swap but before the automatic hold below, so that a vehicle held at a
    // standstill doesn't count as braked by the driver.
    brakeKey = brakeInput > 0;
    accelKey = throttleInput > 0;
    if (brakeInput < 0.1f && throttleInput < 0.1f && velo <= cardynamics->habits.maxVelo)
        brakeInput = 1; // holds the vehicle at a standstill
}

void CarController::HoldSpeed()
{
    if (!speedControl)
        return;
    // Backwards the pedals have changed places.
    float& drives = reverse ? brakeInput : throttleInput;
    const float stops = reverse ? throttleInput : brakeInput;
    // Once the pedal is released this stays false, and the speed reached by then is the one to
    // hold.
    stillAccelerates = stillAccelerates && drives > 0;
    // Braking, the handbrake or a new press of the throttle ends cruise control. Otherwise the
    // throttle is switched fully on or off: with 20 m/s to hold, 19.5 gives 1 and 20 gives 0.
    if (stops > 0 || handbrakeInput > 0 || (drives > 0 && !stillAccelerates))
        SetSpeedControl(false);
    else if (stillAccelerates)
        limitSpeedValue = velo;
    else
        drives = limitSpeedValue > standstill && velo < limitSpeedValue ? 1 : 0;
}

void CarController::ChooseDirection()
{
    if (!drivetrain->automatic || !drivetrain->autoReverse)
    {
        // Without automatic reverse the pedals never change places; onlyBrakes just waits for the
        // brake's release.
        reverse = false;
        onlyBrakes = onlyBrakes && brakeInput > 0;
        return;
    }
    const auto choose = [&](bool backwards, int gear) {
        reverse = backwards;
        if (drivetrain->gear != gear)
            drivetrain->Shift(gear);
    };
    const bool stays = vehicle && (vehicle->staysAtStop || !vehicle->CanDrive());
    const bool wantsBack = brakeInput > 0 && throttleInput <= 0 && velo <= standstill;
    // Stays set while the brake is held, even after the reason to stay is gone. Releasing the
    // brake clears it, and the next press selects reverse.
    onlyBrakes = wantsBack && !reverse && (stays || onlyBrakes);
    if (wantsBack && !onlyBrakes)
        choose(true, drivetrain->firstReverse);
    // Above standstill speed the direction is kept, so while the car rolls backwards the throttle
    // pedal brakes it first.
    if (throttleInput > 0 && velo <= standstill)
        choose(false, drivetrain->first);
    if (reverse)
        std::swap(throttleInput, brakeInput);
}

void CarController::OnPhysicsStep()
{
    // Copied first, because all the steps below compare with this speed.
    velo = cardynamics->velo;
    veloKmh = velo * 3.6f;
    onGround = drivetrain->OnGround();
    Smooth();
    AssistSteering();
    LimitThrottle();
    // Clamped after the aids and before use; the test for exactly 1 below and the wheels rely on
    // the range.
    brake = Clamp01(brake);
    steering = std::clamp(steering, -1.0f, 1.0f);
    if (isQuadAnimationController && !(vehicle && vehicle->IsFrozen())) // fixed, it would no longer touch the wall that it leans on
        body->SetKinematic(brake == 1 && velo <= standstill && onGround && !(vehicle && vehicle->LeansOnSomething()));
    Brake();

    drivetrain->throttle = throttle;
    drivetrain->startEngine = startEngineInput;
    // The pedal is the inverse of the position: pressed by 0.25, it sets 0.75. With an automatic
    // clutch, an untouched pedal sets nothing here.
    if (clutchInput != 0 || !drivetrain->autoClutch)
        drivetrain->clutch.SetClutchPosition(1 - clutchInput);
}

void CarController::Smooth()
{
    // An automatic gearbox takes the foot off the throttle while it changes gear.
    const bool lifts = drivetrain->changingGear && drivetrain->automatic;
    const float wantedThrottle = lifts ? 0 : throttleInput;
    if (!smoothInput)
    {
        steering = steerInput;
        brake = brakeInput;
        throttle = wantedThrottle;
        return;
    }
    const float scale = GameTime().Scale(); // the driver's hands don't slow down with the game
    // At half speed the steering gets twice the step. At a scale of 0.05 or less it gets 0, which
    // avoids a division by zero and huge steps.
    steering = SmoothSteer(steering, steerInput, {steerTime, steerReleaseTime, veloSteerTime, veloSteerReleaseTime, steerCorrectionFactor},
                           velo, scale > 0.05f ? step / scale : 0);
    throttle = SmoothPedal(throttle, wantedThrottle, throttleTime, throttleReleaseTime, step);
    brake = SmoothPedal(brake, brakeInput, brakesTime, brakesReleaseTime, step);
}

void CarController::AssistSteering()
{
    // Resetting drops the limit built up so far, so that it doesn't act on the next drive above
    // the minimum speed.
    if (!steerAssistance || drivetrain->ratio <= 0 || veloKmh <= SteerAssistanceMinVelocity)
        return steerLimit.Reset();
    float lateralSlip = 0;
    for (const Handle<Wheel>& wheel : axles->allWheels)
        lateralSlip += wheel->lateralSlip;
    // A signed mean, in which opposite slips cancel out: 0.2 and -0.1 give 0.05. It needs at least
    // one wheel.
    lateralSlip /= float(axles->allWheels.size());
    steering = AssistedSteering(steering, steerLimit.Update(lateralSlip, step), lateralSlip, 0.2f);
}

void CarController::LimitThrottle()
{
    float maxThrottle = 1;
    const float idle = drivetrain->idlethrottle;
    const bool drives = drivetrain->ratio > 0 && onGround;
    TCSTriggered = ESPTriggered = false;
    if (TCS && drives && drivetrain->clutch.GetClutchPosition() >= 0.9f && throttle > idle && veloKmh > TCSMinVelocity)
    {
        // PoweredSlip gives 0 where the vehicle's habits forbid the aids to cut the throttle.
        maxThrottle = TractionLimit(PoweredSlip(), TCSThreshold + externalTCSThreshold);
        TCSTriggered = maxThrottle < 1;
    }
    // The test of velo keeps SlideAngle from judging a direction at a crawl, however low the
    // minimum speed is set.
    if (ESP && drives && veloKmh > ESPMinVelocity && velo > 1)
    {
        const float angle = SlideAngle();
        if (cardynamics->habits.aidsCutThrottle)
            maxThrottle = StabilityLimit(maxThrottle, angle, ESPStrength, idle);
        // About 5.7 degrees. It is reported even if the throttle is not cut.
        ESPTriggered = std::abs(angle) > 0.1f;
    }
    // The order decides: the rev limiter comes before everything, and its release restores the
    // pedal at once instead of smoothing up from 0. The last branch, for neutral and reverse,
    // fades the throttle out near the top speed backwards: with fastestBack 8 and a speed of 7.6
    // m/s, at most 0.4 is left.
    if (drivetrain->revLimiterTriggered)
        throttle = 0;
    else if (drivetrain->revLimiterReleased)
        throttle = throttleInput;
    else if (throttle < idle)
        throttle = idle;
    else if (drivetrain->gearRatios[drivetrain->gear] > 0)
        throttle = std::min(throttle, maxThrottle);
    else
        throttle = std::min({throttle, maxThrottleInReverse, std::max(0.0f, cardynamics->habits.fastestBack - velo)});
}

float CarController::PoweredSlip() const
{
    float most = 0;
    if (!cardynamics->habits.aidsCutThrottle)
        return most;
    // One slipping wheel is enough. Longitudinal slip counts only when positive, sideways slip in
    // both directions: -0.4 and -0.2 give 0.2.
    for (const Handle<Wheel>& wheel : drivetrain->poweredWheels)
        most = std::max({most, wheel->longitudinalSlip, std::abs(wheel->lateralSlip)});
    return most;
}

float CarController::SlideAngle() const
{
    const SceneObject& car = Object();
    const Vector3 direction = Normalized(ProjectOnPlane(body->Velocity(), car.Up()));
    // The dot product is the sine of the angle to the car's forward axis. Moving 30 degrees to the
    // right gives 0.5 and so about -0.52 radians. The clamp keeps rounding errors out of asin,
    // which is undefined beyond 1.
    return -std::asin(std::clamp(Dot(direction, car.Right()), -1.0f, 1.0f));
}

void CarController::Brake()
{
    const bool antiLock = ABS && brake > 0 && veloKmh > ABSMinVelocity && onGround;
    ABSTriggered = false;
    for (const Handle<Wheel>& handle : axles->allWheels)
    {
        Wheel& wheel = *handle;
        // Decided for each wheel and anew in each step, so the others go on braking. The handbrake
        // is not released.
        const bool released = antiLock && IsLocking(wheel.longitudinalSlip, ABSThreshold);
        ABSTriggered |= released;
        wheel.brake = released ? 0 : brake;
        wheel.handbrake = handbrakeInput;
        wheel.steering = steering;
    }
}
}
