/*
 * Ties a per-device list of quality settings to the parameter handling of the base class: the list
 * becomes local parameters, and SetParameters selects the quality level from the parameters it is
 * handed.
 */
#pragma once

#include "mission/performance/ChangeQualitySettings.h"

namespace Trevalo::HUDScaler
{
/// Selects the quality level that its list, or the configuration, gives for the device.
class HookBehaviour : public Performance::ChangeParametersOnTargetPerformanceBaseClass
{
public:
    using QualityDeviceChange = Performance::ChangeQualitySettings::QualityDeviceChange;

    // The rules are stored and looked up under this same key.
    std::string qualityParamName = "quality";
    std::vector<QualityDeviceChange> DevicesClass;

    HookBehaviour() { functionality = Performance::PerformanceFunctionality::QUALITY_SETTINGS; }
    static void Describe(engine::Fields<HookBehaviour>& fields);

protected:
    bool SetParameters(const Parameters& parameters) override { return SelectQuality(parameters, qualityParamName); }
    void InitFunctionalityParams(Performance::PerformanceFunctionality functionality) override;
};
}
