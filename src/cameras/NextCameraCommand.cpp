#include "NextCameraCommand.h"

#include "CameraSettingsManager.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<NextCameraCommand> registered;
}

void NextCameraCommand::Describe(engine::Fields<NextCameraCommand>& fields)
{
    fields.Base<ButtonCommand>().Add<&NextCameraCommand::positions>();
}

void NextCameraCommand::HandlePressed(Button&)
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const auto current = std::ranges::find(positions, cameras.CurrentCameraPosition());
    const bool isLast = current == positions.end() || current + 1 == positions.end();
    cameras.SetOutsideCameraPosition(isLast ? positions.front() : current[1]);
}
}
