#pragma once

#include "UpdateOrder.h"
#include "engine/math/Approach.h"
#include "engine/object/Component.h"
#include "engine/physics/Hit.h"
#include "engine/scene/Layers.h"
#include "vehicles/IdealSlip.h"
#include "vehicles/Tires.h"
#include "vehicles/TyreCurves.h"
#include "vehicles/TyreSlip.h"
#include "vehicles/TyreSpring.h"

#include <limits>
#include <optional>

namespace engine
{
class ParticleSystem;
class RigidBody;
struct SurfaceMaterial;
}

namespace Trevalo
{
class Axles;
class CarDynamics;
class Drivetrain;
class Skidmarks;
struct MyPhysicMaterial;

/// How far a spring gives, and how hard it can push.
struct SpringLimits
{
    bool beyondTravel = false; ///< by up to the wheel's radius
    float leastForce = 0;      ///< N, while it stands on the ground
    float mostForce = std::numeric_limits<float>::infinity();
    float bumpStopForceFactor = 1;
};

/// A wheel: finds the ground below its object, carries its share of the car on spring and tyre, and pushes the car with the tyre's grip.
/// Its object is where the wheel's centre is when the spring is fully compressed. This class is a car's wheel; other vehicles override the
/// virtual functions.
class Wheel : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Wheel;

    WheelPos wheelPos = WheelPos::FRONT_LEFT;
    /// Turns, steers and springs. A model that is elsewhere in the car is moved below the wheel at the start.
    engine::Handle<engine::SceneObject> model;
    engine::Handle<engine::SceneObject> caliperModel;
    engine::Handle<Skidmarks> skidmarks;

    // As built.
    float mass = 50;
    float radius = 0.34f;
    float rimRadius = 0;
    float width = 0.2f;
    float rotationalInertia = 0; ///< kg·m²; at least that of a disc of this mass and radius
    float wheelFrictionTorque = 0.5f;
    float slipVeloThreshold = 4;     ///< m/s above which there are marks and smoke
    float fullMarkVelo = 15;         ///< m/s above that threshold for a mark of full strength
    bool tirePressureEnabled = true; ///< the tyre is a spring of its own
    bool tirePuncture = false;
    bool showForces = false;
    TireCoefficients coefficients;
    IdealSlipTable idealSlip;

    // From the axle.
    float suspensionTravel = 0.2f;
    float suspensionRate = 20000;
    DamperRates damper;
    SpringLimits springLimits;
    float pressure = 200;
    float optimalPressure = 200;
    float forwardGripFactor = 1;
    float sidewaysGripFactor = 1;
    float maxSteeringAngle = 33;
    float camber = 0;
    float deltaCamber = 0;
    float brakeFrictionTorque = 1500;
    float handbrakeFrictionTorque = 0;
    int axleWheelsLength = 0;
    int axlesNumber = 0; ///< 0: the axle's settings haven't arrived yet, and the wheel does nothing

    // Set by the car's other parts.
    float brake = 0;
    float handbrake = 0;
    float steering = 0;
    float antiRollBarForce = 0;
    float lockingTorqueImpulse = 0;
    float drivetrainInertia = 0;
    float gripSlip = 0;
    float gripVelo = 0;
    bool isPowered = false;

    // The ground.
    bool onGroundDown = false;
    engine::Hit hitDown;
    std::shared_ptr<engine::SurfaceMaterial> physicMaterial;
    SurfaceType surfaceType = SurfaceType::track;
    float gripMaterial = 1;
    float rollingFrictionCoefficient = 0.018f;
    float staticFrictionCoefficient = 1;
    bool isSkidSmoke = true;
    bool isSkidMark = true;
    bool isDirty = false; ///< the ground's values stay for good

    // Motion.
    float angularVelocity = 0; ///< rad/s
    float rotation = 0;        ///< of the model, radians
    float compression = 0;     ///< metres
    float springLength = 0;
    float radiusLoaded = 0.34f;
    float normalVelocity = 0; ///< of the car towards the ground, m/s
    float deflectionVelocity = 0;
    float wheelTireVelo = 0; ///< m/s at the tread
    float wheelRoadVelo = 0; ///< of the ground along the wheel
    float wheelRoadVeloLat = 0;
    float slipVelo = 0;
    float slipVeloSmoke = 0;
    float longitunalSlipVelo = 0;
    float lateralSlipVelo = 0;
    bool rimScraping = false;

    // Forces, N.
    float normalForce = 0;
    float suspensionForce = 0;
    float bumpStopForce = 0;
    float tireForce = 0;
    float Fx = 0;
    float Fy = 0;
    float Mz = 0;
    float wheelImpulse = 0;  ///< to the drivetrain, N·m·s
    float steadyInertia = 0; ///< kg·m², enough to keep the road from making the wheel chatter between steps
    engine::Vector3 roadForce;

    // The tyre.
    TyreStiffness stiffness;
    TyreSlip slip;
    float slipRatio = 0;
    float slipAngle = 0;      ///< degrees
    float idealSlipRatio = 0; ///< at which it grips best under this load
    float idealSlipAngle = 0;
    float longitudinalSlip = 0; ///< slip divided by ideal slip
    float lateralSlip = 0;
    float m_gripMaterial = 1;
    float gripPressure = 1;
    float pressureFactor = 1;
    float lateralTireDeflection = 0;
    float overTurningMoment = 0;
    int lastSkid = -1;

    static void Describe(engine::Fields<Wheel>& fields);
    static void DescribeState(engine::StateFields<Wheel>& state);

    /// Measures and prepares the wheel. Axles calls it before anything else of the car starts.
    void SetUp();
    /// Applies camber and stiffness once the axle's settings have arrived.
    void InitWheel();
    void SetTireStiffness();
    void CalculateIdealSlipRatioIdealSlipAngle(int tablesize);
    /// Its part of the car's weight, in kg.
    float CalculateFractionalMass() const;
    bool IsBraked() const;
    void ResetSkidmarks() { lastSkid = -1; }
    void SetSkidmarks(engine::Handle<Skidmarks> skids);
    void SetSkidmarks(engine::SceneObject& skids);

protected:
    void OnPhysicsStep() override;
    void OnUpdate() override;

    /// Upwards along the spring, in the wheel's current pose.
    virtual engine::Vector3 SpringAxis() const { return rotationNow * upright; }
    /// Casts from `pos` against `up`, as far as the wheel reaches. The hit's distance is measured from `pos`.
    virtual std::optional<engine::Hit> FindGround() const;
    /// False: the wheel only carries weight.
    virtual bool Grips() const { return true; }
    /// Updates tyre and spin for a step in the air.
    virtual void Fly();
    /// Updates the model's pose.
    virtual void CalcWheelMovement();

    engine::Handle<CarDynamics> cardynamics;
    engine::Handle<Drivetrain> drivetrain;
    engine::Handle<Axles> axles;
    engine::Handle<engine::RigidBody> body;
    engine::LayerMask layerMask = 0; ///< of the ground
    engine::Vector3 pos;
    engine::Vector3 up;

private:
    void TakeModel();
    void UpdateFriction();
    void UpdateSpring();
    void UpdatePressure();
    float TireForce();
    float SuspensionForce();
    float BumpStopForce(float overtravel) const;
    void LookUpSurface();
    engine::Vector3 RoadForce();
    void CalcForces();
    static float Slowed(float spin, float friction) { return engine::MoveTowards(spin, 0, friction); }
    void Spin();
    void DeflectSideways();
    void HoldParked();
    void CalcSlipVelo();
    void CalcSkidmarks();
    void CalcSkidSmoke();
    bool HasAirSpring() const { return pressure != 0 && tirePressureEnabled && !tirePuncture; }

    engine::Handle<engine::ParticleSystem> skidSmoke;
    int noSkidMarksLayer = 28;
    float localScale = 1;
    float totalRotationalInertia = 1;
    float totalFrictionTorque = 0;
    float frictionAngularDelta = 0; ///< the spin that friction takes in a step
    float roadTorqueImpulse = 0;
    float overTravel = 0;
    float roadDistance = 0;
    float cos = 1;       ///< between the ground's normal and the wheel's up
    float relaxLong = 0; ///< relaxation lengths from the tyre's curves
    float relaxLat = 0;
    engine::Vector3 upright{0, 1, 0}; ///< up in the wheel's own axes, which lean with the camber

    // Pose and motion in this step.
    engine::Quaternion rotationNow;
    engine::Vector3 modelPosition;
    engine::Vector3 right;       ///< includes the steering
    engine::Vector3 rightNormal; ///< the same along the ground
    engine::Vector3 forwardNormal;
    engine::Vector3 wheelVelo; ///< of the car at the wheel
    float deltaVelocity = 0;
    float inclination = 0; ///< to the ground, degrees
};
}
