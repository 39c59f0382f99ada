/*
 * Runs a slowed roadside shot. ActivateActionCam turns off the car and cabin cameras, turns on its
 * own and slows the game; OnUpdate aims it at the vehicle and ends the shot when its time is up.
 * Level reloads, rewinding, crash results and the end animation can end it earlier, all through
 * DisactivateActionCam. isActive marks the time in which this component has changed the global
 * time scale and must see to its return.
 */
#include "ActionCameraController.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ActionCameraController> registered;
constexpr float slow = 0.8f;
}

void ActionCameraController::Describe(Fields<ActionCameraController>& fields)
{
    fields.Add<&ActionCameraController::maxActiveDuration, &ActionCameraController::minSpeedForActionCamTrigger>();
}

Handle<ActionCameraController> ActionCameraController::Instance() { return World::Current().Find<ActionCameraController>(); }

void ActionCameraController::OnStart()
{
    cam = Get<Camera>();
    cam->SetEnabled(false);
    // Each manager is optional: without it, its events just don't end a shot.
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->LevelLoaded, &ActionCameraController::HandleLevelReload);
        On(game->GameRestart, &ActionCameraController::HandleLevelReload);
        On(game->EndGameAnimationStarted, [this] {
            if (isActive)
                DisactivateActionCam(true);
        });
    }
    if (const Handle<CrashHandling> crashes = CrashHandling::Instance())
        On(crashes->ShouldGameEnd, [this](CrashHandlingResult result) {
            // Only a crash that ends the game leaves the scale as it is; after other results play
            // goes on at 1.
            if (isActive)
                DisactivateActionCam(result == CrashHandlingResult::EndGame);
        });
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this](RecorderState state) {
            if (!isActive || (state != RecorderState::Rewinding && state != RecorderState::ForcingRewind))
                return;
            // Has to come before the pause, which would otherwise store the slowed 0.8 as the
            // normal scale.
            DisactivateActionCam(false);
            GameManager::Instance()->PauseLevel(true); // which stores the normal time scale for when play goes on
        });
}

void ActionCameraController::OnDestroy()
{
    // The time scale outlives this component, so a shot cut off here would leave the game slow.
    if (isActive)
        GameTime().SetScale(1);
}

void ActionCameraController::HandleLevelReload()
{
    if (isActive)
        DisactivateActionCam(false);
}

void ActionCameraController::ActivateActionCam()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    for (const Handle<Camera>& each : {cameras.CarCamera() ? cameras.CarCamera()->camera : Handle<Camera>(), cameras.CabCamera()})
        if (each)
            each->SetEnabled(false);
    cam->SetEnabled(true);
    isActive = true;
    // A second call during a shot starts its time afresh.
    activeTime = 0;
    GameTime().SetScale(slow);
}

void ActionCameraController::DisactivateActionCam(bool gameEnded)
{
    if (!isActive)
        return;
    isActive = false;
    cam->SetEnabled(false);
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Set again even if the type is the same, because the shot switched the cameras off without
    // going through SetCameraType.
    cameras.SetCameraType(cameras.CurrentCamType()); // the one that the player has chosen by now
    if (!gameEnded)
        GameTime().SetScale(1);
}

void ActionCameraController::OnUpdate()
{
    if (!isActive)
        return;
    // Aims one unit above the vehicle's position. Without a vehicle the camera keeps its last
    // direction.
    if (const Handle<Vehicle> vehicle = PlayersVehicle())
        Object().LookAt(vehicle->Position() + Vector3::Up());
    // If the player changes the camera during the shot, the change shows after it.
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    if (const Handle<Camera> chosen = cameras.GetCurrentCamera(); chosen && chosen->IsEnabled())
        chosen->SetEnabled(false);
    activeTime += GameTime().Delta();
    if (activeTime > maxActiveDuration)
        DisactivateActionCam(false);
}
}
