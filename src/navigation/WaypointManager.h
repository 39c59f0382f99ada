#pragma once

#include "Waypoint.h"
#include "engine/math/Color.h"
#include "engine/object/World.h"

#include <array>
#include <optional>

namespace Trevalo::Waypoints
{
class WaypointGroup;

/// Knows the route that a level asks for, accepts visits only in its order, and shows the next three places of it.
class WaypointManager : public engine::Component
{
public:
    static engine::Handle<WaypointManager> Instance() { return engine::World::Current().Only<WaypointManager>(); }

    engine::Event<Waypoint&, bool> WaypointVisited; ///< false: it was only passed by
    engine::Event<> WaypointMissed;                 ///< one is past it, or at the one after it, but has to drive through
    engine::Event<> allWaypointsVisited;
    engine::Event<> RouteTurnedBack; ///< a rewind has changed what is visited

    float waypointAppearanceTime = 0.5f; ///< real seconds
    engine::Color activeWaypointColor{0, 1, 0, 1};
    std::vector<engine::Handle<Waypoint>> Waypoints; ///< in the order of the route
    engine::Handle<Waypoint> ActiveWaypoint;         ///< the next one; at the end still the last one
    engine::Handle<Waypoints::WaypointGroup> WaypointGroup;
    int ActiveWaypointIndex = 0; ///< at the end: how many there are

    static void Describe(engine::Fields<WaypointManager>& fields);

    bool VisitedAll() const;
    /// The stop at which something goes on now, for which the vehicle is to stay where it is.
    static engine::Handle<Waypoint> BusyStop();
    /// To which one has to drive now: on the route, or the goal. None where that drives itself.
    static std::optional<engine::Vector3> NextPlace();

    void RegisterClient(Waypoint& waypoint);
    void RemoveClient(Waypoint& waypoint);
    /// After somebody has written what is visited: finds the next one anew.
    void WaypointStateChanged();
    /// From now on, also after the vehicle was put somewhere else.
    void WatchForMissed();

protected:
    void OnStart() override;

private:
    using WaypointSet = std::array<engine::Handle<Waypoint>, 3>;

    void HandleLevelLoaded();
    void Visit(Waypoint& waypoint, bool result);
    void Activate(int index);
    bool MayBeSkipped() const; ///< any place of this route
    void TellOfMissed();
    engine::Handle<Waypoint> At(int index) const;
    WaypointSet GetNextWaypointsSet(int startingIndex) const;
    void MarkActiveWaypoint();
    void Fade(const engine::Handle<Waypoint>& waypoint, float targetVisibility, const engine::Color& color);
    engine::Routine AnimateWaypointVisibility(engine::Handle<Waypoint> waypoint, float targetVisibility, engine::Color color);
    engine::Routine CheckForSkipping();
};

/// Empty when the indices run from 0 without gaps or repeats, else what is wrong. Nobody can pass a gap.
std::string FaultOfRoute(const std::vector<engine::Handle<Waypoint>>& waypoints);
}
