/*
 * Measures the vehicle's motion in each physics step and turns triggers and contacts into events.
 * Parking zones and checkpoints share one path: KindOf picks the kind by tag, the first collider
 * entered raises its event and starts a routine that rechecks the approach angle, and Leave ends
 * that. Contacts are filtered down to real obstacles before they count as collisions. Trailers
 * call the same handlers for what they touch.
 */
#include "Vehicle.h"

#include "CarProximitySensor.h"
#include "Trailer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Vehicle> registered;
const Registered<CarProximitySensor> registeredSensor;
}

void Describe(Names<KeltoVehicleType>& names) { names.Add<KeltoVehicleType::CAR, KeltoVehicleType::BIKE>(); }

void Vehicle::Describe(Fields<Vehicle>& fields)
{
    fields.Add<&Vehicle::vehicleType, &Vehicle::placementTag, &Vehicle::canDrive, &Vehicle::manualReverse, &Vehicle::steeringSensitivity>();
}

void Vehicle::DescribeState(StateFields<Vehicle>& state) { state.Blended<&Vehicle::velocity, &Vehicle::drivingDirection>(); }

Handle<RigidBody> Vehicle::Rigidbody()
{
    if (!rigidbodyThis)
        rigidbodyThis = Get<RigidBody>();
    return rigidbodyThis;
}

const std::vector<Handle<CarProximitySensor>>& Vehicle::Sensors()
{
    // An empty result isn't remembered: a vehicle without sensors searches again at each call.
    if (sensors.empty())
        sensors = FindAllBelow<CarProximitySensor>(Including::Inactive);
    return sensors;
}

void Vehicle::OnPhysicsStep()
{
    const Vector3 moves = Rigidbody()->Velocity();
    velocity = Length(moves);
    // Only the part of the motion along the vehicle's nose: 3 m/s forward with 4 m/s sideways
    // gives 3 here, but a velocity of 5.
    drivingDirection = Dot(Object().Forward(), moves);
    for (ZoneKind* kind : {&endZone, &checkpoint})
        if (kind->colliders.Forget())
            Leave(*kind, {});
    leansOn.Forget();
}

Vehicle::ZoneKind* Vehicle::KindOf(const Collider& zone)
{
    const std::string& tag = zone.Object().Tag();
    // Parking zones come first, so they win if both tags are the same. Other zones give null and
    // are ignored.
    return tag == placementTag ? &endZone : tag == "Checkpoint" ? &checkpoint : nullptr;
}

void Vehicle::OnTriggerEnter(Collider& zone)
{
    ZoneKind* kind = KindOf(zone);
    // A zone may have several colliders; only the first one entered goes further.
    if (!kind || !kind->colliders.Add(zone))
        return;
    carParkingZoneTransform = &zone.Object();
    // Each kind has its own routine name, so that leaving a checkpoint doesn't stop the checks for
    // a parking zone.
    StartRoutine(CheckAgain(kind), kind->routine);
    // Must come before the event, whose listeners may ask for the approach angle.
    CheckApproach();
    kind->entered.Raise(zone.Object());
}

void Vehicle::OnTriggerExit(Collider& zone)
{
    ZoneKind* kind = KindOf(zone);
    if (kind && kind->colliders.Remove(zone))
        Leave(*kind, &zone.Object());
}

void Vehicle::Leave(ZoneKind& kind, const Handle<SceneObject>& zone)
{
    // Leaving either kind clears the angle and raises the same exit event. If the vehicle is still
    // in a zone of the other kind, that one's routine sets the angle again at its next check.
    SetCorrectApproachAngle(false);
    StopRoutines(kind.routine);
    EndGameTriggerExited.Raise(zone);
}

Routine Vehicle::CheckAgain(const ZoneKind* kind)
{
    co_await GameSeconds(1);
    while (!kind->colliders.IsEmpty())
    {
        // Since the colliders are tested before this wait, one more check can follow unless Leave
        // stops the routine.
        co_await GameSeconds(1);
        CheckApproach();
    }
}

bool Vehicle::Faces(const SceneObject& part, const SceneObject& zone) { return Angle(part.Forward(), zone.Forward()) < 100; }

void Vehicle::CheckApproach()
{
    if (carParkingZoneTransform)
        SetCorrectApproachAngle(Faces(Object(), *carParkingZoneTransform));
}

void Vehicle::OnContactBegin(const Contact& contact)
{
    // Contacts that begin while collisions are off aren't remembered as something it leans on
    // either.
    if (!cancollide)
        return;
    const Layers& layers = Layers::Current();
    const auto isWheel = [&](const Handle<Collider>& collider) { return collider && collider->Object().Layer() == layers.Index("Wheels"); };
    // Either side may be the wheel, so both colliders of the first point are tested. Without
    // points, only the contact's collider can tell.
    const bool byWheel =
        contact.pointCount > 0 ? isWheel(contact.points[0].own) || isWheel(contact.points[0].other) : isWheel(contact.collider);
    const LayerMask ground = layers.Mask({"IgnoreVehicleCollisions", "LinesPassingNotAllowed", "Road"});
    // Wheels and ground touch all the time and are no crash. This also ensures that there is an
    // object, which GivesWay needs.
    if (byWheel || !contact.object || Has(ground, contact.object->Layer()))
        return;
    // Loose objects still count as a collision below, but not as something to lean on.
    if (contact.collider && !GivesWay(contact))
        leansOn.Add(*contact.collider);
    OnVehicleCollision(contact);
}

void Vehicle::OnContactEnd(const Contact& contact)
{
    // Runs even while collisions are off, or an obstacle touched earlier would stay in the list.
    if (contact.collider)
        leansOn.Remove(*contact.collider);
}

bool Vehicle::GivesWay(const Contact& contact)
{
    // Needs a body that physics can move; a kinematic one counts as immovable, as does anything
    // outside the Default layer.
    return contact.body && !contact.body->IsKinematic() && contact.object->Layer() == Layers::Current().Index("Default");
}

void Vehicle::StopEngine() { SetFrozen(true); }
void Vehicle::StartEngine() { SetFrozen(false); }

void Vehicle::SetFrozen(bool frozen)
{
    isFrozen = frozen;
    Rigidbody()->SetKinematic(frozen);
    // Trailers must change together with the vehicle, or a moving trailer would pull on a frozen
    // one. Without a GameManager only the vehicle itself is switched.
    if (const Handle<GameManager> game = GameManager::Instance())
        for (const Handle<Trailer>& trailer : game->Trailers)
            trailer->Rigidbody()->SetKinematic(frozen);
}
}
