#include "VehicleSettings.h"

#include "cameras/FlagsHelper.h"

namespace Trevalo
{
using enum RelativeCameraPosition;

OutsideCameraSetting::OutsideCameraSetting(RelativeCameraPosition position)
    : RelativePosition(position), YawAngle(position == Center ? 0 : GenerateYawAngle(position)), PitchAngle(position == Center ? 90 : 30)
{
}

float OutsideCameraSetting::GenerateYawAngle(RelativeCameraPosition position)
{
    const auto has = [=](RelativeCameraPosition side) { return FlagsHelper::IsSet(position, side); };
    float half = has(Back) ? 45 : 90;
    if (has(Front))
        half /= -2;
    return (has(Front) ? 180.0f : 0.0f) + (has(Left) ? half : 0) - (has(Right) ? half : 0);
}

CarCameraSettings::CarCameraSettings()
{
    for (const RelativeCameraPosition position : {Back, Front, Right, Left, Center, Free, Bonnet})
        OutsideCameraPositions.emplace_back(position);
}
}
