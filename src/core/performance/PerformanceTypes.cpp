/*
 * Gives the values of three enums their names as text. The type inside Names selects the overload,
 * and each string is spelled like its enumerator. Renaming an enumerator therefore leaves the
 * string as it was until it is changed here too.
 */
#include "PerformanceTypes.h"

namespace Performance
{
void Describe(engine::Names<DevicePerformanceClass>& names)
{
    using enum DevicePerformanceClass;
    names.Add("None", None).Add("Slow", Slow).Add("Medium_Slow", Medium_Slow).Add("Medium", Medium);
    names.Add("Medium_Fast", Medium_Fast).Add("Fast", Fast);
}

// These names are in capitals, as in the enum, and differ from the style of the other two lists.
void Describe(engine::Names<PerformanceFunctionality>& names)
{
    using enum PerformanceFunctionality;
    names.Add("NONE", NONE).Add("MIRRORS", MIRRORS).Add("LIGHTMAPS", LIGHTMAPS).Add("EVERYPLAY", EVERYPLAY);
    names.Add("CAMERA_SETTINGS", CAMERA_SETTINGS).Add("QUALITY_SETTINGS", QUALITY_SETTINGS).Add("SKYBOX", SKYBOX);
    names.Add("TRAFFIC", TRAFFIC).Add("LIGHTING", LIGHTING).Add("VIDEO_ADS", VIDEO_ADS);
}

// Each name is paired with its value explicitly, so the order of the entries does not set the
// numbers: iPhone6 may follow iPadMiniRetina.
void Describe(engine::Names<iOSDeviceType>& names)
{
    using enum iOSDeviceType;
    names.Add("Undefined", Undefined).Add("iPhone1G", iPhone1G).Add("iPhone3G", iPhone3G).Add("iPhone3GS", iPhone3GS);
    names.Add("iPhone4", iPhone4).Add("iPhone4S", iPhone4S).Add("iPhone5", iPhone5).Add("iPhone5S", iPhone5S);
    names.Add("iPod1", iPod1).Add("iPod2", iPod2).Add("iPod3", iPod3).Add("iPod4", iPod4).Add("iPod5", iPod5);
    names.Add("iPad1", iPad1).Add("iPad2", iPad2).Add("iPad3", iPad3).Add("iPad4", iPad4).Add("iPadAir", iPadAir);
    names.Add("iPadMini", iPadMini).Add("iPadMiniRetina", iPadMiniRetina).Add("iPhone6", iPhone6);
    names.Add("iPhone6plus", iPhone6plus).Add("iPadMiniRetina3", iPadMiniRetina3).Add("iPadPro", iPadPro);
    names.Add("iPadAir2", iPadAir2).Add("iPod6", iPod6).Add("iPadMiniRetina2", iPadMiniRetina2);
}
}
