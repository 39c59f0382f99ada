/*
 * Points the traffic GPS at the position of a component's own object: when the level has loaded,
 * when all waypoints have been visited, or when a given stop becomes the next one. The first two
 * wait for an event, the third compares the active index in each update. They all end in GuideTo,
 * which does nothing without a GPS.
 */
#include "SetTarget.h"

#include "TrafficGPS.h"
#include "core/game/GameManager.h"
#include "levels/LevelElement.h"
#include "navigation/WaypointManager.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
void GuideTo(const Vector3& place)
{
    if (const Handle<TrafficGPS> gps = TrafficGPS::Instance())
        gps->SetTargetPoint(gps->FindClosestTrafficPoints(place, false), place);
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
        // The waypoint manager is asked only when there is a game that isn't loading, so a stop
        // that is active from the start gets its turn in the first update after loading.
        const bool isNow = game && !game->IsLoadingLevel && Waypoints::WaypointManager::Instance()->ActiveWaypointIndex == index;
        // Only the change to "now" sets the target; isNext falls back when the index moves on, so
        // a return to this stop sets it again.
        if (isNow && !isNext)
            GuideTo(Position());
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
        On(game->LevelLoaded, [this] { GuideTo(Position()); });
}

void SetTargetOnWaypointsFinish::OnCreate()
{
    if (GameManager::Instance())
        On(Waypoints::WaypointManager::Instance()->allWaypointsVisited, [this] { GuideTo(Position()); });
}
}
