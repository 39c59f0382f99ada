#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Fields.h"
#include "engine/object/Handle.h"

#include <vector>

namespace Trevalo::Traffic_v2
{
class TrafficCrossing;
class TrafficLineGroup;
using Lane = engine::Handle<TrafficLineGroup>;
using Lanes = std::vector<Lane>;

enum class PointType
{
    Control = 0, ///< unused
    Traffic = 1,
    GPS = 2, ///< for the route guidance alone
    Pavement = 3,
    PavementConnector = 4, ///< the walk across a street
};
void Describe(engine::Names<PointType>& names);

/// How a path runs from one point to the next.
enum class TransitionType
{
    Line = 0,
    CurveBezier2 = 1,
    CurveBezier3 = 2,
};
void Describe(engine::Names<TransitionType>& names);

/// The side of its road that a lane runs on.
enum class TrafficLine
{
    Left = 0,
    Right = 1,
};
void Describe(engine::Names<TrafficLine>& names);

/// A turn at a crossing.
enum class Direction
{
    Left = 0,
    Right = 1,
    Straight = 2,
    None = 3,
};
void Describe(engine::Names<Direction>& names);

/// The sides of a crossing, one after another around it.
enum class CrossroadSide
{
    Bottom = 0,
    Right = 1,
    Top = 2,
    Left = 3,
};
void Describe(engine::Names<CrossroadSide>& names);
inline constexpr CrossroadSide sides[]{CrossroadSide::Bottom, CrossroadSide::Right, CrossroadSide::Top, CrossroadSide::Left};

/// A point of a lane, with the path that leads there from the previous point. Lanes own the originals; cars drive with copies, in which
/// they store data of their own.
struct TrafficPointData
{
    engine::Vector3 position; ///< relative to the lane's position, in the world's axes
    engine::Vector3 rotation; ///< degrees, added to its lane's
    engine::Vector3 cachedGlobalPosition;
    engine::Vector3 cachedGlobalRotation;
    TransitionType transitionType = TransitionType::Line;
    engine::Vector3 curvePoint1; ///< Bezier2: control point in world space. Bezier3: second control point, relative to this point
    engine::Vector3 curvePoint2; ///< Bezier3: first control point, relative to the previous point
    int pointId = 0;
    int groupId = 0;
    float transitionLength = 0; ///< metres from the point before; measured at the start where it is missing
    engine::Handle<TrafficLineGroup> lane;
    bool newGroup = false;                    ///< in a car's route: the first point of another lane
    engine::Handle<TrafficCrossing> crossing; ///< in a car's route: the crossing before that lane

    static void Describe(engine::Fields<TrafficPointData>& fields);
};

/// The way from `from` to `to`, t from 0 to 1.
engine::Vector3 PathPoint(const TrafficPointData& from, const TrafficPointData& to, float t);
/// Along that way, in metres.
float PathLength(const TrafficPointData& from, const TrafficPointData& to);

/// From a lane into one that may follow it.
struct GroupConnection
{
    TransitionType transitionType = TransitionType::Line;
    engine::Vector3 curvePoint; ///< relative to the position of the lane that it leaves
    engine::Vector3 curvePoint2;
    engine::Handle<TrafficLineGroup> group;
    Direction direction = Direction::Left;
    float transitionLength = 0;

    static void Describe(engine::Fields<GroupConnection>& fields);
};
}
