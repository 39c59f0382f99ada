/*
 * Runs the life of a harbour car: set up on a point, driven, crashed and removed. InitVehicle
 * resets the state and places the two points ahead. From then on the physics step works out
 * throttle and steering, and the frame update moves the car by them, both only while IsDriving
 * allows it. A contact with another car hands the body over to physics and starts the hazard
 * lamps. Once out of sight, such a car is removed after a delay. Lamps run in routines that end by
 * flags set elsewhere.
 */
#include "TrafficCarBehaviour.h"

#include "TrafficManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "traffic/Lamps.h"

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
const Registered<TrafficCarBehaviour, RendererVisibleCheck> registered;
constexpr float unseenTime = 5; ///< seconds out of sight until a crashed car is removed
}

void TrafficCarBehaviour::Describe(Fields<TrafficCarBehaviour>& fields)
{
    using Self = TrafficCarBehaviour;
    fields.Add<&Self::rayAngleFactor, &Self::modelTransform, &Self::allWheelsTransform, &Self::maxSpeed, &Self::cornersSpeed,
               &Self::carAcceleration, &Self::suspensionSoftnes, &Self::maxBrakeForce, &Self::blinkerR, &Self::blinkerL, &Self::stopLight,
               &Self::waypointDistanceTrigger, &Self::steeringLerpFactor, &Self::maxTurnSpeedFactor, &Self::raycastHeight,
               &Self::rayPositionsCorrection, &Self::defaultRayLength, &Self::TURN_ANGLE_TRIGGER, &Self::wheelRotationFactor,
               &Self::maxWheelAngle, &Self::minBrakingDuration, &Self::lampOn, &Self::lampOff, &Self::unitScale>();
}

void TrafficCarBehaviour::DescribeState(StateFields<TrafficCarBehaviour>& state)
{
    state.Blended<&TrafficCarBehaviour::vertical, &TrafficCarBehaviour::horizontal, &TrafficCarBehaviour::currentTranslateSpeed>();
}

void TrafficCarBehaviour::OnCreate()
{
    rigid = Get<RigidBody>();
    Bounds form = Bounds::FromSize(Position(), {});
    for (const Handle<Collider>& collider : FindAllBelow<Collider>(Including::Inactive))
        form.Enclose(collider->WorldBounds());
    // The bounds lie along the world's axes, so these sizes fit a car that is created unturned.
    // The rays start 0.1 in front of the car and 0.1 inside its sides: half a width of 1 with a
    // correction of 0.2 puts the outer ones 0.7 from the middle.
    nose = {form.extents.x - rayPositionsCorrection - 0.1f, raycastHeight, form.Max().z - Position().z + 0.1f};
    On(TrafficManager::Instance()->GroupTriggered, [this](int groupID) {
        if (TrafficPoint && TrafficPoint->group == groupID && dontMove)
        {
            dontMove = false;
            wasTriggered = true;
        }
    });
}

void TrafficCarBehaviour::OnDisable()
{
    // The crossroad has to forget the car, or it would go on counting one that is no longer on the
    // road.
    LeaveCrossroads();
    wasTriggered = false;
}

// Gates both the physics step and the frame update, so a waiting, crashed, paused or rewinding car
// keeps its throttle and its points unchanged.
bool TrafficCarBehaviour::IsDriving() const
{
    const Handle<GameManager> game = GameManager::Instance();
    return !dontMove && !crashed && !GameStateRecorder::IsTurningBack() && game && !game->IsPaused() &&
           (game->GameState() == GameState::Playing || game->GameState() == GameState::WaitingForPlayer);
}

void TrafficCarBehaviour::InitVehicle(DrivingDirection direction, Traffic::TrafficPoint& point)
{
    TrafficVehicle::InitVehicle(direction, point);
    StopRoutines(); // above all the one that would remove the car while it drives
    LeaveCrossroads();
    carDirection = direction;
    vertical = horizontal = currentTranslateSpeed = 0;
    slowCarAhead = braking = forceGo = crashed = isPathFinished = false;
    carInFrontOfMe = nullptr;
    rigid->SetKinematic(true);
    Show(blinkerL, false);
    Show(blinkerR, false);
    SetBrakeLamps(false);

    const bool isOrdered = direction == DrivingDirection::Ordered;
    const Handle<Traffic::TrafficPoint> previous = point.PreviousTrafficPoint;
    const Vector3 from = point.Center();
    // A path leads from a point to the next one. Forwards the car looks 3% along its own path;
    // backwards it looks at 97% of the previous point's path, which is the stretch just before
    // this point. Without a previous point it keeps its direction.
    const Vector3 ahead = isOrdered  ? point.GetPathPoint(0.03f) - from
                          : previous ? previous->GetPathPoint(0.97f) - from
                                     : Object().Forward();
    Object().SetPose(from, Quaternion::Euler(0, Quaternion::Look(ahead).EulerAngles().y, 0));
    RefreshPlaces();

    for (std::size_t i = 0; i < ANALIZED_POINTS_COUNT; ++i)
    {
        analizedTrafficPoint[i] = &point;
        waypointPathPointFactor[i] = 0;
        // Only for the first step, a tenth of the path; GetNextWaypoint then sets the step by the
        // path's length. Backwards, 0 − 0.1 is below 0, so the first step already goes over to the
        // previous point.
        nextPointFactor[i] = 0.1f;
        waypointPosition[i] = from;
        GetNextWaypoint(i);
    }
    // wasTriggered outlives a new InitVehicle, so a car whose group was triggered drives on at
    // once; OnDisable makes it wait again.
    dontMove = point.TrafficGroup->groupType == TrafficGroup::TrafficGroupType::TriggeredStart && !wasTriggered;
    SetEnabled(true);
}

void TrafficCarBehaviour::OnPhysicsStep()
{
    if (!IsDriving())
        return;
    RefreshPlaces();
    CalculateInput();
    // A standing car leaves its points where they are, so they don't run away from it.
    if (vertical > 0)
        MoveWaypoints();
    // Cleared before the event is raised, so a listener may call InitVehicle without its fresh
    // state being changed afterwards.
    if (std::exchange(isPathFinished, false))
        PathFinished.Raise(Object(), *analizedTrafficPoint[1]);
}

void TrafficCarBehaviour::OnUpdate()
{
    if (!IsDriving())
        return;
    Move();
    Nod();
    if (isVisible)
    {
        TurnWheels();
        Lean();
    }
    // Braking for a car ends by time; the rays put the time off as long as they see a reason to
    // brake.
    if (disableBrakingTime < GameTime().Now())
        braking = false;
}

void TrafficCarBehaviour::OnContactBegin(const Contact& contact)
{
    const LayerMask cars = Layers::Current().Mask({"Vehicle", "TrafficCar"});
    if (crashed || !Has(cars, contact.collider->Object().Layer()))
        return;
    crashed = true;
    rigid->SetKinematic(false);
    // Physics takes over at the speed the car was driven with, so it doesn't stop dead on contact.
    rigid->SetVelocity(trans_forward * currentTranslateSpeed);
    LeaveCrossroads();
    // Ends a turn signal too, which would switch the same lamps as the hazard lights.
    StopRoutines();
    StartRoutine(StartWarningBlink(), "warning");
    if (!isVisible)
        DisableObjectLater();
}

void TrafficCarBehaviour::SetVisible(bool visible)
{
    isVisible = visible;
    // Coming back into sight calls off the removal; the five seconds begin anew when the car is
    // out of sight again.
    if (visible)
        StopRoutines("disable");
    else if (crashed && !rigid->IsKinematic() && IsActiveAndEnabled()) // not a car that has come to stay
        DisableObjectLater();
}

void TrafficCarBehaviour::DisableObjectLater()
{
    After(unseenTime, [this] { Object().SetActive(isVisible); }, "disable");
}

// Keeps the lamps lit for at least half a second after the last request, so they don't flicker as
// the throttle changes. Lit at 10.0, a request to turn them off is dropped at 10.3 and obeyed at
// 10.6. A dropped request isn't remembered and has to be made again.
void TrafficCarBehaviour::SetBrakeLamps(bool on)
{
    const float now = GameTime().Now();
    if (on)
        allowTailLampsOffTime = now + 0.5f;
    else if (allowTailLampsOffTime >= now)
        return;
    if (std::exchange(brakeLampsOn, on) != on)
        Show(stopLight, on);
}

Routine TrafficCarBehaviour::StartBlink(DirectionOnCrossroad direction)
{
    if (direction == DirectionOnCrossroad::straight)
        co_return;
    const Handle<SceneObject> lamp = direction == DirectionOnCrossroad::left ? blinkerL : blinkerR;
    // Blinks at least once, then until LeaveCrossroads clears both flags.
    do
    {
        Show(lamp, true);
        co_await GameSeconds(lampOn);
        Show(lamp, false);
        co_await GameSeconds(lampOff);
    } while (onCrossroad || crossroadStop);
}

Routine TrafficCarBehaviour::StartWarningBlink()
{
    // Checked once per full blink, so the lamps are dark when it ends, and the body turns
    // kinematic with a short delay after the crash is undone.
    while (crashed)
    {
        for (const bool lit : {true, false})
        {
            Show(blinkerL, lit);
            Show(blinkerR, lit);
            co_await GameSeconds(lit ? lampOn : lampOff);
        }
    }
    rigid->SetKinematic(true); // a rewind has undone the crash
}
}
