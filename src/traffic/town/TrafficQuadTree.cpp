/*
 * Sorts road points into nested cubes, so that a search can pass over those far from a place.
 * Insert tests the outer cube, then Store goes down to a leaf, which splits when a ninth point
 * arrives. Only leaves hold points. The tree keeps pointers and sorts by the cached global
 * position, so points need their position before they are inserted, and must neither move nor be
 * destroyed while the tree is in use.
 */
#include "TrafficQuadTree.h"

#include "RoadPoint.h"

#include <algorithm>
#include <utility>

using engine::Bounds;
using engine::Vector3;

namespace Trevalo::Traffic_v2
{
namespace
{
constexpr int deepest = 16; ///< limits the depth, since points at the same place can't be separated
}

TrafficQuadTree::TrafficQuadTree(const Bounds& box, int depth) : depth(depth)
{
    const float half = std::max({box.extents.x, box.extents.y, box.extents.z});
    bounds = {box.center, {half, half, half}};
}

bool TrafficQuadTree::Insert(const TrafficPointData* point)
{
    const bool isInside = bounds.Contains(point->cachedGlobalPosition);
    if (isInside)
        Store(point);
    return isInside;
}

void TrafficQuadTree::Store(const TrafficPointData* point)
{
    // At the greatest depth a leaf takes any number of points.
    if (children.empty() && (points.size() < QT_NODE_CAPACITY || depth == deepest))
    {
        if (std::ranges::count(points, point) == 0)
            points.push_back(point);
        return;
    }
    if (children.empty())
        SubDivide();
    // Chosen by the side of the centre: rounding may leave a gap between the cubes, in which a road would get lost.
    const Vector3 place = point->cachedGlobalPosition - bounds.center;
    // The index must match the order in which SubDivide adds the cubes: x outermost, then z, then
    // y, negative side first. A point with positive x and y but negative z goes to 4 + 0 + 1 = 5.
    children[std::size_t((place.x > 0) * 4 + (place.z > 0) * 2 + (place.y > 0))].Store(point);
}

void TrafficQuadTree::SubDivide()
{
    const float quarter = bounds.extents.x / 2;
    for (const float x : {-quarter, quarter})
        for (const float z : {-quarter, quarter})
            for (const float y : {-quarter, quarter})
                children.emplace_back(Bounds{bounds.center + Vector3{x, y, z}, {quarter, quarter, quarter}}, depth + 1);
    // The children exist by now, so Store passes the points down instead of keeping them here.
    for (const TrafficPointData* point : std::exchange(points, {}))
        Store(point);
}

void TrafficQuadTree::QueryRange(const Bounds& range, Points& result) const
{
    if (!bounds.Intersects(range))
        return;
    std::ranges::copy_if(points, std::back_inserter(result),
                         [&](const auto* point) { return range.Contains(point->cachedGlobalPosition); });
    for (const TrafficQuadTree& child : children)
        child.QueryRange(range, result);
}

bool TrafficQuadTree::QueryForNearestPoints(const Vector3& pos, Points& result) const
{
    if (!bounds.Contains(pos))
        return false;
    result.insert(result.end(), points.begin(), points.end());
    // Stops at the first child that contains the place, so a place on a shared face is searched in
    // one cube only.
    std::ranges::any_of(children, [&](const TrafficQuadTree& child) { return child.QueryForNearestPoints(pos, result); });
    // Works on the way back up: an empty leaf leaves the result empty, and its parent then gives
    // all points below itself. The caller must pass an empty result, or this step is skipped.
    if (result.empty())
        result = GetAllPoints();
    return true;
}

TrafficQuadTree::Points TrafficQuadTree::GetAllPoints() const
{
    Points all = points;
    for (const TrafficQuadTree& child : children)
    {
        const Points below = child.GetAllPoints();
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}
}
