#pragma once

#include "Waypoint.h"
#include "engine/math/Color.h"
#include "engine/object/World.h"

#include <array>
#include <optional>

namespace Trevalo::Waypoints
{
class WaypointGroup;

/// Holds the level's route, accepts visits only in its order, and shows the next three waypoints.
class WaypointManager : public engine::Component
{
public:
    static engine::Handle<WaypointManager> Instance() { return engine::World::Current().Only<WaypointManager>(); }

    engine::Event<Waypoint&, bool> WaypointVisited; ///< false: it was skipped
    engine::Event<> WaypointMissed; ///< the player has driven past a waypoint that can't be skipped, or reached the one after it
    engine::Event<> allWaypointsVisited;
    engine::Event<> RouteTurnedBack; ///< a rewind has changed what is visited

    float waypointAppearanceTime = 0.5f; ///< real seconds
    engine::Color activeWaypointColor{0, 1, 0, 1};
    std::vector<engine::Handle<Waypoint>> Waypoints; ///< in the order of the route
    engine::Handle<Waypoint> ActiveWaypoint;         ///< the next one to visit; still the last one once all are visited
    engine::Handle<Waypoints::WaypointGroup> WaypointGroup;
    int ActiveWaypointIndex = 0; ///< the number of waypoints once all are visited

    static void Describe(engine::Fields<WaypointManager>& fields);

    bool VisitedAll() const;
    /// The stop where work goes on now, so that the vehicle has to stay; null if there is none.
    static engine::Handle<Waypoint> BusyStop();
    /// Position of the next waypoint, or of the goal after the last one. Empty if the goal moves.
    static std::optional<engine::Vector3> NextPlace();

    void RegisterClient(Waypoint& waypoint);
    void RemoveClient(Waypoint& waypoint);
    /// Finds the next waypoint again after IsVisited was changed from outside.
    void WaypointStateChanged();
    /// Starts to watch for missed waypoints. To be called again when the vehicle was moved elsewhere.
    void WatchForMissed();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    using WaypointSet = std::array<engine::Handle<Waypoint>, 3>;

    void HandleLevelLoaded();
    void Visit(Waypoint& waypoint, bool result);
    void Activate(int index);
    bool MayBeSkipped() const; ///< applies to the whole route
    void TellOfMissed();
    engine::Handle<Waypoint> At(int index) const;
    WaypointSet GetNextWaypointsSet(int startingIndex) const;
    void MarkActiveWaypoint();
    void Fade(const engine::Handle<Waypoint>& waypoint, float targetVisibility, const engine::Color& color);
    engine::Routine AnimateWaypointVisibility(engine::Handle<Waypoint> waypoint, float targetVisibility, engine::Color color);
    engine::Routine CheckForSkipping();
};

/// Describes what is wrong with the numbering; empty if the indices run from 0 without gaps or repeats. The player couldn't get past a gap.
std::string FaultOfRoute(const std::vector<engine::Handle<Waypoint>>& waypoints);
}
