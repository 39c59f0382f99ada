/*
 * Disables components of its own object by class name, according to the device's performance
 * class. The rules passed to the base class carry only the name of a class; TurnOff uses that name
 * to find the list of effects in cameraClassEffects. Remote rules can therefore choose which list
 * applies, but not what is in it. With forceSlowOnPhones set, the list for slow devices is applied
 * once and the base class is not started.
 */
#include "ChangeEffectsTargetPerformance.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"

#include <algorithm>
#include <ranges>

namespace Performance
{
namespace
{
const engine::Registered<ChangeEffectsTargetPerformance> registered;
}

void ChangeEffectsTargetPerformance::CameraClassEffects::Describe(engine::Fields<CameraClassEffects>& fields)
{
    fields.Add<&CameraClassEffects::devicePerformance, &CameraClassEffects::TurnOffEffects>();
}

void ChangeEffectsTargetPerformance::CameraDeviceEffects::Describe(engine::Fields<CameraDeviceEffects>& fields)
{
    fields.Add<&CameraDeviceEffects::deviceType>();
}

void ChangeEffectsTargetPerformance::Describe(engine::Fields<ChangeEffectsTargetPerformance>& fields)
{
    fields.Add<&ChangeEffectsTargetPerformance::cameraClassEffects, &ChangeEffectsTargetPerformance::cameraDeviceEffects,
               &ChangeEffectsTargetPerformance::forceSlowOnPhones>();
}

void ChangeEffectsTargetPerformance::OnCreate()
{
    // Has to be filled before either branch below, as both may walk it immediately.
    componetnList = Object().GetAll<engine::Component>();
    functionality = PerformanceFunctionality::CAMERA_SETTINGS;
    // This branch skips the base OnCreate, so nothing is subscribed and a later change of class
    // has no effect here.
    if (forceSlowOnPhones)
        TurnOff(engine::NameOf(DevicePerformanceClass::Slow));
    else
        ChangeParametersOnTargetPerformanceBaseClass::OnCreate();
}

void ChangeEffectsTargetPerformance::InitFunctionalityParams(PerformanceFunctionality what)
{
    localParameters = {.functionalityType = what};
    // An entry without effects adds no rule, so a device of that class falls through to the
    // nearest rule above it.
    for (const CameraClassEffects& rule : cameraClassEffects)
        if (!rule.TurnOffEffects.empty())
            localParameters.Add(rule.devicePerformance, cameraClassEffectsName, engine::NameOf(rule.devicePerformance));
    for (const CameraDeviceEffects& rule : cameraDeviceEffects)
        localParameters.Add(rule.deviceType, cameraDeviceEffectsName, engine::NameOf(rule.deviceType));
}

/// Always returns false, so that the rule for a device is followed by the one for its class.
bool ChangeEffectsTargetPerformance::SetParameters(const Parameters& parameters)
{
    // Undoes what an earlier call disabled, so that the effects of two classes don't add up when
    // the class changes.
    for (const engine::Handle<engine::Component>& component : componetnList)
        if (component)
            component->SetEnabled(true);
    if (const auto named = parameters.find(cameraClassEffectsName); named != parameters.end())
        TurnOff(named->second);
    return false;
}

void ChangeEffectsTargetPerformance::TurnOff(const std::string& className)
{
    // The name is that of the rule, not of the device: a device slower than Slow still arrives
    // here with the name of Slow. If two entries have the same class, the first is used.
    const auto rule = std::ranges::find_if(cameraClassEffects,
                                           [&](const CameraClassEffects& r) { return engine::NameOf(r.devicePerformance) == className; });
    if (rule == cameraClassEffects.end())
        return;
    for (const std::string& effect : rule->TurnOffEffects)
    {
        engine::Log().Info("???" + engine::ToText(componetnList.size()) + ":");
        // Each name disables one component, the last of that class in the list. With components A,
        // B, A and the effect "A", only the second A is disabled.
        for (const engine::Handle<engine::Component>& component : componetnList | std::views::reverse)
            if (component && component->ComponentType().name == effect)
            {
                component->SetEnabled(false);
                break;
            }
    }
}
}
