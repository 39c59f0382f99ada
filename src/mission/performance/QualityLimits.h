#pragma once

#include "PerformanceTypes.h"

namespace AndroidTools
{
using Performance::DevicePerformanceClass;

/// By what a device is rated for which the player has chosen no quality yet.
struct QualityLimits
{
    // Megabytes; with no more than that it is slow, or medium.
    int RAM_MemoryToSlowPerformance = 1400;
    int RAM_MemoryToMediumPerformance = 2200;
    // Frames a second; with less it is slow, or medium.
    float minFPSInMenuToSlowQuality = 30;
    float minFPSInMenuToMediumQuality = 45;
    float minFPSToChangeQuality = 35; ///< in a level

    DevicePerformanceClass slowQualityName = DevicePerformanceClass::Slow;
    DevicePerformanceClass mediumQualityName = DevicePerformanceClass::Medium_Fast;
    DevicePerformanceClass maxPerformanceLevel = DevicePerformanceClass::Slow; ///< slower devices aren't rated in a level

    // What the device becomes; None: what it is.
    DevicePerformanceClass ByMemory(int megabytes) const;
    DevicePerformanceClass ByMenuRate(float framesPerSecond) const;
    DevicePerformanceClass ByLevelRate(float framesPerSecond, DevicePerformanceClass now) const;
};
}
