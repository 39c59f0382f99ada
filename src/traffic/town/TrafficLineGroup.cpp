/*
 * Prepares a lane or pavement piece for use and tells which lanes can follow it. OnCreate computes
 * the global places and lengths of the points and collects the parallel lanes; the routine begun
 * in OnStart then waits for the game manager and enters the lane in the traffic manager's list.
 * NextGroups filters the fixed connections and keeps the result until HandleLevelLoaded drops it,
 * so closing a lane in between doesn't show there.
 */
#include "TrafficLineGroup.h"

#include "TrafficCrossing.h"
#include "TrafficManager.h"
#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficLineGroup> registered;
}

void TrafficLineGroup::Describe(Fields<TrafficLineGroup>& fields)
{
    fields
        .Add<&TrafficLineGroup::GUID, &TrafficLineGroup::trafficLine, &TrafficLineGroup::points, &TrafficLineGroup::crossing,
             &TrafficLineGroup::speedLimitSign, &TrafficLineGroup::stopSign, &TrafficLineGroup::groupType, &TrafficLineGroup::outgoingSide,
             &TrafficLineGroup::incomingSide, &TrafficLineGroup::maxAllowedSpeed, &TrafficLineGroup::pointType,
             &TrafficLineGroup::lineWidth, &TrafficLineGroup::lineDistance, &TrafficLineGroup::nextGroups>();
}

void TrafficLineGroup::OnCreate()
{
    SetSpeedOnSign();
    // The search begins at the parent, so lanes find each other only if they lie below the same
    // one.
    if (pointType == PointType::Traffic && Object().Parent())
        for (const Handle<TrafficLineGroup>& lane : Object().Parent()->FindAllBelow<TrafficLineGroup>())
            if (lane != this && lane->trafficLine == trafficLine)
                SideLines.push_back(lane);
    // Spawn points later keep the addresses of these elements, so the vector must not be resized
    // once routes are cached.
    for (std::size_t i = 0; i < points.size(); ++i)
    {
        TrafficPointData& point = points[i];
        point.lane = this;
        point.pointId = int(i);
        point.cachedGlobalPosition = Position() + point.position;
        point.cachedGlobalRotation = Object().EulerAngles() + point.rotation;
        // A length from the data is kept; only 0 is replaced. The previous point already has its
        // global place, since the loop goes in order.
        if (i > 0 && point.transitionLength == 0)
            point.transitionLength = PathLength(points[i - 1], point);
    }
}

void TrafficLineGroup::OnStart() { StartRoutine(Register()); }

Routine TrafficLineGroup::Register()
{
    co_await Until([] { return bool(GameManager::Instance()); });
    On(GameManager::Instance()->VehicleLoaded, &TrafficLineGroup::HandleLevelLoaded);
    if (const Handle<TrafficManager> manager = TrafficManager::Instance();
        manager && (pointType == PointType::Traffic || pointType == PointType::GPS))
    {
        // Taken before the lane is added, so it equals the lane's index: with two lanes listed,
        // the next gets 2.
        GroupId = int(manager->trafficGroups.size());
        manager->trafficGroups.push_back(this);
    }
    for (TrafficPointData& point : points)
        point.groupId = GroupId;
}

const std::vector<GroupConnection>& TrafficLineGroup::NextGroups()
{
    // An empty optional means not yet computed, so a lane without open connections is cached too
    // and not filtered at each call.
    if (!nextGroupsCached)
    {
        nextGroupsCached.emplace();
        std::ranges::copy_if(nextGroups, std::back_inserter(*nextGroupsCached), [](const GroupConnection& next) {
            return next.group && !next.group->Disabled && !next.group->points.empty();
        });
    }
    return *nextGroupsCached;
}

bool TrafficLineGroup::IsWalk() const
{
    // The first connection alone decides, read from the unfiltered list, so a closed pavement
    // still counts.
    return pointType == PointType::PavementConnector && !nextGroups.empty() && nextGroups[0].group->pointType == PointType::Pavement;
}

void TrafficLineGroup::SetSpeedOnSign()
{
    if (!speedLimitSign)
        return;
    if (const Handle<TextSprite> text = speedLimitSign->FindBelow<TextSprite>(Including::Inactive))
        text->SetText(ToText(maxAllowedSpeed));
}

void TrafficLineGroup::AddNextGroupConnection(GroupConnection connection)
{
    // Compares the lane alone: the connection added first wins, even if the other data differ. A
    // list already cached by NextGroups stays as it is.
    if (std::ranges::none_of(nextGroups, [&](const GroupConnection& next) { return next.group == connection.group; }))
        nextGroups.push_back(std::move(connection));
}

bool IsNeighbor(const Handle<TrafficLineGroup>& toCheck, const Handle<TrafficLineGroup>& neighbor)
{
    return toCheck && neighbor && std::ranges::count(neighbor->SideLines, toCheck) > 0;
}
}
