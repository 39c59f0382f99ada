#pragma once

#include "RoadPoint.h"
#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// A piece of one lane between two crossings, or of a pavement. Which lanes may follow is fixed; what changes while one plays
/// is who is on it, and whether the mission has closed it.
class TrafficLineGroup : public engine::Component
{
public:
    std::string GUID; ///< by which missions name it
    TrafficLine trafficLine = TrafficLine::Right;
    std::vector<TrafficPointData> points;     ///< in the direction of travel
    engine::Handle<TrafficCrossing> crossing; ///< that it leads to
    engine::Handle<engine::SceneObject> speedLimitSign;
    bool stopSign = false;
    int groupType = 0;                                  ///< its place among the lanes of its side
    CrossroadSide outgoingSide = CrossroadSide::Bottom; ///< through which it leaves the crossing before
    CrossroadSide incomingSide = CrossroadSide::Top;    ///< at which it reaches the crossing ahead
    float maxAllowedSpeed = 60;                         ///< km/h
    PointType pointType = PointType::Traffic;
    float lineWidth = 4;
    float lineDistance = 0; ///< its length
    std::vector<GroupConnection> nextGroups;

    int GroupId = 0; ///< its place in the list of its manager
    int ObjectsOnGroup = 0;
    bool Disabled = false;
    bool Obstructed = false; ///< something of the mission stands in it: cars take another, the player may find a way through
    float AStarCost = 0;
    engine::Handle<TrafficLineGroup> AStarParent;
    engine::Handle<TrafficLineGroup> FinalAStarParent;
    bool CachedForOptional = false;
    std::vector<engine::Handle<TrafficLineGroup>> SideLines; ///< the other lanes of the same road and direction

    static void Describe(engine::Fields<TrafficLineGroup>& fields);

    /// Those that can be used now; as they were when it was asked first since the vehicle was loaded.
    const std::vector<GroupConnection>& NextGroups();
    void HandleLevelLoaded() { nextGroupsCached.reset(); }
    /// Over a street, and not only to the kerb.
    bool IsWalk() const;
    void SetSpeedOnSign();
    /// One to each lane.
    void AddNextGroupConnection(GroupConnection connection);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine Register();

    std::optional<std::vector<GroupConnection>> nextGroupsCached;
};

/// Parallel lanes count as one road.
bool IsNeighbor(const engine::Handle<TrafficLineGroup>& toCheck, const engine::Handle<TrafficLineGroup>& neighbor);
}
