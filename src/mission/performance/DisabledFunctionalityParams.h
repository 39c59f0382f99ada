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

    /// Null if there is no such parameter.
    const std::string* GetParam(const std::string& name) const;
};

/// Rules that change or disable a functionality on some devices. They come from the remote configuration or from a component's settings.
struct DisabledFunctionalityParams
{
    bool clearDeviceSettings = false; ///< there are no rules by device, not even a component's own
    bool clearClassSettings = false;
    std::vector<DisabledDeviceParam> deviceParams;
    std::vector<DisabledClassParam> classParams;
    PerformanceFunctionality functionalityType = PerformanceFunctionality::NONE;

    bool ClassDefined() const { return clearClassSettings || !classParams.empty(); }
    bool DevicesDefined() const { return clearDeviceSettings || !deviceParams.empty(); }

    /// The rule for this device; null if there is none.
    const DisabledDeviceParam* GetParamsForCurrentDevice() const;

    /// Adds a rule with one parameter.
    void Add(DevicePerformanceClass performanceClass, std::string name, std::string value);
    void Add(iOSDeviceType device, std::string name, std::string value);

    /// "classes=Slow@distance:300;Medium@distance:600|devices=clear". Empty if nothing in it is valid.
    static std::optional<DisabledFunctionalityParams> ParseFromString(std::string_view text);
};
}
