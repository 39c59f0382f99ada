#pragma once

#include "engine/data/Random.h"
#include "engine/object/Component.h"
#include "engine/scene/Layers.h"
#include "traffic/town/RoadPoint.h"

namespace engine
{
class Animator;
class Collider;
class Renderer;
class RigidBody;
}

namespace Trevalo
{
enum class CrashHandlingResult;
}

namespace Trevalo::Traffic_v2
{
/// A pedestrian who strolls along the pavements, waits for a green light to cross, stops before vehicles, runs out of the player's way, and
/// falls when hit.
class PedestrianBehaviour : public engine::Component
{
public:
    float maxMoveSpeed = 2;                 ///< m/s at 50 frames per second; the distance per frame is fixed
    float detectionRadius = 1;              ///< metres to both sides in which something ahead is in the way
    float detectionDistance = 5;            ///< metres ahead
    float reach = 1;                        ///< metres from a point at which it counts as reached
    float shadowDistance = 25;              ///< metres from the player's vehicle within which the pedestrian casts a shadow
    bool waves = false;                     ///< to the player, within the same distance
    float paceOfClip = 1.4f;                ///< m/s at which the walking animation doesn't slide
    float patience = 2;                     ///< seconds to wait before a standing vehicle, then the pedestrian goes round it
    float foreseen = 2;                     ///< seconds ahead for which the player's way is predicted, to stop in time
    float expected = 2;                     ///< m/s that the player soon drives, however slowly they start
    float urgent = 1.2f;                    ///< seconds before a predicted hit at which the pedestrian runs away
    float hearing = 70;                     ///< metres to a siren within which the pedestrian stays off the street
    float haste = 2;                        ///< factor of the pace when running
    float respect = 0.5f;                   ///< metres to keep from the player's predicted way
    float harmless = 0.5f;                  ///< metres a second; slower vehicles hit nobody
    float hardestBlow = 4;                  ///< m/s with which a hit pedestrian falls, at most
    float forgottenAfter = 3;               ///< seconds out of sight
    engine::LayerMask detectionLayers = 0;  ///< whom it stops for
    engine::LayerMask otherCrashLayer = 0;  ///< whose touch knocks it over
    engine::LayerMask playerCrashLayer = 0; ///< whose touch is the player's crash

    // Restored by a rewind.
    const TrafficPointData* CurrentPoint = nullptr;
    const TrafficPointData* NextPoint = nullptr; ///< none while it waits at the end of a path
    engine::Handle<TrafficLineGroup> CurrentGroup;
    int NextGroup = -1;           ///< index of the chosen path after this one; −1: not chosen yet
    float Velocity = 0;           ///< 0 to 1; the pedestrian walks if it is high enough
    float InvisibleStartTime = 0; ///< mission time at which the pedestrian was last seen
    bool Crashed = false;
    bool Initialized = false; ///< it is on the streets

    static void Describe(engine::Fields<PedestrianBehaviour>& fields);

    void Init(const TrafficPointData& point);
    void DisablePedestrian();
    /// Falls if it was hit, else stands on its feet.
    void SetRagdoll();
    bool Lies() const;
    void SetLies(bool value);
    void OnStartTimeRewind();
    void InitAfterTimeRewind();

    bool IsVisible() const;
    /// Nobody has seen it for a while.
    bool IsForgotten() const;

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void GetNextPoint();
    void LookAhead();
    void UpdateVelocity();
    void UpdatePosition();
    void TriggerIddleInterrupter();
    void NoticePlayer();
    void LookForVehicles(const engine::Vector3& way);
    void MakeWay(const engine::Vector3& way);
    float Pace() const;
    void EnterGroup(engine::Handle<TrafficLineGroup> group);
    void LeaveGroup();

    engine::Handle<engine::Animator> animator;
    engine::Handle<engine::RigidBody> body;
    engine::Handle<engine::Collider> mainCollider; ///< notices vehicles
    std::vector<engine::Handle<engine::Collider>> ragdollColliders;
    std::vector<engine::Handle<engine::Renderer>> renderers;
    engine::Vector3 forward;
    engine::Vector3 smoothForward;
    engine::Vector3 blow; ///< m/s, from the vehicle's hit
    float smoothVelocity = 0;
    int frame = 0;
    bool isBlocked = false;
    float waited = 0;       ///< seconds, before vehicles on the way to the next point
    engine::Vector3 aside;  ///< direction in which the pedestrian goes round or away from a vehicle; else zero
    bool runs = false;      ///< out of the player's way
    engine::Vector3 refuge; ///< direction of the last run
    bool hearsSiren = false;
    bool castsShadow = true;
};

/// Whether a pedestrian may go on from one path to another: at lights they may step onto the street only at green.
bool MayWalkOn(const TrafficLineGroup& from, const TrafficLineGroup& to);
}
