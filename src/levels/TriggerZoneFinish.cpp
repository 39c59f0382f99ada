/*
 * Runs an emergency stop at the end of a level. The zone's collider stays off until all waypoints
 * are visited; then the player's vehicle entering it sets off a warning and sets wasVisited. From
 * then on CanEndGame only waits for the vehicle to stand still, and EndGame plays an animation if
 * the object has a player for it. Restarting or finishing the game clears the visit.
 */
#include "TriggerZoneFinish.h"

#include "audio/AudioManager.h"
#include "engine/data/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "mission/GameManager.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/OnObjectAnimationPlayer.h"
#include "navigation/WaypointManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo::Levels
{
namespace
{
const Registered<TriggerZoneFinish> registered;
constexpr float still = 2; ///< metres, or radians, per second
}

void TriggerZoneFinish::OnCreate()
{
    GameFinishMonitor::OnCreate();
    trigger = Get<Collider>();
    trigger->SetTrigger(true);
    SetZoneEnabled(false);
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->LevelLoaded, [this] {
        car = GameManager::Instance()->Vehicle;
        // The waypoints may all be visited already when the level loads, and then no further
        // WaypointVisited event would switch the zone on.
        SetZoneEnabled(WaypointManager::Instance()->VisitedAll());
    });
    On(WaypointManager::Instance()->WaypointVisited, [this] {
        if (WaypointManager::Instance()->VisitedAll())
            SetZoneEnabled(true);
    });
    On(game->GameRestart, [this] {
        // The next LevelLoaded sets the vehicle again; until then CanEndGame answers false.
        car = nullptr;
        wasVisited = false;
        StopAlarm();
    });
    On(game->GameFinished, [this] {
        wasVisited = false;
        PlayerInput::Instance().SetUseRemote(false);
        SetZoneEnabled(false);
    });
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->Resumed, [this] {
            if (wasVisited) // shows the alarm again, as a crash clears all messages
                SetWasVisited(true);
        });
}

void TriggerZoneFinish::SetZoneEnabled(bool enabled) { trigger->SetEnabled(enabled); }

void TriggerZoneFinish::OnTriggerEnter(Collider& collider)
{
    // Once visited, further colliders of the vehicle entering the zone don't repeat the warning.
    if (wasVisited || !IsPlayersVehicle(collider) || !WaypointManager::Instance()->VisitedAll())
        return;
    AudioManager::Announce("sounds/warning");
    SetWasVisited(true);
}

void TriggerZoneFinish::SetWasVisited(bool value)
{
    wasVisited = value;
    if (!value)
        return StopAlarm();
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        warrningMessageID = display->DisplayMessage(MiscTexts::stopForEmergency,
                                                    {.style = MessageStyle::Emergency, .animationTime = 0, .duration = 1000000});
}

void TriggerZoneFinish::StopAlarm()
{
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->StopMessageDisplay(warrningMessageID);
    warrningMessageID = -1;
}

// Asking has a side effect: the answer true also takes the alarm down. It doesn't matter whether
// the vehicle is still in the zone.
bool TriggerZoneFinish::CanEndGame()
{
    if (!wasVisited || !car)
        return false;
    const RigidBody& body = *car->Rigidbody();
    // Both speeds must be below the limit: moving at 1 while turning at 2.5 is not standing.
    const bool stands = Length(body.Velocity()) < still && Length(body.AngularVelocity()) < still;
    if (stands)
        StopAlarm();
    return stands;
}

void TriggerZoneFinish::EndGame()
{
    if (const Handle<OnObjectAnimationPlayer> player = Get<OnObjectAnimationPlayer>())
        return player->CallAnimation();
    Log().Error("ERROR: Used animation checkpoint on object without animation caller, ending level.");
    GameFinishMonitor::EndGame();
}
}
