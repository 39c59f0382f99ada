/*
 * Translates a chain of harbour points into the PointData that the town's cars drive by. InitRoute
 * has to set a group and a point first; until then GetCurrentPoint and GetNextPoint return nothing
 * and HasNextPoint is false. Each GetNextPoint then steps to the previous point of the chain. A
 * car in a group that waits for a trigger is started through a subscription, which
 * OnDisableVehicle takes back.
 */
#include "RouteWrapperTrafficOld.h"

#include "TrafficGroup.h"
#include "TrafficManager.h"
#include "traffic/town/TrafficCarBehaviour.h"

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
const Registered<RouteWrapperTrafficOld> registered;
}

void RouteWrapperTrafficOld::InitRoute(const Handle<TrafficPoint>& point, const Handle<TrafficGroup>& group)
{
    currentPoint = point;
    currentGroup = group;
}

// Finds the route by the same two ids that GetCurrentPoint writes. An unknown group leaves the
// former route as it was.
void RouteWrapperTrafficOld::InitRoute(const PointData& pointData)
{
    const auto& groups = TrafficManager::Instance()->TrafficGroups;
    if (const auto found = groups.find(pointData.groupId); found != groups.end())
        InitRoute(found->second->Points.at(std::size_t(pointData.pointId)), found->second);
}

std::optional<RouteWrapperTrafficOld::PointData> RouteWrapperTrafficOld::GetCurrentPoint()
{
    if (!currentGroup || !currentPoint)
        return {};
    // Both the plain and the cached pose are filled with the point's present place.
    const Vector3 place = currentPoint->Center(), turn = currentPoint->Object().EulerAngles();
    const bool isCurve = currentPoint->pathType == TrafficPoint::PathType::Curve;
    return PointData{.position = place,
                     .rotation = turn,
                     .cachedGlobalPosition = place,
                     .cachedGlobalRotation = turn,
                     .transitionType = isCurve ? Traffic_v2::TransitionType::CurveBezier3 : Traffic_v2::TransitionType::Line,
                     .curvePoint1 = currentPoint->curveData.p1,
                     .curvePoint2 = currentPoint->curveData.p2,
                     .pointId = currentPoint->index,
                     .groupId = currentPoint->group,
                     .transitionLength = currentPoint->PathLength};
}

bool RouteWrapperTrafficOld::HasNextPoint()
{
    // The first point of an open chain has no previous one, so the route ends there; a closed
    // group always goes on.
    return currentPoint && currentGroup && (currentPoint->PreviousTrafficPoint || currentGroup->isClosed);
}

std::optional<RouteWrapperTrafficOld::PointData> RouteWrapperTrafficOld::GetNextPoint()
{
    if (!HasNextPoint())
        return {};
    const Handle<TrafficPoint> previous = currentPoint->PreviousTrafficPoint;
    // In a closed group whose point 0 has no previous one, the step from 0 leads to the last
    // point, and from there downwards again.
    currentPoint = previous ? previous : currentGroup->Points.back();
    return GetCurrentPoint();
}

void RouteWrapperTrafficOld::NoticeRoadEnd() { onPathEnd.Raise(Object(), *currentPoint); }

void RouteWrapperTrafficOld::OnDisableVehicle()
{
    if (const Handle<TrafficManager> manager = TrafficManager::Instance())
        manager->GroupTriggered.Remove(triggered);
}

void RouteWrapperTrafficOld::SetTriggeredStartEvent()
{
    // The group is compared when the event comes, so it is the car's group at that time that
    // counts.
    triggered = On(TrafficManager::Instance()->GroupTriggered, [this](int id) {
        if (currentGroup && currentGroup->id == id)
            car->Triggered = true;
    });
}
}
