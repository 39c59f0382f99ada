#pragma once

#include "ui/widgets/SwitchCommands.h"
#include "vehicles/CameraType.h"
#include "vehicles/RelativeCameraPosition.h"

namespace Trevalo
{
/// Makes its switch a camera button. CameraSettingsManager listens to it.
class CameraPositionCommand : public SwitchButtonCommand
{
public:
    CameraType cameraType = CameraType::Outside;
    RelativeCameraPosition cameraPosition = RelativeCameraPosition::Back;

    static void Describe(engine::Fields<CameraPositionCommand>& fields);
};
}
