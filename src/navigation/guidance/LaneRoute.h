#pragma once

#include "RouteSearch.h"
#include "traffic/town/Streets.h"

#include <cmath>

namespace Trevalo::Traffic_v2
{
/// A target of the guidance.
struct Goal
{
    std::vector<Spot> ends;                ///< spots beside it in its own lane, and in the opposite one
    engine::Vector3 marked;                ///< position on the maps
    std::vector<engine::Vector3> fromLane; ///< way from the street to a goal off the streets, reachable from either lane

    explicit operator bool() const { return !ends.empty(); }
    bool operator==(const Goal&) const = default;
};

/// A spot where the vehicle may begin to follow a lane.
struct Start
{
    Spot spot;
    std::vector<engine::Vector3> toLane; ///< way to the spot; empty if the vehicle is there already
    float price = 0;                     ///< cost of that way, in metres
    float slack = 0;                     ///< metres past a goal at which it still counts as ahead
};

/// From a start to one of the goal's ends.
struct LaneRoute
{
    std::vector<engine::Vector3> toLane;
    Lanes path; ///< empty if no route leads there
    Spot end;
    float price = INFINITY; ///< cost in metres, including turning round

    bool operator==(const LaneRoute&) const = default;
};

/// The cheapest route from any of the starts. If the goal is on the street, but the route ends in the opposite lane, the cost of turning
/// round there is added.
LaneRoute FindLaneRoute(const std::vector<Start>& starts, const Goal& goal, float priceOfTurning, RouteSearch search);
}
