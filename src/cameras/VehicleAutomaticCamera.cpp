#include "VehicleAutomaticCamera.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "ClearView.h"
#include "ObstaclesCheck.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

#include <array>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleAutomaticCamera> registered;
constexpr float lookInterval = 0.25f; ///< seconds
constexpr float patience = 1.5f;      ///< seconds; between two houses it doesn't go up and down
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
    if (!vehicle || cameras.CurrentCamType() != CameraType::Outside || (now != Back && now != Front))
        return;
    const float direction = vehicle->DrivingDirection();
    const bool drivesOn = isByBrake && PlayerInput::Instance().Throttle() > 0;
    const RelativeCameraPosition wanted = direction < -switchBuffer && !drivesOn                      ? Front
                                          : direction > forwardBuffer || hasChosenForward || drivesOn ? Back
                                                                                                      : now;
    hasChosenForward = hasChosenForward && wanted == Front; // it still rolls back
    if (wanted != now)
        cameras.SetOutsideCameraPosition(wanted);
    if (wanted == Front)
        LookDownBeforeWalls();
    else
        backwardsPitch = 0;
}

/// Backwards the camera stands high behind the vehicle. Where a house leaves no room for that, it stands above it.
void VehicleAutomaticCamera::LookDownBeforeWalls()
{
    untilLook -= GameTime().Delta();
    if (backwardsPitch != 0 && untilLook > 0)
        return;
    untilLook = lookInterval;
    CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    if (backwardsPitch == 0)
        backwardsPitch = rig.pitchAngle;
    const LayerMask walls = Layers::Current().Mask({"Default"});
    const Vector3 middle = vehicle->Position() + Vector3::Up();
    const float heading = vehicle->Object().EulerAngles().y;
    const Subject behind{
        .aim = rig.target->Position(), .distance = rig.Get<ObstaclesCheck>()->WantedDistance(), .points = {{middle, walls}}};
    const std::array looks{Look{heading, backwardsPitch}, Look{heading, backwardsPitch + 15}, Look{heading, backwardsPitch + 30},
                           Look{heading, 88}};
    const float pitch = ClearestLook(behind, looks).pitch;
    sinceWall = pitch < rig.pitchAngle ? sinceWall + lookInterval : 0;
    if (pitch == rig.pitchAngle || (sinceWall > 0 && sinceWall < patience))
        return;
    rig.pitchAngle = pitch;
    rig.Glide();
}
}
