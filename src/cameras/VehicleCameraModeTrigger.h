#pragma once

#include "CameraWish.h"
#include "vehicles/VehicleActionTrigger.h"

namespace Trevalo
{
/// Switches the follow camera to another CameraMode while the vehicle is inside.
class VehicleCameraModeTrigger : public VehicleActionTrigger
{
public:
    CameraMode cameraModeInside = CameraMode::TargetRelative;

    static void Describe(engine::Fields<VehicleCameraModeTrigger>& fields);

protected:
    void ResetTriggerState() override;
    void VehicleEnteredTrigger() override;
    void VehicleExitedTrigger() override;

private:
    bool isActive = false;
};
}
