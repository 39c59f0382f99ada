/*
 * Leads a car through its lanes: point by point to the end of one, then over a chosen connection
 * into the next. GetNextPoint crosses over only if nextCrossroadDirection already holds a valid
 * index, so the choice has to be made first, which HasGreenLight prompts while the index is −1.
 * Each lane's ObjectsOnGroup is kept by MoveTo and read again when a free choice between lanes is
 * made. OnDisableVehicle undoes the car's entries in lanes, crossings and events.
 */
#include "RouteWrapper.h"

#include "RightOfWay.h"
#include "TrafficCarBehaviour.h"
#include "TrafficCrossing.h"
#include "TrafficLineGroup.h"
#include "TrafficManager.h"
#include "TrafficRoute.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<RouteWrapperTraffic_v2> registered;
constexpr int fullLane = 10; ///< cars; a lane with more is never chosen
}

void RouteWrapperBase::OnCreate() { car = Get<TrafficCarBehaviour>(); }

void RouteWrapperBase::RemoveFromCrossroad(const Handle<TrafficCrossing>& crossing)
{
    // Ignores a crossing other than the one asked last, and a car that is not on it, so a late
    // call cannot wipe the choice made for another crossing.
    if (!crossing || lastCrossing != crossing || !car->OnCrossroad)
        return;
    nextCrossroadDirection = -1;
    car->CarTurnDirection = Direction::None;
    // The exchange empties lastCrossing before the crossing is called, and the call goes through
    // the old handle.
    std::exchange(lastCrossing, {})->RemoveCarFromCrossRoad(*car);
}

void RouteWrapperTraffic_v2::InitRoute(std::shared_ptr<SpawnPoint> spawnPoint, std::shared_ptr<TrafficRoute> trafficRoute)
{
    StartingSpawnPoint = std::move(spawnPoint);
    StartingTrafficRoute = std::move(trafficRoute);
    // PointId serves as an index into the route's first lane. Neither it nor the presence of a
    // lane is checked here.
    InitRoute(StartingTrafficRoute->groups[0]->points[StartingSpawnPoint->PointId]);
}

void RouteWrapperTraffic_v2::InitRoute(const TrafficPointData& pointData)
{
    currentPointID = pointData.pointId;
    MoveTo(pointData.lane);
}

void RouteWrapperTraffic_v2::MoveTo(const Handle<TrafficLineGroup>& lane)
{
    // Leaves the old lane before entering the new one, so a move within the same lane keeps its
    // count: 3 goes to 2 and back to 3. The floor of 0 keeps a count that was reset meanwhile from
    // turning negative.
    if (currentGroup)
        currentGroup->ObjectsOnGroup = std::max(0, currentGroup->ObjectsOnGroup - 1);
    currentGroup = lane;
    if (currentGroup)
        ++currentGroup->ObjectsOnGroup;
}

void RouteWrapperTraffic_v2::PutBack(const RoadPlace& place)
{
    // Bypasses MoveTo, so no lane's ObjectsOnGroup changes here.
    currentGroup = place.lane;
    currentPointID = place.pointId;
}

std::optional<TrafficPointData> RouteWrapperTraffic_v2::GetCurrentPoint()
{
    return currentGroup ? std::optional(currentGroup->points[currentPointID]) : std::nullopt;
}

// The size is cast to int so that the comparison is signed. With 5 points, the last index that has
// a successor is 3; an empty lane has none.
bool RouteWrapperTraffic_v2::HasNextPoint() { return currentGroup && currentPointID + 1 < int(currentGroup->points.size()); }

std::optional<TrafficPointData> RouteWrapperTraffic_v2::GetNextPoint()
{
    if (HasNextPoint())
    {
        ++currentPointID;
        return GetCurrentPoint();
    }
    // Two separate conditions: HasNextGroup tells whether the route goes on, GetNextGroup whether
    // a valid connection has been chosen. If either fails, the car keeps its place and gets no
    // point.
    const Handle<TrafficLineGroup> next = HasNextGroup() ? GetNextGroup() : nullptr;
    if (!next)
        return {};
    // The connection and the old lane are kept here because MoveTo replaces currentGroup and the
    // index is reset below.
    const GroupConnection way = currentGroup->NextGroups()[nextCrossroadDirection];
    const Handle<TrafficLineGroup> old = currentGroup;
    MoveTo(next);
    // On a round route of 3 lanes, leaving the last one raises the index from 2 to 3, which wraps
    // to 0. On other routes it simply goes on counting.
    if (std::size_t(++currentGroupOnPath) >= StartingTrafficRoute->groups.size() && IsRound())
        currentGroupOnPath = 0;
    currentPointID = 0;
    nextCrossroadDirection = -1;
    // Lets HasGreenLight stop the car once at the sign of the new lane, too.
    car->CheckForSign = true;

    // A copy, so the flags and the curve set below concern this car alone and leave the lane's own
    // first point as it is.
    TrafficPointData entry = next->points.front();
    entry.newGroup = true;
    entry.crossing = old->crossing;
    if (way.transitionType != TransitionType::Line)
    {
        entry.transitionType = TransitionType::CurveBezier2;
        // The connection stores its control point relative to the lane it leaves, but PathPoint
        // expects world space. For a lane at (100, 0, 50), an offset of (5, 0, 10) becomes (105,
        // 0, 60).
        entry.curvePoint1 = way.curvePoint + old->Position();
    }
    // Has to follow the curve settings, since PathLength reads them from the entry.
    entry.transitionLength = PathLength(old->points.back(), entry);
    return entry;
}

Handle<TrafficLineGroup> RouteWrapperTraffic_v2::GetNextGroup() const
{
    if (!currentGroup || nextCrossroadDirection < 0 || nextCrossroadDirection >= int(currentGroup->NextGroups().size()))
        return {};
    return currentGroup->NextGroups()[nextCrossroadDirection].group;
}

std::vector<GroupConnection> RouteWrapperTraffic_v2::GetNextGroups()
{
    return currentGroup ? currentGroup->NextGroups() : std::vector<GroupConnection>();
}

/// Whether the route's end leads into its beginning. Then the car drives on, instead of waiting, with others behind it, until it can start
/// again unseen.
bool RouteWrapperTraffic_v2::IsRound() const
{
    const TrafficRoute& route = *StartingTrafficRoute;
    return route.RouteType == RouteType::Predefined && route.RoadEndAction == RoadEndAction::Loop &&
           std::ranges::count(route.groups.back()->nextGroups, route.groups.front(), &GroupConnection::group) > 0;
}

Handle<TrafficLineGroup> RouteWrapperTraffic_v2::NextOnRoute() const
{
    const std::vector<Handle<TrafficLineGroup>>& groups = StartingTrafficRoute->groups;
    const std::size_t next = std::size_t(currentGroupOnPath) + 1;
    // With 3 lanes and index 2, next is 3: the first lane again on a round route, otherwise none.
    return next < groups.size() ? groups[next] : IsRound() ? groups.front() : nullptr;
}

bool RouteWrapperTraffic_v2::HasNextGroup()
{
    if (!StartingTrafficRoute)
        return Log().Error("WTF _startingTrafficRoute is null", ShortText()), false;
    if (StartingTrafficRoute->RouteType == RouteType::Predefined)
    {
        const Handle<TrafficLineGroup> next = NextOnRoute();
        if (!next || next->Disabled)
            return false;
    }
    return currentGroup && !currentGroup->NextGroups().empty();
}

bool RouteWrapperTraffic_v2::HasGreenLight()
{
    // A choice once made is kept while the car waits, so it does not change its mind each time it
    // asks.
    if (nextCrossroadDirection == -1)
        car->GetCrossRoadDirection(GetNextGroups());
    if (!currentGroup)
        return false;
    // The first call at a stop sign starts the wait and refuses. Further calls refuse until
    // SignTime reaches signStopTime, and only then is the crossing asked.
    if (currentGroup->stopSign && car->CheckForSign)
    {
        car->CheckForSign = false;
        car->Sign = true;
        car->SignTime = 0;
        return false;
    }
    if (currentGroup->stopSign && car->Sign && car->SignTime < car->signStopTime)
        return false;
    if (!currentGroup->crossing)
        return true;
    // Signs the car off from the previous crossing while its handle is still at hand; the next
    // line overwrites it.
    if (lastCrossing && lastCrossing != currentGroup->crossing)
        lastCrossing->RemoveCarFromCrossRoad(*car);
    // Set even if the crossing then refuses, because OnDisableVehicle needs it to take the car off
    // the waiting list.
    lastCrossing = currentGroup->crossing;
    return lastCrossing->IsCrossroadFree(*currentGroup, *car);
}

int RouteWrapperTraffic_v2::GetNextCrossroadDirection(const std::vector<GroupConnection>& list)
{
    if (StartingTrafficRoute && StartingTrafficRoute->RouteType == RouteType::Predefined)
    {
        // The index is later applied to the current lane's NextGroups, so the list must have the
        // same order. If the route's next lane is not in it, the earlier index stays.
        const auto found = std::ranges::find(list, NextOnRoute(), &GroupConnection::group);
        if (found != list.end())
            nextCrossroadDirection = int(found - list.begin());
        return nextCrossroadDirection;
    }
    int fewest = fullLane;
    for (std::size_t i = 0; i < list.size(); ++i)
    {
        // A blocked lane counts as 9 cars whatever its real number, so it loses to a lane with
        // fewer but still beats a full one. With 3 cars, blocked and 3 cars, the first is taken,
        // the second passed over, and chance decides on the third. If all lanes hold more than 10,
        // the index stays as it was.
        const int cars = list[i].group->Obstructed ? fullLane - 1 : list[i].group->ObjectsOnGroup;
        if (cars < fewest || (cars == fewest && Random().Int(0, 2) == 0))
        {
            nextCrossroadDirection = int(i);
            fewest = cars;
        }
    }
    return nextCrossroadDirection;
}

void RouteWrapperTraffic_v2::NoticeRoadEnd() { onPathEnd.Raise(*car, StartingTrafficRoute, StartingSpawnPoint); }

void RouteWrapperTraffic_v2::OnDisableVehicle()
{
    nextCrossroadDirection = -1;
    if (const Handle<TrafficManager> manager = TrafficManager::Instance())
        manager->GroupTriggered.Remove(triggered);
    if (lastCrossing)
    {
        lastCrossing->RemoveCarFromCrossRoad(*car);
        lastCrossing->RemoveCarFromWaiting(*car);
    }
    // Takes the car out of its lane's count. Otherwise the lane would go on looking fuller than it
    // is to cars choosing their way and to new spawns.
    MoveTo({});
}

void RouteWrapperTraffic_v2::SetTriggeredStartEvent()
{
    // The event carries a route's id, and only a car that is in a lane of that very route reacts.
    // The subscription is kept so that OnDisableVehicle can remove it. The manager must exist when
    // this is called.
    triggered = On(TrafficManager::Instance()->GroupTriggered, [this](int id) {
        const Handle<TrafficRouteContainer> routes = TrafficManager::Instance()->trafficRoute;
        if (currentGroup && routes && StartingTrafficRoute && routes->Find(id) == StartingTrafficRoute)
            car->Triggered = true;
    });
}

Direction RouteWrapperTraffic_v2::GetCrossroadDirection(CrossroadSide nextSide)
{
    const Direction turn = TurnBetween(currentGroup->incomingSide, nextSide);
    if (turn == Direction::None)
        Log().Error("Undefined direction", ShortText());
    return turn;
}
}
