/*
 * Ties the physical stop on the road to the comfort scoring. The trigger callbacks follow the
 * player's vehicle through the stop: entering records its colliders, staying offers the door
 * button once it stands still, and leaving with open doors shuts them at a cost. Where no comfort
 * is rated, standing still alone visits the stop.
 */
#include "BusStop.h"

#include "ComfortPoints.h"
#include "navigation/WaypointVisual.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BusStop> registered;
// Between this speed and drivesOff, a vehicle with open doors may roll without a penalty, but a
// door button is no longer offered for opening them.
constexpr float still = 0.2f; ///< metres per second
constexpr float drivesOff = 2;
constexpr float near = 12; ///< metres from the stop's middle; a vehicle that waits at the zebra crossing before it is farther away
}

void BusStop::Describe(Fields<BusStop>& fields)
{
    fields.Base<Waypoint>().Add<&BusStop::busOutsideCameraPich, &BusStop::busOutsideCameraYaw, &BusStop::busOutsideCameraDistance>();
}

void BusStop::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    Waypoint::ExchangeParameters(exchange);
    exchange.Required("time", timeToGetThere);
}

void BusStop::OnCreate()
{
    Waypoint::OnCreate();
    CamPos = Object().FindChild("CamPos");
}

void BusStop::ResetTargeTime(float gettingOff)
{
    // At mission time 40, with 6 seconds for getting off and a 5 second drive, the target is 51.
    if (const Handle<GameManager> game = GameManager::Instance())
        targetTime = game->ElapsedTime + gettingOff + timeToGetThere;
}

bool BusStop::IsBusy() const
{
    const Handle<Scoring::ComfortPoints> comfort = Scoring::ComfortPoints::Instance();
    return IsVisited && comfort && comfort->DoorsOpened;
}

bool BusStop::KeepsVehicle() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    // Needs a collider inside the trigger, so a vehicle standing beside the stop isn't held; WayIn
    // handles that case.
    const bool arrives = !IsVisited && IsActiveWaypoint() && !vehicleParts.IsEmpty();
    return IsBusy() || (arrives && vehicle && !vehicle->LeansOnSomething());
}

std::string BusStop::WayIn() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    const bool isBeside = !IsVisited && vehicleParts.IsEmpty() && vehicle && Distance(vehicle->Position(), Position()) < near;
    return isBeside ? "Stop on the yellow spot" : "";
}

void BusStop::OnTriggerEnter(Collider& collider)
{
    // Recorded even before this is the active stop, so that KeepsVehicle is right if it becomes
    // active with the vehicle already inside.
    if (IsPlayersVehicle(collider))
        vehicleParts.Add(collider);
    if (IsPlayersVehicle(collider) && !GameManager::Instance()->IsPaused() && (IsActiveWaypoint() || IsVisited))
        playerInside = true;
}

void BusStop::OnTriggerStay(Collider& collider)
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!playerInside || !vehicle || !IsPlayersVehicle(collider)) // the vehicle may have entered before this was the next stop
        return;
    const Handle<Scoring::ComfortPoints> comfort = Scoring::ComfortPoints::Instance();
    const bool isExpected = !IsVisited && IsActiveWaypoint();
    if (isExpected && Visual())
        Visual()->ShowRight(true);
    if (!comfort) // without doors to open, standing still is enough
    {
        if (isExpected && vehicle->Velocity() < still)
            ActivateNextBusStop();
    }
    else if (isExpected && !comfort->DoorsOpened)
        comfort->ShowDoorButton(vehicle->Velocity() < still && GameManager::Instance()->IsGameStarted);
    else if (comfort->DoorsOpened && vehicle->Velocity() > drivesOff)
        comfort->ForceDoorsShut();
}

void BusStop::OnTriggerExit(Collider& collider)
{
    if (IsPlayersVehicle(collider) && Visual())
        Visual()->ShowRight(false);
    // IsBusy is false once the doors are shut, so a departure that OnTriggerStay has already
    // punished isn't charged again here.
    if (vehicleParts.Remove(collider) && IsBusy()) // the vehicle has crept out of the stop
        Scoring::ComfortPoints::Instance()->ForceDoorsShut();
}
}
