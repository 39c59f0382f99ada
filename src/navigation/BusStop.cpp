/*
 * Completes the stop once the vehicle stands in it. Entering the trigger while the game isn't
 * paused and this waypoint is the active one sets playerInside; the stay callbacks then compare
 * the vehicle's speed with still and go on to the next stop.
 */
#include "BusStop.h"

#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BusStop> registered;
constexpr float still = 0.2f; ///< metres per second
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

void BusStop::ResetTargeTime()
{
    // The deadline counts from the moment of this call; without a GameManager the old one stays.
    if (const Handle<GameManager> game = GameManager::Instance())
        targetTime = game->ElapsedTime + timeToGetThere;
}

void BusStop::OnTriggerEnter(Collider& collider)
{
    if (IsVehicle(collider) && !GameManager::Instance()->IsPaused() && IsActiveWaypoint())
        playerInside = true;
}

/// Without doors to open, standing there is all that it takes.
void BusStop::OnTriggerStay(Collider&)
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (playerInside && vehicle && !IsVisited && IsActiveWaypoint() && vehicle->Velocity() < still)
        ActivateNextBusStop();
}
}
