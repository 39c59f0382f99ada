#include "WaypointManager.h"

#include "WaypointGroup.h"
#include "WaypointVisual.h"
#include "audio/AudioManager.h"
#include "engine/data/Log.h"
#include "engine/math/Approach.h"
#include "mission/GameManager.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Waypoints
{
namespace
{
const Registered<WaypointManager> registered;
constexpr Color visitedColor{1, 1, 0, 0.5f};
constexpr float visibilities[] = {1, 0.25f, 0.1f}; ///< of the next three
constexpr float leastMove = 0.01f;                 ///< metres per frame that count as driving towards a waypoint, or away from it
constexpr float beside = 25;    ///< metres from a waypoint within which the vehicle drives by it; further away it is on another way
constexpr float clear = 4;      ///< metres past the waypoint that a vehicle may swing out before it turns in from the side
constexpr float turnedOff = 20; ///< metres; a vehicle that goes this far away again before the waypoint has turned off

/// Metres that the vehicle is past the waypoint, in the route's direction; negative before it.
float MetresPast(const Waypoint& place, const Vehicle& vehicle)
{
    return Dot(vehicle.Position() - place.Position(), place.Object().Forward());
}
}

void WaypointManager::Describe(Fields<WaypointManager>& fields)
{
    fields.Add<&WaypointManager::waypointAppearanceTime, &WaypointManager::activeWaypointColor>();
}

Handle<Waypoint> WaypointManager::BusyStop()
{
    const Handle<WaypointManager> route = Instance();
    if (!route)
        return {};
    const auto busy = std::ranges::find_if(route->Waypoints, [](const Handle<Waypoint>& each) { return each->IsBusy(); });
    return busy == route->Waypoints.end() ? nullptr : *busy;
}

std::optional<Vector3> WaypointManager::NextPlace()
{
    const Handle<WaypointManager> route = Instance();
    if (route && !route->VisitedAll())
        return route->ActiveWaypoint->Position();
    const Handle<Levels::GameFinishMonitor> goal = GameManager::Instance()->FinishMonitor;
    return goal && !goal->Moves() ? std::optional(goal->Position()) : std::nullopt;
}

std::string FaultOfRoute(const std::vector<Handle<Waypoint>>& waypoints)
{
    std::vector<int> indices;
    for (const Handle<Waypoint>& waypoint : waypoints)
        indices.push_back(waypoint->Index);
    std::ranges::sort(indices);
    for (int i = 0; i < int(indices.size()); ++i)
        if (indices[i] != i)
            return "the waypoints have to be numbered from 0 on, and number " + std::to_string(std::min(i, indices[i])) +
                   (indices[i] < i ? " is there twice" : " is missing");
    return "";
}

void WaypointManager::OnStart()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, &WaypointManager::HandleLevelLoaded);
}

void WaypointManager::OnUpdate()
{
    if (const Handle<Vehicle> vehicle = PlayersVehicle())
        vehicle->staysAtStop = std::ranges::any_of(Waypoints, [](const Handle<Waypoint>& each) { return each->KeepsVehicle(); });
}

bool WaypointManager::VisitedAll() const
{
    return std::ranges::all_of(Waypoints, [](const auto& each) { return each->IsVisited; });
}

void WaypointManager::RegisterClient(Waypoint& waypoint)
{
    waypoint.IsVisited = false;
    Waypoints.push_back(&waypoint);
    std::ranges::stable_sort(Waypoints, {}, [](const Handle<Waypoint>& each) { return each->Index; });
    On(waypoint.WaypointVisited, [this](Waypoint& visited) {
        if (visited.Index == ActiveWaypointIndex + 1)
            TellOfMissed(); // the player has reached it before its turn
        Visit(visited, true);
    });
}

void WaypointManager::RemoveClient(Waypoint& waypoint) { std::erase(Waypoints, &waypoint); }

Handle<Waypoint> WaypointManager::At(int index) const { return index < int(Waypoints.size()) ? Waypoints[std::size_t(index)] : nullptr; }

void WaypointManager::Activate(int index)
{
    ActiveWaypointIndex = index;
    if (const Handle<Waypoint> next = At(index))
    {
        ActiveWaypoint = next;
        next->OnBecameActive();
    }
}

void WaypointManager::HandleLevelLoaded()
{
    if (!Waypoints.empty() && !WaypointGroup)
    {
        WaypointGroup = World::Current().New<Waypoints::WaypointGroup>("WaypointGroup");
        WaypointGroup->ID = Waypoints.front()->Group;
        WaypointGroup->elementPath = "Waypoint/WaypointGroup";
    }
    for (const Handle<Waypoint>& waypoint : Waypoints)
        waypoint->IsVisited = false;
    Activate(0);
    MarkActiveWaypoint();
    WatchForMissed();
}

void WaypointManager::Visit(Waypoint& waypoint, bool result)
{
    if (waypoint.Index != ActiveWaypointIndex || VisitedAll())
        return;
    Activate(ActiveWaypointIndex + 1);
    waypoint.IsVisited = true;
    Fade(&waypoint, 0, visitedColor);
    MarkActiveWaypoint();
    WaypointVisited.Raise(waypoint, result);
    if (VisitedAll())
        allWaypointsVisited.Raise();
    if (result)
        After(0.05f, [] {
            if (GameManager::Instance()->GameState() == GameState::Playing) // else this was the end, which has a sound of its own
                AudioManager::Announce("sounds/reached");
        });
}

WaypointManager::WaypointSet WaypointManager::GetNextWaypointsSet(int startingIndex) const
{
    WaypointSet set;
    for (std::size_t i = 0; i < set.size(); ++i)
        set[i] = At(startingIndex + int(i));
    return set;
}

void WaypointManager::MarkActiveWaypoint()
{
    if (!WaypointGroup)
        return Log().Info("Visual is empty");
    const WaypointSet set = GetNextWaypointsSet(ActiveWaypointIndex);
    for (std::size_t i = 0; i < set.size(); ++i)
        if (set[i] && set[i]->Visual())
            Fade(set[i], visibilities[i], i == 0 ? activeWaypointColor : set[i]->Visual()->DefaultColor());
}

void WaypointManager::WaypointStateChanged()
{
    const auto next = std::ranges::find(Waypoints, false, [](const Handle<Waypoint>& each) { return each->IsVisited; });
    Activate(int(next - Waypoints.begin()));
    const WaypointSet set = GetNextWaypointsSet(ActiveWaypointIndex);
    for (const Handle<Waypoint>& waypoint : Waypoints)
        if (waypoint->Visual() && std::ranges::find(set, waypoint) == set.end()) // even if it has only begun to appear
            Fade(waypoint, 0, waypoint->Visual()->DefaultColor());
    MarkActiveWaypoint();
    WatchForMissed(); // the routine ends with the last waypoint
    RouteTurnedBack.Raise();
}

void WaypointManager::Fade(const Handle<Waypoint>& waypoint, float targetVisibility, const Color& color)
{
    if (waypoint->Visual())
        StartRoutine(AnimateWaypointVisibility(waypoint, targetVisibility, color), "Fade " + std::to_string(waypoint->Index));
}

/// In real time: a pause doesn't hold it.
Routine WaypointManager::AnimateWaypointVisibility(Handle<Waypoint> waypoint, float targetVisibility, Color color)
{
    const float start = GameTime().RealNow();
    for (float done = 0; done < 1 && waypoint && waypoint->Visual();)
    {
        done = waypointAppearanceTime > 0 ? Clamp01((GameTime().RealNow() - start) / waypointAppearanceTime) : 1;
        WaypointVisual& visual = *waypoint->Visual();
        waypoint->SetActive(Lerp(visual.Visibility(), targetVisibility, done));
        if (!waypoint->IsStop()) // a stop's colour shows whether the vehicle is well placed
            visual.SetColor(Lerp(visual.Color(), color, done));
        co_await NextFrame();
    }
}

bool WaypointManager::MayBeSkipped() const
{
    return WaypointGroup && WaypointGroup->visitMode == WaypointGroup::VisitMode::OrderedAllowSkipping;
}

void WaypointManager::WatchForMissed() { StartRoutine(CheckForSkipping(), "CheckForSkipping"); }

/// A stop has messages of its own.
void WaypointManager::TellOfMissed()
{
    if (!MayBeSkipped() && !ActiveWaypoint->IsStop())
        WaypointMissed.Raise();
}

/// Detects missed waypoints. One that may be skipped counts as passed once the vehicle is past it and on its way to the next one. Otherwise
/// the player is told as soon as they have driven by beside it, wherever they go from there, or have turned off just before it.
Routine WaypointManager::CheckForSkipping()
{
    const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
    const auto distanceTo = [&](const Handle<Waypoint>& place) { return place ? Distance(vehicle->Position(), place->Position()) : 0; };
    Handle<Waypoint> current;
    bool isMissed = false; ///< the player has been told
    bool hasDrivenBy = false;
    float lastDistance = 0, lastNextDistance = 0, lastPast = 0, nearest = INFINITY;
    while (vehicle && ActiveWaypoint && !VisitedAll())
    {
        const Handle<Waypoint> next = At(ActiveWaypointIndex + 1);
        const bool drives = current == ActiveWaypoint && !GameStateRecorder::IsTurningBack();
        const float past = drives ? MetresPast(*current, *vehicle) : 0;
        nearest = drives ? std::min(nearest, distanceTo(current)) : INFINITY;
        if (past <= 0)
            isMissed = hasDrivenBy = false;
        else if (lastPast <= 0)
            hasDrivenBy = distanceTo(current) < beside;
        const bool goesOn = !next || distanceTo(next) - lastNextDistance < -leastMove || (!MayBeSkipped() && hasDrivenBy && past > clear);
        if (past > 0 && distanceTo(current) - lastDistance > leastMove && goesOn)
        {
            if (MayBeSkipped())
                Visit(*current, false);
            else if (!std::exchange(isMissed, true))
                TellOfMissed();
        }
        else if (past < 0 && nearest < beside && distanceTo(current) > nearest + turnedOff)
        {
            TellOfMissed();
            nearest = INFINITY; // until the vehicle comes near again
        }
        current = ActiveWaypoint;
        lastDistance = distanceTo(current);
        lastNextDistance = distanceTo(At(ActiveWaypointIndex + 1));
        lastPast = MetresPast(*current, *vehicle);
        co_await NextFrame();
    }
}
}
