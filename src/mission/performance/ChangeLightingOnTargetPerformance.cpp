/*
 * Switches scene objects on or off so that those of one lighting type remain.
 * InitFunctionalityParams writes the type of each rule as text, the base class selects a rule for
 * the device, and SetParameters parses the text back and goes through lightingObjects. The
 * functionality is among the described fields instead of being set in OnCreate, and its name also
 * serves as the parameter's name.
 */
#include "ChangeLightingOnTargetPerformance.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"

namespace Performance
{
namespace
{
const engine::Registered<ChangeLightingOnTargetPerformance> registered;

// Used for both writing and reading the parameter, so the two agree as long as ChangeParameters is
// called with the component's own functionality. Remote rules need the name in lower case.
std::string ParamName(PerformanceFunctionality functionality) { return engine::Lower(engine::NameOf(functionality)); }
}

void Describe(engine::Names<LightingType>& names) { names.Add<LightingType::NONE, LightingType::STATIC, LightingType::DYNAMIC>(); }

void ChangeLightingOnTargetPerformance::PerClassLighting::Describe(engine::Fields<PerClassLighting>& fields)
{
    fields.Add<&PerClassLighting::devicePerformanceClass, &PerClassLighting::lightingType>();
}

void ChangeLightingOnTargetPerformance::PerDeviceLighting::Describe(engine::Fields<PerDeviceLighting>& fields)
{
    fields.Add<&PerDeviceLighting::deviceType, &PerDeviceLighting::lightingType>();
}

void ChangeLightingOnTargetPerformance::LightingHelperClass::Describe(engine::Fields<LightingHelperClass>& fields)
{
    fields.Add<&LightingHelperClass::lightingType, &LightingHelperClass::lightingObject>();
}

void ChangeLightingOnTargetPerformance::Describe(engine::Fields<ChangeLightingOnTargetPerformance>& fields)
{
    fields.Add<&ChangeLightingOnTargetPerformance::functionality, &ChangeLightingOnTargetPerformance::perClassParams,
               &ChangeLightingOnTargetPerformance::perDeviceParams, &ChangeLightingOnTargetPerformance::lightingObjects>();
}

void ChangeLightingOnTargetPerformance::InitFunctionalityParams(PerformanceFunctionality what)
{
    localParameters = {.functionalityType = what};
    for (const PerClassLighting& rule : perClassParams)
        localParameters.Add(rule.devicePerformanceClass, ParamName(what), engine::NameOf(rule.lightingType));
    for (const PerDeviceLighting& rule : perDeviceParams)
        localParameters.Add(rule.deviceType, ParamName(what), engine::NameOf(rule.lightingType));
}

bool ChangeLightingOnTargetPerformance::SetParameters(const Parameters& parameters)
{
    engine::Log().Info("LightingParameters.Count : " + engine::ToText(parameters.size()));
    const auto named = parameters.find(ParamName(functionality));
    // A missing name and a text that is no LightingType both end in false, which lets the base
    // class go on from a device rule to the class rule.
    const std::optional<LightingType> type = named == parameters.end() ? std::nullopt : engine::Parse<LightingType>(named->second);
    if (!type)
        return false;
    // With DYNAMIC, STATIC entries are hidden and DYNAMIC ones shown. NONE hides them all,
    // including entries whose own type is NONE, which the equality alone would show. Empty handles
    // are skipped.
    for (const LightingHelperClass& entry : lightingObjects)
        if (entry.lightingObject)
            entry.lightingObject->SetActive(*type != LightingType::NONE && entry.lightingType == *type);
    return true;
}
}
