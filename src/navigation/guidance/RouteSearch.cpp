/*
 * Searches the lanes for the cheapest route, always going on from the cheapest lane reached so
 * far. Find runs one search from the vehicle's own lane and one from each parallel lane, and keeps
 * the cheapest result. Costs and parents are stored in the lanes themselves, so searches must run
 * one after another, and Chain copies a path before the next search overwrites it.
 */
#include "RouteSearch.h"

#include "traffic/town/TrafficLineGroup.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
constexpr float laneChangeCost = 1;

/// The lanes that are yet to be looked at, the cheapest one first.
class PriorityQueue
{
public:
    bool IsEmpty() const { return heap.empty(); }
    bool Contains(const Lane& lane) const { return std::ranges::count(heap, lane) > 0; }
    void Insert(const Lane& lane)
    {
        heap.push_back(lane);
        std::ranges::push_heap(heap, isDearer);
    }
    Lane RemoveRoot()
    {
        std::ranges::pop_heap(heap, isDearer);
        const Lane root = heap.back();
        heap.pop_back();
        return root;
    }
    /// Restores the order after a lane has become cheaper.
    void BuildHeap() { std::ranges::make_heap(heap, isDearer); }

private:
    // The standard heap functions put the greatest element first, so the comparison is reversed to
    // get the cheapest.
    static bool isDearer(const Lane& a, const Lane& b) { return a->AStarCost > b->AStarCost; }
    Lanes heap;
};

/// Offers a way to reach a lane. False if the lane can already be reached as cheaply.
bool Offer(PriorityQueue& open, const Lane& before, const Lane& lane, float cost)
{
    // The cost of a lane that isn't queued may stem from an earlier search, so it is only compared
    // if the lane is.
    const bool isNew = !open.Contains(lane);
    if (!isNew && cost >= lane->AStarCost)
        return false;
    lane->AStarCost = cost;
    lane->AStarParent = before;
    if (isNew)
        open.Insert(lane);
    else
        open.BuildHeap();
    return true;
}

/// The lanes of the path that ends here, in driving order.
Lanes Chain(const Lane& last)
{
    Lanes lanes{last};
    for (Lane lane = last->AStarParent; lane; lane = lane->AStarParent)
    {
        lanes.push_back(lane);
        // On a way round from A over B and C to A, the parent of A is C, so without this the loop
        // would never end.
        if (lane == last) // the path has left this lane and come back to it
            break;
    }
    std::ranges::reverse(lanes);
    return lanes;
}
}

std::optional<RouteSearch::Found> RouteSearch::GetPathToTarget(const Lane& start, float additionalCost) const
{
    PriorityQueue open;
    Lanes closed;
    std::optional<Found> best;
    const auto offer = [&](const Lane& before, const Lane& lane, float cost) {
        return std::ranges::count(closed, lane) == 0 && Offer(open, before, lane, cost);
    };

    start->AStarCost = start->lineDistance + additionalCost;
    start->AStarParent = nullptr;
    open.Insert(start);
    for (bool isFirst = true; !open.IsEmpty(); isFirst = false)
    {
        const Lane current = open.RemoveRoot();
        const float cost = current->AStarCost;
        // The start then isn't closed, so that the search can reach it again by going round. From
        // point 7 to point 3 this applies, from 3 to 7 the lane alone is the route.
        const bool liesBehind = isFirst && current == to.lane && current == from.lane && from.point > to.point;
        if (!liesBehind)
            closed.push_back(current);
        if (!liesBehind && current == to.lane && (!best || cost < best->cost))
        {
            best = {cost, Chain(current)};
            if (firstMatchEnds)
                return best;
        }
        // A parallel lane is reached through the one beside it, and only the latter's length is
        // charged: after 100 m, a lane of 40 m costs 140, and the one beside it 141.
        for (const GroupConnection& next : current->NextGroups())
            if (const float whole = cost + next.group->lineDistance; offer(current, next.group, whole) && changesLanes)
                for (const Lane& beside : next.group->SideLines)
                    offer(next.group, beside, whole + laneChangeCost);
    }
    return best;
}

Lanes RouteSearch::Find() const
{
    // Comes first and wins a tie, as a parallel lane must be strictly cheaper, with the change
    // included.
    std::optional<Found> best = GetPathToTarget(from.lane, 0);
    if (changesLanes)
        for (const Lane& beside : from.lane->SideLines)
            if (std::optional<Found> other = GetPathToTarget(beside, laneChangeCost); other && (!best || other->cost < best->cost))
                best = std::move(other);
    return best ? std::move(best->lanes) : Lanes();
}
}
