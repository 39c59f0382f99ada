#pragma once

#include "engine/object/Event.h"
#include "engine/object/Handle.h"
#include "vehicles/CameraType.h"
#include "vehicles/VehicleSettings.h"

#include <map>
#include <optional>

namespace engine
{
class Camera;
class SceneObject;
}

namespace Trevalo
{
class CameraPositionCommand;
class CarCameras;
class GameManager;
class SwitchButton;

/// Decides from where the player sees the vehicle: from the cabin, or from outside at one of the positions in the vehicle's settings.
/// Mainly controlled by the camera buttons, which always show the current state.
class CameraSettingsManager : public engine::Living
{
public:
    engine::Event<CameraType> cameraTypeChange; ///< whenever the type is set, also to the same
    /// A camera button was switched on, by the player or by code, or the type was changed.
    engine::Event<RelativeCameraPosition, CameraType> CameraPositionChanged;

    CameraSettingsManager();
    static CameraSettingsManager& Instance();

    void RegisterCarCam(engine::Handle<CarCameras> camera) { carCamera = camera; }
    void RegisterCabinCam(engine::Handle<engine::Camera> camera) { cabCamera = camera; }
    engine::Handle<CarCameras> CarCamera() const { return carCamera; }
    engine::Handle<engine::Camera> CabCamera() const { return cabCamera; }
    /// The camera that shows the vehicle now.
    engine::Handle<engine::Camera> GetCurrentCamera() const;

    CameraType CurrentCamType() const { return currentType; }
    void SetCurrentCamType(CameraType value);
    RelativeCameraPosition CurrentCameraPosition() const { return currentPosition; }

    void SetCameraType(CameraType type);    ///< without CameraPositionChanged
    void ChangeCameraType(CameraType type); ///< reports `Back` as the position, whatever it is

    /// Whether the player currently sees the road from that position.
    bool ShowsTheWayFrom(RelativeCameraPosition position) const;

    /// Switches on the position's button; if there is none, the player moves the camera freely.
    void SetOutsideCameraPosition(RelativeCameraPosition position);
    /// Bypasses the buttons.
    void SetCameraPosition(RelativeCameraPosition position);
    /// The vehicle's own setting, with more distance from behind if there is a trailer; empty if it lacks that view.
    std::optional<OutsideCameraSetting> SettingOf(RelativeCameraPosition position) const;
    void SetFreeMoveMode();
    void SetButtonState();
    void ForceCameraPosition(const OutsideCameraSetting& setting);
    void SetCameraParameters(const OutsideCameraSetting& setting);
    engine::Handle<engine::SceneObject> SelectCameraTarget(CameraTarget target) const;

    /// Shows a stop at these angles, in degrees. ForceCameraPosition(LastOutsideCameraSettings()) returns to the previous view.
    void SetCameraForBusStop(engine::Handle<engine::SceneObject> place, float yaw, float distance, float pitch);
    const OutsideCameraSetting& LastOutsideCameraSettings() const { return lastOutsideCameraSettings; }

private:
    void Init();
    void InitButtonEvents();
    void InitSettings();
    void HandleButtonStateChange(bool state, SwitchButton& button);
    engine::Handle<engine::SceneObject> FindSensor(RelativeCameraPosition side) const;

    std::map<RelativeCameraPosition, engine::Handle<CameraPositionCommand>> buttons;
    engine::Handle<GameManager> game;
    engine::Handle<CarCameras> carCamera;
    engine::Handle<engine::Camera> cabCamera;
    RelativeCameraPosition currentPosition = RelativeCameraPosition::Back;
    CameraType currentType = CameraType::Outside;
    OutsideCameraSetting lastOutsideCameraSettings;
};
}
