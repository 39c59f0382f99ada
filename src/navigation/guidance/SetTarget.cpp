#include "SetTarget.h"

#include "TrafficGPS.h"
#include "engine/data/Array.h"
#include "mission/GameManager.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelElement.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/WaypointManager.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
/// Stands where the way to a goal leaves the streets, and knows how it goes on from there.
class WayOn : public Levels::LevelElement
{
public:
    Array<float> wayOn; ///< x and z of one place after another

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override { exchange.Optional("wayOn", wayOn); }
};

/// The maps mark the goal itself.
void GuideTo(const SceneObject& there, const Component* goal)
{
    const Handle<TrafficGPS> gps = TrafficGPS::Instance();
    if (!gps)
        return;
    const Vector3 place = there.Position(), marked = goal ? goal->Position() : place;
    std::vector<Vector3> way;
    if (const Handle<WayOn> on = there.Get<WayOn>())
        for (std::size_t i = 0; i + 1 < on->wayOn.size(); i += 2)
            way.push_back({on->wayOn[i], place.y, on->wayOn[i + 1]});
    if (way.empty())
        return gps->SetTargetPoint(gps->FindClosestTrafficPoints(place, false), place, marked);
    const auto [street, beside] = gps->FindStreet(way.front());
    gps->SetTargetPoint(street, beside, marked, way);
}

/// Likewise, for a part of the mission; also after the player has turned back time to it.
class SetTargetMeanwhile : public WayOn
{
protected:
    virtual bool IsNow() const = 0;
    void OnUpdate() override
    {
        const Handle<GameManager> game = GameManager::Instance();
        const bool isNow = game && !game->IsLoadingLevel && IsNow();
        const bool wasNext = std::exchange(isNext, isNow);
        const Handle<TrafficGPS> gps = TrafficGPS::Instance();
        if (!gps || isNow == wasNext)
            return;
        if (isNow)
        {
            GuideTo(Object(), Waypoints::WaypointManager::Instance()->ActiveWaypoint.Get());
            marked = gps->MarkedPosition();
        }
        else if (gps->MarkedPosition() == marked)
            gps->SetTargetPoint({}, {}); // nothing leads on from here: the maps don't call one back
    }

private:
    bool isNext = false;
    Vector3 marked; ///< on the maps
};

/// While one stop of the route is the next.
class SetTargetToStop : public SetTargetMeanwhile
{
public:
    int index = 0;

    static void Describe(Fields<SetTargetToStop>& fields) { fields.Add<&SetTargetToStop::index>(); }

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override
    {
        WayOn::ExchangeParameters(exchange);
        exchange.Required("index", index);
    }
    bool IsNow() const override { return Waypoints::WaypointManager::Instance()->ActiveWaypointIndex == index; }
};

/// Until something is found: from there one sees the rest.
class SetTargetToFirstFind : public SetTargetMeanwhile
{
protected:
    bool IsNow() const override
    {
        const Handle<PointsOfInterestManager> finds = PointsOfInterestManager::Instance();
        return finds->RemainingPoints() == int(finds->GetAllPoints().size());
    }
};

const Registered<WayOn, SetTargetOnVehicleLoaded, SetTargetOnWaypointsFinish, SetTargetToStop, SetTargetToFirstFind> registered;
}

void SetTargetOnVehicleLoaded::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this, game] { GuideTo(Object(), game->FinishMonitor.Get()); });
}

void SetTargetOnWaypointsFinish::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(Waypoints::WaypointManager::Instance()->allWaypointsVisited, [this, game] { GuideTo(Object(), game->FinishMonitor.Get()); });
}
}
