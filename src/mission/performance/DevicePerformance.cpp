/*
 * Holds the device's current performance class and the remote rules for each functionality, and
 * tells components when either is ready or the class changes. A startup step calls
 * InitPerformance, which reads the rules before it raises PerformanceInitialized; from then on
 * SetPerformanceClass moves the class. The remaining methods answer questions from these two
 * pieces of state.
 */
#include "DevicePerformance.h"

#include "base/startup/StartupService.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "publisher/sdk/facade/HubrexUtil.h"

namespace Performance
{
namespace
{
const Trevalo::StartupService service(Trevalo::StartupStep::DevicePerformance, [] { DevicePerformance::Instance().InitPerformance(); });
}

DevicePerformance& DevicePerformance::Instance() { return engine::World::Current().Get<DevicePerformance>(); }

void DevicePerformance::InitPerformance()
{
    for (const PerformanceFunctionality functionality : engine::ValuesOf<PerformanceFunctionality>())
    {
        const std::string text = HubrexUtil::GetRemoteParameter(engine::NameOf(functionality));
        // Text that can't be parsed is skipped, so rules read by an earlier call remain.
        if (std::optional<DisabledFunctionalityParams> rules = DisabledFunctionalityParams::ParseFromString(text))
        {
            // Set from the loop, not left to the text: ClassSlowerEqual disregards rules whose
            // type is NONE.
            rules->functionalityType = functionality;
            remotePerformanceSettings[functionality] = std::move(*rules);
        }
    }
    // Only the first call sets the class. Later ones refresh the rules and raise the event again,
    // but keep a class that was set in the meantime.
    if (!std::exchange(isInitialized, true))
        performanceClass = DevicePerformanceClass::Fast;
    PerformanceInitialized.Raise();
}

void DevicePerformance::SetPerformanceClass(DevicePerformanceClass value)
{
    // Setting the same class again raises nothing, which spares the components a needless run.
    if (std::exchange(performanceClass, value) == value)
        return;
    engine::Log().Warning("-----> Device Performace changed to: " + engine::NameOf(value));
    PerformanceClassChanged.Raise();
}

bool DevicePerformance::ClassSlowerEqual(PerformanceFunctionality functionality, DevicePerformanceClass value) const
{
    return ClassSlowerEqual(GetRemoteSettings(functionality), value);
}

bool DevicePerformance::ClassSlowerEqual(const DisabledFunctionalityParams* rules, DevicePerformanceClass value) const
{
    // Remote rules can move the threshold: if their first class rule is for Slow, the device is
    // compared with Slow instead of the given value.
    const bool counts = rules && rules->functionalityType != PerformanceFunctionality::NONE;
    return ClassSlowerEqual(counts ? GetDefaultFunctionalityClass(rules, value) : value);
}

const DisabledFunctionalityParams* DevicePerformance::GetRemoteSettings(PerformanceFunctionality functionality) const
{
    const auto found = remotePerformanceSettings.find(functionality);
    return found == remotePerformanceSettings.end() ? nullptr : &found->second;
}

DevicePerformanceClass DevicePerformance::GetDefaultFunctionalityClass(const DisabledFunctionalityParams* rules,
                                                                       DevicePerformanceClass defaultClass)
{
    // Undefined class rules leave the caller's default, whereas a list that is defined but empty
    // yields None. Only the first rule is looked at.
    if (!rules || !rules->ClassDefined())
        return defaultClass;
    if (rules->classParams.empty())
        return DevicePerformanceClass::None; // cleared: disabled on no device
    const DevicePerformanceClass first = rules->classParams.front().performanceClass;
    return first == DevicePerformanceClass::None ? defaultClass : first;
}

const DisabledClassParam* DevicePerformance::GetValueForCurrentClass(const DisabledFunctionalityParams* rules) const
{
    // Finds the lowest rule that is not below the current class. With rules for Slow and Fast, a
    // slow device gets the one for Slow although both cover it. Of two rules for the same class
    // the first is kept; null rules or no match give null.
    const DisabledClassParam* nearest = nullptr;
    if (rules)
        for (const DisabledClassParam& rule : rules->classParams)
            if (rule.performanceClass >= performanceClass && (!nearest || rule.performanceClass < nearest->performanceClass))
                nearest = &rule;
    if (nearest)
        engine::Log().Info("!!!!!!!!!!! RETURN FOR " + engine::NameOf(nearest->performanceClass) + " CURRENT IS " +
                           engine::NameOf(performanceClass));
    return nearest;
}

bool DevicePerformance::IsFunctionalityDisabledOnDevice(PerformanceFunctionality functionality) const
{
    // Only remote device rules count here, whatever their parameters; class rules are not
    // consulted.
    const DisabledFunctionalityParams* rules = GetRemoteSettings(functionality);
    return rules && rules->GetParamsForCurrentDevice();
}
}
