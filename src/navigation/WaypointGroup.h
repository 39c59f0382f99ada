#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo::Waypoints
{
/// What a level says about its route as a whole.
class WaypointGroup : public Levels::LevelElement
{
public:
    enum class VisitMode
    {
        OrderedRequireAll = 0,
        OrderedAllowSkipping = 1, ///< driving past one towards the next one is enough
    };

    int ID = -1;
    VisitMode visitMode = VisitMode::OrderedRequireAll;
    int showWaypointsAhead = 2; ///< kept for the files; there are always three to be seen
    bool IsClosed = false;      ///< likewise

protected:
    void OnStart() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
};
void Describe(engine::Names<WaypointGroup::VisitMode>& names);
}
