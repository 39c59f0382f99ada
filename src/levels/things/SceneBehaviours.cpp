/*
 * Gives scene objects small behaviours that work independently of each other: some turn or place
 * the object, others hide or destroy it. The two that depend on the game mode read it through
 * Level() in OnEnable, so a later change of mode doesn't touch an object until it is enabled
 * again.
 */
#include "SceneBehaviours.h"

#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/data/Log.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<TriggerObject> registeredTriggerObject;
const engine::Registered<RotateAsCamera> registeredRotateAsCamera;
const engine::Registered<RotateObject> registeredRotateObject;
const engine::Registered<ResetTransformAtStart> registeredResetTransformAtStart;
const engine::Registered<FolowObjectRotation> registeredFolowObjectRotation;
const engine::Registered<SetCameraViewPort> registeredSetCameraViewPort;
const engine::Registered<DestroyOnLoad> registeredDestroyOnLoad;
const engine::Registered<DisableObjectInMode> registeredDisableObjectInMode;
const engine::Registered<ToggleObjectInSandboxMode> registeredToggleObjectInSandboxMode;
const engine::Registered<DestroyOnGameManagerAwake> registeredDestroyOnGameManagerAwake;

const Settings::LevelSettings& Level() { return Settings::GameSettings::Instance().levelSettings; }
}

void RotateAsCamera::OnUpdate()
{
    const float turn = PlayerInput::Instance().ReverseSteering() ? 180 : 0; // in a mirrored view words are read from behind
    // The half turn is multiplied on the right, so it is about the camera's own vertical axis even
    // when the camera is tilted. Without a car camera the last rotation stays.
    if (const engine::Handle<CarCameras> camera = CameraSettingsManager::Instance().CarCamera())
        Object().SetRotation(camera->Object().Rotation() * engine::Quaternion::Euler(0, turn, 0));
}

void RotateObject::Describe(engine::Fields<RotateObject>& fields) { fields.Add<&RotateObject::Axis>(); }

void ResetTransformAtStart::OnStart()
{
    // Remembered before detaching, because the object must return to it at the end.
    const engine::Handle<engine::SceneObject> parent = Object().Parent();
    Object().SetParent(nullptr); // so that the parent's scale doesn't count either
    Object().SetLocalScale({1, 1, 1});
    Object().SetPose({}, {});
    Object().SetParent(parent);
}

void FolowObjectRotation::Describe(engine::Fields<FolowObjectRotation>& fields)
{
    fields.Add<&FolowObjectRotation::anchor, &FolowObjectRotation::axisX, &FolowObjectRotation::axisY, &FolowObjectRotation::axisZ>();
}

void FolowObjectRotation::OnLateUpdate()
{
    if (!anchor)
        return;
    const engine::Vector3 own = Object().LocalEulerAngles();
    const engine::Vector3 other = anchor->LocalEulerAngles();
    // With only axisY set, own angles (10, 20, 30) and the anchor's (40, 50, 60) give (10, 50,
    // 30). Both are relative to each object's own parent.
    Object().SetLocalEulerAngles({axisX ? other.x : own.x, axisY ? other.y : own.y, axisZ ? other.z : own.z});
}

void SetCameraViewPort::Describe(engine::Fields<SetCameraViewPort>& fields) { fields.Add<&SetCameraViewPort::cam>(); }

void SetCameraViewPort::OnStart() { cam->aspect = 1; }

void DestroyOnLoad::OnStart()
{
    // Must come before Destroy, which takes the camera along with the object.
    if (const engine::Handle<engine::Camera> camera = Get<engine::Camera>())
        camera->DrawOnce();
    Object().Destroy();
}

void DisableObjectInMode::Describe(engine::Fields<DisableObjectInMode>& fields) { fields.Add<&DisableObjectInMode::gameMode>(); }

void DisableObjectInMode::OnEnable()
{
    // An empty list matches no mode, so the object stays.
    if (std::ranges::find(gameMode, Level().GameMode()) != gameMode.end())
        Object().SetActive(false);
}

void ToggleObjectInSandboxMode::Describe(engine::Fields<ToggleObjectInSandboxMode>& fields)
{
    fields.Add<&ToggleObjectInSandboxMode::ActiveInSandbox>();
}

void ToggleObjectInSandboxMode::OnEnable()
{
    // Hidden when the two differ: with ActiveInSandbox false, the object goes in free play and
    // stays in missions.
    if (Level().IsModeSandbox() != ActiveInSandbox)
        Object().SetActive(false);
}

void DestroyOnGameManagerAwake::OnCreate()
{
    // The event belongs to the class, so subscribing needs no existing GameManager.
    Once(GameManager::InstanceInit, [this] {
        engine::Log().Info("Game MANAGER AWAKE");
        Object().Destroy();
    });
}
}
