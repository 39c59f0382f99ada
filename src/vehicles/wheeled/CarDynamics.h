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

/// How driving differs between kinds of vehicles.
struct DrivingHabits
{
    float maxVelo = 0.75f;        ///< m/s up to which it brakes by itself while no pedal is pressed
    bool aidsCutThrottle = true;  ///< false: traction control sees no slip, and the stability aid only reports
    bool handbrakeHoldsIt = true; ///< while it can't drive; false: throttle and steering do nothing instead
    float fastestBack = INFINITY; ///< m/s up to which its engine drives it backwards
};

/// The physics of a whole car: its controller, its centre of mass, the setup of axles and tyres, and how the load is spread.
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

    /// Many values were tuned at 50 physics steps a second; these two convert them to the engine's step.
    static constexpr float fixedTimeStepScalar = 0.02f / engine::GameClock::Step();
    static constexpr float invFixedTimeStepScalar = 1 / fixedTimeStepScalar;

    Controller controller = Controller::axis;
    engine::Handle<CarController> carController; ///< the active one
    engine::Handle<Drivetrain> drivetrain;
    engine::Handle<Axles> axles;
    engine::Handle<engine::RigidBody> body;
    engine::Handle<engine::SceneObject> centerOfMass; ///< a marker; the centre of mass follows it
    engine::Handle<Skidmarks> skidmarks;
    std::vector<MyPhysicMaterial> physicMaterials; ///< the first also stands for all materials that are not listed

    DrivingHabits habits;
    std::string logName = "KeltoCar"; ///< starts its lines in the log
    std::string setupName = "Setup";  ///< name of the component that loads setup texts into it

    float transitionDamperVelo = 0.3f; ///< m/s, limit between slow and fast damping
    float dampAbsRoadVelo = 8;         ///< m/s, the least speed in the tyres' relaxation
    float inertiaFactor = 1;
    float frontRearBrakeBalance = 0.65f; ///< the front axle's share
    float frontRearHandBrakeBalance = 0;
    float airDensity = 1.2041f; ///< kg/m³
    bool enableForceFeedback = false;

    // Measured in every physics step.
    float velo = 0; ///< m/s along the car's own axis, never negative
    float frontRearWeightRepartition = 0.5f;
    float brakedShare = 1;  ///< fraction of the weight that is on braking wheels; measured only while it hardly moves
    float normalForceF = 0; ///< mean of the front wheels, N
    float normalForceR = 0;
    float antiRollBarForce = 0;
    float forceFeedback = 0;
    float factor = 0; ///< shapes the rear wheels' slip angle, 0.25 to 1

    engine::Vector3 originalCenterOfMass;
    engine::Vector3 deltaCenterOfMass;
    engine::Vector3 localPosition;      ///< of the centre of mass marker
    engine::Vector3 localPosition_orig; ///< the same after start-up

    static void Describe(engine::Fields<CarDynamics>& fields);
    static void DescribeState(engine::StateFields<CarDynamics>& state);

    /// "axis", "mouse", "mobile" or "external"; other names change nothing.
    virtual void SetController(std::string_view strcontroller);
    /// The controller of that kind, if the car has one.
    engine::Handle<CarController> FindController(Controller kind) const;
    void SetCenterOfMass();
    void SetCenterOfMass(const engine::Vector3& COGPosition);
    void SetWheelsParams();
    void SetBrakes();
    void SetTiresType();
    /// Whether the car can have such tyres.
    virtual bool Takes(Tires tires) const { return tires <= Tires::truck_rear; } // the others are for motorbikes
    /// Returns false, and leaves the wheel's coefficients alone, if the car can't have such tyres.
    bool LoadTiresData(Wheel& w, Tires tires);
    void FixBodyPhysics();

    /// True if any wheel is on the ground, despite its name: it detects flying.
    bool AllWheelsOnGround() const;
    float SlipVelo() const;
    float GetCentrifugalAccel() const;
    static float RoundTo(float value, int precision); ///< rounds halves to the even digit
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
    float frontnforce = 0; ///< N on a front wheel at rest, from the centre of mass
    float backnforce = 0;
    float factor1 = 0; ///< front to rear as measured
    float factor2 = 0; ///< front to rear at rest
};
void Describe(engine::Names<CarDynamics::Controller>& names);
}
