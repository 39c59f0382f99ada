#pragma once

#include "BusStop.h"
#include "engine/object/World.h"

namespace Trevalo::Waypoints
{
/// Knows the route that a level asks for. So far no level has one: every route is complete.
class WaypointManager : public engine::Component
{
public:
    static engine::Handle<WaypointManager> Instance() { return engine::World::Current().Only<WaypointManager>(); }

    engine::Event<> WaypointVisited;

    engine::Handle<BusStop> ActiveWaypoint;

    bool VisitedAll() const { return true; }
};
}
