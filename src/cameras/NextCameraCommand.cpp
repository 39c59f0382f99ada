/*
 * Each press shows the next outside position in the list, and after the last one the cabin, if
 * there is one. The cabin leads to the first position, and a free view to the one this command
 * showed last. The list must not be empty.
 */
#include "NextCameraCommand.h"

#include "CabinCamera.h"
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
    const auto show = [&](RelativeCameraPosition position) {
        last = position;
        cameras.SetOutsideCameraPosition(position);
    };
    if (cameras.CurrentCamType() == CameraType::Cabin)
        return show(positions.front());
    if (cameras.CurrentCameraPosition() == RelativeCameraPosition::Free)
        return show(last.value_or(positions.back()));
    const auto current = std::ranges::find(positions, cameras.CurrentCameraPosition());
    // A position that isn't in the list counts as the last, which also keeps current[1] below
    // within the list.
    const bool isLast = current == positions.end() || current + 1 == positions.end();
    if (isLast && CabinCamera::HasCabin() && cameras.CabCamera())
        return cameras.ChangeCameraType(CameraType::Cabin);
    show(isLast ? positions.front() : current[1]);
}
}
