#include "VehicleAutomaticCamera.h"

#include "CameraSettingsManager.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleAutomaticCamera> registered;
}

void VehicleAutomaticCamera::Describe(Fields<VehicleAutomaticCamera>& fields)
{
    fields.Add<&VehicleAutomaticCamera::switchBuffer, &VehicleAutomaticCamera::forwardBuffer>();
}

void VehicleAutomaticCamera::OnCreate() { vehicle = Get<Vehicle>(); }

void VehicleAutomaticCamera::OnUpdate()
{
    using enum RelativeCameraPosition;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const RelativeCameraPosition now = cameras.CurrentCameraPosition();
    if (!vehicle || cameras.CurrentCamType() != CameraType::Outside || (now != Back && now != Front))
        return;
    const float direction = vehicle->DrivingDirection();
    const RelativeCameraPosition wanted = direction > forwardBuffer ? Back : direction < -switchBuffer ? Front : now;
    if (wanted != now)
        cameras.SetOutsideCameraPosition(wanted);
}
}
