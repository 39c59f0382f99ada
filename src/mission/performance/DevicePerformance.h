#pragma once

#include "DisabledFunctionalityParams.h"
#include "engine/object/Event.h"

namespace Performance
{
/// The device's performance class, and the configuration's rules that go by it.
class DevicePerformance
{
public:
    static DevicePerformance& Instance();

    engine::Event<> PerformanceInitialized; ///< rules may have changed
    engine::Event<> PerformanceClassChanged;

    /// Again when the configuration has come. The class stays the one in effect.
    void InitPerformance();
    bool IsInitialized() const { return isInitialized; }

    DevicePerformanceClass PerformanceClass() const { return performanceClass; }
    void SetPerformanceClass(DevicePerformanceClass value);
    /// The device is at most that fast. The functionality's rules may put another class in place of this one.
    bool ClassSlowerEqual(DevicePerformanceClass value) const { return value >= performanceClass; }
    bool ClassSlowerEqual(PerformanceFunctionality functionality, DevicePerformanceClass value) const;
    bool ClassSlowerEqual(const DisabledFunctionalityParams* rules, DevicePerformanceClass value) const;

    /// The configuration's rules; null when it has none.
    const DisabledFunctionalityParams* GetRemoteSettings(PerformanceFunctionality functionality) const;
    /// The class that the rules put in place of a component's own.
    static DevicePerformanceClass GetDefaultFunctionalityClass(const DisabledFunctionalityParams* rules,
                                                               DevicePerformanceClass defaultClass);
    /// The rule of the slowest class that the device doesn't exceed; null when there is none.
    const DisabledClassParam* GetValueForCurrentClass(const DisabledFunctionalityParams* rules) const;
    const DisabledClassParam* GetValueForCurrentClass(PerformanceFunctionality functionality) const
    {
        return GetValueForCurrentClass(GetRemoteSettings(functionality));
    }

    bool IsFunctionalityDisabledOnDevice(PerformanceFunctionality functionality) const;
    /// By this name rules mean the device that runs.
    std::string GetCurrentStringIdentifier() const { return isInitialized ? "Undefined" : ""; }

private:
    DevicePerformanceClass performanceClass = DevicePerformanceClass::Slow;
    std::map<PerformanceFunctionality, DisabledFunctionalityParams> remotePerformanceSettings;
    bool isInitialized = false;
};
}
