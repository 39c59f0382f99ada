#include "TrafficGPS.h"

#include "MissionPath.h"
#include "engine/math/Approach.h"
#include "engine/object/TheOne.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "navigation/map/GPSMarker.h"
#include "traffic/town/ParkedCar.h"
#include "traffic/town/TrafficLineGroup.h"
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
constexpr float besidePath = 4.5f;    ///< metres from the way off the streets within which the vehicle follows it
constexpr float onStreet = 2.2f;      ///< metres from the middle of a lane
constexpr float turnedIn = 0.7f;      ///< cosine of the angle to a lane within which a vehicle drives along it, and doesn't cross it
constexpr float strayed = 10;         ///< metres from the way to a lane at which a new one is searched for
constexpr float inTime = 1, room = 5; ///< seconds and metres ahead at which the vehicle is told to turn round
constexpr float drivesOn = 4;         ///< m/s from which the player ignores that
constexpr float besideMark = 25;      ///< metres from a marker within which a tap on the map means the marker

/// Lowers or lifts a place to the ground, since lawns and pavements are higher than streets.
Vector3 OnGround(const Vector3& place)
{
    const LayerMask ground = Layers::Current().Mask({"IgnoreVehicleCollisions"});
    const std::optional<Hit> hit =
        World::Current().Get<Physics>().Raycast({place + Vector3::Up(), -Vector3::Up()}, 2, ground, Triggers::Ignore);
    return hit ? hit->point : place;
}
}

void TrafficGPS::Describe(Fields<TrafficGPS>& fields)
{
    fields.Add<&TrafficGPS::firstMatchEnds, &TrafficGPS::closestPointSearchDistance, &TrafficGPS::useTrafficPoints,
               &TrafficGPS::updatePlayerPositionRate, &TrafficGPS::destinationTargets, &TrafficGPS::arrival, &TrafficGPS::departure,
               &TrafficGPS::leftGoal, &TrafficGPS::calledBackAfter, &TrafficGPS::turning>();
}

Handle<TrafficGPS> TrafficGPS::Instance() { return TheOne<TrafficGPS>(); }

void TrafficGPS::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->VehicleLoaded, [this] {
            streets.BuildTrafficQuadTree(useTrafficPoints ? PointType::Traffic : PointType::GPS);
            LeadTo(goal); // a restarted mission needs a new route
        });
        On(game->GameRestart, [this] { isRestart = true; });
        On(game->LevelPreload, [this] {
            if (!std::exchange(isRestart, false))
                SetTargetPoint({}, {});
        });
    }
}

Handle<TrafficLineGroup> TrafficGPS::StartGroup() const { return closest ? closest.section.from->lane : nullptr; }

Section TrafficGPS::FindClosestTrafficPoints(const Vector3& position, bool checkForLineWidth) const
{
    return streets.Find(position, closestPointSearchDistance, checkForLineWidth, checkForLineWidth ? way.path : Lanes());
}

// The target

void TrafficGPS::SetTargetPoint(const Section& section, const Vector3& position, std::optional<Vector3> marked,
                                std::vector<Vector3> fromLane)
{
    missions = {.marked = marked.value_or(position), .fromLane = std::move(fromLane)};
    std::ranges::transform(missions.fromLane, missions.fromLane.begin(), OnGround);
    if (section)
        missions.ends = {{section, position}};
    LeadTo(missions);
}

void TrafficGPS::ChooseTarget(const Vector3& place)
{
    if (missions && Length(Scale(place - missions.marked, {1, 0, 1})) < besideMark)
        LeadTo(missions);
    else if (const Spot street = FindStreet(place)) // to the nearest street, since the tap may have hit a block of houses
        LeadTo({.ends = {street}, .marked = place});
}

std::optional<Vector3> TrafficGPS::MissionsPlace() const
{
    return missions && missions.marked != goal.marked ? std::optional(missions.marked) : std::nullopt;
}

std::optional<Vector3> TrafficGPS::ChosenPlace() const
{
    return goal && !route.IsEmpty() && missions.marked != goal.marked ? std::optional(goal.marked) : std::nullopt;
}

float TrafficGPS::MetresToDrive() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    return std::max(vehicle ? Distance(vehicle->Position(), goal.marked) : 0, route.Length() - LeadsOnFrom());
}

float TrafficGPS::PriceOfWayTo(const Goal& other) const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    return vehicle ? FindRoute({closest.section, vehicle->Position()}, FromBothSides(other)).price : INFINITY;
}

Goal TrafficGPS::FromBothSides(Goal goal) const
{
    if (goal)
        if (const Spot across = streets.Across(goal.ends[0].place, goal.ends[0].section.Heading()))
            goal.ends = {goal.ends[0], across};
    return goal;
}

void TrafficGPS::LeadTo(Goal next)
{
    goal = FromBothSides(std::move(next));
    way = {.end = goal ? goal.ends[0] : Spot()};
    stage = Stage::OnTheWay;
    const Handle<Vehicle> vehicle = PlayersVehicle();
    closest = vehicle ? FindSpotOf(*vehicle) : Spot();
    ShowMarks();
    LeadAnew();
}

void TrafficGPS::ShowMarks()
{
    for (const Handle<GPSMarker>& marker : destinationTargets)
    {
        marker->Object().SetActive(bool(goal));
        if (goal)
            marker->SetTargetPosition(goal.marked);
    }
}

void TrafficGPS::PutBack(const Guidance& then)
{
    if (then == Current())
        return;
    Guidance::operator=(then);
    ShowMarks();
    wasPutBack = true;
}

// Where the vehicle is

void TrafficGPS::OnUpdate()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle || streets.IsEmpty())
        return;
    if (std::exchange(wasPutBack, false))
        ShowRoute();
    const float away = Distance(vehicle->Position(), Destination());
    const bool hasArrived = stage == Stage::Arrived;
    if (goal && (hasArrived ? away > (goal.fromLane.empty() ? departure : leftGoal) : away < arrival))
    {
        if (ChosenPlace())
            return LeadTo(missions); // the player has reached the chosen place
        stage = hasArrived ? Stage::OnTheWay : Stage::Arrived;
        LeadAnew();
    }
    if (currentFrame++ % std::max(1, updatePlayerPositionRate) == 0 && !FollowOffStreet())
    {
        FindClosestTrafficPointsToPlayer();
        if (HasStrayed())
            LeadAnew();
    }
    if (stage == Stage::OffStreets)
        return;
    const float along = route.AlongFrom(progress, vehicle->Position()).value_or(progress);
    progress = stage == Stage::TurningRound ? std::max(progress, along) : along; // shunting back and forth undoes nothing
}

/// Whether the vehicle is on the route's last part, after the streets, or about to turn off to it. Updates the stage and the progress.
bool TrafficGPS::FollowOffStreet()
{
    const Vector3 place = PlayersVehicle()->Position();
    const std::optional<float> along = route.AlongAfterStreet(place), before = route.AlongBeforeStreet(place);
    if (!along)
        return false;
    const auto away = [&](float there) { return Distance(route.At(there).position, place); };
    const float others = std::min(Distance(FindStreet(place).place, place), before ? away(*before) : INFINITY);
    const float near = stage == Stage::TurningRound ? 0 : besidePath; // the vehicle has just missed the turn-off, and is still beside it
    if (away(*along) <= std::max(near, others))
        stage = Stage::OffStreets, progress = *along;
    else if (stage == Stage::OffStreets)
        stage = Stage::OnTheWay;
    return stage == Stage::OffStreets;
}

/// Whether the vehicle has left its way to a lane, or passed the place where it had to turn round.
bool TrafficGPS::HasStrayed() const
{
    const Vehicle& vehicle = *PlayersVehicle();
    const Vector3 place = vehicle.Position(), forward = vehicle.Object().Forward();
    const std::optional<float> along = route.AlongBeforeStreet(place);
    if (!along)
        return false;
    const bool hasPassed = stage == Stage::TurningRound && vehicle.Velocity() > drivesOn &&
                           Dot(closest.section.Heading(), forward) > turnedIn && Dot(way.toLane[1] - place, forward) < room / 2;
    return hasPassed || Distance(route.At(*along).position, place) > strayed;
}

bool TrafficGPS::HasMissedCorner(const Spot& spot) const
{
    return spot && std::ranges::any_of(goal.ends, [&](const Spot& end) { return spot.IsPast(end, calledBackAfter); });
}

/// Finds the vehicle's place on the road. If it heads against the nearest lane, as over the centre line or after turning round, that is in
/// the opposite lane.
Spot TrafficGPS::FindSpotOf(const Vehicle& vehicle) const
{
    const Section section = FindClosestTrafficPoints(vehicle.Position(), true);
    const bool isAcross = section && Dot(section.Heading(), vehicle.Object().Forward()) < -0.1f;
    const Spot own = isAcross ? streets.Across(vehicle.Position(), section.Heading()) : Spot();
    return {own ? own.section : section, vehicle.Position()};
}

/// Whether the vehicle really drives on the lane at `here`: not against it, not across it out of a yard or in a U-turn, and not still
/// before it.
bool TrafficGPS::Follows(const Vehicle& vehicle, const Spot& here) const
{
    const Lane lane = here.section.from->lane;
    const float along = Dot(here.section.Heading(), vehicle.Object().Forward());
    const bool crossesIt = !way.toLane.empty() && lane != way.path.front() && along < turnedIn;
    const bool isOnRoute = std::ranges::count(way.path | std::views::take(2), lane) > 0;
    return along >= -0.1f && !crossesIt && (isOnRoute || here.Along() >= 0);
}

void TrafficGPS::FindClosestTrafficPointsToPlayer()
{
    const Vehicle& vehicle = *PlayersVehicle();
    const Spot here = FindSpotOf(vehicle);
    const bool passes = HasMissedCorner(here) != HasMissedCorner(closest);
    if (!here || (here.section == closest.section && !passes))
        return;
    const Lane lane = here.section.from->lane, before = StartGroup();
    if (!way.path.empty() && !Follows(vehicle, here))
        return;
    closest = here;
    if (goal && (passes || !before || (lane != before && !IsNeighbor(lane, before))))
        LeadAnew();
}

// The route

void TrafficGPS::LeadAnew()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (vehicle)
        closest.place = vehicle->Position();
    LaneRoute found = vehicle && goal && stage != Stage::Arrived ? FindRoute(closest, goal) : LaneRoute();
    if (found.path.empty())
        found.end = way.end;
    way = std::move(found);
    if (stage != Stage::Arrived)
        stage = closest && !way.toLane.empty() ? Stage::TurningRound : Stage::OnTheWay;
    ShowRoute();
}

LaneRoute TrafficGPS::FindRoute(const Spot& from, const Goal& to) const
{
    std::vector<Start> starts;
    if (from)
        starts = {{.spot = from, .slack = calledBackAfter}, TurnRound(from)};
    else
        starts = StartsFromYard(from.place);
    std::erase_if(starts, [](const Start& start) { return !start.spot; });
    return FindLaneRoute(starts, to, PriceOfTurning(), {.changesLanes = useTrafficPoints, .firstMatchEnds = firstMatchEnds});
}

/// From a yard the vehicle may turn either way into the street.
std::vector<Start> TrafficGPS::StartsFromYard(const Vector3& place) const
{
    std::vector<Vector3> toLane = FindPathToLane(place);
    std::vector<Start> starts;
    if (const Spot near = FindStreet(toLane.back()))
        for (const Spot& spot : {near, streets.Across(near.place, near.section.Heading())})
        {
            toLane.back() = spot.place;
            starts.push_back({.spot = spot, .toLane = toLane});
        }
    return starts;
}

/// Follows the mission's way as far as a street, else leads straight to the nearest one.
std::vector<Vector3> TrafficGPS::FindPathToLane(const Vector3& place) const
{
    const auto isOnStreet = [&](const Vector3& each) { return Distance(FindStreet(each).place, each) < onStreet; };
    std::vector<Vector3> way{place};
    if (const Handle<MissionPath> known = isOnStreet(place) ? nullptr : MissionPath::ToNext())
        for (const Vector3& step : known->From(place) | std::views::drop(1))
        {
            way.push_back(OnGround(step));
            if (isOnStreet(step))
                return way;
        }
    return {place, FindStreet(place).place};
}

/// In metres. A longer vehicle has to shunt back and forth more often.
float TrafficGPS::PriceOfTurning() const
{
    const float length = GameManager::Instance()->VehicleSize.totalBounds.Size().z;
    return turning + length * length;
}

/// A start in the opposite lane, a little ahead, or right here if the vehicle already stands across the street. Costs less once the player
/// has been told to turn round, so that the advice doesn't flicker.
Start TrafficGPS::TurnRound(const Spot& from) const
{
    const Vehicle& vehicle = *PlayersVehicle();
    const Vector3 forward = vehicle.Object().Forward();
    const float metres = (room + inTime * vehicle.Velocity()) * Clamp01(Dot(from.section.Heading(), forward));
    const Vector3 place = from.Ahead(metres), ahead = FindStreet(place).section.Heading();
    const Spot across = streets.Across(place, ahead);
    if (!across || across.section.from->lane->Disabled)
        return {};
    const float leftToTurn = (1 + Dot(ahead, forward)) / 2; // a vehicle across the street has done half of the turn
    return {.spot = across,
            .toLane = {from.place, place, (place + across.place) / 2 + ahead * 2, across.place},
            .price = Distance(from.place, place) + PriceOfTurning() * leftToTurn * (stage == Stage::TurningRound ? 0.5f : 1)};
}

void TrafficGPS::ShowRoute()
{
    route = way.path.empty() ? RouteLine() : RouteLine(way.path, way.end.section.from->pointId, way.end.place);
    route.LeadOn(goal.fromLane);
    route.ComeFrom(way.toLane);
    std::vector<RouteLine::Parked> parked;
    for (const Handle<ParkedCar>& car : World::Current().FindAll<ParkedCar>())
        parked.push_back({car->Position(), car->Object().Right(), car->Object().Forward()});
    route.PassBy(std::move(parked));
    progress = 0;
    if (!route.IsEmpty())
    {
        const std::optional<float> begun = way.toLane.empty() ? route.Along({StartGroup(), closest.section.from->pointId}, 0)
                                                              : route.AlongBeforeStreet(PlayersVehicle()->Position());
        progress = begun.value_or(0);
        FollowOffStreet();
    }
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
    points.push_back(Destination());
    for (Vector3& point : points)
        point.y = heightOfMap;
    return points;
}
}
