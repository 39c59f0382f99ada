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

/// A car on the lanes of a town; that in a chain is harbour/TrafficCarBehaviour.h.
/// It follows the points that its route hands it, keeps its distance, and stops where it must.
/// The manager puts it on the road and takes it off.
class TrafficCarBehaviour : public TrafficClientBase
{
public:
    // Of its template.
    engine::Vector2 maxVelocityRange{10, 15}; ///< metres per second; each car draws its own top speed
    float motorTorque = 600;                  ///< for each driven wheel
    float brakeTorque = 4000;
    engine::KeyCurve brakingCurve; ///< the speed at which it still needn't brake, by the distance to where it must stop
    float pathCorrection = 1;      ///< how strongly it comes back to its lane
    float stopDistance = 2.5f;     ///< nearer than that it sounds its horn at the player
    float maxLookPathDistance = 15;
    float maxSteeringPathDistance = 6;
    float timeBetweenHorn = 5;
    engine::Vector3 centerOfMassOffset{0, 0, 1};
    engine::LayerMask crashLayer = 0;                                  ///< what it drives round, stops for, and crashes into
    std::vector<engine::Handle<engine::WheelCollider>> wheelColliders; ///< the front ones first
    bool backOnRoad = false;                                           ///< drives on some time after a crash
    float timeAfterBack = 5;
    TrafficVehicleType vehicleType = TrafficVehicleType::Car0;
    float signStopTime = 0.5f;  ///< seconds that it stands at a stop sign
    float foreseen = 1.5f;      ///< seconds ahead that it stops for the player, who is about to drive there
    float patience = 4;         ///< seconds before him when he stands in its way; then it tries a way round him, after as long the next
    float longestBlocking = 10; ///< seconds; then it makes room for those who wait behind it
    float patienceBehind = 6;   ///< times as patient behind him while he may wait himself,
    float beforeCrossing = 18;  ///< for a light so many metres ahead, or a car
    std::vector<float> evasions{1, 1.5f, 2.5f, 5};      ///< metres beside its way round him, on a crossing
    std::vector<float> overtaking{3.5f, 4.2f, 4.2f, 5}; ///< metres to its left, in a street
    float freeToOvertake = 45;                          ///< metres of the other lane, for that
    float unitScale = 1;                                ///< metres for each unit of the lengths and speeds below that no field holds

    std::vector<TrafficPointData> Route; ///< ahead of it; first the point that it passed last
    bool TriggeredStart = false;         ///< it waits for the player
    bool Triggered = false;              ///< who has come
    bool Crashed = false;
    bool Initialized = false;  ///< on the road
    bool CarBlink = false;     ///< asks for one flash of the hazard lamps
    int LastDecisionIndex = 0; ///< how many of its recorded choices of a lane it has used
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
    bool CheckForSign = false; ///< the next one still counts
    float SignTime = 0;
    engine::Vector3 roadEndPos;                     ///< where it stops while it brakes for a crossing
    engine::Handle<TrafficCarBehaviour> WaitingFor; ///< that it lets go first
    bool wheelBraking = false;

    static inline engine::Event<engine::SceneObject&> Made;

    static void Describe(engine::Fields<TrafficCarBehaviour>& fields);
    static void DescribeState(engine::StateFields<TrafficCarBehaviour>& state);

    /// After its route has begun. Triggered: it waits until the player comes.
    void Init(bool triggered);
    void DisableCar();
    /// Chooses a lane, or takes the one that it took before time was turned back.
    void GetCrossRoadDirection(const std::vector<GroupConnection>& list);
    /// On a crossing still the one that it comes from.
    Lane OwnLane() const { return Route.empty() ? nullptr : Route[0].lane; }
    /// Or yellow, at the end of its lane.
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

    // The way.
    void FindPathPosition();
    void DropPassedPoint();
    void NoticeRoadEnd();
    void FindLookAheadPosition();
    void LookAhead();
    /// To the place that far ahead, or to the end of the route. Returns how far it has come.
    float WalkRoute(float wanted, engine::Vector3& place) const;
    bool GrowRoute();
    void FindSteeringPosition();
    void Steer();
    engine::Vector3 Start(std::size_t stretch) const;
    float StretchLength(std::size_t stretch) const;

    // The player.
    struct Manners; ///< what it wants, as it sees him
    void HeedPlayer();
    /// Whoever waits behind it can't know why.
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
    engine::Vector3 pathPosition; ///< the place on its way that is nearest to it
    float sqrDistanceFromPath = 0;
    float pathPositionDelta = 0; ///< how much of the first stretch lies behind it
    float currentLookAheadDistance = 0;
    float lastHornTime = 0;
    float lastCrashedTime = 0;
    engine::Vector3 crashPlace{INFINITY, 0, 0};
    float timeToNoticeEnd = 0;
    float smoothAngle = 0;
    float forwardVelocity = 0;
    engine::Bounds shape;         ///< in its own space
    float stood = 0;              ///< seconds, whatever it waits for but a red light
    float waited = 0;             ///< seconds before a player who stands in its way
    float evasion = 0;            ///< metres to the right of its way, round him
    float firstSide = 1;          ///< on which it tries that: -1 to the left
    bool letsHimPass = false;     ///< who comes towards it
    bool isTooNear = false;       ///< to drive on like this
    float wayToBackUp = 0;        ///< metres
    bool lacksRoomBehind = false; ///< for that
    int framesCount = 0;
    float timeSinceLook = 0;
    bool castsFromNose = true;
};
}
