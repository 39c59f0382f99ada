// Level elements that guide the player to their position, each in one part of the mission. Only files in content/ use them.
#include "TrafficGPS.h"
#include "engine/data/Array.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/level/LevelElement.h"
#include "mission/recording/GameStateRecorder.h"
#include "mission/recording/IntervalFrameRecorder.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/WaypointManager.h"
#include "vehicles/Vehicle.h"

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo::Traffic_v2
{
namespace
{
/// A target of the guidance. If it lies off the streets, `fromLane` is the rest of the way.
class SetTarget : public Levels::LevelElement
{
public:
    Array<float> fromLane; ///< x and z of each place in turn

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override { exchange.Optional("fromLane", fromLane); }
    virtual bool IsNow() const = 0;
    /// Position to mark on the maps: the next stop, or the goal.
    virtual Vector3 Marked() const
    {
        const WaypointManager& stops = *WaypointManager::Instance();
        const Handle<Levels::GameFinishMonitor> goal = GameManager::Instance()->FinishMonitor;
        return !stops.VisitedAll() ? stops.ActiveWaypoint->Position() : goal ? goal->Position() : Position();
    }

    /// Also works after a rewind. Runs after all updates, in which SetTargetToFind determines the distances.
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
            gps->SetTargetPoint({}, {}); // no other target has taken over: the maps mustn't lead the player back here
    }

    std::vector<Vector3> WayFromLane() const
    {
        std::vector<Vector3> way;
        for (std::size_t i = 0; i + 1 < fromLane.size(); i += 2)
            way.push_back({fromLane[i], Position().y, fromLane[i + 1]});
        return way;
    }
    /// The spot in the street where the player reaches the target, or turns off to it.
    Spot Street(const TrafficGPS& gps) const
    {
        const std::vector<Vector3> way = WayFromLane();
        return way.empty() ? Spot{gps.FindClosestTrafficPoints(Position(), false), Position()} : gps.FindStreet(way.front());
    }

    bool isNext = false; ///< the player is led there

private:
    void Guide(TrafficGPS& gps) const
    {
        const Spot street = Street(gps);
        gps.SetTargetPoint(street.section, street.place, Marked(), WayFromLane());
    }

    Vector3 marked; ///< on the maps
};

/// Guides from the start of the mission.
class SetTargetOnVehicleLoaded : public SetTarget
{
protected:
    bool IsNow() const override { return true; }
};

/// Guides once all waypoints are visited.
class SetTargetOnWaypointsFinish : public SetTarget
{
protected:
    bool IsNow() const override { return WaypointManager::Instance()->VisitedAll(); }
};

/// Base of the targets that belong to one of several things, by its index.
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

/// Guides to one stop while it is the next waypoint, unless work at the previous one still goes on.
class SetTargetToStop : public SetTargetToOne
{
protected:
    bool IsNow() const override
    {
        const Handle<Waypoints::Waypoint> busy = WaypointManager::BusyStop();
        return WaypointManager::Instance()->ActiveWaypointIndex == index && (!busy || busy->Index == index);
    }
};

/// Guides to one point of interest while it is the nearest by street of all that are left, so that the player isn't led past one and back.
class SetTargetToFind : public SetTargetToOne
{
public:
    bool isNearest = false; ///< of all that are left; rewound, as the choice depends on the last one

protected:
    void OnStart() override
    {
        if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
            On(recorder->Resumed, [this] { untilLook = 0; });
    }
    void OnUpdate() override
    {
        constexpr float lookInterval = 0.5f; // seconds
        constexpr float clearly = 20;        // metres by which another one must be nearer, or the arrows would flicker between the two
        const Handle<TrafficGPS> gps = TrafficGPS::Instance();
        if (!gps || !IsLeft() || gps->ChosenPlace())
            return;
        isNext = isNext && gps->MarkedPosition() == Marked(); // after a rewind, another one may be marked
        const std::optional<float> straight = MetresInSight();
        const bool sees = straight.has_value();
        untilLook = std::exchange(isSeen, sees) == sees ? untilLook - GameTime().Delta() : 0;
        if (untilLook > 0)
            return;
        untilLook = lookInterval;
        const Spot street = Street(*gps);
        price = sees ? *straight : street ? gps->PriceOfWayTo({.ends = {street}, .fromLane = WayFromLane()}) : INFINITY;
        price -= isNearest ? clearly : 0;
    }
    void OnLateUpdate() override
    {
        if (!GameStateRecorder::IsTurningBack()) // the distances are still those of the crash then
            isNearest = IsLeft() && IsNearest();
        SetTargetToOne::OnLateUpdate();
    }
    bool IsNow() const override { return isNearest && !IsThere(); }
    Vector3 Marked() const override { return Finds()[index]->Position(); }

private:
    bool IsLeft() const { return index >= 0 && index < int(Finds().size()) && !Finds()[index]->IsVisited(); }
    bool IsNearest() const
    {
        return std::ranges::all_of(World::Current().FindAll<SetTargetToFind>(), [this](const Handle<SetTargetToFind>& each) {
            return !each->IsLeft() || std::pair(price, index) <= std::pair(each->price, each->index);
        });
    }
    /// This point and those after it, up to the next one with a target of its own.
    std::span<const Handle<PointOfInterest>> Group() const
    {
        std::size_t end = Finds().size();
        for (const Handle<SetTargetToFind>& each : World::Current().FindAll<SetTargetToFind>())
            if (each->index > index)
                end = std::min(end, std::size_t(each->index));
        return std::span(Finds()).subspan(std::size_t(index), end - std::size_t(index));
    }
    /// Distance to the nearest point of the group, if the player is so close that they see it, and can drive there without being guided.
    std::optional<float> MetresInSight() const
    {
        constexpr float near = 25; // metres
        const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
        float nearest = near;
        for (const Handle<PointOfInterest>& each : Group())
            if (vehicle && !each->IsVisited())
                nearest = std::min(nearest, Distance(vehicle->Position(), each->Position()));
        return nearest < near ? std::optional(nearest) : std::nullopt;
    }
    /// Whether the player needs no guidance any more. Points off the streets can all be seen from the first one of their group.
    bool IsThere() const
    {
        constexpr float near = 30; // metres
        const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
        const bool isOffStreet = fromLane.size() > 0;
        return isSeen || (isOffStreet && ((vehicle && Distance(vehicle->Position(), Marked()) < near) ||
                                          std::ranges::any_of(Group(), &PointOfInterest::IsVisited)));
    }
    static const std::vector<Handle<PointOfInterest>>& Finds() { return PointsOfInterestManager::Instance()->GetAllPoints(); }

    float price = INFINITY; ///< cost of the way there, in metres
    float untilLook = 0;    ///< seconds until `price` is updated
    bool isSeen = false;    ///< the player sees a point of the group
};

class SetTargetToFindStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&SetTargetToFind::isNearest>(*Get<SetTargetToFind>()); }
};

const Registered<SetTargetOnVehicleLoaded, SetTargetOnWaypointsFinish, SetTargetToStop, SetTargetToFind, SetTargetToFindStateRecorder>
    registered;
}
}
