/*
 * Decides which car another one has to let go first, using only turns, sides and lanes.
 * MustWaitFor gets the rules for the car's turn from RulesFor and tries them in order with Find;
 * the first match is returned as the place of that other car. A car without a turn waits for
 * nobody.
 */
#include "RightOfWay.h"

#include <climits>
#include <functional>

namespace Trevalo::Traffic_v2
{
namespace
{
using enum Direction;

/// Cars of one side that go first.
struct Rule
{
    CrossroadSide side;
    bool isQueued;
    std::function<bool(Direction turn, int lane)> goesFirst;
    bool firstOfLaneOnly = false;
    int lanes = INT_MAX; ///< only the first so many lanes count
};

std::optional<CarPlace> Find(const Rule& rule, const CrossingView& view)
{
    const auto& lanes = (rule.isQueued ? view.queued : view.onCrossing)[int(rule.side)];
    // A limit of 0 lanes switches a rule off, and one above the number of lanes does no harm.
    for (int lane = 0; lane < std::min(int(lanes.size()), rule.lanes); ++lane)
        for (int i = 0; i < int(lanes[lane].size()) && (i == 0 || !rule.firstOfLaneOnly); ++i)
            if (rule.goesFirst(lanes[lane][i], lane))
                return CarPlace{rule.side, lane, i, rule.isQueued};
    return {};
}

std::vector<Rule> RulesFor(const CrossingCar& car, bool hasNoLights)
{
    const CrossroadSide own = car.side, right = Turned(own, 1), opposite = Turned(own, 2), left = Turned(own, 3);
    const int type = car.groupType, line = car.line;
    const auto any = [](Direction, int) { return true; };
    // Captures the turns by value, because the rules are used after RulesFor has returned.
    const auto only = [](auto... turns) { return [=](Direction turn, int) { return ((turn == turns) || ...); }; };

    if (car.turn == Right)
        return {{own, false, only(Straight), false, type},
                {opposite, false, only(Left), false, type + 1},
                {left, false, only(Straight), false, line + 1},
                {own, false, [=](Direction turn, int lane) { return turn == Right ? lane > type : turn != None && lane < type; }}};
    const Rule fromRight{right, false, any};
    // Matches nobody where there are lights. Elsewhere only the front car of each lane counts.
    const Rule waitsAtRight{right, true, [=](Direction turn, int) { return hasNoLights && turn != Left; }, true};
    // Turning left also yields to queued cars opposite, even at lights.
    if (car.turn == Left)
        return {fromRight,
                waitsAtRight,
                {opposite, false,
                 [=](Direction turn, int lane) { return turn == Straight || turn == Left || (turn == Right && lane >= line); }},
                {opposite, true, only(Straight, Right)},
                {left, false, only(Straight, Left)},
                {own, false, [=](Direction turn, int lane) { return turn == Left ? lane < type : turn != None && lane > type; }}};
    return {fromRight,
            waitsAtRight,
            {opposite, false, only(Left)},
            {left, false, only(Straight, Left)},
            {own, false, [=](Direction turn, int lane) { return (turn == Left && lane < type) || (turn == Right && lane > type); }}};
}
}

std::optional<CarPlace> MustWaitFor(const CrossingCar& car, const CrossingView& view)
{
    if (car.turn != None)
        for (const Rule& rule : RulesFor(car, view.hasNoLights))
            if (const std::optional<CarPlace> other = Find(rule, view))
                return other;
    return {};
}

Direction TurnBetween(CrossroadSide incoming, CrossroadSide outgoing)
{
    constexpr Direction turns[]{None, Right, Straight, Left};
    // Adding 4 keeps the index from being negative: from side 3 to side 0 gives 1, a right turn.
    return turns[(int(outgoing) - int(incoming) + 4) % 4];
}
}
