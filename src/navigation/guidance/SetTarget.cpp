#include "SetTarget.h"

#include "TrafficGPS.h"
#include "mission/GameManager.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelElement.h"
#include "navigation/WaypointManager.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
/// To the place where the way to it leaves the streets. The maps mark itself, or one would turn round in the car park.
void GuideTo(const Vector3& place, const Component* goal)
{
    if (const Handle<TrafficGPS> gps = TrafficGPS::Instance())
        gps->SetTargetPoint(gps->FindClosestTrafficPoints(place, false), place, goal ? goal->Position() : place);
}

/// Likewise, while one stop of the route is the next; also after the player has turned back time to before it.
class SetTargetToStop : public Levels::LevelElement
{
public:
    int index = 0;

    static void Describe(Fields<SetTargetToStop>& fields) { fields.Add<&SetTargetToStop::index>(); }

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override { exchange.Required("index", index); }
    void OnUpdate() override
    {
        const Handle<GameManager> game = GameManager::Instance();
        const bool isNow = game && !game->IsLoadingLevel && Waypoints::WaypointManager::Instance()->ActiveWaypointIndex == index;
        if (isNow && !isNext)
            GuideTo(Position(), Waypoints::WaypointManager::Instance()->ActiveWaypoint.Get());
        isNext = isNow;
    }

private:
    bool isNext = false;
};

const Registered<SetTargetOnVehicleLoaded, SetTargetOnWaypointsFinish, SetTargetToStop> registered;
}

void SetTargetOnVehicleLoaded::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this, game] { GuideTo(Position(), game->FinishMonitor.Get()); });
}

void SetTargetOnWaypointsFinish::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(Waypoints::WaypointManager::Instance()->allWaypointsVisited, [this, game] { GuideTo(Position(), game->FinishMonitor.Get()); });
}
}
