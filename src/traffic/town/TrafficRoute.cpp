/*
 * Connects the routes of a mission, stored as lane names, with the lanes of the level. The
 * serializer exchanges the routes and the names of closed lanes with the level's parameters.
 * CacheRoutes later turns names into handles, links each spawn point to a point of the route's
 * first lane and closes lanes; until then a route has no groups to drive on. FindFault checks the
 * same data without changing it and describes the first fault it meets.
 */
#include "TrafficRoute.h"

#include "TrafficLineGroup.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficRouteContainer> container;
const Registered<TrafficRouteSerializer> serializer;
const KnownValue<TrafficRoute> knownRoute;
}

void Describe(engine::Names<SpawnType>& names) { names.Add<SpawnType::Certain, SpawnType::Optional>(); }
void Describe(engine::Names<PreferedVehicle>& names) { names.Add<PreferedVehicle::Random, PreferedVehicle::Defined>(); }
void Describe(engine::Names<RouteType>& names) { names.Add<RouteType::Inteligent, RouteType::Predefined>(); }
void Describe(engine::Names<RoadEndAction>& names) { names.Add<RoadEndAction::Despawn, RoadEndAction::Stay, RoadEndAction::Loop>(); }

void SpawnPoint::Describe(Fields<SpawnPoint>& fields)
{
    // The road point in data isn't listed, as it is an address that CacheRoutes finds anew.
    fields
        .Add<&SpawnPoint::PointId, &SpawnPoint::SpawnType, &SpawnPoint::VehicleType, &SpawnPoint::PreferedVehicle, &SpawnPoint::RouteId>();
}

void TrafficRoute::Describe(Fields<TrafficRoute>& fields)
{
    fields.Add<&TrafficRoute::Triggered, &TrafficRoute::GroupsGUIDS, &TrafficRoute::SpawnPoints, &TrafficRoute::RouteType,
               &TrafficRoute::RoadEndAction>();
}

bool TrafficRoute::IsOpen() const
{
    // The route must have at least one lane, which callers check first. Closing matters here for
    // the first lane only, while an obstacle in any lane shuts the whole route.
    return !groups.front()->Disabled && std::ranges::none_of(groups, [](const auto& lane) { return lane->Obstructed; });
}

void TrafficRouteContainer::Describe(Fields<TrafficRouteContainer>& fields)
{
    fields.Add<&TrafficRouteContainer::routes, &TrafficRouteContainer::disabledGroups>();
}

void TrafficRouteContainer::CacheRoutes(const std::vector<Handle<TrafficLineGroup>>& groups)
{
    for (std::size_t i = 0; i < routes.size(); ++i)
    {
        TrafficRoute& route = *routes[i];
        // This runs at each load, so without clearing the lanes would be listed twice.
        route.groups.clear();
        for (const std::string& name : route.GroupsGUIDS)
        {
            const auto found = std::ranges::find(groups, name, [](const auto& group) { return group->GUID; });
            if (found != groups.end())
                route.groups.push_back(*found);
            else
                Log().Warning("Traffic group with GUID: " + name + " not found!");
        }
        for (const std::shared_ptr<SpawnPoint>& point : route.SpawnPoints)
        {
            // Whatever was stored is replaced by the index in the list, which is what Find
            // expects.
            point->RouteId = int(i);
            // A negative PointId becomes huge when converted and so counts as missing. The null
            // address makes SpawnOnPoints pass over the point.
            const bool exists = !route.groups.empty() && std::size_t(point->PointId) < route.groups[0]->points.size();
            point->data = exists ? &route.groups[0]->points[point->PointId] : nullptr;
        }
    }
    // Lanes are closed before the cached connections are dropped, so that the next call of
    // NextGroups filters by the new state.
    CloseLanes(groups);
    for (const Handle<TrafficLineGroup>& group : groups)
        group->HandleLevelLoaded();
}

void TrafficRouteContainer::CloseLanes(const std::vector<Handle<TrafficLineGroup>>& groups) const
{
    for (const Handle<TrafficLineGroup>& group : groups)
        group->Disabled = std::ranges::count(disabledGroups, group->GUID) > 0;
}

std::shared_ptr<TrafficRoute> TrafficRouteContainer::Find(int routeId) const
{
    return routeId >= 0 && routeId < int(routes.size()) ? routes[routeId] : nullptr;
}

std::string TrafficRouteContainer::FindFault(const std::vector<Handle<TrafficLineGroup>>& groups) const
{
    const auto find = [&](const std::string& name) {
        const auto found = std::ranges::find(groups, name, [](const auto& group) { return group->GUID; });
        return found == groups.end() ? nullptr : *found;
    };
    for (const std::string& name : disabledGroups)
        if (!find(name))
            return "there is no lane \"" + name + "\" to close";
    for (const std::shared_ptr<TrafficRoute>& route : routes)
    {
        Handle<TrafficLineGroup> last;
        for (const std::string& name : route->GroupsGUIDS)
        {
            const Handle<TrafficLineGroup> lane = find(name);
            if (!lane)
                return "there is no lane \"" + name + "\"";
            // Only Predefined routes need connected lanes: for A, B, C it tests that A leads into
            // B and B into C. The first lane has no predecessor and is exempt.
            if (last && route->RouteType == RouteType::Predefined &&
                std::ranges::count(last->nextGroups, lane, &GroupConnection::group) == 0)
                return "\"" + last->GUID + "\" doesn't lead into \"" + name + "\"";
            last = lane;
        }
        for (const std::shared_ptr<SpawnPoint>& point : route->SpawnPoints)
            if (!last || std::size_t(point->PointId) >= find(route->GroupsGUIDS.front())->points.size())
                return "a car can't begin at point " + std::to_string(point->PointId) + " of a route";
    }
    return "";
}

void TrafficRouteSerializer::Describe(Fields<TrafficRouteSerializer>& fields) { fields.Add<&TrafficRouteSerializer::routeContainer>(); }

Handle<TrafficRouteContainer> TrafficRouteSerializer::RouteContainer() const
{
    return routeContainer ? routeContainer : Get<TrafficRouteContainer>();
}

void TrafficRouteSerializer::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    if (const Handle<TrafficRouteContainer> own = RouteContainer())
        exchange.Optional("route", own->routes).Optional("disabled", own->disabledGroups);
}

void TrafficRouteSerializer::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    if (const Handle<TrafficRouteContainer> own = RouteContainer())
        own->CloseLanes(World::Current().FindAll<TrafficLineGroup>());
}
}
