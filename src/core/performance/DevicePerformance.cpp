/*
 * Pairs the performance classes with their names as text, including None, and gives access to the
 * object that holds the current class.
 */
#include "DevicePerformance.h"

#include "engine/object/World.h"

namespace Performance
{
void Describe(engine::Names<DevicePerformanceClass>& names)
{
    using enum DevicePerformanceClass;
    names.Add("None", None).Add("Slow", Slow).Add("Medium_Slow", Medium_Slow);
    names.Add("Medium", Medium).Add("Medium_Fast", Medium_Fast).Add("Fast", Fast);
}

DevicePerformance& DevicePerformance::Instance() { return engine::World::Current().Get<DevicePerformance>(); }
}
