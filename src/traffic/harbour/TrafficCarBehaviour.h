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
/// A car on a chain of points, as at the harbour; for those on a town's lanes see town/TrafficCarBehaviour.h. Two points run ahead of it:
/// the near one steers it, the far one tells it when to slow down. Forces don't move it until it has crashed. It notices other cars by one
/// raycast at a time.
class TrafficCarBehaviour : public TrafficVehicle
{
public:
    static constexpr int ANALIZED_POINTS_COUNT = 2;

    // Set in its template.
    float rayAngleFactor = 0.5f;                        ///< 0: the ray leads straight ahead; 1: towards the far point
    engine::Handle<engine::SceneObject> modelTransform; ///< pitches and rolls; the car turns about a point as far behind its origin
    std::vector<engine::Handle<engine::SceneObject>> allWheelsTransform; ///< front wheels first
    float maxSpeed = 10;
    float cornersSpeed = 5;
    float carAcceleration = 0.0066f; ///< change of throttle per physics step
    float suspensionSoftnes = 1;
    float maxBrakeForce = 3;
    engine::Handle<engine::SceneObject> blinkerR, blinkerL, stopLight; ///< lamps, lit while they are active
    std::vector<float> waypointDistanceTrigger{2, 12};                 ///< distances that the two points keep ahead
    float steeringLerpFactor = 0.264f;
    float maxTurnSpeedFactor = 0.5f; ///< share of the top speed at which it turns best
    float raycastHeight = 1.5f;
    float rayPositionsCorrection = 0; ///< distance by which the outer rays start closer to the middle
    float defaultRayLength = 12;
    float TURN_ANGLE_TRIGGER = 1;         ///< degrees to the far point from which on it slows down for a bend
    float wheelRotationFactor = 50;       ///< degrees a metre
    float maxWheelAngle = 60;             ///< degrees
    float minBrakingDuration = 0.5f;      ///< seconds that it brakes at least for another car
    float lampOn = 0.2f, lampOff = 0.33f; ///< seconds that a blinking lamp is on and off
    float unitScale = 1;                  ///< metres per unit, for lengths that are constants in the code

    DrivingDirection carDirection = DrivingDirection::Ordered;
    bool crossroadStop = false; ///< must wait before a crossroad
    bool onCrossroad = false;   ///< is on one, or about to enter it
    bool isVisible = false;
    bool crashed = false;      ///< also set on a car that has come to stay at the end of its chain
    bool dontMove = false;     ///< waits for the player to come by
    bool wasTriggered = false; ///< the player has come by; reset when the car is taken off the road
    bool braking = false;
    bool slowCarAhead = false;
    float currentTranslateSpeed = 0;
    std::array<engine::Handle<Traffic::TrafficPoint>, ANALIZED_POINTS_COUNT> analizedTrafficPoint; ///< whose paths hold the points ahead
    std::array<engine::Vector3, ANALIZED_POINTS_COUNT> waypointPosition;

    static void Describe(engine::Fields<TrafficCarBehaviour>& fields);
    static void DescribeState(engine::StateFields<TrafficCarBehaviour>& state);

    void InitVehicle(DrivingDirection direction, Traffic::TrafficPoint& point) override;
    void UpdateRay() override;
    /// Called by the crossroad when it lets the car in.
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

    // The path.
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
    std::array<float, ANALIZED_POINTS_COUNT> waypointPathPointFactor{}; ///< their positions on these paths, 0 to 1
    std::array<float, ANALIZED_POINTS_COUNT> nextPointFactor{};         ///< how far one step advances them there
    std::array<float, ANALIZED_POINTS_COUNT> maxDistance{};             ///< smallest distance to each of them since its last step
    std::array<float, ANALIZED_POINTS_COUNT> deltaAngle{};              ///< degrees to each of them, to the right
    engine::Vector3 waypointCalculationPosition; ///< a little behind the car; origin of all distances and angles to the points
    engine::Vector3 trans_forward;
    bool isPathFinished = false; ///< PathFinished is yet to be raised
    float vertical = 0;          ///< throttle, 0 to 1
    float horizontal = 0;        ///< steering, −1 left to 1 right
    float acceleration = 0;

    engine::Vector3 nose; ///< half the width, height of the rays, and distance to the front
    int rayPositionIndex = 0;
    float rayLength = 0;
    engine::Handle<TrafficCarBehaviour> carInFrontOfMe;
    bool forceGo = false; ///< drives past a car that stands in the way
    float currentCarBrakeFactor = 0;
    float disableBrakingTime = 0;
    float crossroadBrakeForce = 0; ///< grows while it stops
    float slowerCarCurrentTranslateSpeed = 0;
    std::vector<engine::Handle<TrafficCrossroadCollider>> currentCrossList; ///< colliders through which it may leave the crossroad

    bool brakeLampsOn = false;
    float allowTailLampsOffTime = 0;
    float wheelAngle = 0, frontWheelAngle = 0;
    engine::Vector3 heightVelocity;
    float pitchVelocity = 0;
};

/// Belongs on the visible part of a car, and tells the car whether it is on the screen.
class RendererVisibleCheck : public engine::Component
{
public:
    engine::Handle<TrafficCarBehaviour> car;

    static void Describe(engine::Fields<RendererVisibleCheck>& fields) { fields.Add<&RendererVisibleCheck::car>(); }

protected:
    void OnVisible(bool visible) override { car->SetVisible(visible); }
};
}
