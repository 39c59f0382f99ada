#pragma once

#include "CarCameras.h"
#include "vehicles/VehicleActionTrigger.h"

#include <optional>

namespace Trevalo
{
/// Makes the follow camera measure its angles another way while the vehicle is inside.
class VehicleCameraModeTrigger : public VehicleActionTrigger
{
public:
    CarCameras::CameraMode cameraModeInside = CarCameras::CameraMode::TargetRelative;

    static void Describe(engine::Fields<VehicleCameraModeTrigger>& fields);

protected:
    void ResetTriggerState() override;
    void VehicleEnteredTrigger() override;
    void VehicleExitedTrigger() override;

private:
    /// Shared by all of them.
    struct Shared
    {
        std::optional<CarCameras::CameraMode> cameraModeDefault; ///< from the first entry of all, for good
        int activeTriggersCount = 0;                             ///< that the vehicle is inside of
    };
    static Shared& All();

    bool isActive = false;
};
}
