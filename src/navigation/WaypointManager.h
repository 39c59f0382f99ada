#pragma once

#include "Waypoint.h"
#include "engine/object/World.h"

namespace Trevalo::Waypoints
{
/// Knows the route that a level asks for. So far no level has one: every route is complete.
class WaypointManager : public engine::Component
{
public:
    static engine::Handle<WaypointManager> Instance() { return engine::World::Current().Only<WaypointManager>(); }

    engine::Event<Waypoint&, bool> WaypointVisited; ///< false: it was only passed by

    std::vector<engine::Handle<Waypoint>> Waypoints; ///< in the order of the route
    engine::Handle<Waypoint> ActiveWaypoint;

    bool VisitedAll() const { return true; }
};
}
