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
    bool hasNoLights = false; ///< cars from the right go first
};

struct CrossingCar
{
    Direction turn = Direction::None;
    CrossroadSide side = CrossroadSide::Bottom;
    int line = 0;      ///< index of its lane on that side
    int groupType = 0; ///< the same, as stored in the lane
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

/// The turn that leads from one side to the other; None for a U-turn.
Direction TurnBetween(CrossroadSide incoming, CrossroadSide outgoing);
}
