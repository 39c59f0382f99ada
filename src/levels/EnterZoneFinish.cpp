/*
 * Wins the mission once the player's vehicle enters the goal zone with all waypoints visited. The
 * entry sets wasVisited, which the base class reads through CanEndGame; EndGame then switches the
 * controls to remote input with full brakes. The marker on the ground is copied on creation,
 * fitted to the box collider at the start, and shown or hidden as the route changes.
 */
#include "EnterZoneFinish.h"

#include "base/util/Util.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "navigation/WaypointManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo::Levels
{
namespace
{
const Registered<EnterZoneFinish> registered;
}

void EnterZoneFinish::Describe(Fields<EnterZoneFinish>& fields) { fields.Add<&EnterZoneFinish::zoneVisuals>(); }

void EnterZoneFinish::OnCreate()
{
    GameFinishMonitor::OnCreate();
    const auto showWhenDue = [this] { ShowVisuals(WaypointManager::Instance()->VisitedAll()); };
    On(WaypointManager::Instance()->WaypointVisited, showWhenDue);
    // Turning back can leave waypoints unvisited again, so the marker has to be checked here too.
    On(WaypointManager::Instance()->RouteTurnedBack, showWhenDue);
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->LevelLoaded, showWhenDue);
        On(game->GameFinished, [this] {
            // Without this the next run would begin with its goal already reached.
            wasVisited = false;
            PlayerInput::Instance().SetUseRemote(false);
            ShowVisuals(false);
        });
    }
    if (zoneVisuals)
        zoneVisualsInstance = zoneVisuals->Copy();
}

/// Fits the visuals to the zone, flat on its ground.
void EnterZoneFinish::OnStart()
{
    if (!zoneVisualsInstance)
        return;
    SceneObject& visuals = *zoneVisualsInstance;
    const Bounds bounds = Util::CalculateObjectBounds(visuals);
    const Vector3 size = bounds.extents * 2;
    const Vector3 anchorOffset = visuals.Position() - bounds.center;
    // The collider's size is in local units: a box 4 wide on an object scaled by 2.5 is a zone 10
    // wide.
    const Vector3 zone = Scale(Get<BoxCollider>()->Size(), Object().LocalScale());
    visuals.SetLocalScale({zone.x / size.x, visuals.LocalScale().y, zone.z / size.z});
    visuals.SetPosition(Position() - anchorOffset - Vector3::Up() * (size.y * 0.5f - 0.05f));
    visuals.SetLocalRotation(Object().LocalRotation());
}

void EnterZoneFinish::OnDestroy()
{
    GameFinishMonitor::OnDestroy();
    if (zoneVisualsInstance)
        zoneVisualsInstance->Destroy();
    // If EndGame never ran, this goal hasn't taken the controls, and remote input is left as it
    // is.
    if (brakes)
        PlayerInput::Instance().SetUseRemote(false);
}

void EnterZoneFinish::ShowVisuals(bool shown)
{
    if (zoneVisualsInstance)
        zoneVisualsInstance->SetActive(shown);
}

void EnterZoneFinish::OnTriggerEnter(Collider& collider)
{
    // An entry before the last waypoint doesn't count; the vehicle has to come in again.
    if (IsPlayersVehicle(collider) && WaypointManager::Instance()->VisitedAll())
        wasVisited = true;
}

void EnterZoneFinish::EndGame()
{
    GameFinishMonitor::EndGame();
    PlayerInput::Instance().SetUseRemote(true);
    PlayerInput::Instance().SetBrakes(1);
    brakes = true;
}
}
