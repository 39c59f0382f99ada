/*
 * Brakes a trailer along with its towing car and sorts what the trailer touches. Its own parking
 * zones raise its own events, while other zones and contacts go to the player's vehicle, except
 * zones meant for the vehicle alone. While it is in a zone, a routine keeps the approach angle up
 * to date.
 */
#include "Trailer.h"

#include "PlayersVehicle.h"
#include "Vehicle.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Joint.h"
#include "mission/GameManager.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Brakes together with the towing vehicle. Skips the check for front wheels, since a trailer has none.
class TrailerAxles : public Axles
{
protected:
    void OnPhysicsStep() override
    {
        // The car is looked up anew in each step, so that the brake follows the hitch. Without a
        // joint, a connected body or a CarController on it, the wheels get a brake of 1.
        const Handle<Joint> hitch = Get<Joint>();
        const Handle<CarController> driver = hitch && hitch->ConnectedBody() ? hitch->ConnectedBody()->Get<CarController>() : nullptr;
        for (const Handle<Wheel>& wheel : allWheels)
            wheel->brake = driver ? driver->brake : 1;
    }
    void CheckWheels() const override {}
};

const Registered<Trailer, TrailerAxles> registered;
}

void Trailer::Describe(Fields<Trailer>& fields) { fields.Add<&Trailer::placementTag, &Trailer::carPlacementTag, &Trailer::index>(); }

void Trailer::OnPhysicsStep()
{
    // Nobody reports an exit from a zone that has vanished, so this step does it, with an empty
    // handle.
    if (zones.Forget())
        Leave({});
}

void Trailer::OnTriggerEnter(Collider& zone)
{
    const std::string& tag = zone.Object().Tag();
    if (tag != placementTag)
    {
        // A zone for the vehicle alone must not count as reached just because the trailer rolls
        // into it.
        if (const Handle<Vehicle> vehicle = PlayersVehicle(); vehicle && tag != carPlacementTag)
            vehicle->OnTriggerEnter(zone);
        return;
    }
    if (!zones.Add(zone))
        return;
    carParkingZoneTransform = &zone.Object();
    // Set before the event is raised, so that listeners already see the angle for this zone.
    CorrectApproachAngle = Vehicle::Faces(Object(), zone.Object());
    StartRoutine(CheckAgain(), "CheckAgain");
    EndGameTriggerEntered.Raise(zone.Object());
}

void Trailer::OnTriggerExit(Collider& zone)
{
    const std::string& tag = zone.Object().Tag();
    if (tag == placementTag)
    {
        if (zones.Remove(zone))
            Leave(&zone.Object());
    }
    else if (const Handle<Vehicle> vehicle = PlayersVehicle(); vehicle && tag != carPlacementTag)
        vehicle->OnTriggerExit(zone);
}

void Trailer::Leave(const Handle<SceneObject>& zone)
{
    // The routine loops forever and ends only here.
    StopRoutines("CheckAgain");
    EndGameTriggerExited.Raise(zone);
}

Routine Trailer::CheckAgain()
{
    // Together with the wait in the loop, the first repeated check comes two seconds after
    // entering.
    co_await GameSeconds(1);
    for (;;)
    {
        co_await GameSeconds(1);
        if (carParkingZoneTransform)
            CorrectApproachAngle = Vehicle::Faces(Object(), *carParkingZoneTransform);
    }
}

void Trailer::OnContactBegin(const Contact& contact)
{
    // Touching the towing vehicle itself is not passed on, or the vehicle would collide with its
    // own trailer.
    if (const Handle<Vehicle> vehicle = PlayersVehicle(); vehicle && contact.object != &vehicle->Object())
        vehicle->OnContactBegin(contact);
}

void Trailer::OnContactEnd(const Contact& contact)
{
    if (const Handle<Vehicle> vehicle = PlayersVehicle())
        vehicle->OnContactEnd(contact);
}
}
