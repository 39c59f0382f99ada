/*
 * Fills two texts of the end screen when a mission finishes: the reason for a failure, and the
 * mission's title with the distance that was left. The handler set up in OnCreate takes the first
 * from TextOf and the second from Place, which asks WayLeft for the metres. If WayLeft has no
 * answer, the title stands alone.
 */
#include "FailureReport.h"

#include "engine/math/Vector3.h"
#include "engine/sprite/TextSprite.h"
#include "levels/LevelName.h"
#include "mission/GameSettings.h"
#include "mission/level/GameFinishMonitor.h"
#include "navigation/Waypoint.h"
#include "navigation/WaypointArrow.h"
#include "navigation/WaypointArrowPlate.h"
#include "navigation/WaypointManager.h"
#include "navigation/guidance/MissionPath.h"
#include "vehicles/Vehicle.h"

#include <ranges>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FailureReport> registered;

/// Metres left to drive: to the next waypoint, as shown at the direction arrow, and from there on to the goal. A mission without a goal of
/// its own ends at the last waypoint.
std::optional<float> WayLeft(const GameManager& game)
{
    const Waypoints::WaypointManager& route = *Waypoints::WaypointManager::Instance();
    std::vector<Vector3> places;
    // Skips the waypoints before the active one, so places starts with the active one, or with the
    // goal if none is left.
    for (const Handle<Waypoints::Waypoint>& each : route.Waypoints | std::views::drop(route.ActiveWaypointIndex))
        places.push_back(each->Position());
    if (game.FinishMonitor)
        places.push_back(game.FinishMonitor->Position());
    // No distance without a vehicle or a place to go, nor when a mission without a goal has
    // another step, as its last waypoint isn't the end then.
    if (!game.Vehicle || places.empty() || (!game.FinishMonitor && game.HasNextStep()))
        return {};
    float metres = WaypointArrow::MetresTo(places.front());
    for (std::size_t i = 1; i < places.size(); ++i)
    {
        // With 5 waypoints and index 3 active, places holds waypoints 3 and 4 and the goal, so i =
        // 2 asks for the path to 5, the index after the last waypoint. Where there is no path, the
        // straight line counts.
        const Handle<MissionPath> way = MissionPath::To(route.ActiveWaypointIndex + int(i));
        metres += way ? way->Length() : Distance(places[i - 1], places[i]);
    }
    return metres;
}

std::string Place(const GameManager& game)
{
    std::string text = MissionTitle(Settings::Chosen().LevelName());
    if (const std::optional<float> left = WayLeft(game))
        text += " · " + WaypointArrowPlate::DistanceText(*left) + " from the goal";
    return text;
}
}

const char* TextOf(Gameplay::FailureCause cause)
{
    using enum Gameplay::FailureCause;
    switch (cause)
    {
    case Crash: return "You crashed";
    case TimeUp: return "Time is up";
    case LeftArea: return "You left the area";
    case Stuck: return "You got stuck";
    case TooNear: return "You were seen";
    case TooFar: return "You lost sight of it";
    case TooRough: return "Too rough for a patient";
    case Flooded: return "The flood caught you";
    case Sunk: return "The ship has sunk";
    case InWater: return "You drove into the water";
    case OffRunway: return "Off the runway";
    case LandedTooFast: return "Too fast to land";
    case Aground: return "You ran aground";
    default: return "Mission failed";
    }
}

void FailureReport::Describe(Fields<FailureReport>& fields) { fields.Add<&FailureReport::cause, &FailureReport::distance>(); }

void FailureReport::OnCreate()
{
    const Handle<GameManager> game = GameManager::Instance();
    On(game->GameFinished, [this, game] {
        cause->SetText(TextOf(game->FailureCause));
        distance->SetText(Place(*game));
    });
}
}
