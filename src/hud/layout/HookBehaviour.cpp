#include "HookBehaviour.h"

using Performance::PerformanceFunctionality;

namespace Trevalo::HUDScaler
{
namespace
{
const engine::Registered<HookBehaviour> registered;
}

void HookBehaviour::QualityDeviceChange::Describe(engine::Fields<QualityDeviceChange>& fields)
{
    fields.Add("deviceType", &QualityDeviceChange::deviceType).Add("qualitySettingName", &QualityDeviceChange::qualitySettingName);
}

void HookBehaviour::Describe(engine::Fields<HookBehaviour>& fields)
{
    fields.Add("functionality", &HookBehaviour::functionality)
        .Add("qualityParamName", &HookBehaviour::qualityParamName)
        .Add("DevicesClass", &HookBehaviour::DevicesClass);
}

void HookBehaviour::InitFunctionalityParams(PerformanceFunctionality)
{
    localParameters = {.functionalityType = PerformanceFunctionality::QUALITY_SETTINGS};
    for (const QualityDeviceChange& device : DevicesClass)
        localParameters.deviceParams.push_back({engine::NameOf(device.deviceType), {{qualityParamName, device.qualitySettingName}}});
}
}
