#include "VehicleAutomaticCamera.h"

#include "CameraSettingsManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleAutomaticCamera> registered;
}

void VehicleAutomaticCamera::Describe(Fields<VehicleAutomaticCamera>& fields)
{
    fields.Add<&VehicleAutomaticCamera::switchBuffer, &VehicleAutomaticCamera::forwardBuffer, &VehicleAutomaticCamera::isByBrake>();
}

void VehicleAutomaticCamera::OnStart()
{
    vehicle = Get<Vehicle>();
    On(PlayerInput::Instance().ActionInputRegistered,
       [this](PlayerInput::InputActions action) { hasChosenForward = action == PlayerInput::InputActions::GearUp; });
}

void VehicleAutomaticCamera::OnUpdate()
{
    using enum RelativeCameraPosition;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const RelativeCameraPosition now = cameras.CurrentCameraPosition();
    if (!vehicle || !(cameras.ShowsTheWayFrom(Back) || cameras.ShowsTheWayFrom(Front)))
        return;
    const float direction = vehicle->DrivingDirection();
    const bool drivesOn = isByBrake && PlayerInput::Instance().Throttle() > 0;
    const RelativeCameraPosition wanted = direction < -switchBuffer && !drivesOn                      ? Front
                                          : direction > forwardBuffer || hasChosenForward || drivesOn ? Back
                                                                                                      : now;
    hasChosenForward = hasChosenForward && wanted == Front; // it still rolls back
    if (wanted != now)
        cameras.SetOutsideCameraPosition(wanted);
}
}
