/*
 * Turns a road's control points into evenly spaced positions and facings along a B-spline.
 * CalculateCurveLength drives it all: it builds the knots, collects the control points, then walks
 * the curve in small steps of its parameter and drops a point whenever enough distance has added
 * up. PointAt and SpacingAt read the lists filled there, so they only work after that.
 */
#include "TrafficRoad.h"

#include "engine/render/DebugLines.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficRoad, TrafficRoadControlPoint> registered;
}

void TrafficRoadControlPoint::Describe(Fields<TrafficRoadControlPoint>& fields)
{
    fields.Add<&TrafficRoadControlPoint::overrideDistance, &TrafficRoadControlPoint::pointsDistance>();
}

void TrafficRoad::Describe(Fields<TrafficRoad>& fields)
{
    fields.Add<&TrafficRoad::pointsDistance, &TrafficRoad::_curveDegree, &TrafficRoad::_calculationSteep, &TrafficRoad::controlPoints>();
}

void TrafficRoad::CalculateVectors()
{
    const int count = controlPoints ? controlPoints->ChildCount() : 0;
    nV.resize(std::size_t(_curveDegree + count + 1));
    // Repeats the first and last knot so that the curve begins and ends at the outer control
    // points. Degree 2 with 4 control points gives 0 0 0 1 2 2 2; the last knot is also the number
    // of stretches.
    for (int i = 0; i < int(nV.size()); ++i)
        nV[std::size_t(i)] = std::clamp(i - _curveDegree, 0, std::max(0, count - _curveDegree));
}

Vector3 TrafficRoad::DeBoor(int r, int i, float u) const
{
    if (r == 0)
        return _controlPointsPositions[std::size_t(i)];
    // For a stretch chosen by PointAt, `a` is at most that stretch and `b` at least one more, so
    // the divisor can't be 0.
    const float a = float(nV[std::size_t(i + r)]), b = float(nV[std::size_t(i + _curveDegree + 1)]);
    return LerpUnclamped(DeBoor(r - 1, i, u), DeBoor(r - 1, i + 1, u), (u - a) / (b - a));
}

Vector3 TrafficRoad::PointAt(float u) const
{
    // At the very end `u` equals the last knot and would name a stretch that doesn't exist, so it
    // stays in the last one.
    const int stretch = std::clamp(int(u), 0, nV.back() - 1);
    return DeBoor(_curveDegree, stretch, std::max(0.0f, u));
}

/// The spacing of the nearest control point, or the road's if that has none of its own.
float TrafficRoad::SpacingAt(float u) const
{
    const int last = int(_controlPointScripts.size()) - 1, stretch = int(u);
    const bool isSecondHalf = u - float(stretch) > 0.5f;
    int nearest = 0;
    if (stretch > 0 || isSecondHalf)
    {
        // With 4 control points, 0.3 gives the first, 0.7 the second, 1.2 the third and 1.7 the
        // last.
        nearest = std::min(stretch + 1, last);
        if (nearest == last - 1 && isSecondHalf)
            nearest = last;
    }
    const Handle<TrafficRoadControlPoint> own = _controlPointScripts[std::size_t(nearest)];
    return own && own->overrideDistance ? own->pointsDistance : pointsDistance;
}

float TrafficRoad::CalculateCurveLength()
{
    for (auto* list : {&positions, &_controlPointsPositions})
        list->clear();
    rotations.clear();
    _controlPointScripts.clear();
    CalculateVectors();
    // Null `controlPoints` counts as no children, which makes the last knot 0, so this returns
    // before it is used. The lists were cleared above and hold no points of an earlier road.
    if (_curveDegree < 1 || nV.back() < 1)
        return 0;
    for (const Handle<SceneObject>& point : controlPoints->Children())
    {
        _controlPointsPositions.push_back(point->Position());
        _controlPointScripts.push_back(point->Get<TrafficRoadControlPoint>());
    }
    // A step of 0 would never end the loop below.
    if (_calculationSteep <= 0)
        _calculationSteep = 0.1f;
    if (pointsDistance <= 0)
        pointsDistance = 1;

    const float step = _calculationSteep;
    Vector3 previous = _controlPointsPositions.front();
    positions = {previous};
    rotations = {Quaternion::Look(PointAt(step) - previous)};
    float length = 0, carried = 0, spacing = pointsDistance, u = 0;
    for (; u < float(nV.back()); u += step)
    {
        const Vector3 sample = PointAt(u);
        DebugLines::Line(previous, sample);
        const float way = Distance(previous, sample);
        length += way;
        carried += way;
        spacing = SpacingAt(u);
        if (carried >= spacing)
        {
            positions.push_back(sample);
            rotations.push_back(Quaternion::Look(sample - PointAt(u - step)));
            // Keeps the overshoot, so that errors don't add up: at a spacing of 20, 20.3 metres
            // leave 0.3 for the next point.
            carried -= spacing;
        }
        previous = sample;
    }
    // At a spacing of 20, a rest of 12 metres gets a point of its own, while a rest of 6 moves the
    // last point onward. The start is never moved, so a road has at least two points.
    if (carried > spacing / 2 || positions.size() == 1)
    {
        positions.push_back(previous);
        rotations.emplace_back();
    }
    positions.back() = previous;
    // The loop has already stepped `u` past the last sample, so two steps back is the sample
    // before it.
    rotations.back() = Quaternion::Look(previous - PointAt(u - 2 * step));
    return length;
}
}
