#pragma once

#include "core/performance/ChangeParametersOnTargetPerformanceBaseClass.h"

namespace Trevalo::HUDScaler
{
/// Selects the quality level that its list, or the configuration, gives for the device.
class HookBehaviour : public Performance::ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct QualityDeviceChange
    {
        Performance::iOSDeviceType deviceType{};
        std::string qualitySettingName;

        static void Describe(engine::Fields<QualityDeviceChange>& fields);
    };
    std::string qualityParamName = "quality";
    std::vector<QualityDeviceChange> DevicesClass;

    static void Describe(engine::Fields<HookBehaviour>& fields);

protected:
    bool SetParameters(const Parameters& parameters) override { return SelectQuality(parameters, qualityParamName); }
    void InitFunctionalityParams(Performance::PerformanceFunctionality functionality) override;
};
}
