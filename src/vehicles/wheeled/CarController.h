#pragma once

#include "UpdateOrder.h"
#include "engine/object/Component.h"
#include "vehicles/DriverAids.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
class Axles;
class CarDynamics;
class Drivetrain;
class Vehicle;
class Wheel;

/// What the driver does.
struct DriverInput
{
    float throttle = 0;
    float brake = 0;
    float steer = 0; ///< −1 left to 1 right
    float handbrake = 0;
    float clutch = 0; ///< 1: the pedal is down
    bool startEngine = false;
    int targetGear = 0;
};

/// Drives: smooths what the driver does, lets the driving aids have their say, and hands it on to engine and wheels.
class CarController : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Controller;

    // What reaches the car.
    float brake = 0;
    float throttle = 0;
    float steering = 0;
    bool brakeKey = false; ///< the brake is pressed; in automatic reverse that is the other pedal
    bool accelKey = false;

    // What the driver does.
    float steerInput = 0;
    float brakeInput = 0;
    float throttleInput = 0;
    float handbrakeInput = 0;
    float clutchInput = 0;
    bool startEngineInput = false;

    // Smoothing, in seconds for the whole way.
    bool smoothInput = true;
    float throttleTime = 0.1f;
    float throttleReleaseTime = 0.1f;
    float maxThrottleInReverse = 1;
    float brakesTime = 0.1f;
    float brakesReleaseTime = 0.1f;
    float steerTime = 0.1f;
    float steerReleaseTime = 0.1f;
    float veloSteerTime = 0.05f; ///< more for each m/s
    float veloSteerReleaseTime = 0.05f;
    float steerCorrectionFactor = 0; ///< faster when the wheel crosses to the other side

    // Driving aids. Speeds in km/h.
    bool steerAssistance = true;
    float SteerAssistanceMinVelocity = 20;
    bool TCS = true;
    float TCSThreshold = 0;
    float TCSMinVelocity = 20;
    float externalTCSThreshold = 0;
    bool ABS = true;
    float ABSThreshold = 0;
    float ABSMinVelocity = 20;
    bool ESP = true;
    float ESPStrength = 2;
    float ESPMinVelocity = 35;
    bool TCSTriggered = false;
    bool ABSTriggered = false;
    bool ESPTriggered = false;

    float velo = 0; ///< m/s, never negative
    float veloKmh = 0;
    bool reverse = false;                   ///< automatic reverse: the pedals have changed places
    bool isQuadAnimationController = false; ///< a quad with a rider, who sets it: it is held fast where it stands

    static void Describe(engine::Fields<CarController>& fields);
    static void DescribeState(engine::StateFields<CarController>& state);

    /// Cruise control at the speed of the moment when it is switched on.
    bool SpeedControl() const { return speedControl; }
    void SetSpeedControl(bool value);

protected:
    virtual DriverInput GetInput() = 0;

    void OnStart() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;

    engine::Handle<engine::RigidBody> body;
    engine::Handle<CarDynamics> cardynamics;
    engine::Handle<Drivetrain> drivetrain;
    engine::Handle<Axles> axles;

private:
    void HoldSpeed();
    void ChooseDirection();
    void Smooth();
    void AssistSteering();
    void LimitThrottle();
    void Brake();
    float PoweredSlip() const;
    float SlideAngle() const;

    engine::Handle<Vehicle> vehicle;
    SteerLimit steerLimit;
    bool onGround = false;
    float limitSpeedValue = 0;
    bool speedControl = false;
};
}
