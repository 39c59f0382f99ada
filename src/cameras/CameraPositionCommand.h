#pragma once

#include "CameraType.h"
#include "RelativeCameraPosition.h"
#include "ui/widgets/SwitchCommands.h"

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
