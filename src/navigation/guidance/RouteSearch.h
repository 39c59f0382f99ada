#pragma once

#include "traffic/town/RoadPoint.h"

#include <optional>

namespace Trevalo::Traffic_v2
{
/// A point of a lane.
struct RoadPlace
{
    Lane lane;
    int point = 0;
};

/// Finds the cheapest way over the lanes of a town, by their length.
struct RouteSearch
{
    RoadPlace from;
    RoadPlace to;
    bool changesLanes = true;    ///< to those beside it, at the price of a metre
    bool firstMatchEnds = false; ///< the first way is good enough

    /// From `from`'s lane, or from one beside it if that is cheaper. Empty when there is none. A target that lies behind on the
    /// same lane is reached by going round: the lane is then there twice.
    Lanes Find() const;

private:
    struct Found
    {
        float cost = 0;
        Lanes lanes;
    };
    std::optional<Found> GetPathToTarget(const Lane& start, float additionalCost) const;
};
}
