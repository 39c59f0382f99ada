#pragma once

#include "Waypoint.h"
#include "levels/GameFinishMonitor.h"

namespace Trevalo::Waypoints
{
/// A place on the route in which the vehicle has to stand well for a while. So far no level has one.
class Checkpoint : public Waypoint, public Levels::IParkingPoint
{
public:
    engine::Event<Checkpoint&> ParkingStarted;
};
}
