#pragma once

#include "engine/math/Quaternion.h"
#include "engine/object/Component.h"

#include <vector>

namespace Trevalo::Traffic_v2
{
/// Gives the road near its control point a spacing of its own.
class TrafficRoadControlPoint : public engine::Component
{
public:
    bool overrideDistance = false;
    float pointsDistance = 20;

    static void Describe(engine::Fields<TrafficRoadControlPoint>& fields);
};

/// The centre line of a road: a smooth curve from its first control point to its last.
class TrafficRoad : public engine::Component
{
public:
    float pointsDistance = 20; ///< metres between the points that it gives
    int _curveDegree = 2;
    float _calculationSteep = 0.002f;                  ///< of the curve's parameter, which runs from 0 to 1 for each stretch
    engine::Handle<engine::SceneObject> controlPoints; ///< their parent

    std::vector<int> nV;                       ///< the knots
    std::vector<engine::Vector3> positions;    ///< along the curve
    std::vector<engine::Quaternion> rotations; ///< their facings

    static void Describe(engine::Fields<TrafficRoad>& fields);

    void CalculateVectors();
    /// Calculates the points and returns the length. Without more control points than the curve's degree there is no road, and the length
    /// is 0.
    float CalculateCurveLength();

private:
    engine::Vector3 DeBoor(int r, int i, float u) const;
    engine::Vector3 PointAt(float u) const;
    float SpacingAt(float u) const;

    std::vector<engine::Vector3> _controlPointsPositions;
    std::vector<engine::Handle<TrafficRoadControlPoint>> _controlPointScripts; ///< one for each control point, mostly null
};
}
