/*
 * Walks a pedestrian along the points of connected line groups, makes it wait for lights and
 * vehicles, run from the player and fall when hit. Init sets it on a point; after that OnUpdate
 * looks, then sets the speed, then moves, because looking decides forward, aside, isBlocked and
 * runs, which the later steps read. A crash halts this cycle until Init or OnTriggerExit clears
 * Crashed. EnterGroup and LeaveGroup must stay paired, since they keep the count of pedestrians on
 * a group.
 */
#include "PedestrianBehaviour.h"

#include "PedestrianManager.h"
#include "engine/animation/Animator.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Renderer.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/car/EmergencyLights.h"
#include "vehicles/car/Siren.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<PedestrianBehaviour> registered;

constexpr int framesPerRaycast = 3;
constexpr float step = 0.02f;     ///< seconds; the time for which a pedestrian moves in a frame, however long the frame takes
constexpr float walks = 0.8f;     ///< least Velocity at which the pedestrian walks
constexpr float eyeHeight = 0.8f; ///< metres above the ground at which the pedestrian looks ahead
constexpr float noticed = 0.2f;   ///< m/s from which on a vehicle visibly moves
constexpr float farthest = 12;    ///< metres from a long vehicle's middle to its end, plus what the pedestrian walks meanwhile

/// For how many of the next `seconds` a vehicle that goes on turning as it does now would be over a walking pedestrian. All vectors are in
/// the vehicle's present local space.
float TimeBelow(const Bounds& vehicle, const Vector3& driven, float turned, const Vector3& place, const Vector3& walked, float seconds,
                float respect)
{
    // Samples the future in slices: half a second is tested at 0.2 and 0.4, so the result is a
    // multiple of 0.2, and 0 means no sample touched.
    constexpr float step = 0.2f;
    float below = 0;
    for (float time = step; time < seconds; time += step)
    {
        // The chord of an arc points along half the angle turned. At 30 degrees per second, after
        // 0.4 s the vehicle has turned 12 degrees but moved in a direction of 6.
        const Vector3 way = place + walked * time - Quaternion::Euler(0, turned * time / 2, 0) * driven * time;
        // Turned back by the full angle, the place is seen from the vehicle's later heading, where
        // its box is aligned with the axes again. Height plays no part in the test below.
        const Vector3 off = Quaternion::Euler(0, -turned * time, 0) * way - vehicle.center;
        below += std::abs(off.x) < vehicle.extents.x + respect && std::abs(off.z) < vehicle.extents.z + respect ? step : 0;
    }
    return below;
}
}

// Tells whether a pedestrian may pass from one group to the next. Lights and traffic matter at
// crossings of type FourSide; elsewhere the way is open.
bool MayWalkOn(const TrafficLineGroup& from, const TrafficLineGroup& to)
{
    if (!from.crossing || from.crossing->pavementConnectionType != PavementConnectionType::FourSide)
        return true;
    if (to.IsWalk())
        return from.crossing->IsWalkFree(to.outgoingSide) &&
               (from.crossing->AllwaysGreen() ||
                from.crossing->lightsStates[std::size_t(from.incomingSide)] == TrafficCrossing::LightState::Green);
    // Between two groups of the same type the crossing must be without a red phase; a change of
    // type is allowed whatever the lights show.
    return from.pointType != to.pointType || from.crossing->AllwaysGreen();
}

void PedestrianBehaviour::Describe(Fields<PedestrianBehaviour>& fields)
{
    fields.Add<&PedestrianBehaviour::maxMoveSpeed, &PedestrianBehaviour::detectionRadius, &PedestrianBehaviour::detectionDistance,
               &PedestrianBehaviour::reach, &PedestrianBehaviour::shadowDistance, &PedestrianBehaviour::waves,
               &PedestrianBehaviour::paceOfClip, &PedestrianBehaviour::patience, &PedestrianBehaviour::foreseen,
               &PedestrianBehaviour::expected, &PedestrianBehaviour::urgent, &PedestrianBehaviour::haste, &PedestrianBehaviour::hearing,
               &PedestrianBehaviour::respect, &PedestrianBehaviour::harmless, &PedestrianBehaviour::hardestBlow,
               &PedestrianBehaviour::forgottenAfter, &PedestrianBehaviour::detectionLayers, &PedestrianBehaviour::otherCrashLayer,
               &PedestrianBehaviour::playerCrashLayer>();
}

void PedestrianBehaviour::OnCreate()
{
    animator = Get<Animator>();
    body = Get<RigidBody>();
    mainCollider = Get<Collider>();
    ragdollColliders = FindAllBelow<Collider>(Including::Inactive);
    // The own collider is found as well but must not stay in the list, since SetLies switches it
    // opposite to the ragdoll's.
    std::erase(ragdollColliders, mainCollider);
    renderers = FindAllBelow<Renderer>(Including::Inactive);
    // A random start spreads the costly looks of many pedestrians over different frames.
    frame = Random().Int(0, framesPerRaycast);
    if (const Handle<CrashHandling> crashes = CrashHandling::Instance())
        On(crashes->ShouldGameEnd, [this](CrashHandlingResult result) {
            // Reaches standing pedestrians too, but SetRagdoll lays down just those with Crashed
            // set.
            if (result == CrashHandlingResult::EndGame)
                SetRagdoll();
        });
}

bool PedestrianBehaviour::IsVisible() const
{
    return std::ranges::any_of(renderers, [](const Handle<Renderer>& renderer) { return renderer->IsVisible(); });
}

bool PedestrianBehaviour::IsForgotten() const
{
    return !IsVisible() && GameManager::Instance()->ElapsedTime - InvisibleStartTime > forgottenAfter;
}

void PedestrianBehaviour::EnterGroup(Handle<TrafficLineGroup> group)
{
    CurrentGroup = group;
    ++group->ObjectsOnGroup;
}

// CurrentGroup stays set so that InitAfterTimeRewind can count the pedestrian in again. Two calls
// without an EnterGroup between them would count it out twice.
void PedestrianBehaviour::LeaveGroup()
{
    if (CurrentGroup)
        --CurrentGroup->ObjectsOnGroup;
}

void PedestrianBehaviour::Init(const TrafficPointData& point)
{
    CurrentPoint = &point;
    NextPoint = nullptr;
    NextGroup = -1;
    EnterGroup(point.lane);
    GetNextPoint();
    // At a spot without a way on, for instance before a red light, the pedestrian starts out
    // facing Forward.
    const Vector3 way = NextPoint ? NextPoint->cachedGlobalPosition - point.cachedGlobalPosition : Vector3::Forward();
    forward = Normalized(way);
    Object().SetPose(point.cachedGlobalPosition, Quaternion::Look({way.x, 0, way.z}));
    InvisibleStartTime = GameManager::Instance()->ElapsedTime;
    smoothForward = {};
    Velocity = smoothVelocity = 0;
    isBlocked = Crashed = false;
    waited = 0;
    aside = {};
    // Needs Crashed cleared first; it then puts a pedestrian that lay as a ragdoll back on its
    // feet.
    SetRagdoll();
    Initialized = true;
}

void PedestrianBehaviour::DisablePedestrian()
{
    Initialized = false;
    LeaveGroup();
}

void PedestrianBehaviour::OnStartTimeRewind() { LeaveGroup(); }

void PedestrianBehaviour::InitAfterTimeRewind()
{
    forward = Object().Forward();
    if (CurrentGroup)
        ++CurrentGroup->ObjectsOnGroup;
    SetRagdoll();
}

void PedestrianBehaviour::GetNextPoint()
{
    const std::vector<TrafficPointData>& points = CurrentGroup->points;
    // pointId is the index within the lane: in a lane of 4 points, id 2 leads to points[3], while
    // id 3 goes on to the next group.
    if (CurrentPoint->lane == CurrentGroup && CurrentPoint->pointId + 1 < int(points.size()))
    {
        NextPoint = &points[std::size_t(CurrentPoint->pointId) + 1];
        return;
    }
    const std::vector<GroupConnection>& next = CurrentGroup->NextGroups();
    // At a dead end the pedestrian stands until it has been out of sight long enough to be
    // removed.
    if (next.empty())
        return IsForgotten() ? PedestrianManager::Instance()->DisablePedestrian(*this) : void();
    // The choice is kept while the way is closed. A new draw in each frame would soon hit on
    // whichever group happens to be open.
    if (NextGroup < 0 || NextGroup >= int(next.size()))
        NextGroup = Random().Int(0, int(next.size()));
    const Handle<TrafficLineGroup> group = next[std::size_t(NextGroup)].group;
    // NextPoint stays null, which stops the pedestrian, and UpdatePosition asks again in the next
    // frame.
    if (!MayWalkOn(*CurrentGroup, *group) || (hearsSiren && group->IsWalk()))
        return;
    NextGroup = -1;
    // Leaving comes first because EnterGroup overwrites CurrentGroup. The new group must have at
    // least one point.
    LeaveGroup();
    EnterGroup(group);
    NextPoint = &group->points.front();
}

void PedestrianBehaviour::OnUpdate()
{
    const GameManager& game = *GameManager::Instance();
    // Stands before the early return so that the time in view also counts for a pedestrian that is
    // halted.
    if (IsVisible())
        InvisibleStartTime = game.ElapsedTime;
    if (!Initialized || GameStateRecorder::IsTurningBack() || Crashed ||
        (!game.IsGameStarted && game.GameState() != GameState::EndGameAnimation))
        return;
    LookAhead();
    UpdateVelocity();
    UpdatePosition();
    if (Initialized) // it may have left at the end of its path
        TriggerIddleInterrupter();
}

/// Looks from the actual position, since pedestrians don't pass the points exactly.
void PedestrianBehaviour::LookAhead()
{
    const Vector3 way = NextPoint ? Normalized(NextPoint->cachedGlobalPosition - Position()) : forward;
    // While waiting without a next point the pedestrian keeps its direction, unless it runs. A
    // detour goes before the way to the point.
    if (NextPoint || runs)
        forward = SmoothDamp(forward, SquaredLength(aside) > 0 ? aside : way, smoothForward, runs ? 0.08f : 0.2f, GameTime().Delta());
    if (const Vector3 flat{forward.x, 0, forward.z}; SquaredLength(flat) > 0)
        Object().SetRotation(Quaternion::Look(flat));
    // Goes on counting during a detour, so that waited stays above patience until a point is
    // reached.
    if (isBlocked || SquaredLength(aside) > 0)
        waited += GameTime().Delta();
    if (++frame % framesPerRaycast != 0)
        return;
    NoticePlayer();
    // On a detour the look still follows the real way, to find out when that is free again.
    LookForVehicles(SquaredLength(aside) > 0 ? way : Object().Forward());
}

/// Stops for vehicles ahead. After a while the pedestrian passes behind a standing one, whose driver may be waiting as well.
void PedestrianBehaviour::LookForVehicles(const Vector3& way)
{
    const auto look = [this](const Vector3& direction, float distance) {
        return World::Current().Get<Physics>().SphereCast(
            {Position() + Vector3::Up() * eyeHeight, Normalized(Vector3{direction.x, 0, direction.z})}, detectionRadius, distance,
            detectionLayers, Triggers::Ignore, AtStart::Report);
    };
    const std::optional<Hit> ahead = look(way, detectionDistance);
    // Something without a body blocks the way but doesn't count as a standing vehicle, so no
    // detour is made around it.
    const bool stands = ahead && ahead->body && Length(ahead->body->Velocity()) < harmless;
    aside = stands && waited > patience ? -ahead->body->Object().Forward() : Vector3();
    // On a detour the free space that way decides, looked at half as far; the vehicle being passed
    // no longer blocks.
    isBlocked = SquaredLength(aside) > 0 ? bool(look(aside, detectionDistance / 2)) : bool(ahead);
    // Comes last because it may overrule both aside and isBlocked.
    MakeWay(way);
}

/// Waits for a player who is about to drive across the pedestrian's way, even sideways in a turn or backwards. If the player would hit the
/// pedestrian on the spot, runs out of the way.
void PedestrianBehaviour::MakeWay(const Vector3& way)
{
    const Handle<Vehicle> player = PlayersVehicle();
    // Running has to be justified anew at each look; ran remembers it so that the last refuge can
    // be tried first.
    const bool ran = std::exchange(runs, false);
    const float speed = player ? Length(player->Rigidbody()->Velocity()) : 0;
    // A missing player has speed 0 and leaves here, so the lines below need no null test and can
    // divide by speed. At 10 m/s and a foreseen of 2, vehicles up to 32 m away matter.
    if (speed < noticed || Distance(player->Position(), Position()) > speed * foreseen + farthest)
        return;
    const SceneObject& vehicle = player->Object();
    const Bounds& size = GameManager::Instance()->VehicleSize.totalBounds;
    const Vector3 driven = vehicle.DirectionToLocal(player->Rigidbody()->Velocity());
    // If expected were 10, a player at 4 m/s would also be tried 2.5 times as fast, and one at 10
    // m/s 1.25 times.
    const float faster = std::max(1.25f, expected / speed); // the player may accelerate, or not
    const float turned = player->Rigidbody()->AngularVelocity().y * degreesPerRadian;
    const Vector3 place = vehicle.PointToLocal(Position());
    // Adds up the seconds under the vehicle at its present and at its higher speed, so 0 means
    // that neither forecast touches the pedestrian. walked is a direction, longer than 1 when
    // hurrying; paceOfClip makes it a speed.
    const auto danger = [&](const Vector3& walked, float seconds) {
        const Vector3 walk = vehicle.DirectionToLocal(walked) * paceOfClip;
        return TimeBelow(size, driven, turned, place, walk, seconds, respect) +
               TimeBelow(size, driven * faster, turned, place, walk, seconds, respect);
    };
    const float whereItStands = danger({}, urgent);
    if (whereItStands == 0)
    {
        // Waiting makes sense if standing stays free for the whole forecast and walking on
        // doesn't. If both are dangerous, this adds no reason to stop.
        isBlocked = isBlocked || (danger({}, foreseen) == 0 && danger(way, foreseen) > 0);
        return;
    }
    const auto isFree = [&](const Vector3& direction) {
        const LayerMask hard = Layers::Current().Mask({"Default", "IgnoreVehicleCollisions"}); // the latter for hedges
        return !World::Current().Get<Physics>().SphereCast({Position() + Vector3::Up() * eyeHeight, direction}, 0.3f, 1.5f, hard,
                                                           Triggers::Ignore);
    };
    const Vector3 nearerSide = vehicle.Right() * (place.x < 0 ? -1.0f : 1.0f);
    float least = whereItStands;
    // A direction must be strictly better than standing and than those before it, so on a tie the
    // earlier one wins and a running pedestrian keeps to its refuge. If none is better, it doesn't
    // run.
    for (const Vector3& direction : {ran ? refuge : way, way, -way, nearerSide, -nearerSide})
        if (const float left = danger(direction * haste, urgent); left < least && isFree(direction))
        {
            least = left;
            aside = refuge = direction;
            runs = true;
            isBlocked = false;
            // Skips the speeding up, since UpdatePosition moves nobody whose Velocity isn't above
            // walks.
            Velocity = 1;
        }
}

void PedestrianBehaviour::NoticePlayer()
{
    const Handle<Vehicle> player = PlayersVehicle();
    // Without a player the distance is huge, so the siren goes unheard and the shadow is switched
    // off.
    const float distance = player ? Distance(player->Position(), Position()) : 1e6f;
    hearsSiren = distance < hearing && IsSirenOn();
    const bool isNear = distance < shadowDistance;
    // Renderers and the wave are touched on a change alone, so the pedestrian waves once for each
    // approach.
    if (std::exchange(castsShadow, isNear) == isNear)
        return;
    for (const Handle<Renderer>& renderer : renderers)
        renderer->castsShadows = isNear;
    if (isNear && waves)
        animator->SetTrigger("Wave");
}

// On a siren the pedestrian hurries off a walk it is already on, while GetNextPoint keeps it from
// entering another.
float PedestrianBehaviour::Pace() const { return runs || (hearsSiren && CurrentGroup->IsWalk()) ? maxMoveSpeed * haste : maxMoveSpeed; }

void PedestrianBehaviour::UpdateVelocity()
{
    // Velocity is a share from 0 to 1, not metres per second. It rises gradually but drops to 0 at
    // once, and running ignores isBlocked.
    if (runs || (NextPoint && !isBlocked))
        Velocity = SmoothDamp(Velocity, 1, smoothVelocity, 1, GameTime().Delta());
    else
        Velocity = smoothVelocity = 0;
    animator->SetBool("Move", Velocity > walks);
    const float delta = GameTime().Delta();
    // Fits the clip to the ground a walker covers, which is a fixed length per frame: with frames
    // of 0.04 s instead of 0.02 it plays half as fast. A delta of 0 can't be divided by.
    animator->SetFloat("Pace", delta > 0 ? step * Pace() / delta / paceOfClip : 0);
}

void PedestrianBehaviour::UpdatePosition()
{
    // The test for delta is needed because step is fixed and would move the pedestrian even while
    // time stands still.
    if (Velocity > walks && GameTime().Delta() > 0)
        Object().SetPosition(
            Position() + forward * ((runs ? std::max(step, GameTime().Delta()) : step) * Pace())); // runs no slower at a lower frame rate
    if (NextPoint && SquaredLength(NextPoint->cachedGlobalPosition - Position()) >= reach * reach)
        return;
    // Without a NextPoint the pedestrian was waiting, so CurrentPoint stays and GetNextPoint just
    // tries again.
    if (NextPoint)
        CurrentPoint = std::exchange(NextPoint, nullptr);
    waited = 0;
    GetNextPoint();
}

void PedestrianBehaviour::TriggerIddleInterrupter()
{
    static constexpr std::uint32_t idleState = NameHash("Base.Idle");
    if (animator->Current().path != idleState)
        return;
    // Drawn in each idle frame with a chance of 1 in 1000, so a higher frame rate brings more
    // interruptions.
    if (Random().Int(0, 1000) == 0)
        animator->SetTrigger("Phone");
    else if (Random().Int(0, 1000) == 0)
        animator->SetTrigger("LookAway");
}

void PedestrianBehaviour::OnTriggerEnter(Collider& other)
{
    const int layer = other.Object().Layer();
    const bool isPlayer = Has(playerCrashLayer, layer);
    const Handle<RigidBody> vehicle = other.Body();
    if (Crashed || !Initialized || (!isPlayer && !Has(otherCrashLayer, layer)) || !vehicle || Length(vehicle->Velocity()) < harmless)
        return;
    // Crashed and blow must be set before the crash is reported, because the answer may call
    // SetRagdoll, which reads both.
    Crashed = true;
    const Vector3 speed = vehicle->Velocity();
    // Keeps the direction and caps the strength: 20 m/s with a hardestBlow of 8 becomes 8 m/s.
    blow = Normalized(speed) * std::min(Length(speed), hardestBlow);
    // After a hit by the player the pedestrian falls if the result is EndGame; other vehicles
    // knock it down at once.
    if (isPlayer)
        GameManager::Instance()->CallCrashHandling(CrashContext::CruelCrash, Position());
    else
        SetRagdoll();
    animator->SetBool("Move", false);
}

/// If the crash didn't count, the pedestrian walks on once the player has passed.
void PedestrianBehaviour::OnTriggerExit(Collider& other)
{
    if (Has(playerCrashLayer, other.Object().Layer()) && !Lies())
        Crashed = false;
}

// The body's kinematic state is the record of lying, so there is no separate flag to keep in step.
bool PedestrianBehaviour::Lies() const { return !body->IsKinematic(); }

void PedestrianBehaviour::SetLies(bool value)
{
    // Animator and main collider serve the standing pedestrian, ragdoll colliders and free body
    // the lying one; they have to change together.
    animator->SetEnabled(!value);
    mainCollider->SetEnabled(!value);
    for (const Handle<Collider>& collider : ragdollColliders)
        collider->SetEnabled(value);
    body->SetKinematic(!value);
}

void PedestrianBehaviour::SetRagdoll()
{
    // Has to be read before SetLies changes the answer of Lies(), so that a pedestrian already on
    // the ground isn't thrown again.
    const bool falls = Crashed && !Lies();
    SetLies(Crashed);
    if (!falls)
        return;
    body->SetVelocity(blow + Vector3::Up() * 1.5f);
    // The axis is level and at right angles to the blow, so the upper body tips the way it was
    // hit: a blow of (0, 0, 5) gives a spin of (5, 0, 0).
    body->SetAngularVelocity(Cross(Vector3::Up(), blow));
}
}
