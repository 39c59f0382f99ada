#include "TrafficGPS.h"

#include "engine/math/Approach.h"
#include "engine/object/TheOne.h"
#include "engine/physics/BoxCollider.h"
#include "navigation/map/GPSMarker.h"
#include "traffic/TrafficUtils.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"
#include "traffic/town/TrafficManager.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficGPS> registered;

constexpr float heightOfMap = 10001;
constexpr float arrival = 7;    ///< metres from the target; there the player sees for himself what is left to do
constexpr float departure = 60; ///< metres from it where he has missed it, and is led round to it

/// Squared metres from the place to the section; none when it lies before or beyond it.
std::optional<float> SquaredDistance(const TrafficGPS::Section& section, const Vector3& place)
{
    const Vector3 from = section.from->cachedGlobalPosition, to = section.to->cachedGlobalPosition;
    if (Dot(to - from, place - from) < 0 || Dot(from - to, place - to) < 0)
        return std::nullopt;
    return SquaredLength(place - TrafficUtils::ClosestPointOnLine(from, to, place));
}
}

void TrafficGPS::Describe(Fields<TrafficGPS>& fields)
{
    fields.Add<&TrafficGPS::firstMatchEnds, &TrafficGPS::closestPointSearchDistance, &TrafficGPS::useTrafficPoints,
               &TrafficGPS::updatePlayerPositionRate, &TrafficGPS::destinationTargets>();
}

Handle<TrafficGPS> TrafficGPS::Instance() { return TheOne<TrafficGPS>(); }

void TrafficGPS::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->VehicleLoaded, &TrafficGPS::HandleLevelLoaded);
        On(game->LevelPreload, [this, game] {
            if (game->GameState() != GameState::RestartingLevel)
                SetTargetPoint({}, {});
        });
    }
}

/// The target stays: a restarted mission finds the way to it again.
void TrafficGPS::HandleLevelLoaded()
{
    closest = {};
    hasArrived = false;
    BuildTrafficQuadTree();
    FindRoute();
}

void TrafficGPS::BuildTrafficQuadTree()
{
    trafficQuadTree.reset();
    lanes.clear();
    crossings.clear();
    const Handle<TrafficManager> manager = TrafficManager::Instance();
    if (!manager)
        return;
    const PointType type = useTrafficPoints ? PointType::Traffic : PointType::GPS;
    std::ranges::copy_if(manager->trafficGroups, std::back_inserter(lanes),
                         [&](const Lane& lane) { return lane && lane->pointType == type && !lane->points.empty(); });
    if (lanes.empty())
        return;
    Bounds box{lanes.front()->points.front().cachedGlobalPosition, {}};
    for (const Lane& lane : lanes)
        for (const TrafficPointData& point : lane->points)
            box.Enclose(point.cachedGlobalPosition);
    box.extents += Vector3::One() * 0.05f;
    trafficQuadTree = std::make_unique<TrafficQuadTree>(box);
    for (const Lane& lane : lanes)
        for (const TrafficPointData& point : lane->points)
            trafficQuadTree->Insert(&point);
    for (const Handle<TrafficCrossing>& crossing : World::Current().FindAll<TrafficCrossing>())
        if (const Handle<BoxCollider> area = crossing->Get<BoxCollider>())
            crossings.push_back({crossing->Position().x, area->Size().x / 2, crossing->Position().z});
}

bool TrafficGPS::IsPlayerOnCrossroad() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    return vehicle && std::ranges::any_of(crossings, [place = vehicle->Position()](const Vector3& each) {
               return std::abs(place.x - each.x) < each.y && std::abs(place.z - each.z) < each.y;
           });
}

Handle<TrafficLineGroup> TrafficGPS::StartGroup() const { return closest ? closest.from->lane : nullptr; }

/// While there is a route, only the route's own next lane counts at the end of a lane.
TrafficGPS::Section TrafficGPS::FindClosestTrafficPoints(const Vector3& position, bool checkForLineWidth) const
{
    Section best;
    if (!trafficQuadTree)
        return best;
    float least = INFINITY;
    const auto check = [&](const TrafficPointData& from, const TrafficPointData& to) {
        const std::optional<float> distance = SquaredDistance({&from, &to}, position);
        const float width = from.lane->lineWidth;
        if (!distance || *distance >= least || (checkForLineWidth && *distance > width * width + width))
            return;
        least = *distance;
        best = {&from, &to};
    };
    TrafficQuadTree::Points near;
    trafficQuadTree->QueryRange({position, Vector3::One() * closestPointSearchDistance}, near);
    for (const TrafficPointData* point : near)
    {
        const std::vector<TrafficPointData>& points = point->lane->points;
        if (point != &points.back())
            check(*point, *(point + 1));
        else
            for (const GroupConnection& next : point->lane->NextGroups())
                if (path.size() < 2 || (path[0] == point->lane && path[1] == next.group))
                    check(*point, next.group->points.front());
        if (point != &points.front())
            check(*(point - 1), *point);
    }
    return best;
}

std::pair<TrafficGPS::Section, Vector3> TrafficGPS::FindStreet(const Vector3& position) const
{
    std::pair<Section, Vector3> best;
    float least = INFINITY;
    for (const Lane& lane : lanes)
        for (std::size_t i = 1; i < lane->points.size(); ++i)
        {
            const Section section{&lane->points[i - 1], &lane->points[i]};
            const Vector3 from = section.from->cachedGlobalPosition, way = section.to->cachedGlobalPosition - from;
            const Vector3 beside = from + way * Clamp01(Dot(position - from, way) / SquaredLength(way));
            if (const float distance = SquaredLength(position - beside); distance < least)
                least = distance, best = {section, beside};
        }
    return best;
}

void TrafficGPS::SetTargetPoint(const Section& section, const Vector3& position, std::optional<Vector3> marked)
{
    target = section;
    targetPosition = position;
    markedPosition = marked.value_or(position);
    ShowMarks();
    path.clear();
    closest = {};
    hasArrived = false;
    FindClosestTrafficPointsToPlayer();
    if (!closest)
        FindRoute();
}

void TrafficGPS::ShowMarks()
{
    for (const Handle<GPSMarker>& marker : destinationTargets)
    {
        marker->Object().SetActive(bool(target));
        if (target)
            marker->SetTargetPosition(markedPosition);
    }
}

void TrafficGPS::PutBack(const Guidance& then)
{
    if (then == Current())
        return;
    std::tie(closest, target, targetPosition, markedPosition, path, isPlayerDrivingUpstream, hasArrived) = then;
    ShowMarks();
    ShowRoute();
}

void TrafficGPS::OnUpdate()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle || !trafficQuadTree)
        return;
    const float away = Distance(vehicle->Position(), targetPosition);
    if (target && (hasArrived ? away > departure : away < arrival))
    {
        hasArrived = !hasArrived;
        FindRoute();
    }
    if (currentFrame++ % std::max(1, updatePlayerPositionRate) == 0)
        FindClosestTrafficPointsToPlayer();
    if (!closest)
        return;
    const Vector3 from = closest.from->cachedGlobalPosition, to = closest.to->cachedGlobalPosition;
    const float length = Distance(from, to);
    const float timeOnCurve = length > 0 ? Dot(vehicle->Position() - from, to - from) / (length * length) : 0;
    if (timeOnCurve >= 0 && timeOnCurve <= 1)
        progress = route.Along({closest.from->lane, closest.from->pointId}, timeOnCurve).value_or(progress);
}

bool TrafficGPS::IsOnRoute(const Section& section) const
{
    const auto next = path | std::views::take(2);
    const auto isOn = [&](const TrafficPointData& point) { return std::ranges::count(next, point.lane) > 0; };
    return isOn(*section.from) && isOn(*section.to);
}

/// On a crossing, where ways lie over each other, the vehicle is taken to follow its route.
void TrafficGPS::FindClosestTrafficPointsToPlayer()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return;
    const Section section = FindClosestTrafficPoints(vehicle->Position(), true);
    if (!section || section == closest || (!path.empty() && !IsOnRoute(section) && IsPlayerOnCrossroad()))
        return;
    const Vector3 way = section.to->cachedGlobalPosition - section.from->cachedGlobalPosition;
    isPlayerDrivingUpstream = Dot(Normalized(way), vehicle->Object().Forward()) < -0.1f;
    if (isPlayerDrivingUpstream && !path.empty())
        return; // the old route stays
    closest = section;
    const Lane& lane = section.from->lane;
    const bool isBeyondTarget = target && lane == target.from->lane && section.from->pointId > target.from->pointId;
    const bool isStillOnIt = !path.empty() && (lane == path.front() || IsNeighbor(lane, path.front()));
    if (!target)
        return;
    if (!isStillOnIt || (isBeyondTarget && path.size() == 1))
        FindRoute();
    else
        onPatchChanged.Raise();
}

void TrafficGPS::FindRoute()
{
    path.clear();
    if (target && closest && !hasArrived)
        path = RouteSearch{.from = {closest.from->lane, closest.from->pointId},
                           .to = {target.from->lane, target.from->pointId},
                           .changesLanes = useTrafficPoints,
                           .firstMatchEnds = firstMatchEnds}
                   .Find();
    ShowRoute();
}

void TrafficGPS::ShowRoute()
{
    route = path.empty() ? RouteLine() : RouteLine(path, target.from->pointId, targetPosition);
    progress = closest ? route.Along({closest.from->lane, closest.from->pointId}, 0).value_or(0) : 0;
    ++routeVersion;
    onPatchChanged.Raise();
}

std::vector<Vector3> TrafficGPS::PathPoints() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (route.IsEmpty() || !vehicle)
        return {};
    std::vector<Vector3> points{vehicle->Position()};
    for (const RouteLine::Stretch& stretch : route.Stretches())
        if (stretch.start > progress)
            points.push_back(stretch.from.cachedGlobalPosition);
    points.push_back(route.At(route.Length()).position);
    points.push_back(targetPosition);
    for (Vector3& point : points)
        point.y = heightOfMap;
    return points;
}
}
