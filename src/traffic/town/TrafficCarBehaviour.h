#pragma once

#include "TrafficClientBase.h"
#include "engine/animation/KeyCurve.h"
#include "engine/math/Bounds.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Layers.h"
#include "traffic/VehiclePools.h"

#include <optional>

namespace engine
{
class AudioSource;
class RigidBody;
class WheelCollider;
}

namespace Trevalo
{
class Vehicle;
}

namespace Trevalo::Traffic_v2
{
class RouteWrapperBase;
class TrafficCarBody;

/// A car on the lanes of a town; for those on chains of points see harbour/TrafficCarBehaviour.h. It follows the points of its route, keeps
/// its distance, and stops where it must. The manager puts it on the road and takes it off.
class TrafficCarBehaviour : public TrafficClientBase
{
public:
    // Set in its template.
    engine::Vector2 maxVelocityRange{10, 15}; ///< m/s; each car gets a random top speed from this range
    float motorTorque = 600;                  ///< for each driven wheel
    float brakeTorque = 4000;
    engine::KeyCurve brakingCurve; ///< speed above which it brakes, by the distance to where it must stop
    float pathCorrection = 1;      ///< how strongly it steers back to its lane
    float stopDistance = 2.5f;     ///< metres; it sounds its horn at a player who is nearer than that
    float maxLookPathDistance = 15;
    float maxSteeringPathDistance = 6;
    float timeBetweenHorn = 5;
    engine::Vector3 centerOfMassOffset{0, 0, 1};
    engine::LayerMask crashLayer = 0;                                  ///< layers that it drives round, stops for, and crashes into
    std::vector<engine::Handle<engine::WheelCollider>> wheelColliders; ///< the front ones first
    bool backOnRoad = false;                                           ///< drives on some time after a crash
    float timeAfterBack = 5;
    TrafficVehicleType vehicleType = TrafficVehicleType::Car0;
    float signStopTime = 0.5f;  ///< seconds that it stands at a stop sign
    float foreseen = 1.5f;      ///< seconds ahead for which the player's way is predicted, to stop in time
    float patience = 4;         ///< seconds that it waits for a player who stands in its way, before each attempt to drive round them
    float longestBlocking = 10; ///< seconds that it waits for the player while others wait behind it; then it makes room for them
    float patienceBehind = 6;   ///< factor of its patience while the player may be waiting as well
    float beforeCrossing = 18;  ///< metres before a red light within which the player waits for it
    std::vector<float> evasions{1, 1.5f, 2.5f, 5};      ///< metres beside its path for each attempt to drive round the player on a crossing
    std::vector<float> overtaking{3.5f, 4.2f, 4.2f, 5}; ///< metres to the left of its path for each attempt in a street
    float freeToOvertake = 45;                          ///< metres of the other lane that have to be free for that
    float unitScale = 1;                                ///< metres per unit, for lengths and speeds that are constants in the code

    std::vector<TrafficPointData> Route; ///< the point that it passed last, and all those ahead
    bool TriggeredStart = false;         ///< waits until the player comes
    bool Triggered = false;              ///< the player has come
    bool Crashed = false;
    bool Initialized = false;  ///< on the road
    bool CarBlink = false;     ///< asks for one flash of the hazard lamps
    int LastDecisionIndex = 0; ///< number of its recorded choices of a lane that it has used
    engine::Handle<RouteWrapperBase> RouteWrapper;
    float MaxVelocity = 0;
    float TargetVelocity = 0;
    float CurrentVelocity = 0;
    float CurrentSteeringAngle = 0;
    float LookAheadDistance = 0;
    engine::Vector3 LookAheadPosition;
    engine::Handle<TrafficCarBody> CarBody;
    engine::Handle<engine::RigidBody> CarRigidbody;
    engine::Handle<engine::AudioSource> HornAudioSource;
    engine::Vector3 ObstaclePosition;
    engine::Handle<engine::RigidBody> ObstacleRigidbody;
    bool ObstacleDetected = false;
    bool Sign = false;         ///< holding at a stop sign
    bool CheckForSign = false; ///< the next stop sign hasn't been heeded yet
    float SignTime = 0;
    engine::Vector3 roadEndPos;                     ///< where it stops while it brakes for a crossing
    engine::Handle<TrafficCarBehaviour> WaitingFor; ///< the car that goes first
    bool wheelBraking = false;

    static inline engine::Event<engine::SceneObject&> Made;

    static void Describe(engine::Fields<TrafficCarBehaviour>& fields);
    static void DescribeState(engine::StateFields<TrafficCarBehaviour>& state);

    /// To be called after the route's InitRoute. If triggered, the car waits until the player comes.
    void Init(bool triggered);
    void DisableCar();
    /// Chooses the next lane, or takes the one that the car chose before a rewind.
    void GetCrossRoadDirection(const std::vector<GroupConnection>& list);
    /// On a crossing still the one that it comes from.
    Lane OwnLane() const { return Route.empty() ? nullptr : Route[0].lane; }
    /// Whether the light at the end of its lane isn't green.
    bool HasRedLight() const;
    /// It has crashed, and not driven away from there yet.
    bool IsWrecked() const { return Crashed || Distance(CarPosition, crashPlace) < 5; }
    /// It overtakes the player on the other side of its street, or isn't back yet.
    bool IsOnOtherSide() const { return evasion < 0 || sqrDistanceFromPath > 4; }
    void NotifyIsGreenLight() { Braking = false; }
    void InitAfterTimeRewind();

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;
    void OnContactBegin(const engine::Contact& contact) override;

private:
    bool IsDriving() const;
    bool IsPlayer(const engine::Handle<engine::RigidBody>& body) const;

    // The path.
    void FindPathPosition();
    void DropPassedPoint();
    void NoticeRoadEnd();
    void FindLookAheadPosition();
    void LookAhead();
    /// Finds the place `wanted` metres ahead, or the end of the route. Returns the metres walked.
    float WalkRoute(float wanted, engine::Vector3& place) const;
    bool GrowRoute();
    void FindSteeringPosition();
    void Steer();
    engine::Vector3 Start(std::size_t stretch) const;
    float StretchLength(std::size_t stretch) const;

    // The player.
    struct Manners; ///< rules by which it reacts to the player
    void HeedPlayer();
    /// Whether it has waited for the player for too long. Drivers behind it can't know why.
    bool IsStuck() const { return waited > longestBlocking; }

    // The speed.
    void LookForObstacle();
    void ChooseVelocity();
    float DistanceToStop() const;
    float VelocityBefore(float distance) const;
    bool IsBendAhead() const;
    void SoundHorn(float distance);
    void DriveWheels(float distance);
    bool IsBackingUp() const { return wayToBackUp > 0 || (!Crashed && forwardVelocity < -0.1f); } ///< also until it is at rest again
    void BackUp();
    void HoldAtSign();
    void Recover();

    std::vector<int> decisionsOnCrossRoad;
    engine::Vector3 steeringPathPosition;
    engine::Vector3 pathPosition; ///< nearest place on its path
    float sqrDistanceFromPath = 0;
    float pathPositionDelta = 0; ///< share of the first stretch that it has passed
    float currentLookAheadDistance = 0;
    float lastHornTime = 0;
    float lastCrashedTime = 0;
    engine::Vector3 crashPlace{INFINITY, 0, 0};
    float timeToNoticeEnd = 0;
    float smoothAngle = 0;
    float forwardVelocity = 0;
    engine::Bounds shape;         ///< in local space
    float stood = 0;              ///< seconds at a standstill, not counting red lights
    float waited = 0;             ///< seconds for which a player has stood in its way
    float evasion = 0;            ///< metres to the right of its path, to drive round the player
    float firstSide = 1;          ///< side on which it tries that first; −1: left
    bool letsHimPass = false;     ///< waits for an oncoming player
    bool isTooNear = false;       ///< would touch something if it drove on
    float wayToBackUp = 0;        ///< metres
    bool lacksRoomBehind = false; ///< has no room behind it to back up
    int framesCount = 0;
    float timeSinceLook = 0;
    bool castsFromNose = true;
};
}
