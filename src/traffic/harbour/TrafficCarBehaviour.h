#pragma once

#include "TrafficCrossroad.h"
#include "TrafficVehicle.h"
#include "engine/physics/Hit.h"

#include <array>

namespace engine
{
class RigidBody;
}

namespace Trevalo::Traffic
{
/// A car in a chain of points, as at the harbour; that on a town's lanes is town/TrafficCarBehaviour.h.
/// Two of the points run ahead of it: the near one steers, the far one tells when to slow down. It isn't moved by forces until it has
/// crashed. What it sees of others it learns from one ray at a time.
class TrafficCarBehaviour : public TrafficVehicle
{
public:
    static constexpr int ANALIZED_POINTS_COUNT = 2;

    // Of its template.
    float rayAngleFactor = 0.5f;                        ///< the ray looks ahead (0) or along the way (1)
    engine::Handle<engine::SceneObject> modelTransform; ///< nods and leans; the car turns about a place as far behind its origin
    std::vector<engine::Handle<engine::SceneObject>> allWheelsTransform; ///< the two that steer first
    float maxSpeed = 10;
    float cornersSpeed = 5;
    float carAcceleration = 0.0066f; ///< of full throttle, in a physics step
    float suspensionSoftnes = 1;
    float maxBrakeForce = 3;
    engine::Handle<engine::SceneObject> blinkerR, blinkerL, stopLight; ///< lamps that are lit while they are there
    std::vector<float> waypointDistanceTrigger{2, 12};                 ///< how far the two points keep ahead
    float steeringLerpFactor = 0.264f;
    float maxTurnSpeedFactor = 0.5f; ///< the share of its speed at which it turns best
    float raycastHeight = 1.5f;
    float rayPositionsCorrection = 0; ///< the outer rays begin so far further in
    float defaultRayLength = 12;
    float TURN_ANGLE_TRIGGER = 1;         ///< degrees to the far point that make a bend
    float wheelRotationFactor = 50;       ///< degrees a metre
    float maxWheelAngle = 60;             ///< degrees
    float minBrakingDuration = 0.5f;      ///< seconds for which it brakes when it has seen another car
    float lampOn = 0.2f, lampOff = 0.33f; ///< seconds, when it blinks
    float unitScale = 1;                  ///< metres for each unit of the lengths that no field holds

    DrivingDirection carDirection = DrivingDirection::Ordered;
    bool crossroadStop = false; ///< must wait before a crossroad
    bool onCrossroad = false;   ///< is on one, or about to enter it
    bool isVisible = false;
    bool crashed = false;      ///< or has come to stay
    bool dontMove = false;     ///< waits for the player to come by,
    bool wasTriggered = false; ///< who did; it holds until the car is taken off the road
    bool braking = false;
    bool slowCarAhead = false;
    float currentTranslateSpeed = 0;
    std::array<engine::Handle<Traffic::TrafficPoint>, ANALIZED_POINTS_COUNT> analizedTrafficPoint; ///< whose way holds the points ahead
    std::array<engine::Vector3, ANALIZED_POINTS_COUNT> waypointPosition;

    static void Describe(engine::Fields<TrafficCarBehaviour>& fields);
    static void DescribeState(engine::StateFields<TrafficCarBehaviour>& state);

    void InitVehicle(DrivingDirection direction, Traffic::TrafficPoint& point) override;
    void UpdateRay() override;
    /// The crossroad lets it in.
    void EnterOnCrossway();
    void SetVisible(bool visible);
    void CalculateWaypointsAfterRecording();

protected:
    void OnCreate() override;
    void OnDisable() override;
    void OnPhysicsStep() override;
    void OnUpdate() override;
    void OnContactBegin(const engine::Contact& contact) override;

private:
    bool IsDriving() const;

    // The way.
    void RefreshPlaces();
    bool GetNextWaypoint(std::size_t i);
    void MoveWaypoints();
    void CalculateInput();
    void ChooseThrottle(bool isTurnAhead);
    void Move();
    void Nod();
    void TurnWheels();
    void Lean();

    // What it sees.
    void CheckRay();
    void FindRay(engine::Vector3& origin, engine::Vector3& direction) const;
    bool SeeCar(const engine::Hit& hit);
    bool SeeCrossroad(const engine::Hit& hit);
    void CheckBackRay();
    void CheckLeftRay();
    void ForceGo();
    DirectionOnCrossroad CheckDirectionOnCrossroad() const;
    void LeaveCrossroads();

    // Its lamps.
    void SetBrakeLamps(bool on);
    engine::Routine StartBlink(DirectionOnCrossroad direction);
    engine::Routine StartWarningBlink();
    void DisableObjectLater();

    engine::Handle<engine::RigidBody> rigid;
    std::array<float, ANALIZED_POINTS_COUNT> waypointPathPointFactor{}; ///< their places on the way of their point, 0 to 1
    std::array<float, ANALIZED_POINTS_COUNT> nextPointFactor{};         ///< the same of one advance
    std::array<float, ANALIZED_POINTS_COUNT> maxDistance{};             ///< the smallest since the last advance
    std::array<float, ANALIZED_POINTS_COUNT> deltaAngle{};              ///< degrees to the right
    engine::Vector3 waypointCalculationPosition;                        ///< a little behind the car; all distances and angles begin there
    engine::Vector3 trans_forward;
    bool isPathFinished = false; ///< and nobody was told yet
    float vertical = 0;          ///< throttle, 0 to 1
    float horizontal = 0;        ///< steering, −1 left to 1 right
    float acceleration = 0;

    engine::Vector3 nose; ///< half its width, the height of the rays, and how far its front lies ahead
    int rayPositionIndex = 0;
    float rayLength = 0;
    engine::Handle<TrafficCarBehaviour> carInFrontOfMe;
    bool forceGo = false; ///< past a car that stands in the way
    float currentCarBrakeFactor = 0;
    float disableBrakingTime = 0;
    float crossroadBrakeForce = 0; ///< grows while it stops
    float slowerCarCurrentTranslateSpeed = 0;
    std::vector<engine::Handle<TrafficCrossroadCollider>> currentCrossList; ///< where it may leave the crossroad

    bool brakeLampsOn = false;
    float allowTailLampsOffTime = 0;
    float wheelAngle = 0, frontWheelAngle = 0;
    engine::Vector3 heightVelocity;
    float pitchVelocity = 0;
};

/// Stands on the part of a car by which one sees it.
class RendererVisibleCheck : public engine::Component
{
public:
    engine::Handle<TrafficCarBehaviour> car;

    static void Describe(engine::Fields<RendererVisibleCheck>& fields) { fields.Add<&RendererVisibleCheck::car>(); }

protected:
    void OnVisible(bool visible) override { car->SetVisible(visible); }
};
}
