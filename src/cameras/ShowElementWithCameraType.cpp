/*
 * Switches its object on or off according to the current camera type. Once a GameManager exists,
 * Init subscribes to camera changes and applies the current type at once; OnEnable applies it
 * again. All of them go through SetState, which uses lastCameraType to act only on a change.
 */
#include "ShowElementWithCameraType.h"

#include "CameraSettingsManager.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ShowElementWithCameraType> registered;
}

void ShowElementWithCameraType::Describe(Fields<ShowElementWithCameraType>& fields)
{
    fields.Add<&ShowElementWithCameraType::cameraType, &ShowElementWithCameraType::stateWithCamera>();
}

void ShowElementWithCameraType::OnCreate()
{
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] { Init(); });
}

void ShowElementWithCameraType::Init()
{
    On(CameraSettingsManager::Instance().CameraPositionChanged, [this](RelativeCameraPosition, CameraType type) { SetState(type); });
    SetState(CameraSettingsManager::Instance().CurrentCamType());
}

void ShowElementWithCameraType::OnEnable() { SetState(CameraSettingsManager::Instance().CurrentCamType()); }

void ShowElementWithCameraType::SetState(CameraType type)
{
    if (type == lastCameraType)
        return;
    lastCameraType = type;
    // Equality covers both modes: with Outside and stateWithCamera false, an outside view gives
    // true == false, so hidden, and the cabin gives false == false, so shown.
    Object().SetActive((type == cameraType) == stateWithCamera);
}
}
