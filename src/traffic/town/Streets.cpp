/*
 * Finds places on the road network: the section near a position, the nearest spot in any lane, or
 * the one in the oncoming lane. BuildTrafficQuadTree collects the lanes of one kind and has to run
 * before the searches. Find then goes through the tree, while Nearest and Across walk through all
 * collected lanes. Sections and the tree hold pointers into the lanes' own point lists, so those
 * lists must not be moved or resized while either is in use.
 */
#include "Streets.h"

#include "TrafficLineGroup.h"
#include "TrafficManager.h"
#include "engine/math/Approach.h"
#include "traffic/TrafficUtils.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
constexpr float otherSide = 6; ///< metres to the oncoming lane, at most

/// Squared metres from the place to the section; empty if the place lies before or beyond it.
std::optional<float> SquaredDistance(const Section& section, const Vector3& place)
{
    const Vector3 from = section.from->cachedGlobalPosition, to = section.to->cachedGlobalPosition;
    // Each test looks from one end towards the other. On a section from 0 to 10, a place at −1
    // fails the first and one at 12 the second; places level with an end pass.
    if (Dot(to - from, place - from) < 0 || Dot(from - to, place - to) < 0)
        return std::nullopt;
    return SquaredLength(place - TrafficUtils::ClosestPointOnLine(from, to, place));
}
}

Vector3 Section::Heading() const { return Normalized(to->cachedGlobalPosition - from->cachedGlobalPosition); }

Vector3 Section::Beside(const Vector3& place) const
{
    const Vector3 begin = from->cachedGlobalPosition, way = to->cachedGlobalPosition - begin;
    // From 0 to 10, a place beside 4 gives 40 / 100 = 0.4, and one at 13 is clamped to the end.
    // The two points must lie apart, as the squared length is the divisor.
    return begin + way * Clamp01(Dot(place - begin, way) / SquaredLength(way));
}

float Spot::Along() const
{
    // With points at 0, 10 and 25 metres and a spot 4 metres after the third, this gives 4 + 15 +
    // 10 = 29. Stepping back by pointer works only with the lane's own points, not with a car's
    // copies. On a connection the count runs on past the lane's end.
    float along = Dot(place - section.from->cachedGlobalPosition, section.Heading());
    for (const TrafficPointData* point = section.from; point != &section.from->lane->points.front(); --point)
        along += Distance(point->cachedGlobalPosition, (point - 1)->cachedGlobalPosition);
    return along;
}

Vector3 Spot::Ahead(float metres) const
{
    Vector3 there = section.Beside(place);
    for (const TrafficPointData* next = section.to;; ++next)
    {
        // From 7 with 8 metres to go and points at 10 and 20: 3 metres lead to 10, the other 5 to
        // 15. At the lane's last point the rest is cut off.
        const Vector3 way = next->cachedGlobalPosition - there;
        if (Length(way) > metres || next == &next->lane->points.back())
            return there + ClampLength(way, metres);
        metres -= Length(way);
        there = next->cachedGlobalPosition;
    }
}

bool Spot::IsPast(const Spot& other, float metres) const
{
    return section.from->lane == other.section.from->lane && Along() - other.Along() > metres;
}

void Streets::BuildTrafficQuadTree(PointType type)
{
    // Dropped first, so that without a manager or a fitting lane IsEmpty holds and Find returns an
    // empty section.
    trafficQuadTree.reset();
    lanes.clear();
    const Handle<TrafficManager> manager = TrafficManager::Instance();
    if (!manager)
        return;
    std::ranges::copy_if(manager->trafficGroups, std::back_inserter(lanes),
                         [&](const Lane& lane) { return lane && lane->pointType == type && !lane->points.empty(); });
    if (lanes.empty())
        return;
    // Starts at a real point, as a box begun at the origin would always include the origin.
    Bounds box{lanes.front()->points.front().cachedGlobalPosition, {}};
    for (const Lane& lane : lanes)
        for (const TrafficPointData& point : lane->points)
            box.Enclose(point.cachedGlobalPosition);
    // Keeps points on the rim inside, and gives a perfectly level town some height.
    box.extents += Vector3::One() * 0.05f;
    trafficQuadTree = std::make_unique<TrafficQuadTree>(box);
    for (const Lane& lane : lanes)
        for (const TrafficPointData& point : lane->points)
            trafficQuadTree->Insert(&point);
}

Section Streets::Find(const Vector3& position, float within, bool checkForLineWidth, const Lanes& route) const
{
    Section best;
    if (!trafficQuadTree)
        return best;
    float least = INFINITY;
    const auto check = [&](const TrafficPointData& from, const TrafficPointData& to) {
        const std::optional<float> distance = SquaredDistance({&from, &to}, position);
        const float width = from.lane->lineWidth;
        // The distance is squared, so the limit is as well: a width of 3 allows 9 + 3 = 12, which
        // is about 3.46 metres.
        if (!distance || *distance >= least || (checkForLineWidth && *distance > width * width + width))
            return;
        least = *distance;
        best = {&from, &to};
    };
    TrafficQuadTree::Points near;
    // Sections are found only through their points, so `within` must reach one: in the middle of a
    // 40 metre section, 10 finds neither end. A connection is found only through the last point of
    // the lane it leaves.
    trafficQuadTree->QueryRange({position, Vector3::One() * within}, near);
    for (const TrafficPointData* point : near)
    {
        const std::vector<TrafficPointData>& points = point->lane->points;
        if (point != &points.back())
            check(*point, *(point + 1));
        else
            for (const GroupConnection& next : point->lane->NextGroups())
                if (route.size() < 2 || (route[0] == point->lane && route[1] == next.group))
                    check(*point, next.group->points.front());
        if (point != &points.front())
            check(*(point - 1), *point);
    }
    return best;
}

Spot Streets::Nearest(const Vector3& place, const Vector3& against) const
{
    Spot best;
    float least = INFINITY;
    for (const Lane& lane : lanes)
        for (std::size_t i = 1; i < lane->points.size(); ++i)
        {
            const Section section{&lane->points[i - 1], &lane->points[i]};
            const Vector3 beside = section.Beside(place);
            // Both are unit vectors, so −0.9 admits lanes up to about 26 degrees off the exact
            // opposite. A zero vector admits every lane. Connections between lanes are not
            // searched.
            const bool counts = against == Vector3() || Dot(section.Heading(), against) < -0.9f;
            if (const float distance = SquaredLength(place - beside); counts && distance < least)
                least = distance, best = {section, beside};
        }
    return best;
}

Spot Streets::Across(const Vector3& place, const Vector3& heading) const
{
    // The heading must have length 1; with a zero heading the vehicle's own lane would count as
    // well.
    const Spot found = Nearest(place, heading);
    return Distance(found.place, place) < otherSide ? found : Spot();
}
}
