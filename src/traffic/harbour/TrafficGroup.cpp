/*
 * Keeps a chain of traffic points in driving order and makes it known to the manager for as long
 * as the group lives. The group registers under its id, and the manager later hands the matching
 * points to Link, which sorts and connects them. FirstPoint needs that call first, since it reads
 * the ends of Points.
 */
#include "TrafficGroup.h"

#include "TrafficManager.h"
#include "engine/data/Guid.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
const Registered<TrafficGroup> registered;
}

void Describe(Names<DrivingDirection>& names) { names.Add<DrivingDirection::Ordered, DrivingDirection::Inversed>(); }
void Describe(Names<TrafficGroup::TrafficGroupType>& names)
{
    names.Add<TrafficGroup::TrafficGroupType::RegularStart, TrafficGroup::TrafficGroupType::TriggeredStart>();
}
void Describe(Names<TrafficGroup::RespawnMode>& names)
{
    using enum TrafficGroup::RespawnMode;
    names.Add<OneShotStay, OneShotDespawn, Continuous>();
}

void TrafficGroup::Describe(Fields<TrafficGroup>& fields)
{
    fields.Add<&TrafficGroup::isClosed, &TrafficGroup::drivingDirection, &TrafficGroup::groupType, &TrafficGroup::respawnMode,
               &TrafficGroup::id, &TrafficGroup::elementGuid>();
}

const std::string& TrafficGroup::ElementGUID()
{
    // An identifier that was loaded or created earlier is kept, so later calls return the same
    // one.
    if (elementGuid.empty())
        elementGuid = NewGuid();
    return elementGuid;
}

void TrafficGroup::Link(std::vector<Handle<TrafficPoint>> points)
{
    Points = std::move(points);
    std::ranges::stable_sort(Points, {}, [](const Handle<TrafficPoint>& point) { return point->index; });
    // With three points, the passes link 0 to 1, 1 to 2, and then 2 to 0 if the group is closed.
    // In an open group the last pass clears the last point's next and the first point's previous
    // instead, which removes links left from an earlier call. A single point is never linked to
    // itself, even when closed.
    for (std::size_t i = 0; i < Points.size(); ++i)
    {
        const bool isLast = i + 1 == Points.size();
        const bool leadsOn = !isLast || (isClosed && Points.size() > 1);
        const Handle<TrafficPoint> next = Points[isLast ? 0 : i + 1];
        Points[i]->TrafficGroup = this;
        Points[i]->NextTrafficPoint = leadsOn ? next : nullptr;
        next->PreviousTrafficPoint = leadsOn ? Points[i] : nullptr;
        Points[i]->InitPointParameters();
    }
}

void TrafficGroup::OnStart()
{
    // The manager may be created after the group; registration then waits for InstanceLoaded.
    NowOrOnce(bool(TrafficManager::Instance()), TrafficManager::InstanceLoaded,
              [this] { TrafficManager::Instance()->RegisterGroup(*this); });
}

void TrafficGroup::OnDestroy()
{
    if (const Handle<TrafficManager> manager = TrafficManager::Instance())
        manager->RemoveGroup(*this);
    NestedLevelElement::OnDestroy();
}

void TrafficGroup::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    ElementGUID(); // creates it before the first saving, so that it never changes
    exchange.Required("groupID", id)
        .Required("isClosed", isClosed)
        .Optional("drivingDirection", drivingDirection)
        .Optional("groupType", groupType)
        .Optional("respawnMode", respawnMode)
        .Optional("GUID", elementGuid);
}
}
