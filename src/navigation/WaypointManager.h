#pragma once

#include "BusStop.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// Knows which waypoint comes next. So far only bus stops, and nobody sets it.
class WaypointManager : public engine::Component
{
public:
    engine::Handle<BusStop> ActiveWaypoint;

    static engine::Handle<WaypointManager> Instance() { return engine::World::Current().Find<WaypointManager>(); }
};
}
