#pragma once

#include "engine/object/EnumNames.h"

namespace Performance
{
/// How fast the device is; a larger value is a faster one.
enum class DevicePerformanceClass
{
    None = -1,
    Slow,
    Medium_Slow,
    Medium,
    Medium_Fast,
    Fast,
};
void Describe(engine::Names<DevicePerformanceClass>& names);

/// What the remote configuration can tune or disable by class and device. The names are those of its parameters.
enum class PerformanceFunctionality
{
    NONE,
    MIRRORS,
    LIGHTMAPS,
    EVERYPLAY,
    CAMERA_SETTINGS,
    QUALITY_SETTINGS,
    SKYBOX,
    TRAFFIC,
    LIGHTING,
    VIDEO_ADS,
};
void Describe(engine::Names<PerformanceFunctionality>& names);

/// Device models that rules can name. The current device is none of them.
enum class iOSDeviceType
{
    Undefined,
    iPhone1G,
    iPhone3G,
    iPhone3GS,
    iPhone4,
    iPhone4S,
    iPhone5,
    iPhone5S,
    iPod1,
    iPod2,
    iPod3,
    iPod4,
    iPod5,
    iPad1,
    iPad2,
    iPad3,
    iPad4,
    iPadAir,
    iPadMini,
    iPadMiniRetina,
    iPhone6,
    iPhone6plus,
    iPadMiniRetina3,
    iPadPro,
    iPadAir2,
    iPod6,
    iPadMiniRetina2,
};
void Describe(engine::Names<iOSDeviceType>& names);
}
