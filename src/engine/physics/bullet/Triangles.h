/*
 * Stores a mesh as points and a flat list of indices, so that triangles can share points.
 */
#pragma once

#include "engine/math/Bounds.h"

#include <vector>

namespace engine
{
/// Indexed triangles: three corners each, which are indices of points.
struct Triangles
{
    std::vector<Vector3> points;
    std::vector<int> corners;

    std::size_t Count() const { return corners.size() / 3; }
    // Corner 1 of triangle 2 is entry 7 of `corners`. Nothing is checked, so both arguments must
    // be in range.
    const Vector3& At(std::size_t triangle, int corner) const { return points[corners[triangle * 3 + corner]]; }

    Bounds Extent() const
    {
        // Needs at least one point to start from.
        Vector3 min = points.front(), max = min;
        for (const Vector3& point : points)
        {
            min = Min(min, point);
            max = Max(max, point);
        }
        return Bounds::FromMinMax(min, max);
    }
};
}
