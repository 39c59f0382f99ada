/*
 * Declares a component whose rules map device types and performance classes to quality levels by
 * name.
 */
#pragma once

#include "ChangeParametersOnTargetPerformanceBaseClass.h"

namespace Performance
{
/// Selects the graphics quality level that suits the device.
class ChangeQualitySettings : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct QualityClassChange
    {
        DevicePerformanceClass devicePerformance = DevicePerformanceClass::Slow; ///< and slower ones
        std::string qualitySettingName;                                          ///< of an engine::Quality level
        static void Describe(engine::Fields<QualityClassChange>& fields);
    };
    // Tried before the class rules. A name that matches no level still ends the search, so the
    // class rule does not step in for it.
    struct QualityDeviceChange
    {
        iOSDeviceType deviceType = iOSDeviceType::Undefined;
        std::string qualitySettingName;
        static void Describe(engine::Fields<QualityDeviceChange>& fields);
    };

    // Key under which both the local and the remote rules must give the level; SelectQuality finds
    // nothing under another name.
    static constexpr const char* qualityParamName = "quality";

    std::vector<QualityClassChange> qualityClass;
    std::vector<QualityDeviceChange> qualityDevices;

    static void Describe(engine::Fields<ChangeQualitySettings>& fields);

protected:
    void OnCreate() override;
    // Returns false only if the parameter is absent.
    bool SetParameters(const Parameters& parameters) override { return SelectQuality(parameters, qualityParamName); }
    void InitFunctionalityParams(PerformanceFunctionality functionality) override;
};
}
