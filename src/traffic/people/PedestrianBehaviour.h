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
/// Somebody who strolls along the pavements, waits for a green light to cross, stops before vehicles, runs from where the player is about
/// to drive, and falls when one hits.
class PedestrianBehaviour : public engine::Component
{
public:
    float maxMoveSpeed = 2;                 ///< times a physics step: metres a frame
    float detectionRadius = 1;              ///< metres to both sides in which something ahead is in the way
    float detectionDistance = 5;            ///< metres ahead
    float reach = 1;                        ///< metres from a point where the way goes on to the next one
    float shadowDistance = 25;              ///< metres from the player's vehicle where its shadow ends
    bool waves = false;                     ///< to the player, when he comes as near
    float paceOfClip = 1.4f;                ///< metres a second at which its steps don't slide
    float patience = 2;                     ///< seconds before a vehicle that stands in its way
    float foreseen = 2;                     ///< seconds ahead that it stops for the player, who is about to drive past
    float expected = 2;                     ///< metres a second at which he soon drives, however slowly he begins
    float urgent = 1.2f;                    ///< seconds that are left when it runs from his way
    float hearing = 70;                     ///< metres to a siren before which it stays off the street
    float haste = 2;                        ///< times its pace, when it runs from there
    float respect = 0.5f;                   ///< metres that it keeps from there
    float harmless = 0.5f;                  ///< metres a second; slower vehicles hit nobody
    float hardestBlow = 4;                  ///< metres a second at which it falls, at most
    float forgottenAfter = 3;               ///< seconds out of sight
    engine::LayerMask detectionLayers = 0;  ///< whom it stops for
    engine::LayerMask otherCrashLayer = 0;  ///< whose touch knocks it over
    engine::LayerMask playerCrashLayer = 0; ///< whose touch is the player's crash

    // What a rewind takes back.
    const TrafficPointData* CurrentPoint = nullptr;
    const TrafficPointData* NextPoint = nullptr; ///< none while it waits at the end of a path
    engine::Handle<TrafficLineGroup> CurrentGroup;
    int NextGroup = -1;           ///< of the ways on from there, the chosen one; −1: not chosen yet
    float Velocity = 0;           ///< how much it wants to walk, 0 to 1
    float InvisibleStartTime = 0; ///< game time when it was last seen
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
    engine::Vector3 blow; ///< metres a second, from what hit it
    float smoothVelocity = 0;
    int frame = 0;
    bool isBlocked = false;
    float waited = 0;       ///< seconds, before vehicles that stand in its way to the next point
    engine::Vector3 aside;  ///< round one; else zero
    bool runs = false;      ///< out of the player's way
    engine::Vector3 refuge; ///< where it ran to
    bool hearsSiren = false;
    bool castsShadow = true;
};

/// At the end of a path: where people walk by lights, they may step from the kerb onto the street only at green.
bool MayWalkOn(const TrafficLineGroup& from, const TrafficLineGroup& to);
}
