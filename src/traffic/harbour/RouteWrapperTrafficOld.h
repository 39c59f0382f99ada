/*
 * Lets the town's cars use the harbour's chains through the route interface they already know,
 * with a current point and its group as the only position on the route.
 */
#pragma once

#include "TrafficPoint.h"
#include "traffic/town/RouteWrapper.h"

namespace Trevalo::Traffic
{
/// Lets one of the town's cars drive a chain of points, from each to the one before it.
class RouteWrapperTrafficOld : public Traffic_v2::RouteWrapperBase
{
public:
    using PointData = Traffic_v2::TrafficPointData;

    // Raised by NoticeRoadEnd with the car's object and the point it has reached.
    engine::Event<engine::SceneObject&, TrafficPoint&> onPathEnd;

    void InitRoute(const engine::Handle<TrafficPoint>& point, const engine::Handle<TrafficGroup>& group);
    void InitRoute(const PointData& pointData) override;

    std::optional<PointData> GetCurrentPoint() override;
    std::optional<PointData> GetNextPoint() override;
    bool HasNextPoint() override;
    void NoticeRoadEnd() override;
    void OnDisableVehicle() override;
    void SetTriggeredStartEvent() override;
    // A chain has no branches, so there is never a turn to choose.
    Traffic_v2::Direction GetCrossroadDirection(Traffic_v2::CrossroadSide) override { return Traffic_v2::Direction::Straight; }

private:
    engine::Handle<TrafficGroup> currentGroup;
    engine::Handle<TrafficPoint> currentPoint;
    // Kept so that OnDisableVehicle can remove exactly this subscription.
    engine::Subscription triggered;
};
}
