#pragma once

#include "RoadPoint.h"
#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// A piece of a lane between two crossings, or of a pavement. Its connections are fixed; a mission only changes what is on it, and may
/// close it.
class TrafficLineGroup : public engine::Component
{
public:
    std::string GUID; ///< used by missions to refer to it
    TrafficLine trafficLine = TrafficLine::Right;
    std::vector<TrafficPointData> points;     ///< in the direction of travel
    engine::Handle<TrafficCrossing> crossing; ///< crossing at its end
    engine::Handle<engine::SceneObject> speedLimitSign;
    bool stopSign = false;
    int groupType = 0;                                  ///< index among the lanes of its side
    CrossroadSide outgoingSide = CrossroadSide::Bottom; ///< side of the previous crossing at which it begins
    CrossroadSide incomingSide = CrossroadSide::Top;    ///< side of the next crossing at which it ends
    float maxAllowedSpeed = 60;                         ///< km/h
    PointType pointType = PointType::Traffic;
    float lineWidth = 4;
    float lineDistance = 0; ///< length in metres
    std::vector<GroupConnection> nextGroups;

    int GroupId = 0; ///< index in the manager's list
    int ObjectsOnGroup = 0;
    bool Disabled = false;
    bool Obstructed = false; ///< something of the mission stands in it: traffic avoids it, but the player may find a way through
    float AStarCost = 0;
    engine::Handle<TrafficLineGroup> AStarParent;
    engine::Handle<TrafficLineGroup> FinalAStarParent;
    bool CachedForOptional = false;
    std::vector<engine::Handle<TrafficLineGroup>> SideLines; ///< the other lanes of the same road and direction

    static void Describe(engine::Fields<TrafficLineGroup>& fields);

    /// The connections to open lanes. Cached at the first call after the vehicle was loaded.
    const std::vector<GroupConnection>& NextGroups();
    void HandleLevelLoaded() { nextGroupsCached.reset(); }
    /// True for a path across a street, false for one to the kerb.
    bool IsWalk() const;
    void SetSpeedOnSign();
    /// Ignores a second connection to the same lane.
    void AddNextGroupConnection(GroupConnection connection);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine Register();

    std::optional<std::vector<GroupConnection>> nextGroupsCached;
};

/// Whether both are parallel lanes of the same road.
bool IsNeighbor(const engine::Handle<TrafficLineGroup>& toCheck, const engine::Handle<TrafficLineGroup>& neighbor);
}
