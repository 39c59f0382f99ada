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

/// The driver's input.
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

/// Smooths the driver's input, applies the driving aids, and passes the result on to engine and wheels.
class CarController : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Controller;

    // What reaches the car, after smoothing and driving aids.
    float brake = 0;
    float throttle = 0;
    float steering = 0;
    bool brakeKey = false; ///< the brake is pressed, which is the other pedal in automatic reverse
    bool accelKey = false;

    // The driver's input.
    float steerInput = 0;
    float brakeInput = 0;
    float throttleInput = 0;
    float handbrakeInput = 0;
    float clutchInput = 0;
    bool startEngineInput = false;

    // Smoothing, in seconds for the full travel.
    bool smoothInput = true;
    float throttleTime = 0.1f;
    float throttleReleaseTime = 0.1f;
    float maxThrottleInReverse = 1;
    float brakesTime = 0.1f;
    float brakesReleaseTime = 0.1f;
    float steerTime = 0.1f;
    float steerReleaseTime = 0.1f;
    float veloSteerTime = 0.05f; ///< added for each m/s
    float veloSteerReleaseTime = 0.05f;
    float steerCorrectionFactor = 0; ///< speeds up steering from one side to the other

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
    bool isQuadAnimationController = false; ///< set by a quad's rider: the quad's body is fixed in place while it stands

    static void Describe(engine::Fields<CarController>& fields);
    static void DescribeState(engine::StateFields<CarController>& state);

    /// Cruise control at the speed of the moment when it is switched on, or when the player then releases the throttle.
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
    bool stillAccelerates = false; ///< the throttle has been pressed since before cruise control was switched on
    bool onlyBrakes = false;       ///< the brake was pressed where the vehicle has to stay, and drives it backwards only when pressed again
};
}
