/*
 * Tells the traffic managers, once, that the cars of a route may start because the player's
 * vehicle has entered the trigger. The visit flag is set before any event goes out, so a listener
 * already sees the new state, and a reset of the object clears it, after which the route can be
 * triggered again.
 */
#include "TrafficGroupTrigger.h"

#include "TrafficManager.h"
#include "engine/physics/Collider.h"
#include "traffic/harbour/TrafficManager.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficGroupTrigger> registered;
}

void TrafficGroupTrigger::Describe(Fields<TrafficGroupTrigger>& fields) { fields.Add<&TrafficGroupTrigger::trafficGroupID>(); }

void TrafficGroupTrigger::ExchangeParameters(Levels::ParameterExchange& exchange) { exchange.Optional("trafficGroupId", trafficGroupID); }

void TrafficGroupTrigger::OnTriggerEnter(Collider& collider)
{
    if (wasVisited || !IsPlayersVehicle(collider))
        return;
    wasVisited = true;
    Changed.Raise();
    // Either manager may be absent, so each is looked up on its own. Both get the same index.
    if (const Handle<TrafficManager> manager = TrafficManager::Instance())
        manager->GroupTriggered.Raise(trafficGroupID);
    if (const Handle<Traffic::TrafficManager> older = Traffic::TrafficManager::Instance())
        older->GroupTriggered.Raise(trafficGroupID);
}

void TrafficGroupTrigger::ResetObjectState()
{
    LevelElement::ResetObjectState();
    wasVisited = false;
    Changed.Raise();
}
}
