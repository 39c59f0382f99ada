#include "AltitudeMeter.h"

#include "engine/sprite/SpritePlane.h"
#include "engine/sprite/TextSprite.h"
#include "flight/FlightSimulator.h"
#include "navigation/WaypointManager.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
const Registered<AltitudeMeter> registered;
constexpr float within = 8; ///< metres above or below a ring's centre at which a vehicle still passes through

/// Metres from the vehicle up to the middle of the next ring.
float UpToRing(const Vehicle& vehicle)
{
    const Handle<WaypointManager> route = WaypointManager::Instance();
    return route && route->ActiveWaypoint && !route->VisitedAll() ? route->ActiveWaypoint->Position().y - vehicle.Position().y : 0;
}
}

void AltitudeMeter::Describe(Fields<AltitudeMeter>& fields) { fields.Add<&AltitudeMeter::value, &AltitudeMeter::arrow>(); }

void AltitudeMeter::OnUpdate()
{
    const Handle<FlightManager> flight = FlightManager::Instance();
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return;
    const float height = flight && flight->flightSim ? flight->flightSim->Altitude() : vehicle->Position().y;
    value->SetText(std::to_string(int(std::max(height, 0.0f))));
    const float up = UpToRing(*vehicle);
    arrow->SetEnabled(std::abs(up) > within);
    arrow->Object().SetLocalRotation(Quaternion::Euler(0, 0, up < -within ? 180 : 0));
}
}
