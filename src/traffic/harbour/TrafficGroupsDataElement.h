/*
 * Declares the mission element that carries the parameters of traffic points, and the map in which
 * they are stored. The map is filled from the points on saving and read point by point when the
 * manager prepares the groups.
 */
#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo::Traffic
{
class TrafficPoint;

struct TrafficPointsData
{
    // An entry may be null; ApplyTrafficPointData then leaves the point alone.
    engine::OrderedMap<std::string, std::shared_ptr<Levels::ElementParameters>> PointParams; ///< by the points' names

    static void Describe(engine::Fields<TrafficPointsData>& fields) { fields.Add<&TrafficPointsData::PointParams>(); }
};

/// Says on which of the scenery's points cars appear in this mission.
class TrafficGroupsDataElement : public Levels::LevelElement
{
public:
    TrafficPointsData currentData;

    static void Describe(engine::Fields<TrafficGroupsDataElement>& fields) { fields.Add<&TrafficGroupsDataElement::currentData>(); }

    static TrafficPointsData CreateTrafficGroupData(const std::vector<engine::Handle<TrafficPoint>>& points);
    void ApplyTrafficPointData(TrafficPoint& point) const;

protected:
    void OnStart() override;
    void OnDestroy() override;
    void ElementParametersSaving() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
};
}
