#pragma once

#include "engine/math/Bounds.h"

#include <vector>

namespace Trevalo::Traffic_v2
{
struct TrafficPointData;

/// Finds the road points near a place. An octree: each cube holds a few points, or eight cubes of half its size.
class TrafficQuadTree
{
public:
    static constexpr int QT_NODE_CAPACITY = 8;

    using Points = std::vector<const TrafficPointData*>;

    /// A cube around the box's middle, as wide as its longest side.
    explicit TrafficQuadTree(const engine::Bounds& bounds, int depth = 0);

    /// False for a point outside.
    bool Insert(const TrafficPointData* point);
    void QueryRange(const engine::Bounds& range, Points& result) const;
    /// The points of the smallest cube around the place that has any. False for a place outside.
    bool QueryForNearestPoints(const engine::Vector3& pos, Points& result) const;
    Points GetAllPoints() const;

private:
    void Store(const TrafficPointData* point);
    void SubDivide();

    engine::Bounds bounds;
    Points points;
    std::vector<TrafficQuadTree> children;
    int depth;
};
}
