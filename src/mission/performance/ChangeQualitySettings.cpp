/*
 * Selects a graphics quality level by device, once the application is initialised. The base class
 * does the choosing; here the two rule lists become parameters that each hold the name of a level,
 * which SelectQuality then looks up.
 */
#include "ChangeQualitySettings.h"

#include "engine/render/Quality.h"
#include "publisher/startup/ApplicationInitialization.h"

using Trevalo::ApplicationInitialization;

namespace Performance
{
namespace
{
const engine::Registered<ChangeQualitySettings> registered;
}

void ChangeQualitySettings::QualityClassChange::Describe(engine::Fields<QualityClassChange>& fields)
{
    fields.Add<&QualityClassChange::devicePerformance, &QualityClassChange::qualitySettingName>();
}

void ChangeQualitySettings::QualityDeviceChange::Describe(engine::Fields<QualityDeviceChange>& fields)
{
    fields.Add<&QualityDeviceChange::deviceType, &QualityDeviceChange::qualitySettingName>();
}

void ChangeQualitySettings::Describe(engine::Fields<ChangeQualitySettings>& fields)
{
    fields.Add<&ChangeQualitySettings::qualityClass, &ChangeQualitySettings::qualityDevices>();
}

void ChangeQualitySettings::OnCreate()
{
    // The base OnCreate runs inside the callback, so no rule is applied and no device event is
    // subscribed before the application is ready. If it is ready already, the callback needn't
    // wait for the event.
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] {
        functionality = PerformanceFunctionality::QUALITY_SETTINGS;
        // Applies to every device, whichever level the rules select afterwards.
        engine::Quality::Current().targetFrameRate = 60;
        ChangeParametersOnTargetPerformanceBaseClass::OnCreate();
    });
}

void ChangeQualitySettings::InitFunctionalityParams(PerformanceFunctionality)
{
    // The argument is ignored: these rules are for QUALITY_SETTINGS, whatever functionality
    // ChangeParameters was called with.
    localParameters = {.functionalityType = PerformanceFunctionality::QUALITY_SETTINGS};
    for (const QualityClassChange& rule : qualityClass)
        localParameters.Add(rule.devicePerformance, qualityParamName, rule.qualitySettingName);
    for (const QualityDeviceChange& rule : qualityDevices)
        localParameters.Add(rule.deviceType, qualityParamName, rule.qualitySettingName);
}
}
