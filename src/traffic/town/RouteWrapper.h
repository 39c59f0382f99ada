#pragma once

#include "RoadPoint.h"
#include "engine/object/Component.h"

#include <memory>
#include <optional>

namespace Trevalo::Traffic_v2
{
class TrafficCarBehaviour;
struct SpawnPoint;
struct TrafficRoute;

/// Hands a car its road, point by point, and knows what it may do at the end of a lane.
class RouteWrapperBase : public engine::Component
{
public:
    engine::Handle<TrafficCrossing> lastCrossing; ///< the one that the car asked last
    int nextCrossroadDirection = -1;              ///< index of the chosen next lane; −1: not chosen yet
    int currentGroupOnPath = 0;                   ///< number of lanes passed since the car was put on its route

    virtual std::optional<TrafficPointData> GetCurrentPoint() = 0;
    /// Moves on to the next point and returns it.
    virtual std::optional<TrafficPointData> GetNextPoint() = 0;
    virtual bool HasNextPoint() = 0;
    /// Puts the car on this point again.
    virtual void InitRoute(const TrafficPointData& pointData) = 0;
    virtual engine::Handle<TrafficLineGroup> GetCurrentGroup() const { return {}; }
    virtual engine::Handle<TrafficLineGroup> GetNextGroup() const { return {}; }
    virtual std::vector<GroupConnection> GetNextGroups() { return {}; }
    virtual bool HasNextGroup() { return false; }
    virtual bool HasGreenLight() { return false; }
    virtual int GetNextCrossroadDirection(const std::vector<GroupConnection>&) { return 0; }
    virtual void NoticeRoadEnd() = 0;
    virtual void OnDisableVehicle() = 0;
    virtual void SetTriggeredStartEvent() = 0;
    virtual Direction GetCrossroadDirection(CrossroadSide nextSide) = 0;

    /// The car has passed that crossing.
    void RemoveFromCrossroad(const engine::Handle<TrafficCrossing>& crossing);

protected:
    void OnCreate() override;

    engine::Handle<TrafficCarBehaviour> car;
};

/// The road as lanes that lead into each other.
class RouteWrapperTraffic_v2 : public RouteWrapperBase
{
public:
    /// Where on its lane the route ends.
    struct RoadPlace
    {
        engine::Handle<TrafficLineGroup> lane;
        int pointId = 0;
        bool operator==(const RoadPlace&) const = default;
    };

    std::shared_ptr<TrafficRoute> StartingTrafficRoute;
    std::shared_ptr<SpawnPoint> StartingSpawnPoint;

    engine::Event<TrafficCarBehaviour&, std::shared_ptr<TrafficRoute>, std::shared_ptr<SpawnPoint>> onPathEnd;

    void InitRoute(std::shared_ptr<SpawnPoint> spawnPoint, std::shared_ptr<TrafficRoute> trafficRoute);
    void InitRoute(const TrafficPointData& pointData) override;

    RoadPlace Place() const { return {currentGroup, currentPointID}; }
    /// Restores the place during a rewind. Afterwards the cars on each lane have to be counted again.
    void PutBack(const RoadPlace& place);

    std::optional<TrafficPointData> GetCurrentPoint() override;
    std::optional<TrafficPointData> GetNextPoint() override;
    bool HasNextPoint() override;
    engine::Handle<TrafficLineGroup> GetCurrentGroup() const override { return currentGroup; }
    engine::Handle<TrafficLineGroup> GetNextGroup() const override;
    std::vector<GroupConnection> GetNextGroups() override;
    bool HasNextGroup() override;
    bool HasGreenLight() override;
    int GetNextCrossroadDirection(const std::vector<GroupConnection>& list) override;
    void NoticeRoadEnd() override;
    void OnDisableVehicle() override;
    void SetTriggeredStartEvent() override;
    Direction GetCrossroadDirection(CrossroadSide nextSide) override;

private:
    void MoveTo(const engine::Handle<TrafficLineGroup>& lane);
    bool IsRound() const;
    engine::Handle<TrafficLineGroup> NextOnRoute() const;

    engine::Handle<TrafficLineGroup> currentGroup;
    int currentPointID = 0;
    engine::Subscription triggered;
};
}
