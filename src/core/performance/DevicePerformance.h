/*
 * Holds the performance class of the machine, one object for each world, and tells listeners when
 * it changes.
 */
#pragma once

#include "engine/object/Event.h"
#include "engine/object/World.h"

namespace Performance
{
enum class DevicePerformanceClass
{
    // Lies below Slow, so it sorts under the real classes.
    None = -1,
    Slow = 0,
    Medium_Slow = 1,
    Medium = 2,
    Medium_Fast = 3,
    Fast = 4,
};

/// How fast the machine is. So far it counts as fast until somebody says otherwise.
class DevicePerformance
{
public:
    engine::Event<> PerformanceClassChanged;

    static DevicePerformance& Instance() { return engine::World::Current().Get<DevicePerformance>(); }

    DevicePerformanceClass PerformanceClass() const { return performanceClass; }
    void SetPerformanceClass(DevicePerformanceClass value)
    {
        // Setting the same class again raises no event.
        if (value == performanceClass)
            return;
        performanceClass = value;
        // Raised after the store, so listeners already read the new class.
        PerformanceClassChanged.Raise();
    }

private:
    DevicePerformanceClass performanceClass = DevicePerformanceClass::Fast;
};
}
