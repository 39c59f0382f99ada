/*
 * Fills a progress value while the player's vehicle is slow enough inside the trigger, and drains
 * it otherwise. OnLateUpdate leads: it compares CanAct with isActing to start or stop the action,
 * moves percentFinished, which shrinks emergencyObject, and calls Complete at 1. SetFinished then
 * sends the waiting people to the vehicle's seats, or leaves them hidden or in place as the seats
 * decide. A checkpoint that ends a step does so once nobody is climbing in any more, or at once if
 * no step follows. ResetObjectState takes all this back.
 */
#include "EmergencyCheckpoint.h"

#include "OnObjectAnimationPlayer.h"
#include "ParkingPrecision.h"
#include "TranslatePosition.h"
#include "WaypointVisual.h"
#include "cameras/WorthSeeing.h"
#include "engine/data/Log.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Template.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "vehicles/GuestSeats.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/boats/Boat.h"
#include "vehicles/boats/WaterSurface.h"

#include <algorithm>
#include <sstream>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EmergencyCheckpoint> registered;
constexpr float progress = 0.1f, decay = 0.25f; ///< per second
constexpr float overHeads = 2.5f;               ///< metres from where people stand to the mark above them
constexpr float pierFrom = 1,
                pierTo = 1.5f; ///< metres: height of people on a pier; others, on rafts or decks, move with the swell
constexpr float apart = 0.7f;  ///< metres between people who wait side by side
constexpr float near = 1.5f;   ///< metres before or behind the place within which the player gets directions

/// Passenger seats of the player's vehicle; null on a motorbike.
Handle<GuestSeats> Seats()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    return vehicle ? vehicle->FindBelow<GuestSeats>() : nullptr;
}
}

void EmergencyCheckpoint::Describe(Fields<EmergencyCheckpoint>& fields)
{
    fields.Base<Waypoint>()
        .Add<&EmergencyCheckpoint::emergencyObject, &EmergencyCheckpoint::takenAlong, &EmergencyCheckpoint::infoObj,
             &EmergencyCheckpoint::infoText>();
}

void EmergencyCheckpoint::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    Waypoint::ExchangeParameters(exchange);
    exchange.Required("MaxReqiuredVelocity", maxRequiredVelocity)
        .Required("ActionSpeed", actionSpeed)
        .Required("TriggerSize", triggerSize)
        .Required("TriggerOffset", triggerOffset)
        .Required("EmObjectPosition", objectPosition)
        .Required("EmObjectRotation", objectRotation)
        .Required("EmObjectLocalScale", initialScale)
        .Optional("IsStepEnd", isStepEnd)
        .Optional("People", people)
        .Optional("IsByBoat", isByBoat);
}

/// Saves the current layout, which is the template's if no level has placed it yet.
void EmergencyCheckpoint::ElementParametersSaving()
{
    const BoxCollider& box = *Get<BoxCollider>();
    triggerSize = box.Size();
    triggerOffset = box.Center();
    // objectPosition is where people stand, while the object is a mark 2.5 metres above them: a
    // mark at height 3.5 is saved as 1. Loading adds the same height again, so the two must stay
    // in step.
    objectPosition = emergencyObject->Position() - Vector3::Up() * (takenAlong ? overHeads : 0);
    objectRotation = emergencyObject->EulerAngles();
    Waypoint::ElementParametersSaving();
}

void EmergencyCheckpoint::ElementParametersLoaded()
{
    Waypoint::ElementParametersLoaded();
    BoxCollider& box = *Get<BoxCollider>();
    box.SetSize(triggerSize);
    box.SetCenter(triggerOffset);
    emergencyObject->SetPose(objectPosition + Vector3::Up() * (takenAlong ? overHeads : 0), Quaternion::Euler(objectRotation));
    if (takenAlong)
        PlacePeople();
    Shrink();
}

void EmergencyCheckpoint::PlacePeople()
{
    takenAlong->SetPose(objectPosition, Quaternion::Euler(objectRotation));
    // The list is emptied here, so loading a level again replaces the people instead of doubling
    // them.
    for (const Handle<SceneObject>& person : std::exchange(waiting, {}))
        person->Destroy();
    std::istringstream kinds(people);
    // Kinds are separated by white space, and a kind named twice gives two people. One for which
    // no person results is skipped.
    for (std::string kind; kinds >> kind;)
        if (const Handle<SceneObject> person = GuestSeats::NewPerson(kind, *takenAlong))
        {
            person->FindBelow("vest")->SetActive(isByBoat);
            waiting.push_back(person);
        }
    // This also lines the new people up, through LetOff.
    SetFinished(false);
}

void EmergencyCheckpoint::OnStart()
{
    Waypoint::OnStart();
    if (!infoObj)
        return;
    const Vector3 ahead = Object().Forward() * (Visual() ? Visual()->Size().z * 1.2f : 6);
    infoObjectInstance = TranslatePosition::HangLabel(*infoObj, Object(), Vector3::Up() * 2.8f, ahead + Vector3::Up() * 3);
    infoObjectInstance->Get<TranslatePosition>()->clearOf = takenAlong;
    if (const Handle<TextSprite> label = infoObjectInstance->FindBelow<TextSprite>(Including::Inactive))
        label->SetText(infoText);
    // SetActive may have run before the label existed, so its result is applied now.
    ShowLabel(isChecking);
}

void EmergencyCheckpoint::OnDestroy()
{
    Waypoint::OnDestroy();
    if (infoObjectInstance)
        infoObjectInstance->Destroy();
}

void EmergencyCheckpoint::ShowLabel(bool shown)
{
    if (infoObjectInstance)
        infoObjectInstance->SetActive(shown);
}

void EmergencyCheckpoint::SetActive(float visibility)
{
    // There is no half-visible state here: 0.9 counts as hidden, and progress waits for the full
    // 1.
    isChecking = visibility >= 1;
    Waypoint::SetActive(isChecking ? 1 : 0);
    ShowLabel(isChecking && !isActing && !isFinished);
}

void EmergencyCheckpoint::OnTriggerEnter(Collider& collider)
{
    if (IsPlayersVehicle(collider))
        vehicleParts.Add(collider);
}

void EmergencyCheckpoint::OnTriggerExit(Collider& collider) { vehicleParts.Remove(collider); }

bool EmergencyCheckpoint::CanAct() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    // The speed counts in all directions, drifting and bobbing included, and has to be below the
    // limit: with a limit of 0 even a standing vehicle would fail. isChecking isn't tested here;
    // OnLateUpdate does that.
    return GameManager::Instance()->GameState() == GameState::Playing && !isFinished && IsVehicleInside() && vehicle &&
           Length(vehicle->Rigidbody()->Velocity()) < maxRequiredVelocity;
}

std::string EmergencyCheckpoint::WayIn() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!isChecking || isFinished || IsVehicleInside() || !vehicle)
        return "";
    const Vector3 way = Scale(vehicle->Object().PointToLocal(Position()), {1, 0, 1});
    // Half the trigger's depth plus half the vehicle's length: a depth of 4 and an extent of 3
    // give 5, so directions end beyond 6.5 metres. They are also left out when the place lies
    // mainly ahead: 3 forward and 2 aside is silent, 2 forward and 3 aside is not.
    const float touching = triggerSize.z / 2 + GameManager::Instance()->VehicleSize.totalBounds.extents.z;
    return Length(way) > touching + near || way.z > std::abs(way.x) ? "" : Levels::WayInWords(way);
}

void EmergencyCheckpoint::Shrink()
{
    // A progress of 0.25 leaves three quarters of the level's scale, and 1 leaves nothing.
    if (emergencyObject)
        emergencyObject->SetLocalScale(initialScale * (1 - percentFinished));
}

void EmergencyCheckpoint::SetPercentFinished(float value)
{
    percentFinished = value;
    Shrink();
}

void EmergencyCheckpoint::SetFinished(bool value)
{
    isFinished = value;
    // Can only clear the flag, so that a checkpoint taken back by a reset may end its step again.
    hasEndedStep = hasEndedStep && value;
    if (!takenAlong)
        return;
    const Handle<GuestSeats> seats = value ? Seats() : nullptr;
    for (std::size_t i = 0; i < waiting.size(); ++i)
        if (seats)
            seats->Take(*waiting[i]);
        else
            GuestSeats::LetOff(*waiting[i], *takenAlong, {(float(i) - float(waiting.size() - 1) / 2) * apart, 0, 0});
    takenAlong->SetActive(!seats); // a motorbike has no seats: people are helped on the spot
}

void EmergencyCheckpoint::OnPhysicsStep()
{
    const Handle<Vehicle> vehicle = isActing ? PlayersVehicle() : nullptr;
    // Only boats are held in place; other vehicles have to stay below the speed limit by
    // themselves.
    if (const Handle<Boat> boat = vehicle ? vehicle->Get<Boat>() : nullptr)
        boat->HoldStill();
}

void EmergencyCheckpoint::OnLateUpdate()
{
    vehicleParts.Forget();
    if (isByBoat && !isFinished && (objectPosition.y < pierFrom || objectPosition.y > pierTo))
        takenAlong->SetPosition(objectPosition + Vector3::Up() * SwellHeight(objectPosition.x, objectPosition.z, GameTime().Now()));
    if (GameTime().Delta() == 0)
        return;
    // Has to come before the isChecking test, because the checkpoint may be hidden by the time the
    // last person is seated.
    if (isFinished && isStepEnd && !hasEndedStep && GameManager::Instance()->GameState() == GameState::Playing && !AreClimbingIn())
        EndStep();
    const bool acts = isChecking && CanAct(); // after a rewind an earlier waypoint may be the next one again
    if (acts != isActing)
        SetActing(acts);
    if (!isChecking)
        return;
    if (Visual())
        Visual()->ShowRight(IsVehicleInside());
    // With an action speed of 2 it takes 5 seconds to fill, and 4 to drain from full. The clamp
    // makes the comparison with exactly 1 below dependable.
    SetPercentFinished(std::clamp(percentFinished + GameTime().Delta() * (acts ? actionSpeed * progress : -decay), 0.0f, 1.0f));
    if (acts && percentFinished == 1)
        Complete();
}

void EmergencyCheckpoint::SetActing(bool value)
{
    Log().Info(value ? "Action Start EVENT!" : "Action Stopped EVENT!");
    isActing = value;
    ShowLabel(isChecking && !value);
    (value ? ActionStarted : ActionStopped).Raise(*this);
    if (!value)
        WorthSeeing::Ends.Raise();
    else if (const Handle<SceneObject> who = takenAlong ? takenAlong : emergencyObject)
        WorthSeeing::Begins.Raise(*who, bool(takenAlong));
}

void EmergencyCheckpoint::Complete()
{
    Log().Info("Action Finished EVENT!");
    // Set directly and not through SetActing, so that ActionFinished is raised without an
    // ActionStopped. That is why WorthSeeing::Ends has to be raised here as well.
    isActing = false;
    SetFinished(true);
    ActionFinished.Raise(*this);
    WorthSeeing::Ends.Raise();
    VisitWaypoint();
    if (!GameManager::Instance()->HasNextStep()) // the mission ends, and stops the clock, before people have climbed in
        EndStep();
}

bool EmergencyCheckpoint::AreClimbingIn() const
{
    const Handle<GuestSeats> seats = Seats();
    // Without a vehicle or seats nobody is climbing, so the step needn't wait.
    return seats && seats->AreClimbingIn();
}

void EmergencyCheckpoint::EndStep()
{
    // Both Complete and OnLateUpdate come here; the flag lets only the first of them play the
    // animation.
    if (isStepEnd && !std::exchange(hasEndedStep, true))
        Object().GetOrAdd<Levels::OnObjectAnimationPlayer>()->CallAnimation();
}

void EmergencyCheckpoint::ResetObjectState()
{
    Waypoint::ResetObjectState();
    vehicleParts.Clear();
    isActing = false;
    // Brings the people back from the seats to their row; resetting the progress restores only the
    // object's scale.
    SetFinished(false);
    SetPercentFinished(0);
}
}
