/*
 * Starts a level's flight, counts the passed rings and brings a crashed airplane back. OnStart()
 * replaces the driving keys and subscribes to the mission, the route and the crash handling, whose
 * events drive the rest. Each visited ring raises the count, and rings before the last also move
 * the respawn point. If the game goes on after a crash, HandleShouldGameEnd() holds the airplane,
 * AnotherGo_airplane() moves it and Respawn() releases it.
 */
#include "FlightManager.h"

#include "FlightFinishMonitor.h"
#include "FlightSimulator.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Services.h"
#include "engine/input/InputSource.h"
#include "engine/scene/Template.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "navigation/WaypointManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/DrivingInput.h"

#include <limits>

using namespace engine;
using PluginAgents::RemotePrefsAgent;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
const Registered<FlightManager> registered;
constexpr const char* accelDef_x = "accelDefx";
constexpr const char* accelDef_y = "accelDefy";
constexpr const char* accelDef_z = "accelDefz";

constexpr float fastestOnMeter = 400; ///< km/h

void ShowGo()
{
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->DisplayMessage(MiscTexts::go,
                                {.position = display->DefaultPosition() + Vector3::Up() * 15, .animationTime = 0.1f, .duration = 1});
}
}

void Describe(Names<FlightSimulatorTypes>& names)
{
    using enum FlightSimulatorTypes;
    names.Add<casual1, casual2, pro>();
}

void FlightManager::Describe(Fields<FlightManager>& fields)
{
    using F = FlightManager;
    fields.Add<&F::flightSimulatorType, &F::explosionParticleAnimationTime, &F::explosion, &F::explosionSound, &F::landingPlaceMarker,
               &F::arrow_north, &F::arrow_compass_rot_bone, &F::arrow_speedMeter, &F::wheelsLayer, &F::landingAreaLayer>();
}

// Gives the shared input its driving keys back, which OnStart() replaced.
void FlightManager::OnDestroy()
{
    if (Services::Current().input) // null while the game shuts down
        DefineDrivingInput(Input());
}

void FlightManager::OnStart()
{
    PlayerInput::Instance(); // creating it defines the driving keys, which the next line replaces
    DefineFlyingInput(Input());
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->LevelLoaded, &FlightManager::HandleLevelLoaded);
        On(game->LevelPreload, [this] {
            for (const char* plan : {"start", "another go", "respawn"}) // these belong to the previous aircraft
                StopRoutines(plan);
        });
    }
    On(WaypointManager::Instance()->WaypointVisited, [this] { HandleWaypointVisited(); });
    On(WaypointManager::Instance()->RouteTurnedBack, &FlightManager::HandleRouteTurnedBack);
    if (const Handle<CrashHandling> crashes = CrashHandling::Instance())
        On(crashes->ShouldGameEnd, &FlightManager::HandleShouldGameEnd);
    LoadAccelerometerDefault();
}

void FlightManager::LoadAccelerometerDefault()
{
    // Marks a reading that was never saved. Testing x is enough, since the three parts are saved
    // together; the first run saves the built-in default.
    constexpr float none = std::numeric_limits<float>::max();
    if (RemotePrefsAgent::GetFloat(accelDef_x, none) == none)
        return SetAccelerometerDefault(accelerometerDefault);
    accelerometerDefault = {RemotePrefsAgent::GetFloat(accelDef_x), RemotePrefsAgent::GetFloat(accelDef_y),
                            RemotePrefsAgent::GetFloat(accelDef_z)};
}

void FlightManager::SetAccelerometerDefault(const Vector3& value)
{
    RemotePrefsAgent::SetFloat(accelDef_x, value.x);
    RemotePrefsAgent::SetFloat(accelDef_y, value.y);
    RemotePrefsAgent::SetFloat(accelDef_z, value.z);
    accelerometerDefault = value;
}

float FlightManager::airplane_speedRelativeToMax() const { return flightSim ? flightSim->SpeedRelativeToMax() : 0; }

void FlightManager::SetInvertInputMode(bool invert)
{
    // Set before the event, so a listener that asks IsInputModeInvert() gets the new value.
    isInputModeInvert = invert;
    InvertInput.Raise(invert);
}

void FlightManager::FinishLevelWithSuccess()
{
    if (finishMonitor)
        finishMonitor->FinishGameWithSuccess();
}

void FlightManager::HandleLevelLoaded()
{
    numberOfVisitedWaypoints = 0;
    SpeedRangeSet.Raise(fastestOnMeter);
    // Without a FlightSimulator, as with a helicopter, the level starts on land.
    flightSim && flightSim->LevelStartInAir() ? StartLevelInAir() : StartLevelOnLand();
}

// Gives the player two seconds before the throttle opens, then starts the game unless it is
// already running.
Routine FlightManager::StartInAir()
{
    co_await GameSeconds(1);
    ShowGo();
    co_await GameSeconds(1);
    SetThrottleValEvent.Raise(1, true);
    if (const Handle<GameManager> game = GameManager::Instance(); game && !game->IsGameStarted)
        game->StartGame();
}

void FlightManager::HandleWaypointVisited()
{
    // Counted first, because SaveLastRing() takes the ring at the count less 1.
    ++numberOfVisitedWaypoints;
    if (!WaypointManager::Instance()->VisitedAll())
        return SaveLastRing();
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (!display)
        return;
    display->StopAll(); // such as the one about a missed ring
    const auto tell = [&](const std::string& words) { display->DisplayMessage(words, {.style = MessageStyle::Warning, .duration = 6}); };
    // Rounded down to tens, so the speed told is not above the limit: 187 becomes 180.
    if (flightSim)
        tell("Land on the runway at less than " + std::to_string(int(flightSim->LandingSpeed() / 10) * 10) + " km/h");
    else if (!aircraft) // a helicopter; FlyScript shows its own message
        tell("Land in the yellow square");
}

/// After a rewind, a crash leads back to the last ring that is still passed.
void FlightManager::HandleRouteTurnedBack()
{
    // The index of the next ring equals the number passed: with ring 2 next, rings 0 and 1 are
    // passed. With none passed nothing is saved, as FlightSimulator then goes back to its start.
    numberOfVisitedWaypoints = WaypointManager::Instance()->ActiveWaypointIndex;
    if (numberOfVisitedWaypoints > 0)
        SaveLastRing();
}

void FlightManager::SaveLastRing()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return;
    // Needs at least one passed ring, or the index would fall below 0.
    const Vector3& ring = WaypointManager::Instance()->Waypoints[std::size_t(numberOfVisitedWaypoints - 1)]->Position();
    SaveAirplaneData({vehicle->Rotation(), ring + Vector3::Up() * aboveRing, false});
}

// Shows the explosion for a crashed airplane unless the crash was cancelled. Only ContinueGame
// leads to another go; with other results the airplane stays as the crash left it.
void FlightManager::HandleShouldGameEnd(CrashHandlingResult result)
{
    if (result == CrashHandlingResult::CrashHandlingCanceled || !aircraft || !aircraft->IsCrashed())
        return;
    PlaneExplosion(PlayersVehicle()->Position());
    if (result != CrashHandlingResult::ContinueGame)
        return;
    CrashHandling::Instance()->StopInvulnerability(); // it covers only one crash
    aircraft->HoldForRespawn();
    // The name lets the LevelPreload handler cancel it, so that it does not move the next level's
    // aircraft.
    After(2, [this] { AnotherGo_airplane(); }, "another go");
}

void FlightManager::PlaneExplosion(const Vector3& position)
{
    if (explosionSound)
        explosionSound->Play();
    // Works on a copy, so the template can serve for the next crash; a missing effect or sound is
    // skipped.
    if (explosion)
        StartRoutine(EndExplosion(explosion->Copy({.position = position})), "explosion");
}

Routine FlightManager::EndExplosion(Handle<SceneObject> shown)
{
    co_await GameSeconds(explosionParticleAnimationTime);
    // The copy may be gone after the wait, so its handle is tested again.
    if (shown)
        shown->Destroy();
}

void FlightManager::AnotherGo_airplane()
{
    // Moves the aircraft before Respawn() shows it, so that it does not reappear at the place of
    // the crash.
    aircraft->AnotherGo_airplane(savedAirplaneData);
    WaypointManager::Instance()->WatchForMissed(); // the next ring lies ahead again
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->StopAll();
    StartRoutine(Respawn(), "respawn");
}

Routine FlightManager::Respawn()
{
    // A FlightSimulator is visible and no longer frozen from here, yet it stays held in place
    // until GoAfterRespawn() two seconds later.
    aircraft->ManageAirplaneVisual(true);
    co_await GameSeconds(1);
    ShowGo();
    co_await GameSeconds(1);
    aircraft->GoAfterRespawn();
}
}
