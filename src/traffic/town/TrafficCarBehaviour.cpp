/*
 * Moves a town car through its life and drives it while the game runs. Init puts the car at the
 * start of its route and clears what an earlier run left, so the same object can be used again
 * after DisableCar. Frame updates look for obstacles and find the places to steer by; physics
 * steps turn these into speed and steering. A contact sets Crashed, which suspends looking and
 * steering until Recover, DisableCar or Init clears it.
 */
#include "TrafficCarBehaviour.h"

#include "RouteWrapper.h"
#include "TrafficCarBody.h"
#include "TrafficLineGroup.h"
#include "TrafficManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/Layers.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficCarBehaviour> registered;
constexpr float freeDrag = 0.1f, crashedDrag = 0.5f;
}

void TrafficCarBehaviour::Describe(Fields<TrafficCarBehaviour>& fields)
{
    using C = TrafficCarBehaviour;
    fields.Base<TrafficClientBase>()
        .Add<&C::maxVelocityRange, &C::motorTorque, &C::brakeTorque, &C::brakingCurve, &C::pathCorrection, &C::stopDistance,
             &C::maxLookPathDistance, &C::maxSteeringPathDistance, &C::timeBetweenHorn, &C::centerOfMassOffset, &C::crashLayer,
             &C::wheelColliders, &C::backOnRoad, &C::timeAfterBack, &C::vehicleType, &C::signStopTime, &C::foreseen, &C::patience,
             &C::longestBlocking, &C::patienceBehind, &C::beforeCrossing, &C::evasions, &C::overtaking, &C::freeToOvertake,
             &C::unitScale>();
}

void TrafficCarBehaviour::DescribeState(StateFields<TrafficCarBehaviour>& state)
{
    using C = TrafficCarBehaviour;
    state.Blended<&C::CarPosition, &C::CurrentVelocity, &C::TargetVelocity, &C::CurrentSteeringAngle, &C::smoothAngle>()
        .Stepped<&C::waited, &C::evasion, &C::firstSide, &C::wayToBackUp>();
}

void TrafficCarBehaviour::OnCreate()
{
    TrafficClientBase::OnCreate();
    CarBody = FindBelow<TrafficCarBody>(Including::Inactive);
    CarRigidbody = Get<RigidBody>();
    CarRigidbody->SetCenterOfMass(CarRigidbody->CenterOfMass() + centerOfMassOffset);
    HornAudioSource = Get<AudioSource>();
    if (const Handle<TrafficManager> manager = TrafficManager::Instance(); manager && HornAudioSource)
        HornAudioSource->clip = manager->GetRandomCarHornAudio();
    for (const Handle<Collider>& form : FindAllBelow<Collider>()) // a new car looks along z, so its axes are the world's
    {
        // Relative to the car's position, as the rules for the player use the extents of shape as
        // half the width and half the length.
        const Bounds bounds = form->WorldBounds();
        shape.Enclose(Bounds{bounds.center - Position(), bounds.extents});
    }
    Made.Raise(Object());
    MaxVelocity = Random().Range(maxVelocityRange.x, maxVelocityRange.y);
    // With the default of 5, the last horn counts as sounded at −5, so a full pause has already
    // passed at time 0.
    lastHornTime = -timeBetweenHorn;
    framesCount = Random().Int(0, 10);
}

void TrafficCarBehaviour::Init(bool triggered)
{
    RouteWrapper = Get<RouteWrapperBase>();
    if (!RouteWrapper)
        return;
    RouteWrapper->lastCrossing = nullptr;
    RouteWrapper->currentGroupOnPath = 0;
    TriggeredStart = triggered;
    if (TriggeredStart)
        RouteWrapper->SetTriggeredStartEvent();
    Braking = Crashed = WaitingOnCrossroad = OnCrossroad = ObstacleDetected = Sign = letsHimPass = isTooNear = lacksRoomBehind = false;
    CheckForSign = true;
    CurrentSteeringAngle = TargetVelocity = SignTime = pathPositionDelta = smoothAngle = stood = waited = evasion = wayToBackUp = 0;
    timeToNoticeEnd = 1;
    // Infinitely far from wherever the car is, so IsWrecked stays false until a contact stores a
    // real place.
    crashPlace = {INFINITY, 0, 0};
    CarTurnDirection = Direction::None;
    decisionsOnCrossRoad.clear();

    const TrafficPointData start = *RouteWrapper->GetCurrentPoint();
    Object().SetPose(start.cachedGlobalPosition, Quaternion::Euler(start.cachedGlobalRotation));
    CarPosition = start.cachedGlobalPosition;
    CarRigidbody->SetVelocity({});
    CarRigidbody->SetAngularVelocity({});
    CarRigidbody->SetDrag(freeDrag);
    Route = {start};
    FindLookAheadPosition();
    // Comes last, as IsDriving lets updates and physics steps through only with this set, and they
    // need the pose and the first point of the route.
    Initialized = true;
}

void TrafficCarBehaviour::DisableCar()
{
    Crashed = Initialized = Triggered = false;
    if (RouteWrapper)
        RouteWrapper->OnDisableVehicle();
    WaitingOnCrossroad = OnCrossroad = false;
}

void TrafficCarBehaviour::InitAfterTimeRewind()
{
    CarPosition = Position();
    if (Initialized)
        FindLookAheadPosition();
    pathPositionDelta = 0;
    CarRigidbody->SetDrag(Crashed ? crashedDrag : freeDrag);
}

bool TrafficCarBehaviour::IsDriving() const
{
    const Handle<GameManager> game = GameManager::Instance();
    return Initialized && (!TriggeredStart || Triggered) && !GameStateRecorder::IsTurningBack() && game &&
           (game->IsGameStarted || game->GameState() == GameState::EndGameAnimation);
}

bool TrafficCarBehaviour::IsPlayer(const Handle<RigidBody>& body) const
{
    // An empty body is never the player's; obstacles can lack one, such as the way into a goal
    // that HeedPlayer keeps free.
    const Handle<Vehicle> player = PlayersVehicle();
    return body && player && player->Rigidbody() == body;
}

void TrafficCarBehaviour::OnUpdate()
{
    if (!IsDriving())
        return;
    // Runs before the test of Crashed, so a car whose wait has just ended looks for obstacles in
    // this same frame.
    Recover();
    CarPosition = Position();
    HoldAtSign();
    if (Crashed)
        return;
    LookForObstacle();
    FindLookAheadPosition();
    FindSteeringPosition();
}

void TrafficCarBehaviour::OnPhysicsStep()
{
    if (!IsDriving())
    {
        // Brakes without motor torque, so a car that still waits for its trigger or for the game
        // doesn't roll away.
        for (const Handle<WheelCollider>& wheel : wheelColliders)
            wheel->motorTorque = 0, wheel->brakeTorque = brakeTorque;
        return;
    }
    CarPosition = CarRigidbody->Position();
    CurrentVelocity = Length(CarRigidbody->Velocity());
    // Keeps the sign that the length loses: rolling back at 2 m/s gives 2 above but −2 here, from
    // which IsBackingUp can tell the direction.
    forwardVelocity = Dot(CarRigidbody->Velocity(), Object().Forward());
    ChooseVelocity();
    if (!Crashed)
        Steer();
}

void TrafficCarBehaviour::OnContactBegin(const Contact& contact)
{
    if (!Has(crashLayer, contact.collider->Object().Layer()))
        return;
    // Each further contact moves the place and restarts the wait, so both count from the latest
    // one.
    Crashed = true;
    CarRigidbody->SetDrag(crashedDrag);
    crashPlace = Position();
    lastCrashedTime = GameManager::Instance() ? GameManager::Instance()->ElapsedTime : 0;
}

void TrafficCarBehaviour::Recover()
{
    // A crash at 20 s with a wait of 5 ends at 25 s. GameManager needs no test here because
    // IsDriving has already required it. crashPlace stays, so IsWrecked holds until the car is 5
    // units away.
    if (!Crashed || !backOnRoad || GameManager::Instance()->ElapsedTime < lastCrashedTime + timeAfterBack)
        return;
    Crashed = false;
    CarRigidbody->SetDrag(freeDrag);
}

void TrafficCarBehaviour::GetCrossRoadDirection(const std::vector<GroupConnection>& list)
{
    // −1 means that no lane is chosen yet; a choice already made stands, however often this is
    // called.
    if (list.empty() || RouteWrapper->nextCrossroadDirection != -1)
        return;
    // Recorded choices are used up before a new one is made, so the car repeats its turns.
    if (LastDecisionIndex < int(decisionsOnCrossRoad.size()))
        RouteWrapper->nextCrossroadDirection = decisionsOnCrossRoad[LastDecisionIndex++];
    else
    {
        decisionsOnCrossRoad.push_back(RouteWrapper->GetNextCrossroadDirection(list));
        // Also realigns the index after Init, which empties the list but leaves the index as it
        // was.
        LastDecisionIndex = int(decisionsOnCrossRoad.size());
    }
    int& next = RouteWrapper->nextCrossroadDirection;
    // The list of lanes may be shorter than the choice expects: 2 among two lanes becomes 0. The
    // record keeps the 2, so a repeat is corrected alike.
    if (next < 0 || next >= int(list.size()))
        next = 0;
    CarTurnDirection = RouteWrapper->GetCrossroadDirection(list[next].group->outgoingSide);
}
}
