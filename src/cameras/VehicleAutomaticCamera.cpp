/*
 * Turns the outside camera to Front or Back by the driving direction, and ends looking around
 * after enough steady driving. EndLookingAround runs first in each update, because it may change
 * the position that OnUpdate reads next. Where the camera shows the way from neither Back nor
 * Front, OnUpdate changes nothing more.
 */
#include "VehicleAutomaticCamera.h"

#include "CameraFreeMove.h"
#include "CameraSettingsManager.h"
#include "mission/GameManager.h"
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
    fields.Add<&VehicleAutomaticCamera::switchBuffer, &VehicleAutomaticCamera::isByBrake, &VehicleAutomaticCamera::lookingAround>();
}

void VehicleAutomaticCamera::OnStart() { vehicle = Get<Vehicle>(); }

void VehicleAutomaticCamera::EndLookingAround()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const auto isDragged = [] {
        const Handle<CameraFreeMove> surface = CameraFreeMove::Instance();
        return surface && surface->IsDragged();
    };
    const bool drivesSo = cameras.ShowsTheWayFrom(RelativeCameraPosition::Free) && vehicle->DrivingDirection() > switchBuffer &&
                          GameManager::Instance()->GameState() == GameState::Playing && !isDragged();
    // A single frame that fails a condition starts the count again. With lookingAround at 2, a
    // drag after 1.5 seconds means that another 2 seconds of driving are needed.
    drivenSo = drivesSo ? drivenSo + GameTime().Delta() : 0;
    if (drivenSo > lookingAround)
        cameras.SetOutsideCameraPosition(RelativeCameraPosition::Back);
}

void VehicleAutomaticCamera::OnUpdate()
{
    using enum RelativeCameraPosition;
    if (!vehicle)
        return;
    EndLookingAround();
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const RelativeCameraPosition now = cameras.CurrentCameraPosition();
    if (!cameras.ShowsTheWayFrom(Back) && !cameras.ShowsTheWayFrom(Front))
        return;
    const float direction = vehicle->DrivingDirection();
    const bool drivesOn = isByBrake && PlayerInput::Instance().Throttle() > 0;
    // Between the two limits the view stays, so it doesn't flip back and forth near a standstill.
    // With switchBuffer 1.1, a direction of −2 wants Front and 0.5 keeps the present view; with
    // isByBrake, any throttle wants Back, even at −2.
    const RelativeCameraPosition wanted = direction < -switchBuffer && !drivesOn ? Front
                                          : direction > switchBuffer || drivesOn ? Back
                                                                                 : now;
    if (wanted != now)
        cameras.SetOutsideCameraPosition(wanted);
}
}
