/*
 * Tries each start with each of the goal's ends and keeps the cheapest route; if none is found,
 * the path stays empty and the price infinite.
 */
#include "LaneRoute.h"

#include "RouteLine.h"
#include "traffic/town/TrafficLineGroup.h"

namespace Trevalo::Traffic_v2
{
LaneRoute FindLaneRoute(const std::vector<Start>& starts, const Goal& goal, float priceOfTurning, RouteSearch search)
{
    LaneRoute best;
    for (const Start& start : starts)
        for (const Spot& end : goal.ends)
        {
            const int point = end.section.from->pointId;
            // If the start is past the end, the search begins one point beyond it.
            search.from = {start.spot.section.from->lane, start.spot.IsPast(end, start.slack) ? point + 1 : 0};
            search.to = {end.section.from->lane, point};
            Lanes path = search.Find();
            if (path.empty())
                continue;
            const bool turnsThere = goal.fromLane.empty() && end != goal.ends.front();
            // Takes off what lies behind the start: of a line of 500 metres, with the start at
            // 120, 380 remain.
            const float metres = RouteLine(path, point, end.place).Length() - start.spot.Along();
            if (const float cost = start.price + metres + (turnsThere ? priceOfTurning : 0); cost < best.price)
                best = {start.toLane, std::move(path), end, cost};
        }
    return best;
}
}
