// What stands where the player is to be guided to, each for a part of the mission. Only scenes name it.
#include "TrafficGPS.h"
#include "engine/data/Array.h"
#include "mission/GameManager.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelElement.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/WaypointManager.h"
#include "vehicles/Vehicle.h"

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo::Traffic_v2
{
namespace
{
/// Where the way there leaves the streets, it knows how that goes on.
class SetTarget : public Levels::LevelElement
{
public:
    Array<float> fromLane; ///< x and z of one place after another

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override { exchange.Optional("fromLane", fromLane); }
    virtual bool IsNow() const = 0;
    /// On the maps: the stop, or the goal itself.
    virtual Vector3 Marked() const
    {
        const WaypointManager& stops = *WaypointManager::Instance();
        const Handle<Levels::GameFinishMonitor> goal = GameManager::Instance()->FinishMonitor;
        return !stops.VisitedAll() ? stops.ActiveWaypoint->Position() : goal ? goal->Position() : Position();
    }

    /// Also after the player has turned back time.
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
            Guide(*gps);
            marked = gps->MarkedPosition();
        }
        else if (gps->MissionsPlace().value_or(gps->MarkedPosition()) == marked)
            gps->SetTargetPoint({}, {}); // nothing leads on from here: the maps don't call one back
    }

private:
    void Guide(TrafficGPS& gps) const
    {
        const Vector3 place = Position(), there = Marked();
        std::vector<Vector3> way;
        for (std::size_t i = 0; i + 1 < fromLane.size(); i += 2)
            way.push_back({fromLane[i], place.y, fromLane[i + 1]});
        if (way.empty())
            return gps.SetTargetPoint(gps.FindClosestTrafficPoints(place, false), place, there);
        const Spot street = gps.FindStreet(way.front());
        gps.SetTargetPoint(street.section, street.place, there, way);
    }

    bool isNext = false;
    Vector3 marked; ///< on the maps
};

/// From the start.
class SetTargetOnVehicleLoaded : public SetTarget
{
protected:
    bool IsNow() const override { return true; }
};

/// Once all places on the route are visited.
class SetTargetOnWaypointsFinish : public SetTarget
{
protected:
    bool IsNow() const override { return WaypointManager::Instance()->VisitedAll(); }
};

/// To one of several, by its number.
class SetTargetToOne : public SetTarget
{
protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override
    {
        SetTarget::ExchangeParameters(exchange);
        exchange.Required("index", index);
    }

    int index = 0;
};

/// While one stop of the route is the next, and the vehicle needn't stay at the one before.
class SetTargetToStop : public SetTargetToOne
{
protected:
    bool IsNow() const override
    {
        const Handle<Waypoints::Waypoint> busy = WaypointManager::BusyStop();
        return WaypointManager::Instance()->ActiveWaypointIndex == index && (!busy || busy->Index == index);
    }
};

/// While one thing is the first that is left to be found. Off the streets one sees them all from the first.
class SetTargetToFind : public SetTargetToOne
{
protected:
    bool IsNow() const override
    {
        const auto next = std::ranges::find(Finds(), false, &PointOfInterest::IsVisited);
        return next != Finds().end() && next - Finds().begin() == index && !(fromLane.size() > 0 && IsThere());
    }
    Vector3 Marked() const override { return Finds()[index]->Position(); }

private:
    bool IsThere() const
    {
        constexpr float near = 30;
        const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
        return (vehicle && Distance(vehicle->Position(), Marked()) < near) ||
               std::any_of(Finds().begin() + index, Finds().end(), [](const auto& each) { return each->IsVisited(); });
    }
    static const std::vector<Handle<PointOfInterest>>& Finds() { return PointsOfInterestManager::Instance()->GetAllPoints(); }
};

const Registered<SetTargetOnVehicleLoaded, SetTargetOnWaypointsFinish, SetTargetToStop, SetTargetToFind> registered;
}
}
