#pragma once

#include "PerformanceTypes.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Performance
{
/// A rule for devices up to a class.
struct DisabledClassParam
{
    DevicePerformanceClass performanceClass = DevicePerformanceClass::None;
    std::map<std::string, std::string> parameters;
};

/// A rule for one device model.
struct DisabledDeviceParam
{
    std::string deviceIdentifier;
    std::map<std::string, std::string> parameters;

    /// Null when it isn't there.
    const std::string* GetParam(const std::string& name) const;
};

/// By which devices a functionality is changed or switched off. Comes from the configuration, or from a component's own
/// settings.
struct DisabledFunctionalityParams
{
    bool clearDeviceSettings = false; ///< for no device, whatever a component says itself
    bool clearClassSettings = false;
    std::vector<DisabledDeviceParam> deviceParams;
    std::vector<DisabledClassParam> classParams;
    PerformanceFunctionality functionalityType = PerformanceFunctionality::NONE;

    bool ClassDefined() const { return clearClassSettings || !classParams.empty(); }
    bool DevicesDefined() const { return clearDeviceSettings || !deviceParams.empty(); }

    /// The rule for the device that runs; null when there is none.
    const DisabledDeviceParam* GetParamsForCurrentDevice() const;

    /// A rule of one parameter.
    void Add(DevicePerformanceClass performanceClass, std::string name, std::string value);
    void Add(iOSDeviceType device, std::string name, std::string value);

    /// "classes=Slow@distance:300;Medium@distance:600|devices=clear". None when nothing in it can be used.
    static std::optional<DisabledFunctionalityParams> ParseFromString(std::string_view text);
};
}
