/*
 * Chooses the rule that fits the device and hands its parameters to the derived class. Device
 * rules come first, and class rules follow if SetParameters reports that it applied nothing.
 */
#include "ChangeParametersOnTargetPerformanceBaseClass.h"

#include "DevicePerformance.h"
#include "engine/data/Log.h"
#include "engine/render/Quality.h"

#include <algorithm>

namespace Performance
{
void ChangeParametersOnTargetPerformanceBaseClass::OnCreate()
{
    DevicePerformance& device = DevicePerformance::Instance();
    // The handlers read functionality when they run, but the direct call below needs it already
    // set by the derived class.
    On(device.PerformanceInitialized, [this] { ChangeParameters(functionality); });
    On(device.PerformanceClassChanged, [this] { HandlePerformanceClassChanged(); });
    if (device.IsInitialized())
        ChangeParameters(functionality);
}

void ChangeParametersOnTargetPerformanceBaseClass::ChangeParameters(PerformanceFunctionality what)
{
    InitFunctionalityParams(what);
    const DevicePerformance& device = DevicePerformance::Instance();
    const DisabledFunctionalityParams* remote = device.GetRemoteSettings(what);
    // Remote and local rules are chosen separately for devices and classes. If the remote ones
    // define only classes, local device rules still go first.
    const DisabledDeviceParam* model = (remote && remote->DevicesDefined() ? *remote : localParameters).GetParamsForCurrentDevice();
    if (model && SetParameters(model->parameters))
        return;
    if (const DisabledClassParam* speed = device.GetValueForCurrentClass(remote && remote->ClassDefined() ? remote : &localParameters))
        SetParameters(speed->parameters);
}

bool ChangeParametersOnTargetPerformanceBaseClass::SelectQuality(const Parameters& parameters, const std::string& paramName)
{
    const auto named = parameters.find(paramName);
    if (named == parameters.end())
        return false;
    // An unknown level changes nothing but still counts as handled, so the base doesn't go on to
    // the class rule.
    if (std::ranges::any_of(engine::Quality::Levels(), [&](const auto& level) { return level.name == named->second; }))
    {
        engine::Log().Info("[ HOLLIN ] >>> : Setting Quality to: " + named->second);
        engine::Quality::Current().Select(named->second);
    }
    return true;
}
}
