#pragma once

#include "ControllerFollower.h"
#include "UpdateOrder.h"
#include "engine/object/Component.h"
#include "vehicles/Clutch.h"
#include "vehicles/EngineCurve.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
class Axles;
class FuelTank;
class Wheel;

/// Engine, clutch, gearbox and differential.
class Drivetrain : public engine::Component, public ControllerFollower
{
public:
    static constexpr int updateOrder = UpdateOrder::Drivetrain;

    enum class Transmissions
    {
        RWD,
        FWD,
        AWD,
        XWD, ///< the axles that are marked as powered
    };

    // The engine.
    bool engineTorqueFromFile = false; ///< torqueRPMValues count, not the rated values
    std::vector<TorquePoint> torqueRPMValues;
    float maxPower = 210; ///< CV
    float maxPowerRPM = 5000;
    float maxTorque = 360; ///< N·m
    float maxTorqueRPM = 2500;
    float minRPM = 1000;
    float maxRPM = 6000;
    float engineInertia = 0.3f;
    float engineFrictionFactor = 0.25f; ///< fraction of the torque at maximum power, at maxRPM
    engine::Vector3 engineOrientation{0, 0, 1};
    bool canStall = false;
    bool revLimiter = false;
    float revLimiterTime = 0.1f; ///< s; 0: a hard cap
    float powerMultiplier = 1;
    float externalMultiplier = 1;

    // Clutch and gears.
    Clutch clutch;
    Transmissions transmission = Transmissions::RWD;
    std::vector<float> gearRatios{-2.66f, 0, 2.66f, 1.91f, 1.39f, 1.0f, 0.71f}; ///< reverse, one neutral, forward
    float finalDriveRatio = 6.09f;
    float drivetrainInertia = 0.02f;
    float differentialLockCoefficient = 80;
    bool shifter = false; ///< every shift is immediate, none automatic
    bool automatic = true;
    bool autoReverse = true;
    bool autoClutch = true;
    float shiftDownRPM = 2000;
    float shiftUpRPM = 0; ///< 0: maxPowerRPM
    float shiftTime = 0.5f;
    float clutchMaxTorque = 0;
    float engageRPM = 1500;
    float disengageRPM = 1000;

    // Set by the CarController.
    float throttle = 0;
    bool startEngine = false;

    // State.
    bool blockWheels = true; ///< until the game starts, the wheels are not driven
    int neutral = 1;
    int first = 0;
    int firstReverse = 0;
    int gear = 1; ///< index into gearRatios
    int nextGear = 0;
    bool changingGear = false;
    bool shiftTriggered = false; ///< a gear has been engaged; the car's sound answers with soundPlayed
    bool soundPlayed = false;
    float rpm = 0;
    float velo = 0; ///< m/s, never negative
    float ratio = 0;
    float torque = 0;
    float netTorque = 0;
    float currentPower = 0; ///< CV
    float idlethrottle = 0;
    float slipRatio = 0;
    float idealSlipRatio = 0;
    float wheelTireVelo = 0;
    float differentialSpeed = 0; ///< rad/s at the wheels
    float clutchDragImpulse = 0;
    bool engaging = false;
    bool revLimiterTriggered = false;
    bool revLimiterReleased = false;
    bool fuel = true;
    float istantConsumption = 0;  ///< litres a second
    float currentConsumption = 0; ///< litres on 100 km
    std::vector<engine::Handle<Wheel>> poweredWheels;
    std::vector<engine::Handle<FuelTank>> fuelTanks;

    // Worked out at the start.
    float maxNetPower = 0;
    float maxNetPowerRPM = 0;
    float maxNetTorque = 0;
    float maxNetTorqueRPM = 0;
    float maxPowerEngineTorque = 0; ///< the torque at maxPowerRPM
    float originalMaxPower = 210;
    float curveFactor = 1;
    float idleNetTorque = 0;
    float lastGearRatio = 0;
    float RPMAtSpeedInLastGear = 0;
    float secondsToCover100Km = 0;

    static void Describe(engine::Fields<Drivetrain>& fields);
    static void DescribeState(engine::StateFields<Drivetrain>& state);

    /// Litres on 100 km at fuelConsumptionSpeed in the last gear.
    float FuelConsumptionAtCostantSpeed() const { return fuelConsumptionAtCostantSpeed; }
    void SetFuelConsumptionAtCostantSpeed(float value);
    float FuelConsumptionSpeed() const { return fuelConsumptionSpeed; } ///< km/h
    void SetFuelConsumptionSpeed(float value);

    /// Works out all that follows from the settings, and starts the engine; waits for a setup that is still being read.
    /// Runs at the start, and once more when the player's vehicle has got its upgrades.
    void StartUp() { StartRoutine(PrepareAndStart(), "start up"); }

    void Shift(int m_gear);
    void StartEngine();
    void CalcValues(float externalFactor, bool setMaxPower);
    float CalcEngineTorque(float factor, float rpm) const;
    /// A smooth curve through the greatest power alone, to compare with.
    float CalcEngineTorqueInt_reference(float factor, float RPM) const;
    float CalcEngineFrictionTorque(float factor, float rpm) const;
    float CalcEnginePower(float rpm, bool total, float factor) const;
    void CalcIdleThrottle();
    void CalcClutchTorque();
    /// Chooses the wheels that the engine drives.
    virtual void SetTransmission(Transmissions value);
    float CalcRPMAtSpeedInLastGear(float speed) const;
    bool OnGround() const;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnPhysicsStep() override;

    /// Twists the body against the engine when it revs without a load.
    virtual void TwistBody();

    engine::Handle<engine::RigidBody> body;
    engine::Handle<Axles> axles;
    float drivetrainFraction = 1; ///< a powered wheel's share

private:
    engine::Routine PrepareAndStart();
    void FindGears();
    EngineFriction Friction(float factor) const;

    // The parts of a physics step, in their order.
    void UpdateAutoClutch();
    void DoGearShifting();
    void ChooseGear();
    void ReadWheels();
    void BurnFuel();
    void TurnEngine();
    void RunStarter();
    void LimitSpeed();
    void Couple();
    void DriveWheels();
    void UpdateRevLimiter();

    void EngageClutch();
    void DisengageClutch();

    float rotationalInertia = 0; ///< of all powered wheels
    float steadyInertia = 0;
    float wheelImpulse = 0;
    float meanSpin = 0; ///< of the powered wheels, rad/s
    float engineAngularVelo = 0;
    float netTorqueImpulse = 0;
    float idlethrottleMinRPMDown = 0;
    float startTorque = 0;
    float startThrottle = 0;
    float starterTime = 0; ///< s since the starter's pulse began
    float starterRest = 0; ///< s until the next pulse
    float revLimiterTimer = 0;
    float shiftingFor = -1; ///< s; negative while no timed shift runs
    float sinceShift = 0;   ///< s since the last shift; the gearbox waits a while before the next one
    bool CanShiftAgain = true;
    bool shiftImmediately = false;
    float fuelConsumptionAtCostantSpeed = 4.3f;
    float fuelConsumptionSpeed = 130;
};
void Describe(engine::Names<Drivetrain::Transmissions>& names);
}
