/*
 * Ties the values of HXDeviceType to the texts by which the engine names them, from phones and
 * music players to tablets and the television box.
 */
#include "HXDeviceType.h"

void Describe(engine::Names<HXDeviceType>& names)
{
    using enum HXDeviceType;
    // Each text repeats its enumerator letter for letter, including the small first letter and odd
    // spellings such as iPadProMini2. A new device needs an entry here besides its enumerator, and
    // changing a text breaks any match with one stored earlier.
    names.Add("Unknown", Unknown).Add("iPhone1G", iPhone1G).Add("iPhone3G", iPhone3G).Add("iPhone3GS", iPhone3GS);
    names.Add("iPhone4", iPhone4).Add("iPhone4S", iPhone4S).Add("iPhone5", iPhone5).Add("iPhone5C", iPhone5C);
    names.Add("iPhone5S", iPhone5S).Add("iPhone6", iPhone6).Add("iPhone6Plus", iPhone6Plus).Add("iPhone6S", iPhone6S);
    names.Add("iPhone6SPlus", iPhone6SPlus).Add("iPhone7", iPhone7).Add("iPhone7Plus", iPhone7Plus);
    names.Add("iPhoneSE", iPhoneSE).Add("iPhone8", iPhone8).Add("iPhone8Plus", iPhone8Plus).Add("iPhoneX", iPhoneX);
    names.Add("iPodTouch1", iPodTouch1).Add("iPodTouch2", iPodTouch2).Add("iPodTouch3", iPodTouch3);
    names.Add("iPodTouch4", iPodTouch4).Add("iPodTouch5", iPodTouch5).Add("iPodTouch6", iPodTouch6);
    names.Add("iPad1", iPad1).Add("iPad2", iPad2).Add("iPad3", iPad3).Add("iPad4", iPad4).Add("iPadAir", iPadAir);
    names.Add("iPadAir2", iPadAir2).Add("iPadMini", iPadMini).Add("iPadMiniRetina", iPadMiniRetina);
    names.Add("iPadMiniRetina2", iPadMiniRetina2).Add("iPadMiniRetina3", iPadMiniRetina3).Add("iPadPro", iPadPro);
    names.Add("iPadPro2", iPadPro2).Add("iPadProMini2", iPadProMini2).Add("appleTV4", appleTV4);
}
