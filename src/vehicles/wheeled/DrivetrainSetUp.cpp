// Values derived from an engine's and a gearbox's settings.
#include "Axles.h"
#include "CarDynamics.h"
#include "Drivetrain.h"
#include "FuelTank.h"
#include "Wheel.h"
#include "WheeledSetup.h"
#include "engine/data/Log.h"
#include "engine/physics/RigidBody.h"
#include "mission/GameManager.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
void Drivetrain::OnCreate()
{
    engineTorqueFromFile = false;
    torqueRPMValues.clear();
    body = Get<RigidBody>();
    axles = Get<Axles>();
    fuelTanks = FindAllBelow<FuelTank>();
    poweredWheels = axles->rearAxle.wheels;
    // The handler clears blockWheels when the game starts; without a GameManager nothing is
    // subscribed here.
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameStarted, [this] { blockWheels = false; });
}

void Drivetrain::OnStart() { StartUp(); }

// Waits for a setup that is still loading, because everything after it is derived from the
// settings. CalcValues comes first, as it can supply the maxPowerRPM and maxNetTorque used for
// shiftUpRPM and the clutch. A zero in shiftUpRPM, clutch.maxTorque or shiftTime means "not set"
// and is replaced.
Routine Drivetrain::PrepareAndStart()
{
    // The handle is tested again after each wait, since the setup component may be gone by then.
    if (const Handle<WheeledSetup> setup = Get<WheeledSetup>(); setup && setup->IsEnabled())
        while (setup && setup->loadingSetup)
            co_await GameSeconds(0.02f);
    CalcValues(1, engineTorqueFromFile);
    if (shiftUpRPM == 0)
        shiftUpRPM = maxPowerRPM;
    FindGears();
    SetTransmission(transmission);
    if (clutch.maxTorque == 0)
        CalcClutchTorque();
    if (shiftTime == 0)
        shiftTime = 0.5f;
    SetFuelConsumptionAtCostantSpeed(fuelConsumptionAtCostantSpeed);
    SetFuelConsumptionSpeed(fuelConsumptionSpeed);
    lastGearRatio = gearRatios.back() * finalDriveRatio;
    RPMAtSpeedInLastGear = CalcRPMAtSpeedInLastGear(fuelConsumptionSpeed);
    // A speed of 50 gives 7200 s. The setter above has raised the speed to at least 1, so the
    // division stays finite.
    secondsToCover100Km = 100 / fuelConsumptionSpeed * 3600;
    CalcIdleThrottle();
    DisengageClutch();
    StartEngine();
}

// Searches from the back, so the last zero ratio counts as neutral. For {-3, 0, 3.5, 2} that makes
// neutral 1, first 2 and firstReverse 0. Without a zero the three indices keep their earlier
// values.
void Drivetrain::FindGears()
{
    const auto last = std::ranges::find(gearRatios.rbegin(), gearRatios.rend(), 0.0f);
    if (last == gearRatios.rend())
    {
        Log().Error(Get<CarDynamics>()->logName +
                    ": Neutral gear (a gear with value 0) is missing in gearRatios array. Neutral gear is mandatory (" + Object().Name() +
                    ")");
        return;
    }
    neutral = int(gearRatios.rend() - last) - 1;
    first = neutral + 1;
    firstReverse = neutral - 1;
}

// Starts at 1.5 times minRPM but stays below engageRPM, so the automatic clutch doesn't close at
// once: with minRPM 1000 and engageRPM 1200, 1500 is cut to 1080.
void Drivetrain::StartEngine()
{
    engineAngularVelo = std::clamp(1.5f * minRPM, 0.0f, 0.9f * engageRPM) * RPM2angularVelo;
    rpm = engineAngularVelo * angularVelo2RPM;
}

float Drivetrain::CalcEngineTorque(float factor, float rpm) const
{
    return factor *
           (engineTorqueFromFile ? TorqueAt(torqueRPMValues, rpm) : RatedTorque{maxPower, maxPowerRPM, maxTorque, maxTorqueRPM}.At(rpm));
}

float Drivetrain::CalcEngineFrictionTorque(float factor, float rpm) const
{
    return EngineFriction{maxPowerEngineTorque * factor * engineFrictionFactor, minRPM, maxRPM}.At(rpm);
}

// With total set, friction is deducted first, which gives the net power; otherwise it is the gross
// power.
float Drivetrain::CalcEnginePower(float rpm, bool total, float factor) const
{
    return PowerOf(CalcEngineTorque(factor, rpm) - (total ? CalcEngineFrictionTorque(factor, rpm) : 0), rpm);
}

void Drivetrain::CalcValues(float externalFactor, bool setMaxPower)
{
    // Writes a peak and its revs only if one was found, so the configured values survive an
    // unusable curve.
    const auto record = [&](float& value, float& atRPM, auto curve) {
        if (const Peak peak = FindPeak(minRPM, maxRPM, curve); peak.found)
        {
            value = peak.value;
            atRPM = peak.rpm;
        }
    };
    if (setMaxPower) // first, because the friction depends on it
    {
        record(maxTorque, maxTorqueRPM, [&](float at) { return CalcEngineTorque(1, at); });
        record(maxPower, maxPowerRPM, [&](float at) { return CalcEnginePower(at, false, 1); });
    }
    // Must stand between the two groups: it needs the final maxPowerRPM, and the friction in the
    // net curves below is scaled by it.
    maxPowerEngineTorque = CalcEngineTorque(1, maxPowerRPM);
    record(maxNetTorque, maxNetTorqueRPM, [&](float at) { return CalcEngineTorque(1, at) - CalcEngineFrictionTorque(1, at); });
    record(maxNetPower, maxNetPowerRPM, [&](float at) { return CalcEnginePower(at, true, 1); });
    curveFactor = externalFactor;
    originalMaxPower = maxPower;
}

// At maxPowerRPM x is 1 and the middle factor 1 + 1 - 1 leaves atMaxPower unchanged. Below
// maxTorqueRPM the torque is also reduced along a parabola: at half those revs rise is 1 - 0.25 =
// 0.75.
float Drivetrain::CalcEngineTorqueInt_reference(float factor, float RPM) const
{
    const float x = RPM / maxPowerRPM, rise = RPM < maxTorqueRPM ? 1 - (RPM / maxTorqueRPM - 1) * (RPM / maxTorqueRPM - 1) : 1;
    const float atMaxPower = 1000 * maxPower * CV2KW * curveFactor / (maxPowerRPM * RPM2angularVelo);
    return atMaxPower * (1 + x - x * x) * rise * factor;
}

// Finds the throttle at which the engine just overcomes its friction at minRPM. A friction of 1
// against a full torque of 3 gives 0.3334; rounding down would leave the engine slightly short. No
// friction gives 0, and friction without any torque gives 1.
void Drivetrain::CalcIdleThrottle()
{
    const float friction = CalcEngineFrictionTorque(powerMultiplier, minRPM), full = CalcEngineTorque(powerMultiplier, minRPM);
    idleNetTorque = full - friction;
    // Rounded up to a ten-thousandth.
    idlethrottle = friction <= 0 ? 0 : full > 0 ? std::min(std::ceil(friction / full * 10000) / 10000, 1.0f) : 1;
    idlethrottleMinRPMDown = idlethrottle;
}

// Leaves the clutch a margin over the engine: a maxNetTorque of 250 gives 400. Rounding comes
// before powerMultiplier, so the result needn't be whole.
void Drivetrain::CalcClutchTorque()
{
    clutchMaxTorque = std::nearbyint(maxNetTorque * 1.6f) * powerMultiplier;
    clutch.maxTorque = clutchMaxTorque;
}

void Drivetrain::SetTransmission(Transmissions value)
{
    // All wheels are reset first, so that wheels losing their drive keep no inertia or locking
    // torque from the earlier layout.
    for (const Handle<Wheel>& wheel : axles->allWheels)
    {
        wheel->lockingTorqueImpulse = wheel->drivetrainInertia = 0;
        wheel->isPowered = false;
    }
    poweredWheels.clear();
    axles->ForEach([&](Axle& axle) {
        // XWD leaves each axle's own powered flag as it was set; the other layouts overwrite it.
        if (value != Transmissions::XWD)
            axle.powered = value == Transmissions::AWD || &axle == (value == Transmissions::FWD ? &axles->frontAxle : &axles->rearAxle);
        if (!axle.powered)
            return;
        for (const Handle<Wheel>& wheel : axle.wheels)
        {
            wheel->isPowered = true;
            poweredWheels.push_back(wheel);
        }
    });
    // Four powered wheels get 0.25 each. At least one powered axle with wheels is needed for a
    // finite share.
    drivetrainFraction = 1 / float(poweredWheels.size());
}

// For speed 100, a last gear of 1, finalDriveRatio 4 and a radius of 0.3 this is 400 / (0.6 *
// 0.1885), about 3537. Returns 0 if the front axle has no left wheel.
float Drivetrain::CalcRPMAtSpeedInLastGear(float speed) const
{
    const Handle<Wheel>& wheel = axles->frontAxle.leftWheel;
    return speed > 0 && wheel ? speed * std::abs(gearRatios.back()) * finalDriveRatio / (2 * wheel->radius * 0.1885f) : 0;
}

void Drivetrain::SetFuelConsumptionAtCostantSpeed(float value) { fuelConsumptionAtCostantSpeed = std::max(value, 0.0f); }
void Drivetrain::SetFuelConsumptionSpeed(float value) { fuelConsumptionSpeed = std::max(value, 1.0f); }
}
