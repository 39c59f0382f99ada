/*
 * Saves the parameters of the scenery's traffic points with a mission and gives them back to the
 * points on loading. Saving takes a snapshot of the points in the world; after loading, the
 * manager calls ApplyTrafficPointData for each point that belongs to a registered group. Both
 * sides match points by elementGuid, so a changed identifier loses its saved values.
 */
#include "TrafficGroupsDataElement.h"

#include "TrafficManager.h"
#include "TrafficPoint.h"
#include "engine/object/World.h"

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
const Registered<TrafficGroupsDataElement> registered;
const KnownValue<TrafficPointsData> knownData;
}

TrafficPointsData TrafficGroupsDataElement::CreateTrafficGroupData(const std::vector<Handle<TrafficPoint>>& points)
{
    TrafficPointsData data;
    for (const Handle<TrafficPoint>& point : points)
        data.PointParams[point->elementGuid] = point->GetLevelParameters();
    return data;
}

void TrafficGroupsDataElement::ApplyTrafficPointData(TrafficPoint& point) const
{
    // A point without an entry, or with a null one, keeps the parameters it has.
    const auto found = currentData.PointParams.find(point.elementGuid);
    if (found != currentData.PointParams.end() && found->second)
        point.SetLevelParameters(*found->second);
}

void TrafficGroupsDataElement::OnStart()
{
    if (const Handle<TrafficManager> manager = TrafficManager::Instance())
        manager->RegisterData(*this);
}

void TrafficGroupsDataElement::OnDestroy()
{
    LevelElement::OnDestroy();
    if (const Handle<TrafficManager> manager = TrafficManager::Instance())
        manager->RemoveData(*this);
}

void TrafficGroupsDataElement::ElementParametersSaving()
{
    // Without points in the world the previous data stays, so saving then doesn't replace it with
    // an empty map.
    if (const auto points = World::Current().FindAll<TrafficPoint>(); !points.empty())
        currentData = CreateTrafficGroupData(points);
    LevelElement::ElementParametersSaving();
}

void TrafficGroupsDataElement::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    exchange.Optional("trafficGroupData", currentData);
}
}
