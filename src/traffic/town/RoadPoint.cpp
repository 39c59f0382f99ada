/*
 * Registers the names of the road enums and the fields of points and connections, and works out
 * the path between two points. The shape of a path belongs to the point where it ends: PathPoint
 * and PathLength read the transition and its curve points from `to` alone. Both take the ends from
 * the cached world positions, so these must be up to date before either is called.
 */
#include "RoadPoint.h"

#include "TrafficLineGroup.h"
#include "engine/math/Approach.h"
#include "traffic/TrafficUtils.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
void Describe(Names<PointType>& names)
{
    using enum PointType;
    names.Add<Control, Traffic, GPS, Pavement, PavementConnector>();
}
void Describe(Names<TransitionType>& names)
{
    names.Add<TransitionType::Line, TransitionType::CurveBezier2, TransitionType::CurveBezier3>();
}
void Describe(Names<TrafficLine>& names) { names.Add<TrafficLine::Left, TrafficLine::Right>(); }
void Describe(Names<Direction>& names) { names.Add<Direction::Left, Direction::Right, Direction::Straight, Direction::None>(); }
void Describe(Names<CrossroadSide>& names)
{
    names.Add<CrossroadSide::Bottom, CrossroadSide::Right, CrossroadSide::Top, CrossroadSide::Left>();
}

void TrafficPointData::Describe(Fields<TrafficPointData>& fields)
{
    fields.Add<&TrafficPointData::position, &TrafficPointData::rotation, &TrafficPointData::transitionType, &TrafficPointData::curvePoint1,
               &TrafficPointData::curvePoint2, &TrafficPointData::transitionLength>();
}

void GroupConnection::Describe(Fields<GroupConnection>& fields)
{
    fields.Add<&GroupConnection::transitionType, &GroupConnection::curvePoint, &GroupConnection::curvePoint2, &GroupConnection::group,
               &GroupConnection::direction, &GroupConnection::transitionLength>();
}

Vector3 PathPoint(const TrafficPointData& from, const TrafficPointData& to, float t)
{
    const Vector3 &start = from.cachedGlobalPosition, &end = to.cachedGlobalPosition;
    switch (to.transitionType)
    {
    case TransitionType::CurveBezier2: return TrafficUtils::Bezier2(start, end, to.curvePoint1, t);
    case TransitionType::CurveBezier3: return TrafficUtils::Bezier3(start, end, start + to.curvePoint2, end + to.curvePoint1, t);
    case TransitionType::Line: break;
    }
    // Also catches a value outside the enum. Nothing clamps t here, so 1.2 gives a place a fifth
    // of the way beyond the end.
    return LerpUnclamped(start, end, t);
}

float PathLength(const TrafficPointData& from, const TrafficPointData& to)
{
    if (to.transitionType == TransitionType::Line)
        return Distance(from.cachedGlobalPosition, to.cachedGlobalPosition);
    // A curve is measured as ten chords, at t = 0, 0.1 and so on up to 1. A chord is never longer
    // than its arc, so a bend comes out slightly short.
    float length = 0;
    for (int i = 0; i < 10; ++i)
        length += Distance(PathPoint(from, to, float(i) / 10), PathPoint(from, to, float(i + 1) / 10));
    return length;
}
}
