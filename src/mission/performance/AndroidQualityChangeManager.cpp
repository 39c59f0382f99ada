#include "AndroidQualityChangeManager.h"

#include "DevicePerformance.h"
#include "engine/data/PreferenceStore.h"
#include "engine/object/World.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"

using engine::Preferences;
using Performance::DevicePerformance;

namespace AndroidTools
{
AndroidQualityChangeManager& AndroidQualityChangeManager::Instance() { return engine::World::Current().Get<AndroidQualityChangeManager>(); }

void AndroidQualityChangeManager::Init()
{
    DevicePerformance& device = DevicePerformance::Instance();
    if (device.IsInitialized())
        DevicePerformanceInitialized();
    else
        device.PerformanceInitialized.AddOwned(Life(), [this] { DevicePerformanceInitialized(); }, true);
    if (Hubrex::IsHubrexReady())
        UpdateParameters();
    else
        Hubrex::HubrexIsReadyEvent.AddOwned(Life(), [this] { UpdateParameters(); }, true);
}

void AndroidQualityChangeManager::DevicePerformanceInitialized()
{
    using enum DevicePerformanceClass;
    DevicePerformance& device = DevicePerformance::Instance();
    device.PerformanceClassChanged.AddOwned(Life(), [&device] { Preferences().SetInt(QualitySelected, int(device.PerformanceClass())); });
    auto currentQuality = DevicePerformanceClass(Preferences().Int(QualitySelected, int(None)));
    isFirstChoice = currentQuality == None;
    if (isFirstChoice)
    {
        currentQuality = device.ClassSlowerEqual(Slow) ? Slow : Fast;
        Preferences().SetInt(QualitySelected, int(currentQuality));
    }
    device.SetPerformanceClass(currentQuality);
    PartInitialized(initializationDevicePerformance);
}

void AndroidQualityChangeManager::UpdateParameters()
{
    limits.minFPSToChangeQuality = HubrexUtil::GetRemoteParameterFloat("MIN_FPS_TO_CHANGE_QUALITY", limits.minFPSToChangeQuality);
    limits.RAM_MemoryToSlowPerformance =
        HubrexUtil::GetRemoteParameterInt("RAM_MEMORY_TO_SLOW_PERFORMANCE", limits.RAM_MemoryToSlowPerformance);
    limits.RAM_MemoryToMediumPerformance =
        HubrexUtil::GetRemoteParameterInt("RAM_MEMORY_TO_MEDIUM_PERFORMANCE", limits.RAM_MemoryToMediumPerformance);
    forceFPSMeasure = HubrexUtil::GetRemoteParamBool("FORCE_FPS_MEASURE");
    PartInitialized(initializationHubrex);
}

void AndroidQualityChangeManager::PartInitialized(bool& part)
{
    part = true;
    if (initializationDevicePerformance && initializationHubrex)
        InitializeDone();
}

void AndroidQualityChangeManager::InitializeDone()
{
    isInitialized = true;
    IsInitializedEvent.Raise();
}

bool AndroidQualityChangeManager::RunFPSMesurement() const
{
    return doFPSMesurement || forceFPSMeasure || GetFirstRunState() == FirstRunState::FirstRun;
}

FirstRunState AndroidQualityChangeManager::GetFirstRunState() const { return FirstRunState(Preferences().Int(stringFirstRunFPSCheck)); }

void AndroidQualityChangeManager::ChangeFirstRunState(FirstRunState state)
{
    Preferences().SetInt(stringFirstRunFPSCheck, int(state));
    Preferences().SaveAndWait(); // must survive a crash, which the next start detects by it
}

ButtonQualityState AndroidQualityChangeManager::GetLowQualityButtonState() const
{
    return ButtonQualityState(Preferences().Int(lowQualityButtonState, int(ButtonQualityState::notSet)));
}

void AndroidQualityChangeManager::ChangeLowQualityButtonState(ButtonQualityState state)
{
    Preferences().SetInt(lowQualityButtonState, int(state));
}
}
