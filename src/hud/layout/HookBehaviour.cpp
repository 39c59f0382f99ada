/*
 * Turns the list of devices into quality parameters, one rule per entry, all under the same
 * parameter name.
 */
#include "HookBehaviour.h"

namespace Trevalo::HUDScaler
{
namespace
{
const engine::Registered<HookBehaviour> registered;
}

void HookBehaviour::Describe(engine::Fields<HookBehaviour>& fields)
{
    fields.Add<&HookBehaviour::qualityParamName, &HookBehaviour::DevicesClass>();
}

void HookBehaviour::InitFunctionalityParams(Performance::PerformanceFunctionality what)
{
    // Assigning a fresh value drops the earlier rules, so a repeated call doesn't pile up
    // duplicates.
    localParameters = {.functionalityType = what};
    for (const QualityDeviceChange& rule : DevicesClass)
        localParameters.Add(rule.deviceType, qualityParamName, rule.qualitySettingName);
}
}
