#include "TrafficGPS.h"

#include "WayThere.h"
#include "engine/math/Approach.h"
#include "engine/object/TheOne.h"
#include "engine/object/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "navigation/map/GPSMarker.h"
#include "traffic/TrafficUtils.h"
#include "traffic/town/ParkedCar.h"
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
const Registered<ParkedCar> registeredParkedCar;

constexpr float heightOfMap = 10001;
constexpr float arrival = 7;    ///< metres from the target; there the player sees for himself what is left to do
constexpr float departure = 60; ///< metres from it where he has missed it, and is led round to it
constexpr float leftGoal = 15;  ///< likewise, from a goal off the streets
constexpr float onWayOn = 4.5f; ///< metres beside the way off the streets that still follow it
constexpr float missed = 8;     ///< metres behind the place where one turns off
constexpr float otherSide = 6;  ///< metres from a lane to that of who comes towards it
constexpr float onStreet = 2.2f; ///< metres from the middle of a lane
constexpr float turnedIn = 0.7f; ///< cosine between a lane and who drives along it, and doesn't cross it
constexpr float strayed = 10;    ///< metres from the way out of a yard where another is looked for
constexpr float turning = 70;    ///< metres for which nobody would turn round in the street
constexpr float inTime = 1, room = 5; ///< seconds and metres ahead where he is to turn
constexpr float drivesOn = 4;    ///< metres per second of who doesn't
constexpr float besideMark = 25;  ///< metres on a map from what it marks that still mean it

Vector3 Heading(const TrafficGPS::Section& section)
{
    return Normalized(section.to->cachedGlobalPosition - section.from->cachedGlobalPosition);
}

/// Lawns and pavements lie higher than streets.
Vector3 OnGround(const Vector3& place)
{
    const LayerMask ground = Layers::Current().Mask({"IgnoreVehicleCollisions"});
    const std::optional<Hit> hit = World::Current().Get<Physics>().Raycast({place + Vector3::Up(), -Vector3::Up()}, 2, ground, Triggers::Ignore);
    return hit ? hit->point : place;
}

/// The place on it that is nearest to this one.
Vector3 Beside(const TrafficGPS::Section& section, const Vector3& place)
{
    const Vector3 from = section.from->cachedGlobalPosition, way = section.to->cachedGlobalPosition - from;
    return from + way * Clamp01(Dot(place - from, way) / SquaredLength(way));
}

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

/// The nearest lane, its section and place there; only those that run against a direction, if there is one.
std::pair<TrafficGPS::Section, Vector3> TrafficGPS::FindLane(const Vector3& position, const Vector3& against) const
{
    std::pair<Section, Vector3> best;
    float least = INFINITY;
    for (const Lane& lane : lanes)
        for (std::size_t i = 1; i < lane->points.size(); ++i)
        {
            const Section section{&lane->points[i - 1], &lane->points[i]};
            const Vector3 beside = Beside(section, position);
            const bool counts = against == Vector3() || Dot(Heading(section), against) < -0.9f;
            if (const float distance = SquaredLength(position - beside); counts && distance < least)
                least = distance, best = {section, beside};
        }
    return best;
}

void TrafficGPS::SetTargetPoint(const Section& section, const Vector3& position, std::optional<Vector3> marked, std::vector<Vector3> wayOn)
{
    missions = {section, position, marked.value_or(position), wayOn};
    target = ownSide = section;
    targetPosition = ownPosition = position;
    markedPosition = missions.marked;
    std::ranges::transform(wayOn, wayOn.begin(), OnGround);
    this->wayOn = std::move(wayOn);
    ShowMarks();
    path.clear();
    closest = {};
    turnsRound = hasArrived = false;
    FindClosestTrafficPointsToPlayer();
    if (!closest)
        FindRoute();
}

void TrafficGPS::ChooseTarget(const Vector3& place)
{
    const Target own = missions;
    if (own.section && Length(Scale(place - own.marked, {1, 0, 1})) < besideMark)
        return SetTargetPoint(own.section, own.position, own.marked, own.wayOn);
    const auto [street, beside] = FindStreet(place);
    if (!street)
        return;
    SetTargetPoint(street, beside, place); // nobody can drive into a block of houses
    missions = own;
}

std::optional<Vector3> TrafficGPS::MissionsPlace() const
{
    return missions.section && missions.marked != markedPosition ? std::optional(missions.marked) : std::nullopt;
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
    Guidance::operator=(then);
    ShowMarks();
    ShowRoute();
}

void TrafficGPS::OnUpdate()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle || !trafficQuadTree)
        return;
    const float away = Distance(vehicle->Position(), wayOn.empty() ? targetPosition : markedPosition);
    if (target && (hasArrived ? away > (wayOn.empty() ? departure : leftGoal) : away < arrival))
    {
        hasArrived = !hasArrived;
        FindRoute();
    }
    if (currentFrame++ % std::max(1, updatePlayerPositionRate) == 0 && !(isOnWayOn = FollowWayOn()))
    {
        FindClosestTrafficPointsToPlayer();
        FollowWayOut();
    }
    if (closest && !isOnWayOn)
        Advance(route.AlongFrom(progress, vehicle->Position()).value_or(progress));
}

/// Who goes back and forth to turn round needn't begin again.
void TrafficGPS::Advance(float along) { progress = TurnsRoundAt() > 0 ? std::max(progress, along) : along; }

/// Nearer to it than to any street, or about to turn off; notes how far.
bool TrafficGPS::FollowWayOn()
{
    const Vector3 place = PlayersVehicle()->Position();
    const std::optional<float> along = route.AlongWayOn(place);
    if (!along)
        return false;
    const float away = Distance(route.At(*along).position, place);
    const std::optional<float> alongWayOut = route.AlongWayOut(place);
    const Vector3 lastStreet = closest ? Beside(closest, place) : alongWayOut ? route.At(*alongWayOut).position : place;
    if (away > onWayOn && (away > Distance(lastStreet, place) || away > Distance(FindStreet(place).second, place)))
        return false;
    progress = *along;
    return true;
}

/// Of a yard, to the first street; or round to its other side.
void TrafficGPS::FollowWayOut()
{
    const Vector3 place = PlayersVehicle()->Position();
    const std::optional<float> along = entry ? route.AlongWayOut(place) : std::nullopt;
    if (!along)
        return;
    if (Distance(route.At(*along).position, place) > strayed || (turnsRound && DrivesOn() && HasPassedTurningPlace()))
        FindRoute();
    else
        Advance(*along);
}

/// Who is on this section, in the street of the target, has missed where one turns off to the goal.
bool TrafficGPS::HasPassed(const Section& section, const Vector3& place) const
{
    if (wayOn.empty() || !target)
        return false;
    const Vector3 ahead = Heading(section), way = place - targetPosition;
    const bool isThere = std::abs(Dot(Heading(target), ahead)) > 0.9f && Length(way - ahead * Dot(way, ahead)) < otherSide;
    return isThere && Dot(way, ahead) > missed;
}

bool TrafficGPS::IsOnRoute(const Section& section) const
{
    const auto next = path | std::views::take(2);
    const auto isOn = [&](const TrafficPointData& point) { return std::ranges::count(next, point.lane) > 0; };
    return isOn(*section.from) && isOn(*section.to);
}

/// Where the vehicle is. Who stands over the middle line, or has just turned round, is on his own side of it.
TrafficGPS::Section TrafficGPS::FindSectionOf(const SceneObject& vehicle) const
{
    const Section section = FindClosestTrafficPoints(vehicle.Position(), true);
    if (!section || Dot(Heading(section), vehicle.Forward()) >= -0.1f)
        return section;
    const auto [own, place] = FindLane(vehicle.Position(), Heading(section));
    return own && Distance(place, vehicle.Position()) < otherSide ? own : section;
}

/// On a crossing, where ways lie over each other, the vehicle is taken to follow its route.
void TrafficGPS::FindClosestTrafficPointsToPlayer()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return;
    const Section section = FindSectionOf(vehicle->Object());
    const bool passes = section && !path.empty() && HasPassed(section, vehicle->Position()) != hadPassed;
    if (!section || (section == closest && !passes) || (!path.empty() && !IsOnRoute(section) && IsPlayerOnCrossroad()))
        return;
    const float along = Dot(Heading(section), vehicle->Object().Forward());
    if (entry && section.from->lane != path.front() && along < turnedIn)
        return; // he crosses it
    isPlayerDrivingUpstream = along < -0.1f;
    if (isPlayerDrivingUpstream && !path.empty())
        return; // the old route stays
    closest = section;
    const bool comesFromYard = bool(std::exchange(entry, {}));
    const Lane& lane = section.from->lane;
    const bool isBeyondTarget = target && lane == target.from->lane && section.from->pointId > target.from->pointId;
    const bool isStillOnIt = !path.empty() && (lane == path.front() || IsNeighbor(lane, path.front()));
    if (isStillOnIt)
        turnsRound = false;
    if (!target)
        return;
    if (!isStillOnIt || passes || (isBeyondTarget && path.size() == 1))
        FindRoute();
    else if (comesFromYard)
        ShowRoute();
    else
        onPatchChanged.Raise();
}

Lanes TrafficGPS::FindWayTo(const Section& end, const Section& start, bool hasPassed) const
{
    int point = start.from->pointId;
    if ((hasPassed || !wayOn.empty()) && start.from->lane == end.from->lane)
        point = hasPassed ? end.from->pointId + 1 : std::min(point, end.from->pointId);
    return RouteSearch{.from = {start.from->lane, point},
                       .to = {end.from->lane, end.from->pointId},
                       .changesLanes = useTrafficPoints,
                       .firstMatchEnds = firstMatchEnds}
        .Find();
}

/// In metres. The longer the vehicle, the more often it goes back and forth.
float TrafficGPS::PriceOfTurning() const
{
    const float length = GameManager::Instance()->VehicleSize.totalBounds.Size().z;
    return turning + length * length;
}

/// From a place on this lane. Into a drive one turns from either side of the street; for what stands in it one would turn round there.
TrafficGPS::Way TrafficGPS::FindWay(const Section& start, const Vector3& place) const
{
    std::vector<std::pair<Section, Vector3>> ends{{ownSide, ownPosition}};
    if (const auto across = FindLane(ownPosition, Heading(ownSide)); across.first && Distance(across.second, ownPosition) < otherSide)
        ends.push_back(across);
    Way best;
    for (const auto& [end, goal] : ends)
    {
        const int beyond = start.from->lane == end.from->lane ? start.from->pointId - end.from->pointId : -1;
        const bool liesBehind = beyond > 0 || (beyond == 0 && Dot(place - goal, Heading(end)) > 0);
        const bool hasPassed = start == closest ? hadPassed : liesBehind;
        Lanes found = FindWayTo(end, start, hasPassed);
        if (found.empty())
            continue;
        const RouteLine line(found, end.from->pointId, goal);
        const float behind = line.Along({start.from->lane, start.from->pointId}, 0).value_or(0) + Distance(start.from->cachedGlobalPosition, place);
        const float turnsThere = wayOn.empty() && end != ownSide ? PriceOfTurning() : 0;
        if (const float cost = line.Length() - behind + turnsThere; cost < best.cost)
            best = {std::move(found), start, end, goal, cost};
    }
    return best;
}

/// As the mission's way leads there, else straight.
std::vector<Vector3> TrafficGPS::FindWayOut() const
{
    const Vector3 place = PlayersVehicle()->Position();
    const auto isOnStreet = [&](const Vector3& each) { return Distance(FindStreet(each).second, each) < onStreet; };
    std::vector<Vector3> way{place};
    if (const Handle<WayThere> known = isOnStreet(place) ? nullptr : WayThere::ToNext())
        for (const Vector3& step : known->From(place) | std::views::drop(1))
        {
            way.push_back(OnGround(step));
            if (isOnStreet(step))
                return way;
        }
    return {place, FindStreet(place).second};
}

/// There one may turn either way.
TrafficGPS::Way TrafficGPS::FindWayFromYard()
{
    wayOut = FindWayOut();
    const auto [near, place] = FindStreet(wayOut.back());
    if (!near)
        return {};
    Way best = FindWay(near, place);
    if (const auto [across, there] = FindLane(place, Heading(near)); across && Distance(there, place) < otherSide)
        if (Way other = FindWay(across, there); other.cost < best.cost)
            best = std::move(other), wayOut.back() = there;
    entry = best.start;
    return best;
}

/// Along his lane, and too fast to turn.
bool TrafficGPS::DrivesOn() const
{
    const Vehicle& vehicle = *PlayersVehicle();
    return vehicle.Velocity() > drivesOn && Dot(Heading(closest), vehicle.Object().Forward()) > turnedIn;
}

bool TrafficGPS::HasPassedTurningPlace() const
{
    const SceneObject& vehicle = PlayersVehicle()->Object();
    return Dot(wayOut[1] - vehicle.Position(), vehicle.Forward()) < room / 2;
}

/// A little ahead in his lane; right there when he already stands across it.
Vector3 TrafficGPS::FindTurningPlace() const
{
    const Vehicle& vehicle = *PlayersVehicle();
    Vector3 place = Beside(closest, vehicle.Position());
    float left = (room + inTime * vehicle.Velocity()) * Clamp01(Dot(Heading(closest), vehicle.Object().Forward()));
    for (const TrafficPointData* next = closest.to;; ++next)
    {
        const Vector3 way = next->cachedGlobalPosition - place;
        if (Length(way) > left || next == &next->lane->points.back())
            return place + Normalized(way) * std::min(left, Length(way));
        left -= Length(way);
        place = next->cachedGlobalPosition;
    }
}

/// Who has missed a corner needn't go round the block. Once he is told to turn, it takes more to tell him otherwise.
void TrafficGPS::LeadBackIfShorter(Way& way, bool isTold)
{
    const SceneObject& vehicle = PlayersVehicle()->Object();
    const Vector3 from = vehicle.Position();
    const bool isStillAhead = isTold && !HasPassedTurningPlace() && Distance(wayOut[1], from) < Distance(wayOut[1], wayOut[0]);
    const Vector3 place = isStillAhead ? wayOut[1] : FindTurningPlace();
    const Section here = FindLane(place, {}).first;
    if (!here)
        return;
    const Vector3 ahead = Heading(here);
    const auto [across, there] = FindLane(place, ahead);
    if (!across || across.from->lane->Disabled || Distance(there, place) > otherSide)
        return;
    Way back = FindWay(across, there);
    const float leftToTurn = (1 + Dot(ahead, vehicle.Forward())) / 2; // who stands across the street has turned half
    back.cost += Distance(from, place) + PriceOfTurning() * leftToTurn * (isTold ? 0.5f : 1);
    if (back.cost >= way.cost)
        return;
    way = std::move(back);
    wayOut = {from, place, (place + there) / 2 + ahead * 2, there};
    entry = across;
    turnsRound = true;
}

void TrafficGPS::FindRoute()
{
    path.clear();
    entry = {};
    const bool isTold = std::exchange(turnsRound, false);
    if (const Handle<Vehicle> vehicle = PlayersVehicle(); vehicle && target && !hasArrived)
    {
        hadPassed = closest && HasPassed(closest, vehicle->Position());
        Way way = closest ? FindWay(closest, vehicle->Position()) : FindWayFromYard();
        if (closest)
            LeadBackIfShorter(way, isTold);
        if (!way.lanes.empty())
            path = std::move(way.lanes), target = way.end, targetPosition = way.goal;
    }
    ShowRoute();
}

void TrafficGPS::ShowRoute()
{
    route = path.empty() ? RouteLine() : RouteLine(path, target.from->pointId, targetPosition);
    route.LeadOn(wayOn);
    if (entry)
        route.ComeFrom(wayOut);
    std::vector<RouteLine::Parked> parked;
    for (const Handle<ParkedCar>& car : World::Current().FindAll<ParkedCar>())
        parked.push_back({car->Position(), car->Object().Right(), car->Object().Forward()});
    route.PassBy(std::move(parked));
    progress = closest ? route.Along({closest.from->lane, closest.from->pointId}, 0).value_or(0) : 0;
    isOnWayOn = PlayersVehicle() && FollowWayOn();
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
    points.push_back(wayOn.empty() ? targetPosition : markedPosition);
    for (Vector3& point : points)
        point.y = heightOfMap;
    return points;
}
}
