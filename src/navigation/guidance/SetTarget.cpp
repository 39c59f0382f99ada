// What stands where the player is to be guided to, each for a part of the mission. Only scenes name it.
#include "TrafficGPS.h"
#include "engine/data/Array.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelElement.h"
#include "mission/recording/GameStateRecorder.h"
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

    /// Also after the player has turned back time. By then all know how far it is to theirs.
    void OnLateUpdate() override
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

    std::vector<Vector3> WayFromLane() const
    {
        std::vector<Vector3> way;
        for (std::size_t i = 0; i + 1 < fromLane.size(); i += 2)
            way.push_back({fromLane[i], Position().y, fromLane[i + 1]});
        return way;
    }
    /// Where he gets there, or turns off.
    Spot Street(const TrafficGPS& gps) const
    {
        const std::vector<Vector3> way = WayFromLane();
        return way.empty() ? Spot{gps.FindClosestTrafficPoints(Position(), false), Position()} : gps.FindStreet(way.front());
    }

    bool isNext = false; ///< and he is led there

private:
    void Guide(TrafficGPS& gps) const
    {
        const Spot street = Street(gps);
        gps.SetTargetPoint(street.section, street.place, Marked(), WayFromLane());
    }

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

/// While one thing is nearer by the streets than all others that are left to be found: nobody is called back past the next one.
class SetTargetToFind : public SetTargetToOne
{
protected:
    void OnStart() override
    {
        if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
            On(recorder->Resumed, [this] { untilLook = 0; });
    }
    void OnUpdate() override
    {
        constexpr float lookInterval = 0.5f; // seconds
        const Handle<TrafficGPS> gps = TrafficGPS::Instance();
        if (!gps || !IsLeft() || gps->ChosenPlace())
            return;
        isNext = isNext && gps->MarkedPosition() == Marked(); // time was turned back to when another one was
        untilLook -= GameTime().Delta();
        if (untilLook > 0)
            return;
        untilLook = lookInterval;
        const Spot street = Street(*gps);
        price = street ? gps->PriceOfWayTo({.ends = {street}, .fromLane = WayFromLane()}) : INFINITY;
    }
    bool IsNow() const override { return IsLeft() && IsNearest() && !(fromLane.size() > 0 && IsThere()); }
    Vector3 Marked() const override { return Finds()[index]->Position(); }

private:
    bool IsLeft() const { return index >= 0 && index < int(Finds().size()) && !Finds()[index]->IsVisited(); }
    bool IsNearest() const
    {
        return std::ranges::all_of(World::Current().FindAll<SetTargetToFind>(), [this](const Handle<SetTargetToFind>& each) {
            return !each->IsLeft() || std::pair(price, index) <= std::pair(each->price, each->index);
        });
    }
    /// Off the streets one sees all from the first, up to the next one to which arrows lead.
    bool IsThere() const
    {
        constexpr float near = 30;
        std::size_t end = Finds().size();
        for (const Handle<SetTargetToFind>& each : World::Current().FindAll<SetTargetToFind>())
            if (each->index > index)
                end = std::min(end, std::size_t(each->index));
        const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
        return (vehicle && Distance(vehicle->Position(), Marked()) < near) ||
               std::any_of(Finds().begin() + index, Finds().begin() + std::ptrdiff_t(end),
                           [](const auto& each) { return each->IsVisited(); });
    }
    static const std::vector<Handle<PointOfInterest>>& Finds() { return PointsOfInterestManager::Instance()->GetAllPoints(); }

    float price = INFINITY; ///< of the way there, in metres
    float untilLook = 0;    ///< seconds
};

const Registered<SetTargetOnVehicleLoaded, SetTargetOnWaypointsFinish, SetTargetToStop, SetTargetToFind> registered;
}
}
