#pragma once

#include "engine/object/EnumNames.h"
#include "engine/object/Event.h"

namespace Performance
{
/// A larger value is a faster machine.
enum class DevicePerformanceClass
{
    None = -1,
    Slow = 0,
    Medium_Slow = 1,
    Medium = 2,
    Medium_Fast = 3,
    Fast = 4,
};
void Describe(engine::Names<DevicePerformanceClass>& names);

/// How fast this machine is.
class DevicePerformance
{
public:
    static DevicePerformance& Instance();

    engine::Event<> PerformanceClassChanged;

    DevicePerformanceClass PerformanceClass = DevicePerformanceClass::Fast;
};
}
