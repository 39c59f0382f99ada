#pragma once

#include "engine/math/Quaternion.h"
#include "engine/object/Component.h"

#include <vector>

namespace Trevalo::Traffic_v2
{
/// Stands on a control point whose stretch has a spacing of its own.
class TrafficRoadControlPoint : public engine::Component
{
public:
    bool overrideDistance = false;
    float pointsDistance = 20;

    static void Describe(engine::Fields<TrafficRoadControlPoint>& fields);
};

/// The centre line of a road: a smooth curve that begins at its first control point and ends at its last one, for who lays lanes
/// along it.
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
    /// Finds the points, and gives the length. Needs one control point more than the curve's degree, or there is no road.
    float CalculateCurveLength();

private:
    engine::Vector3 DeBoor(int r, int i, float u) const;
    engine::Vector3 PointAt(float u) const;
    float SpacingAt(float u) const;

    std::vector<engine::Vector3> _controlPointsPositions;
    std::vector<engine::Handle<TrafficRoadControlPoint>> _controlPointScripts; ///< beside them; few have one
};
}
