#include "WaypointManager.h"

namespace Trevalo::Waypoints
{
namespace
{
const engine::Registered<WaypointManager> registered;
}
}
