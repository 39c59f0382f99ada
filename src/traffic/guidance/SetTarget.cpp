#include "SetTarget.h"

#include "TrafficGPS.h"
#include "core/game/GameManager.h"
#include "navigation/WaypointManager.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<SetTargetOnVehicleLoaded, SetTargetOnWaypointsFinish> registered;

void GuideTo(const Vector3& place)
{
    if (const Handle<TrafficGPS> gps = TrafficGPS::Instance())
        gps->SetTargetPoint(gps->FindClosestTrafficPoints(place, false), place);
}
}

void SetTargetOnVehicleLoaded::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] { GuideTo(Position()); });
}

void SetTargetOnWaypointsFinish::OnCreate()
{
    if (GameManager::Instance())
        On(Waypoints::WaypointManager::Instance()->allWaypointsVisited, [this] { GuideTo(Position()); });
}
}
