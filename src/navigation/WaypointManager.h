#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

#include <memory>

namespace Trevalo
{
class BusStop;
}

namespace Trevalo::Waypoints
{

/// Knows the route that a level asks for. So far no level has one: every route is complete.
class WaypointManager
{
public:
    static WaypointManager& Instance() { return engine::World::Current().Get<WaypointManager>(); }

    engine::Event<> WaypointVisited;

    engine::Handle<BusStop> ActiveWaypoint;

    bool VisitedAll() const { return true; }
};
}
