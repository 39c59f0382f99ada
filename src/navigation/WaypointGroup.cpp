/*
 * Reads the route's settings from the level and hands itself to WaypointManager.
 */
#include "WaypointGroup.h"

#include "WaypointManager.h"

using namespace engine;

namespace Trevalo::Waypoints
{
namespace
{
const Registered<WaypointGroup> registered;
}

void Describe(Names<WaypointGroup::VisitMode>& names)
{
    names.Add<WaypointGroup::VisitMode::OrderedRequireAll, WaypointGroup::VisitMode::OrderedAllowSkipping>();
}

// Has to happen before the manager handles LevelLoaded, which makes a default group if there are
// waypoints and none is set.
void WaypointGroup::OnStart() { WaypointManager::Instance()->WaypointGroup = this; }

void WaypointGroup::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    exchange.Optional("groupID", ID)
        .Optional("isClosed", IsClosed)
        .Optional("showWaypointsAhead", showWaypointsAhead)
        .Optional("visitMode", visitMode);
}
}
