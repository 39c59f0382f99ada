#include "FailureReport.h"

#include "engine/math/Vector3.h"
#include "engine/sprite/TextSprite.h"
#include "levels/LevelName.h"
#include "mission/GameSettings.h"
#include "mission/level/GameFinishMonitor.h"
#include "navigation/Waypoint.h"
#include "navigation/WaypointArrowPlate.h"
#include "navigation/WaypointManager.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FailureReport> registered;

/// Without one of its own, a mission ends at the last place of its route.
Handle<Component> Goal(const GameManager& game)
{
    const Handle<Waypoints::WaypointManager> route = Waypoints::WaypointManager::Instance();
    if (game.FinishMonitor || game.HasNextStep() || !route || route->Waypoints.empty())
        return game.FinishMonitor;
    return route->Waypoints.back();
}

std::string Place(const GameManager& game)
{
    std::string text = MissionTitle(Settings::Chosen().LevelName());
    const Handle<Component> goal = Goal(game);
    if (game.Vehicle && goal)
        text += " · " + WaypointArrowPlate::DistanceText(Distance(game.Vehicle->Position(), goal->Position())) + " from the goal";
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
