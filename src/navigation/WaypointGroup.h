#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo::Waypoints
{
/// Settings of a level's route as a whole.
class WaypointGroup : public Levels::LevelElement
{
public:
    enum class VisitMode
    {
        OrderedRequireAll = 0,
        OrderedAllowSkipping = 1, ///< driving past a waypoint towards the next one is enough
    };

    int ID = -1;
    VisitMode visitMode = VisitMode::OrderedRequireAll;
    int showWaypointsAhead = 2; ///< unused, kept for the files: three waypoints are always shown
    bool IsClosed = false;      ///< unused as well

protected:
    void OnStart() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
};
void Describe(engine::Names<WaypointGroup::VisitMode>& names);
}
