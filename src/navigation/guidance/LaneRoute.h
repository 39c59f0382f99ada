#pragma once

#include "RouteSearch.h"
#include "traffic/town/Streets.h"

#include <cmath>

namespace Trevalo::Traffic_v2
{
/// What the player is led to.
struct Goal
{
    std::vector<Spot> ends;                ///< beside it in its street, and in the lane across
    engine::Vector3 marked;                ///< on the maps
    std::vector<engine::Vector3> fromLane; ///< to there, if it lies off the streets: one turns off to it from either lane

    explicit operator bool() const { return !ends.empty(); }
    bool operator==(const Goal&) const = default;
};

/// Where he may begin to follow a lane.
struct Start
{
    Spot spot;
    std::vector<engine::Vector3> toLane; ///< to there, unless he is in it already
    float price = 0;                     ///< of that, in metres
    float slack = 0;                     ///< metres past a goal that don't count yet
};

/// From a start to one of the goal's ends.
struct LaneRoute
{
    std::vector<engine::Vector3> toLane;
    Lanes path; ///< none where nothing leads there
    Spot end;
    float price = INFINITY; ///< in metres, with that of turning round

    bool operator==(const LaneRoute&) const = default;
};

/// The shortest one of all. To a goal that stands in the street one would turn round there, if it is across.
LaneRoute FindLaneRoute(const std::vector<Start>& starts, const Goal& goal, float priceOfTurning, RouteSearch search);
}
