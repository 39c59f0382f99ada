/*
 * Simulates a vehicle's engine, clutch and differential in fixed physics steps. A step gathers
 * impulses and inertias from the powered wheels, derives the engine's torque from throttle and
 * fuel, lets the clutch exchange an impulse between engine and differential, and passes the
 * differential's change of speed back to the wheels. The engine's and the differential's speeds
 * carry over from step to step, and rpm is derived from the former. The calls must keep their
 * order, since they hand results on through member fields.
 */
#include "Drivetrain.h"

#include "CarController.h"
#include "FuelTank.h"
#include "Wheel.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/Finite.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Drivetrain> registered;

constexpr float step = GameClock::Step();
// Below this the engine counts as standing still: it yields no net torque, and the differential is
// held at zero unless the starter was turning.
constexpr float stalledRPM = 20;
}

void Describe(Names<Drivetrain::Transmissions>& names)
{
    using enum Drivetrain::Transmissions;
    names.Add<RWD, FWD, AWD, XWD>();
}

void Drivetrain::Describe(Fields<Drivetrain>& fields)
{
    fields
        .Add<&Drivetrain::maxPower, &Drivetrain::maxPowerRPM, &Drivetrain::maxTorque, &Drivetrain::maxTorqueRPM, &Drivetrain::minRPM,
             &Drivetrain::maxRPM, &Drivetrain::engineInertia, &Drivetrain::engineFrictionFactor, &Drivetrain::engineOrientation,
             &Drivetrain::canStall, &Drivetrain::revLimiter, &Drivetrain::revLimiterTime, &Drivetrain::transmission,
             &Drivetrain::gearRatios, &Drivetrain::finalDriveRatio, &Drivetrain::drivetrainInertia,
             &Drivetrain::differentialLockCoefficient, &Drivetrain::shifter, &Drivetrain::automatic, &Drivetrain::autoReverse,
             &Drivetrain::autoClutch, &Drivetrain::shiftDownRPM, &Drivetrain::shiftUpRPM, &Drivetrain::shiftTime, &Drivetrain::engageRPM,
             &Drivetrain::disengageRPM>()
        .Add("fuelConsumptionAtCostantSpeed", &Drivetrain::FuelConsumptionAtCostantSpeed, &Drivetrain::SetFuelConsumptionAtCostantSpeed)
        .Add("fuelConsumptionSpeed", &Drivetrain::FuelConsumptionSpeed, &Drivetrain::SetFuelConsumptionSpeed);
}

void Drivetrain::DescribeState(StateFields<Drivetrain>& state)
{
    state
        .Blended<&Drivetrain::engineAngularVelo, &Drivetrain::rpm, &Drivetrain::throttle, &Drivetrain::differentialSpeed,
                 &Drivetrain::netTorque, &Drivetrain::netTorqueImpulse, &Drivetrain::clutchDragImpulse, &Drivetrain::idlethrottle,
                 &Drivetrain::velo, &Drivetrain::slipRatio, &Drivetrain::idealSlipRatio, &Drivetrain::wheelImpulse,
                 &Drivetrain::rotationalInertia, &Drivetrain::steadyInertia, &Drivetrain::startTorque, &Drivetrain::startThrottle>()
        .Stepped<&Drivetrain::clutch, &Drivetrain::engaging, &Drivetrain::gear, &Drivetrain::nextGear, &Drivetrain::ratio,
                 &Drivetrain::changingGear, &Drivetrain::shiftImmediately, &Drivetrain::shiftTriggered, &Drivetrain::soundPlayed,
                 &Drivetrain::shiftingFor, &Drivetrain::CanShiftAgain, &Drivetrain::sinceShift, &Drivetrain::startEngine,
                 &Drivetrain::starterTime, &Drivetrain::starterRest, &Drivetrain::revLimiterTriggered, &Drivetrain::revLimiterReleased,
                 &Drivetrain::revLimiterTimer>();
}

void Drivetrain::OnPhysicsStep()
{
    if (shifter)
        automatic = false;
    // Reverse has a negative ratio and neutral has 0, which Couple takes as disconnected. Second
    // in the default list after neutral is 1.91 * 6.09, about 11.6.
    ratio = gearRatios[gear] * finalDriveRatio;
    // Fades out as the engine rises above idle. With minRPM 1000 and maxRPM 6000, the factor is 1
    // at 1000 rpm, 0.5 at 1250 and 0.4 at 1300, and above that the idle throttle is 0.
    idlethrottle = rpm <= minRPM + 0.05f * maxRPM ? idlethrottleMinRPMDown * (minRPM + 500 - std::max(rpm, minRPM)) * 0.002f : 0;
    currentPower = CalcEnginePower(rpm, true, powerMultiplier);
    velo = std::abs(Object().DirectionToLocal(body->Velocity()).z);
    UpdateAutoClutch();
    if (changingGear)
        DoGearShifting();
    else
        shiftingFor = -1;
    if (automatic)
        ChooseGear();
    ReadWheels();
    BurnFuel();
    TurnEngine();
    RunStarter();
    // Needs the results of both TurnEngine and RunStarter; Couple then applies it to the engine's
    // speed.
    netTorqueImpulse = (netTorque + startTorque) * step;
    LimitSpeed();
    Couple();
    DriveWheels();
    UpdateRevLimiter();
}

void Drivetrain::ReadWheels()
{
    meanSpin = 0;
    if (!blockWheels)
    {
        // Impulses and inertias are summed over the wheels, while speeds are weighted with
        // drivetrainFraction to give a mean. While the wheels are blocked, the old sums stay and
        // meanSpin is 0.
        wheelImpulse = rotationalInertia = steadyInertia = wheelTireVelo = 0;
        for (const Handle<Wheel>& handle : poweredWheels)
        {
            const Wheel& wheel = *handle;
            wheelImpulse += wheel.wheelImpulse;
            rotationalInertia += wheel.rotationalInertia;
            steadyInertia += wheel.steadyInertia;
            wheelTireVelo += wheel.wheelTireVelo * drivetrainFraction;
            meanSpin += wheel.angularVelocity * drivetrainFraction;
        }
    }
    // startTorque is still that of the previous step here, because RunStarter comes later.
    if (rpm < stalledRPM && startTorque == 0)
        differentialSpeed = wheelImpulse = 0;
}

// Works out the consumption and whether there is fuel; it takes nothing out of the tanks.
void Drivetrain::BurnFuel()
{
    fuel = true;
    // A vehicle without tanks never runs dry.
    if (fuelTanks.empty())
        return;
    if (RPMAtSpeedInLastGear != 0)
    {
        // Relative to the reference speed, and never reckoned below 50 km/h. At 130 km/h with a
        // reference of 130 this is 1, so full throttle at the matching rpm burns the reference
        // amount in the time that 100 km take.
        const float speed = std::max(velo * 3.6f, 50.0f) / fuelConsumptionSpeed;
        istantConsumption = speed * speed * rpm * throttle * fuelConsumptionAtCostantSpeed / (RPMAtSpeedInLastGear * secondsToCover100Km);
    }
    // Litres a second divided by metres a second are litres a metre: 0.002 at 25 m/s makes 8
    // litres on 100 km. Near standstill the quotient would grow without bound, so it reads 0.
    currentConsumption = velo > 1 ? istantConsumption / velo * 100000 : 0;
    fuel = std::ranges::any_of(fuelTanks, [](const Handle<FuelTank>& tank) { return tank && tank->CurrentFuel() != 0; });
}

void Drivetrain::TurnEngine()
{
    torque = fuel ? Finite(CalcEngineTorque(powerMultiplier, rpm), "engine's torque") * (throttle + startThrottle) : 0;
    // Friction is left out at a standstill, where it would otherwise push the engine backwards.
    netTorque = rpm >= stalledRPM ? torque - CalcEngineFrictionTorque(powerMultiplier, rpm) : 0;
}

// Turns the engine in pulses of about 0.11 s with rests of about 0.21 s, until it reaches minRPM
// or startEngine is cleared.
void Drivetrain::RunStarter()
{
    startTorque = 0;
    // Opens the throttle below idle even without the starter: at 400 rpm with minRPM 1000 it adds
    // 0.6. TurnEngine uses it in the next step.
    startThrottle = rpm < minRPM ? 1 - rpm / minRPM : 0;
    starterRest = std::max(starterRest - step, 0.0f);
    if (!startEngine || rpm >= minRPM || starterRest > 0)
    {
        starterTime = 0;
        return;
    }
    starterTime += step;
    if (starterTime > 0.11f)
        starterRest = 0.21f;
    startThrottle = 1;
    startTorque = fuel ? idleNetTorque : 0;
}

void Drivetrain::LimitSpeed()
{
    const float most = maxRPM * RPM2angularVelo, least = minRPM * RPM2angularVelo;
    if (engineAngularVelo >= most)
    {
        // Only a limiter with no delay caps the speed here. Otherwise the trigger is set, and
        // UpdateRevLimiter times it, or drops it if there is no limiter.
        if (revLimiter && revLimiterTime == 0)
            engineAngularVelo = most;
        else
            revLimiterTriggered = true;
    }
    else
        engineAngularVelo = std::max(engineAngularVelo, canStall ? 0 : least);
    rpm = engineAngularVelo * angularVelo2RPM;
}

void Drivetrain::Couple()
{
    const float engine = engineInertia * powerMultiplier * externalMultiplier;
    // A slipping clutch separates the wheels from the engine's inertia. Without this minimum they would chatter.
    const float wheels = externalMultiplier * powerMultiplier * drivetrainInertia +
                         (clutch.clutch_position < 1 ? std::max(rotationalInertia, steadyInertia) : rotationalInertia);
    if (ratio != 0 && clutch.clutch_position != 0)
        clutchDragImpulse = clutch.GetDragImpulse(engineAngularVelo, differentialSpeed * ratio, engine, wheels, ratio, wheelImpulse,
                                                  netTorqueImpulse, step);
    else
    {
        clutchDragImpulse = 0;
        // With neutral or an open clutch nothing ties the differential to the engine, so it takes
        // up the wheels' mean speed.
        differentialSpeed = meanSpin;
        if (autoClutch)
            DisengageClutch();
        TwistBody();
    }
    // The drag taken from the engine reaches the wheels multiplied by the ratio. With an engine
    // inertia of 0.3, a net impulse of 3 and a drag of 1.5, the engine gains 5 rad/s; at ratio 10,
    // wheels of inertia 5 gain 3 rad/s from that drag.
    engineAngularVelo = Finite(engineAngularVelo + (netTorqueImpulse - clutchDragImpulse) / engine, "engine's speed");
    differentialSpeed = Finite(differentialSpeed + (wheelImpulse + clutchDragImpulse * ratio) / wheels, "differential's speed");
}

// The body's twist is limited to 2000 N·m either way, so a net torque of 2500 counts as 2000.
void Drivetrain::TwistBody() { body->AddTorque(engineOrientation * -std::clamp(netTorque, -2000.0f, 2000.0f)); }

void Drivetrain::DriveWheels()
{
    slipRatio = idealSlipRatio = 0;
    if (blockWheels)
        return;
    const float change = differentialSpeed - meanSpin; // the same for all wheels, which keeps their differences
    // The drivetrain's inertia as felt at a wheel grows with the square of the ratio, and vanishes
    // in neutral or with the clutch open.
    const float inertia =
        drivetrainFraction * ratio * ratio * externalMultiplier * powerMultiplier * drivetrainInertia * clutch.clutch_position;
    // At maxRPM 6000 and ratio 10 a wheel may turn at 600 rpm. In neutral the division gives
    // infinity, which means no limit.
    const float mostSpin = maxRPM / (std::abs(ratio) * angularVelo2RPM);
    for (const Handle<Wheel>& handle : poweredWheels)
    {
        Wheel& wheel = *handle;
        if (revLimiter)
            wheel.angularVelocity = std::min(wheel.angularVelocity, mostSpin);
        // Pulls a wheel towards the mean: at a mean of 20 and a wheel at 22, a coefficient of 80
        // gives -160 * step. It has to precede the change of speed below, because meanSpin is from
        // before it.
        wheel.lockingTorqueImpulse = (meanSpin - wheel.angularVelocity) * differentialLockCoefficient * step;
        wheel.drivetrainInertia = inertia;
        wheel.angularVelocity += change;
        slipRatio += wheel.slipRatio * drivetrainFraction;
        idealSlipRatio += wheel.idealSlipRatio * drivetrainFraction;
    }
}

void Drivetrain::UpdateRevLimiter()
{
    // Stays true for one step only, the one in which the limiter lets go.
    revLimiterReleased = false;
    if (!revLimiter)
        revLimiterTriggered = false;
    if (!revLimiterTriggered)
        return;
    revLimiterTimer += step;
    if (revLimiterTimer < revLimiterTime)
        return;
    revLimiterTimer = 0;
    revLimiterTriggered = false;
    revLimiterReleased = true;
}

bool Drivetrain::OnGround() const
{
    // Looks at the powered wheels alone, and is false if there are none.
    return std::ranges::any_of(poweredWheels, [](const Handle<Wheel>& wheel) { return wheel->onGroundDown; });
}
}
