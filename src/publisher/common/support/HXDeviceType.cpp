#include "HXDeviceType.h"

void Describe(engine::Names<HXDeviceType>& names)
{
    using enum HXDeviceType;
    names.Add<Unknown, iPhone1G, iPhone3G, iPhone3GS, iPhone4, iPhone4S, iPhone5, iPhone5C, iPhone5S, iPhone6, iPhone6Plus, iPhone6S,
              iPhone6SPlus, iPhone7, iPhone7Plus, iPhoneSE, iPhone8, iPhone8Plus, iPhoneX, iPodTouch1, iPodTouch2, iPodTouch3, iPodTouch4,
              iPodTouch5, iPodTouch6, iPad1, iPad2, iPad3, iPad4, iPadAir, iPadAir2, iPadMini, iPadMiniRetina, iPadMiniRetina2,
              iPadMiniRetina3, iPadPro, iPadPro2, iPadProMini2, appleTV4>();
}
