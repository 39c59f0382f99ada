/*
 * Registers the camera button's command and exposes its camera type and position beside the base's
 * fields.
 */
#include "CameraPositionCommand.h"

namespace Trevalo
{
namespace
{
const engine::Registered<CameraPositionCommand> registered;
}

void CameraPositionCommand::Describe(engine::Fields<CameraPositionCommand>& fields)
{
    fields.Base<SwitchButtonCommand>().Add<&CameraPositionCommand::cameraType, &CameraPositionCommand::cameraPosition>();
}
}
