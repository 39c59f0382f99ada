#pragma once

#include "UpdateOrder.h"
#include "engine/object/Component.h"
#include "vehicles/MyPhysicMaterial.h"

#include <cmath>

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
struct Axle;
class Axles;
class CarController;
class Drivetrain;
class Skidmarks;
class Wheel;

/// What drivers do otherwise on another kind of vehicle.
struct DrivingHabits
{
    float maxVelo = 0.75f;        ///< m/s up to which it is braked while no pedal is pressed
    bool aidsCutThrottle = true;  ///< else traction control sees no slip, and the stability aid only reports
    bool handbrakeHoldsIt = true; ///< while it may not drive; else throttle and steering are dead
    float fastestBack = INFINITY; ///< m/s up to which its engine drives it backwards
};

/// Holds a car together: who drives it, its centre of mass, how axles and tyres are set up, and how the load is spread.
class CarDynamics : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Dynamics;

    enum class Controller
    {
        axis,
        mouse,
        mobile,
        external, ///< the player's, through the input hub
    };

    /// Many values were found at 50 steps a second; these two carry them over to the step that the engine makes.
    static constexpr float fixedTimeStepScalar = 0.02f / engine::GameClock::Step();
    static constexpr float invFixedTimeStepScalar = 1 / fixedTimeStepScalar;

    Controller controller = Controller::axis;
    engine::Handle<CarController> carController; ///< the one that drives
    engine::Handle<Drivetrain> drivetrain;
    engine::Handle<Axles> axles;
    engine::Handle<engine::RigidBody> body;
    engine::Handle<engine::SceneObject> centerOfMass; ///< a marker; the centre of mass follows it
    engine::Handle<Skidmarks> skidmarks;
    std::vector<MyPhysicMaterial> physicMaterials; ///< the first also stands for all materials that are not listed

    DrivingHabits habits;
    std::string logName = "KeltoCar"; ///< begins its lines in the log
    std::string setupName = "Setup";  ///< the component that brings setup texts into it

    float transitionDamperVelo = 0.3f; ///< m/s, between slow and fast damping
    float dampAbsRoadVelo = 8;         ///< m/s, the least speed in the tyres' relaxation
    float inertiaFactor = 1;
    float frontRearBrakeBalance = 0.65f; ///< the front axle's share
    float frontRearHandBrakeBalance = 0;
    float airDensity = 1.2041f; ///< kg/m³
    bool enableForceFeedback = false;

    // Measured in every physics step.
    float velo = 0; ///< m/s along the car's own axis, never negative
    float frontRearWeightRepartition = 0.5f;
    float brakedShare = 1;  ///< of the weight, on wheels that brake; only while it hardly moves
    float normalForceF = 0; ///< mean of the front wheels, N
    float normalForceR = 0;
    float antiRollBarForce = 0;
    float forceFeedback = 0;
    float factor = 0; ///< shapes the rear wheels' slip angle, 0.25 to 1

    engine::Vector3 originalCenterOfMass;
    engine::Vector3 deltaCenterOfMass;
    engine::Vector3 localPosition;      ///< of the centre of mass marker
    engine::Vector3 localPosition_orig; ///< the same at the end of the start

    static void Describe(engine::Fields<CarDynamics>& fields);
    static void DescribeState(engine::StateFields<CarDynamics>& state);

    /// "axis", "mouse", "mobile" or "external"; other names change nothing.
    virtual void SetController(std::string_view strcontroller);
    /// Of that kind, if the car has one.
    engine::Handle<CarController> FindController(Controller kind) const;
    void SetCenterOfMass();
    void SetCenterOfMass(const engine::Vector3& COGPosition);
    void SetWheelsParams();
    void SetBrakes();
    void SetTiresType();
    /// Whether such tyres are made for it.
    virtual bool Takes(Tires tires) const { return tires <= Tires::truck_rear; } // the others are for motorbikes
    /// False, and the wheel keeps its coefficients, when it takes no such tyres.
    bool LoadTiresData(Wheel& w, Tires tires);
    void FixBodyPhysics();

    /// At least one: this is about flying, not about standing.
    bool AllWheelsOnGround() const;
    float SlipVelo() const;
    float GetCentrifugalAccel() const;
    static float RoundTo(float value, int precision); ///< halves to the even digit
    /// Sum of the sizes of the colliders that belong to the body itself.
    static engine::Vector3 BoundingSize(const std::vector<engine::Handle<engine::Collider>>& colliders);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Vector3 MarkerPosition() const;
    void SetMarkerPosition(const engine::Vector3& value);
    void MeasureLoad();
    void MeasureBrakedShare();
    void MeasureForceFeedback();
    void SetTires(const Axle& axle, const std::string& start, const std::string& place);

    engine::Vector3 centerOfMassNow;
    float frontnforce = 0; ///< N on a front wheel, as the load should lie at rest
    float backnforce = 0;
    float factor1 = 0; ///< front to rear as measured
    float factor2 = 0; ///< front to rear at rest
};
void Describe(engine::Names<CarDynamics::Controller>& names);
}
