#pragma once

#include "PerformanceTypes.h"

namespace AndroidTools
{
using Performance::DevicePerformanceClass;

/// Limits by which a device is rated until the player chooses a quality.
struct QualityLimits
{
    // Megabytes; a device with at most that much is slow, or medium.
    int RAM_MemoryToSlowPerformance = 1400;
    int RAM_MemoryToMediumPerformance = 2200;
    // Frames per second; a device with fewer is slow, or medium.
    float minFPSInMenuToSlowQuality = 30;
    float minFPSInMenuToMediumQuality = 45;
    float minFPSToChangeQuality = 35; ///< in a level

    DevicePerformanceClass slowQualityName = DevicePerformanceClass::Slow;
    DevicePerformanceClass mediumQualityName = DevicePerformanceClass::Medium_Fast;
    DevicePerformanceClass maxPerformanceLevel = DevicePerformanceClass::Slow; ///< slower devices aren't rated in a level

    // The device's new class; None: no change.
    DevicePerformanceClass ByMemory(int megabytes) const;
    DevicePerformanceClass ByMenuRate(float framesPerSecond) const;
    DevicePerformanceClass ByLevelRate(float framesPerSecond, DevicePerformanceClass now) const;
};
}
