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
    bool changesLanes = true;    ///< may change to a parallel lane, at the cost of a metre
    bool firstMatchEnds = false; ///< takes the first route found, even if it isn't the cheapest

    /// Starts in `from`'s lane, or in a parallel one if that is cheaper. Empty if there is no route. A target behind on the same lane is
    /// reached by going round: the lane is then listed twice.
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
