/*
 * Turns the lanes of a route into one line measured in metres from its beginning, so that a
 * distance gives a position and a position gives a distance. The constructor lays stretches over
 * the points of the lanes, LeadOn and ComeFrom replace a piece at either end with a way off the
 * street, and At and Nearest read the result. Stretches stay sorted by their start, which At
 * relies on. ComeFrom builds a new line without parked cars, so PassBy has to come after it.
 */
#include "RouteLine.h"

#include "engine/math/Approach.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
constexpr float turnOff = 6;            ///< metres that it takes to turn from a street into a drive, or out of one
constexpr float berth = 2.85f;          ///< metres between the middle of a parked car and that of a passing vehicle
constexpr float beside = 5, swerve = 8; ///< metres along the car that are driven at that distance, and to swerve there and back

// Null if the first lane doesn't lead into the second, which CollectPoints takes for a lane
// change.
const GroupConnection* FindConnection(const Lane& from, const Lane& to)
{
    const std::vector<GroupConnection>& next = from->NextGroups();
    const auto found = std::ranges::find(next, to, &GroupConnection::group);
    return found == next.end() ? nullptr : &*found;
}

/// Stores the curve over a crossing in the point that it leads to.
void Enter(TrafficPointData& first, const Lane& from, const GroupConnection& connection)
{
    first.transitionType = connection.transitionType;
    // For CurveBezier3 the curve point is taken as it is, else as an offset from the position of
    // the lane that is left.
    first.curvePoint1 =
        connection.transitionType == TransitionType::CurveBezier3 ? connection.curvePoint : connection.curvePoint + from->Position();
    first.curvePoint2 = connection.curvePoint2;
    first.transitionLength = connection.transitionLength;
}

void MoveTo(TrafficPointData& point, const Vector3& place)
{
    // The length of 0 makes the constructor measure the stretch, since the length of the
    // crossing's curve no longer fits.
    point.cachedGlobalPosition = place;
    point.transitionType = TransitionType::Line;
    point.transitionLength = 0;
}
}

/// At a lane change, takes only the first point of the old lane, and all but the first of the new one.
std::vector<TrafficPointData> RouteLine::CollectPoints(const Lanes& path)
{
    std::vector<TrafficPointData> points;
    for (std::size_t i = 0; i < path.size(); ++i)
    {
        const Lane& lane = path[i];
        const Lane before = i > 0 ? path[i - 1] : nullptr;
        const GroupConnection* connection = before ? FindConnection(before, lane) : nullptr;
        const bool isChangedInto = before && !connection;
        const bool isLeftAtOnce = i + 1 < path.size() && !FindConnection(lane, path[i + 1]);
        const std::size_t first = points.size();
        // Changing between two lanes of 5 points takes 1 + 4, so the line slants from the first
        // point of one to the second of the other. A lane both changed into and left at once gives
        // none.
        const std::size_t from = isChangedInto ? 1 : 0, end = isLeftAtOnce ? 1 : lane->points.size();
        for (std::size_t k = from; k < end; ++k)
            points.push_back(lane->points[k]);
        if (!connection || first == points.size())
            continue;
        Enter(points[first], before, *connection);
        if (before->incomingSide == lane->outgoingSide && before->crossing)
            ShapeTurnAround(points, first, before);
    }
    return points;
}

/// Shapes a U-turn at a crossing, which leads half-way over it.
void RouteLine::ShapeTurnAround(std::vector<TrafficPointData>& points, std::size_t first, const Lane& before)
{
    // The directions into and out of the crossing need two points before it and two after.
    if (first < 2 || first + 1 >= points.size())
        return;
    const bool isAcross = before->incomingSide == CrossroadSide::Right || before->incomingSide == CrossroadSide::Left;
    const float half = (isAcross ? before->crossing->connectionRange.x : before->crossing->connectionRange.y) / 2;
    const Vector3 in = points[first - 1].cachedGlobalPosition, out = points[first].cachedGlobalPosition;
    const Vector3 ahead = Normalized(in - points[first - 2].cachedGlobalPosition) * half;
    const Vector3 back = Normalized(out - points[first + 1].cachedGlobalPosition) * half;
    // Both copies keep the new lane, so the constructor gives the turn's direction to the stretch
    // that leads to the first of them. With a range of 20 m, the line goes 10 m ahead, over to the
    // other side, and 10 m back.
    std::vector<TrafficPointData> bend{points[first], points[first]};
    MoveTo(bend[0], in + ahead);
    MoveTo(bend[1], out + back);
    MoveTo(points[first], out);
    points.insert(points.begin() + std::ptrdiff_t(first), bend.begin(), bend.end());
}

RouteLine::RouteLine(const Lanes& path, int targetPoint, const Vector3& target)
{
    const std::vector<TrafficPointData> points = CollectPoints(path);
    if (points.empty())
        return;
    // The last lane's points are counted from the end, since the lane may also occur earlier in the path.
    const std::size_t pointsBehindTarget = path.back()->points.size() - std::size_t(targetPoint);
    // If 12 points are collected and the target is at point 3 of 5 in the last lane, 2 points
    // count from the end, and the last stretch begins at point 10. If the target is at the lane's
    // last point, no stretch begins there, and the line runs to its end.
    const std::size_t last = points.size() - std::min(points.size(), pointsBehindTarget);
    for (std::size_t i = 0; i + 1 < points.size() && i <= last; ++i)
    {
        Stretch stretch{.from = points[i], .to = points[i + 1], .start = length};
        stretch.length = stretch.to.transitionLength > 0 ? stretch.to.transitionLength : PathLength(stretch.from, stretch.to);
        if (stretch.from.lane != stretch.to.lane)
            if (const GroupConnection* connection = FindConnection(stretch.from.lane, stretch.to.lane))
                stretch.turn = connection->direction;
        if (i == last) // up to where the target is
        {
            // Projects the target onto the stretch: if it is 4 m along and 2 m aside, the line
            // ends after 4 m. The stretch itself keeps its full length, so that At still finds the
            // right fraction of it.
            const Vector3 way = stretch.to.cachedGlobalPosition - stretch.from.cachedGlobalPosition;
            length += std::clamp(Dot(target - stretch.from.cachedGlobalPosition, Normalized(way)), 0.0f, stretch.length);
        }
        else
            length += stretch.length;
        stretches.push_back(stretch);
    }
    onStreets = length;
}

void RouteLine::Add(const Vector3& from, const Vector3& to, std::optional<Vector3> corner)
{
    Stretch stretch{.from = {.cachedGlobalPosition = from}, .to = {.cachedGlobalPosition = to}, .start = length};
    if (corner)
        stretch.to.transitionType = TransitionType::CurveBezier2, stretch.to.curvePoint1 = *corner;
    stretch.length = PathLength(stretch.from, stretch.to);
    length += stretch.length;
    stretches.push_back(stretch);
}

void RouteLine::LeadOn(std::span<const Vector3> places)
{
    if (stretches.empty() || places.empty())
        return;
    // The old end becomes the control point of the curve, so it must be read before the line is
    // shortened.
    const Vector3 corner = At(length).position;
    length = onStreets = std::max(0.0f, length - turnOff);
    const Vector3 from = At(length).position;
    // One stretch always stays. It may reach beyond the new end: if the line is cut from 100 m to
    // 94, a stretch from 90 to 100 remains, but from 94 on At picks the one added next, as it
    // starts later.
    while (stretches.size() > 1 && stretches.back().start >= length)
        stretches.pop_back();
    Add(from, places[0], corner);
    for (std::size_t i = 1; i < places.size(); ++i)
        Add(places[i - 1], places[i]);
}

void RouteLine::ComeFrom(std::span<const Vector3> places)
{
    if (stretches.empty() || places.size() < 2)
        return;
    // The search ends where the line leaves the streets, so the vehicle never joins the way off
    // them by mistake.
    const float joint = Nearest(places.back(), 0, onStreets).value_or(0), entered = std::min(joint + turnOff, onStreets);
    const Vector3 there = At(entered).position;
    RouteLine whole;
    // Adds the straight parts up to the last place but one. From there a curve leads into the
    // street, with the joint as its corner; the last place only serves to find the joint.
    for (std::size_t i = 2; i < places.size(); ++i)
        whole.Add(places[i - 2], places[i - 1]);
    whole.Add(places[places.size() - 2], there, At(joint).position);
    whole.offStreets = whole.length;
    for (Stretch stretch : stretches)
    {
        const float end = stretch.start + stretch.length;
        if (end <= entered)
            continue;
        // The stretch in which the vehicle enters loses its first part. If it runs from 10 to 20 m
        // and is entered at 16, 4 m remain; after 30 m off the streets, they start at 30.
        if (stretch.start < entered)
            stretch.from.cachedGlobalPosition = there, stretch.start = entered, stretch.length = end - entered;
        stretch.start += whole.offStreets - entered;
        whole.stretches.push_back(stretch);
    }
    whole.onStreets = onStreets + whole.offStreets - entered;
    whole.length = length + whole.offStreets - entered;
    *this = std::move(whole);
}

RouteLine::Place RouteLine::At(float along) const
{
    // Needs at least one stretch. Takes the last one that starts at or before `along`; a distance
    // before the line or beyond it is clamped to the end of a stretch.
    const auto after = std::ranges::upper_bound(stretches, along, {}, &Stretch::start);
    const Stretch& stretch = after == stretches.begin() ? *after : *(after - 1);
    const float t = stretch.length > 0 ? Clamp01((along - stretch.start) / stretch.length) : 0;
    return {BesideParked(PathPoint(stretch.from, stretch.to, t)), stretch.turn, t};
}

Vector3 RouteLine::BesideParked(Vector3 place) const
{
    for (const Parked& car : parked)
    {
        const float aside = Dot(place - car.place, car.right), along = std::abs(Dot(place - car.place, car.ahead));
        // At 1.85 m aside, 1 m is missing: all of it is added up to 5 m along the car, half at 9
        // m, and nothing from 13 m.
        const float missing = std::max(0.0f, berth - std::abs(aside)) * Clamp01((beside + swerve - along) / swerve);
        place = place + car.right * (aside > 0 ? missing : -missing);
    }
    return place;
}

std::optional<float> RouteLine::Along(const RoadPlace& place, float t) const
{
    // If the route passes a lane twice, the first pass counts.
    for (const Stretch& stretch : stretches)
        if (stretch.from.lane == place.lane && stretch.from.pointId == place.point)
            return stretch.start + t * stretch.length;
    return std::nullopt;
}

std::optional<float> RouteLine::AlongFrom(float along, const Vector3& place) const
{
    constexpr float window = 25; ///< metres; further along, the line may pass again on the other side of the street
    return Nearest(place, std::max(0.0f, along - window), std::min(along + window, onStreets));
}

std::optional<float> RouteLine::Nearest(const Vector3& place, float begin, float end) const
{
    constexpr float longest = 10'000; ///< metres; a mission's typing error may lie beyond all numbers
    std::optional<float> nearest;
    float least = INFINITY;
    // Tries a place every half metre, without `end` itself. Of equally near ones the first wins,
    // and an empty range gives no result, so At is never called on an empty line.
    for (float along = begin; along < std::min(end, begin + longest); along += 0.5f)
        if (const float away = SquaredLength(At(along).position - place); away < least)
            least = away, nearest = along;
    return nearest;
}
}
