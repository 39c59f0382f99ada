/*
 * Turns the text form of performance rules into lists by class and by device model, and looks up
 * the entry for the current device. ParseFromString cuts the text level by level with Parts, and
 * ReadRules builds both kinds of rule, leaving the check of the name to TakeClass or TakeDevice. A
 * piece that can't be read is dropped while the rest is kept. The lookup asks the
 * DevicePerformance singleton for the device's name.
 */
#include "DisabledFunctionalityParams.h"

#include "DevicePerformance.h"
#include "engine/data/Text.h"
#include "publisher/common/support/NorvelExtension.h"

#include <algorithm>

namespace Performance
{
namespace
{
std::vector<std::string> Parts(std::string_view text, char separator)
{
    return NorvelExtension::StringExtensions::SplitWithoutEmpty(text, separator);
}

/// "name@key:value@key:value"
template <class Rule, class Take>
std::vector<Rule> ReadRules(std::string_view text, Take takeName)
{
    std::vector<Rule> rules;
    for (const std::string& entry : Parts(text, ';'))
    {
        const std::vector<std::string> pieces = Parts(entry, '@');
        Rule rule;
        // An entry such as "@" has no pieces. Empty parts are dropped, so in "@distance:300" the
        // text "distance:300" is taken for the name.
        if (pieces.empty() || !takeName(rule, pieces[0]))
            continue;
        // "Slow@distance:300" gives the parameter distance = "300". A pair without exactly two
        // parts is skipped, and a repeated key keeps its last value. A rule left without
        // parameters is still added.
        for (std::size_t i = 1; i < pieces.size(); ++i)
            if (const std::vector<std::string> pair = Parts(pieces[i], ':'); pair.size() == 2)
                rule.parameters[pair[0]] = pair[1];
        rules.push_back(std::move(rule));
    }
    return rules;
}

bool TakeClass(DisabledClassParam& rule, const std::string& name)
{
    const std::optional<DevicePerformanceClass> value = engine::Parse<DevicePerformanceClass>(name);
    rule.performanceClass = value.value_or(DevicePerformanceClass::None);
    return value.has_value();
}

/// Accepts known models, and any name with a comma, as in the names of other makers' models.
bool TakeDevice(DisabledDeviceParam& rule, const std::string& name)
{
    rule.deviceIdentifier = name;
    return name.find(',') != name.npos || engine::Parse<iOSDeviceType>(name);
}
}

const std::string* DisabledDeviceParam::GetParam(const std::string& name) const
{
    const auto found = parameters.find(name);
    return found == parameters.end() ? nullptr : &found->second;
}

const DisabledDeviceParam* DisabledFunctionalityParams::GetParamsForCurrentDevice() const
{
    // The first match wins, so a second rule for the same model isn't seen here. The pointer
    // returned refers into deviceParams and is invalid once that list grows or is replaced.
    const auto found =
        std::ranges::find(deviceParams, DevicePerformance::Instance().GetCurrentStringIdentifier(), &DisabledDeviceParam::deviceIdentifier);
    return found == deviceParams.end() ? nullptr : &*found;
}

void DisabledFunctionalityParams::Add(DevicePerformanceClass performanceClass, std::string name, std::string value)
{
    classParams.push_back({performanceClass, {{std::move(name), std::move(value)}}});
}

void DisabledFunctionalityParams::Add(iOSDeviceType device, std::string name, std::string value)
{
    deviceParams.push_back({engine::NameOf(device), {{std::move(name), std::move(value)}}});
}

std::optional<DisabledFunctionalityParams> DisabledFunctionalityParams::ParseFromString(std::string_view text)
{
    std::string packed;
    // Joins the words without what separated them, so the text may be spaced out freely.
    for (const std::string_view word : engine::SplitWords(text))
        packed += word;
    DisabledFunctionalityParams made;
    for (const std::string& section : Parts(packed, '|'))
    {
        const std::vector<std::string> sides = Parts(section, '=');
        // "classes=" has one side only and is ignored, like a section with two equals signs around
        // text.
        if (sides.size() != 2)
            continue;
        const bool isClear = engine::EqualIgnoringCase(sides[1], "clear");
        if (sides[0] == "classes" && isClear)
            made.clearClassSettings = true;
        else if (sides[0] == "classes")
            made.classParams = ReadRules<DisabledClassParam>(sides[1], TakeClass);
        else if (sides[0] == "devices" && isClear)
            made.clearDeviceSettings = true;
        else if (sides[0] == "devices")
            made.deviceParams = ReadRules<DisabledDeviceParam>(sides[1], TakeDevice);
    }
    // A list in which no name was accepted stays empty, so it doesn't count as defined.
    return made.ClassDefined() || made.DevicesDefined() ? std::optional(made) : std::nullopt;
}
}
