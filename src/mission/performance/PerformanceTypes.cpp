/*
 * Lists the enumerators that engine::Names knows, so that rule text can be parsed into classes and
 * device models and a model can be written back as its name. An enumerator added to one of these
 * enums has to be added to its list too.
 */
#include "PerformanceTypes.h"

namespace Performance
{
void Describe(engine::Names<DevicePerformanceClass>& names)
{
    using enum DevicePerformanceClass;
    names.Add<None, Slow, Medium_Slow, Medium, Medium_Fast, Fast>();
}

void Describe(engine::Names<PerformanceFunctionality>& names)
{
    using enum PerformanceFunctionality;
    names.Add<NONE, MIRRORS, LIGHTMAPS, EVERYPLAY, CAMERA_SETTINGS, QUALITY_SETTINGS, SKYBOX, TRAFFIC, LIGHTING, VIDEO_ADS>();
}

void Describe(engine::Names<iOSDeviceType>& names)
{
    using enum iOSDeviceType;
    names.Add<Undefined, iPhone1G, iPhone3G, iPhone3GS, iPhone4, iPhone4S, iPhone5, iPhone5S, iPod1, iPod2, iPod3, iPod4, iPod5, iPad1,
              iPad2, iPad3, iPad4, iPadAir, iPadMini, iPadMiniRetina, iPhone6, iPhone6plus, iPadMiniRetina3, iPadPro, iPadAir2, iPod6,
              iPadMiniRetina2>();
}
}
