#pragma once

#include "DisabledFunctionalityParams.h"
#include "engine/object/Event.h"

namespace Performance
{
/// The device's performance class, and the remote configuration's rules that depend on it.
class DevicePerformance
{
public:
    static DevicePerformance& Instance();

    engine::Event<> PerformanceInitialized; ///< rules may have changed
    engine::Event<> PerformanceClassChanged;

    /// Called again when the remote configuration has arrived. That doesn't change the class.
    void InitPerformance();
    bool IsInitialized() const { return isInitialized; }

    DevicePerformanceClass PerformanceClass() const { return performanceClass; }
    void SetPerformanceClass(DevicePerformanceClass value);
    /// Whether the device is at most as fast as this class. A functionality's rules may replace the class.
    bool ClassSlowerEqual(DevicePerformanceClass value) const { return value >= performanceClass; }
    bool ClassSlowerEqual(PerformanceFunctionality functionality, DevicePerformanceClass value) const;
    bool ClassSlowerEqual(const DisabledFunctionalityParams* rules, DevicePerformanceClass value) const;

    /// The remote configuration's rules; null if it has none.
    const DisabledFunctionalityParams* GetRemoteSettings(PerformanceFunctionality functionality) const;
    /// The class from the rules, or `defaultClass` if they have none.
    static DevicePerformanceClass GetDefaultFunctionalityClass(const DisabledFunctionalityParams* rules,
                                                               DevicePerformanceClass defaultClass);
    /// The rule for the slowest class that is at least as fast as the device; null if there is none.
    const DisabledClassParam* GetValueForCurrentClass(const DisabledFunctionalityParams* rules) const;
    const DisabledClassParam* GetValueForCurrentClass(PerformanceFunctionality functionality) const
    {
        return GetValueForCurrentClass(GetRemoteSettings(functionality));
    }

    bool IsFunctionalityDisabledOnDevice(PerformanceFunctionality functionality) const;
    /// The name of this device in rules.
    std::string GetCurrentStringIdentifier() const { return isInitialized ? "Undefined" : ""; }

private:
    DevicePerformanceClass performanceClass = DevicePerformanceClass::Slow;
    std::map<PerformanceFunctionality, DisabledFunctionalityParams> remotePerformanceSettings;
    bool isInitialized = false;
};
}
