/*
 * Turns button presses, newly loaded vehicles and calls from code into wishes on the outside
 * camera, and switches between that camera and the one in the cabin. Where a position has a
 * button, a request for it goes through that button, whose event comes back to
 * HandleButtonStateChange and from there to SetCameraPosition, so buttons and view agree. A
 * position without a button ends in free movement. The vehicle's settings supply the angles, and a
 * vehicle must be loaded before they or the targets are looked up.
 */
#include "CameraSettingsManager.h"

#include "CameraPositionCommand.h"
#include "CarCameras.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "ui/widgets/SwitchButton.h"
#include "vehicles/CarProximitySensor.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/boats/BoatController.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
using enum RelativeCameraPosition;

constexpr float fartherWithTrailer = 1.6f; ///< metres per metre of extra length, to show the whole combination and the street beside it

CameraSettingsManager::CameraSettingsManager()
{
    GameManager::InstanceInit.Add(this, &CameraSettingsManager::Init);
    // The game may exist already, in which case its InstanceInit event has passed.
    Init();
}

CameraSettingsManager& CameraSettingsManager::Instance() { return World::Current().Get<CameraSettingsManager>(); }

void CameraSettingsManager::Init()
{
    const Handle<GameManager> current = GameManager::Instance();
    // Being called for the same game again must not subscribe to its events twice.
    if (!current || current == game)
        return;
    game = current;
    game->VehicleLoaded.Add(this, &CameraSettingsManager::InitButtonEvents);
    lastOutsideCameraSettings = OutsideCameraSetting();
}

/// Called for the first vehicle of a game scene.
void CameraSettingsManager::InitButtonEvents()
{
    // Buttons are collected once per game. Later vehicles only need InitSettings, which takes this
    // method's place as the listener.
    game->VehicleLoaded.Remove(this, &CameraSettingsManager::InitButtonEvents);
    for (const Handle<CameraPositionCommand>& command : World::Current().FindAll<CameraPositionCommand>())
    {
        command->button->StateChange.Add(this, &CameraSettingsManager::HandleButtonStateChange);
        buttons[command->cameraPosition] = command;
    }
    InitSettings();
    game->VehicleLoaded.Add(this, &CameraSettingsManager::InitSettings);
}

void CameraSettingsManager::InitSettings()
{
    if (!carCamera)
        return;
    carCamera->Want(CameraUrgency::Obstacle, {}); // it belonged to the previous vehicle
    SetOutsideCameraPosition(Back);
    const Vector3 half = game->VehicleSize.totalBounds.extents;
    // Leaving out the smallest half extent gives the half diagonal of the box's largest face. With
    // half extents of 1, 1.5 and 2 metres that is 2.5, so the camera stays at least 3 metres from
    // its target.
    const float smallest = std::min({half.x, half.y, half.z});
    carCamera->Want(CameraUrgency::Vehicle,
                    {.distanceMin = std::sqrt(SquaredLength(half) - smallest * smallest) + 0.5f,
                     .distanceMax = VehicleSettingsManager::Instance().CurrentVehicleSettings->CameraSettings.OutsideMaxDistance});
    // Comes after the wishes above, to drop any glide they started. Otherwise the camera would
    // travel over from the previous vehicle's view.
    carCamera->SetInPlaceImmediately();
    SetCameraType(CameraType::Outside);
    if (game->Vehicle->Get<BoatController>())
        SetCameraPosition(Back); // whatever the buttons show
}

void CameraSettingsManager::HandleButtonStateChange(bool state, SwitchButton& button)
{
    if (!state)
        return;
    const Handle<CameraPositionCommand> command = button.Get<CameraPositionCommand>();
    currentPosition = command->cameraPosition;
    SetCameraType(command->cameraType);
    if (command->cameraType == CameraType::Outside)
        SetCameraPosition(currentPosition);
    // Raised last, so that listeners find the new state. With reversed steering SetCameraPosition
    // has swapped the sides by now, so the Left button reports Right.
    CameraPositionChanged.Raise(currentPosition, currentType);
}

Handle<Camera> CameraSettingsManager::GetCurrentCamera() const
{
    if (currentType == CameraType::Cabin)
        return cabCamera;
    return carCamera ? carCamera->camera : nullptr;
}

void CameraSettingsManager::SetCurrentCamType(CameraType value)
{
    currentType = value;
    cameraTypeChange.Raise(value);
}

void CameraSettingsManager::SetCameraType(CameraType type)
{
    if (carCamera)
        carCamera->camera->SetEnabled(type == CameraType::Outside || !cabCamera);
    if (cabCamera)
        cabCamera->SetEnabled(type == CameraType::Cabin);
    SetCurrentCamType(type);
}

void CameraSettingsManager::ChangeCameraType(CameraType type)
{
    SetCameraType(type);
    CameraPositionChanged.Raise(Back, type);
}

void CameraSettingsManager::SetOutsideCameraPosition(RelativeCameraPosition position)
{
    currentPosition = position;
    SetButtonState();
}

void CameraSettingsManager::SetButtonState()
{
    const auto found = buttons.find(currentPosition);
    // SetFreeMoveMode also replaces the requested position by Free, so callers can't count on
    // finding their position in currentPosition afterwards.
    if (found == buttons.end() || !found->second)
        return SetFreeMoveMode();
    SwitchButton& button = *found->second->button;
    button.defaultState = true;
    button.SetState(true);
}

void CameraSettingsManager::SetCameraPosition(RelativeCameraPosition position)
{
    if (position == Free)
        return SetFreeMoveMode();
    if (PlayerInput::Instance().ReverseSteering() && (position == Left || position == Right))
        position = position == Left ? Right : Left;
    // Recorded even if the vehicle lacks this view; the camera then keeps the angles and distance
    // it had.
    currentPosition = position;
    if (const std::optional<OutsideCameraSetting> setting = SettingOf(position))
        SetCameraParameters(*setting);
}

std::optional<OutsideCameraSetting> CameraSettingsManager::SettingOf(RelativeCameraPosition position) const
{
    // Searched from the end, so the last of several entries for one position counts.
    const auto& settings = VehicleSettingsManager::Instance().CurrentVehicleSettings->CameraSettings.OutsideCameraPositions;
    const auto found = std::find_if(settings.rbegin(), settings.rend(),
                                    [=](const OutsideCameraSetting& setting) { return setting.RelativePosition == position; });
    if (found == settings.rend())
        return {};
    OutsideCameraSetting setting = *found;
    // Extents are half lengths, hence the 2. A combination of 16 metres with a cab of 6 has
    // extents 8 and 3, which adds 1.6 * 2 * 5 = 16 metres.
    if (const auto& size = game->VehicleSize; position == Back)
        setting.Distance += fartherWithTrailer * 2 * (size.totalBounds.extents.z - size.cabBounds.extents.z);
    return setting;
}

void CameraSettingsManager::SetFreeMoveMode()
{
    // Set before the check, so that the state is right even while there is no vehicle or camera to
    // act on.
    currentPosition = Free;
    if (!game || !game->Vehicle || !carCamera)
        return;
    carCamera->LookAround(FindSensor(Center));
    if (cabCamera && cabCamera->IsEnabled())
        return;
    // Switches off the first button found on, without its event, because the view has already been
    // changed here.
    for (const auto& [position, command] : buttons)
        if (command && command->button->State())
            return command->button->SetStateWithoutEvent(false);
}

// Also works for a position without a button: the camera is then in free movement, but still gets
// these angles and this distance.
void CameraSettingsManager::ForceCameraPosition(const OutsideCameraSetting& setting)
{
    SetOutsideCameraPosition(setting.RelativePosition); // which applies the vehicle's own setting first
    SetCameraParameters(setting);
}

void CameraSettingsManager::SetCameraParameters(const OutsideCameraSetting& setting)
{
    if (!carCamera)
        return;
    // The target is looked up before Choose runs. That matters for a bus stop, whose target is
    // read from the Attention wish that Choose clears.
    carCamera->Choose({.target = SelectCameraTarget(setting.Target),
                       .yawAngle = setting.YawAngle,
                       .pitchAngle = setting.PitchAngle,
                       .distance = setting.Distance});
    carCamera->DistanceChanged.Raise(true);
}

bool CameraSettingsManager::ShowsTheWayFrom(RelativeCameraPosition position) const
{
    return currentType == CameraType::Outside && currentPosition == position && (!carCamera || carCamera->ShowsTheWay());
}

Handle<SceneObject> CameraSettingsManager::SelectCameraTarget(CameraTarget target) const
{
    // Needs a game with a vehicle. Trailer means the last one, or the vehicle itself when it pulls
    // none.
    switch (target)
    {
    case CameraTarget::Trailer: return game->Trailers.empty() ? &game->Vehicle->Object() : &game->Trailers.back()->Object();
    case CameraTarget::SensorCenter: return FindSensor(Center);
    case CameraTarget::SensorFront: return FindSensor(Front);
    case CameraTarget::SensorBack: return FindSensor(Back);
    case CameraTarget::SensorLeft: return FindSensor(Left);
    case CameraTarget::SensorRight: return FindSensor(Right);
    case CameraTarget::SensorBonnet: return FindSensor(Bonnet);
    case CameraTarget::BusStop: return carCamera->WishOf(CameraUrgency::Attention).target;
    default: return &game->Vehicle->Object();
    }
}

/// The sensor on that side, or the vehicle itself if it has none.
Handle<SceneObject> CameraSettingsManager::FindSensor(RelativeCameraPosition side) const
{
    for (const Handle<CarProximitySensor>& sensor : game->Vehicle->Sensors())
        if (sensor->relativePosition == side)
            return &sensor->Object();
    return &game->Vehicle->Object();
}

void CameraSettingsManager::SetCameraForBusStop(Handle<SceneObject> place, float yaw, float distance, float pitch)
{
    // The player's choice has to hold yaw, distance and pitch, as they are read without a check.
    // The stop goes into the more urgent Attention wish, so the choice stays intact beneath it,
    // and limits such as a roof's still apply.
    const CameraWish& now = carCamera->WishOf(CameraUrgency::Choice);
    lastOutsideCameraSettings.YawAngle = *now.yawAngle;
    lastOutsideCameraSettings.Distance = *now.distance;
    lastOutsideCameraSettings.PitchAngle = *now.pitchAngle;
    carCamera->Want(CameraUrgency::Attention, {.target = place, .yawAngle = yaw, .pitchAngle = pitch, .distance = distance});
    carCamera->DistanceChanged.Raise(true);
}
}
