#pragma once

#include "RoadPoint.h"

#include <array>
#include <optional>
#include <vector>

namespace Trevalo::Traffic_v2
{
/// The turns of cars, by the side and lane that they came from, first come first.
using TurnsByLane = std::array<std::vector<std::vector<Direction>>, 4>;

/// What a car sees of a crossing.
struct CrossingView
{
    TurnsByLane onCrossing;
    TurnsByLane queued;
    bool hasNoLights = false; ///< who comes from the right goes first
};

struct CrossingCar
{
    Direction turn = Direction::None;
    CrossroadSide side = CrossroadSide::Bottom;
    int line = 0;      ///< its lane among those of its side
    int groupType = 0; ///< the same, as its lane says it
};

/// A car of a CrossingView.
struct CarPlace
{
    CrossroadSide side;
    int line;
    int place; ///< in its list
    bool isQueued;

    bool operator==(const CarPlace&) const = default;
};

constexpr CrossroadSide Turned(CrossroadSide side, int quarters) { return CrossroadSide((int(side) + quarters) % 4); }

/// The car that it must let go first; none when it may drive.
std::optional<CarPlace> MustWaitFor(const CrossingCar& car, const CrossingView& view);

/// The turn from the side where one comes in to that where one leaves; None for a way back.
Direction TurnBetween(CrossroadSide incoming, CrossroadSide outgoing);
}
