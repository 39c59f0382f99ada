/*
 * Compares memory or frame rate with the limits, the slow one first, and answers with a class or
 * None. Nothing is stored; the caller applies the verdict.
 */
#include "QualityLimits.h"

namespace AndroidTools
{
using enum DevicePerformanceClass;

DevicePerformanceClass QualityLimits::ByMemory(int megabytes) const
{
    if (megabytes == 0) // unknown
        return None;
    return megabytes <= RAM_MemoryToSlowPerformance     ? slowQualityName
           : megabytes <= RAM_MemoryToMediumPerformance ? mediumQualityName
                                                        : None;
}

DevicePerformanceClass QualityLimits::ByMenuRate(float framesPerSecond) const
{
    return framesPerSecond < minFPSInMenuToSlowQuality     ? slowQualityName
           : framesPerSecond < minFPSInMenuToMediumQuality ? mediumQualityName
                                                           : None;
}

DevicePerformanceClass QualityLimits::ByLevelRate(float framesPerSecond, DevicePerformanceClass now) const
{
    // By default, a Medium device at 34 frames a second becomes Slow, while one at 35 keeps its
    // class.
    return now >= maxPerformanceLevel && now != slowQualityName && framesPerSecond < minFPSToChangeQuality ? slowQualityName : None;
}
}
