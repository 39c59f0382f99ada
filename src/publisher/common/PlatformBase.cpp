/*
 * Answers status questions from the platform's own state and from the local and remote
 * configurations, and manages the touch lock of the testers' tools. Queries about the device that
 * have no implementation here log a warning and return a fixed answer.
 */
#include "PlatformBase.h"

#include "PlatformNotice.h"
#include "PlistLocalConfig.h"
#include "RemoteConfig.h"

void Describe(engine::Names<HXGameState>& names) { names.Add<HXGameState::gameplay, HXGameState::main_menu, HXGameState::store>(); }

bool PlatformBase::IsHubrexReady() const { return isInitialized && RemoteConfig::Instance().XmlWasRead; }

bool PlatformBase::IsInReview() const
{
    // Equal versions give false: the local one has to be strictly newer.
    return PlistLocalConfig::Instance().ActualAppVersion > RemoteConfig::Instance().ActualVersionOnAppstore;
}

HXDeviceType PlatformBase::GetDeviceType() const
{
    return PlatformNotice::Warning("METHOD GetDeviceType IS NOT IMPLEMENTED", HXDeviceType::Unknown);
}

std::string PlatformBase::GetDeviceTypeString() const
{
    return PlatformNotice::Warning("METHOD GetDeviceTypeString IS NOT IMPLEMENTED", "Unknown");
}

bool PlatformBase::IsOpenGL2Enabled() const { return PlatformNotice::Warning("METHOD IsOpenGL2Enabled IS NOT IMPLEMENTED", true); }

void PlatformBase::DisableTouchesforTesterGUI()
{
    // Find is used instead of Instance() so that a tester's tool doesn't start the SDK.
    const engine::Handle<PlatformBase> platform = engine::World::Current().Find<PlatformBase>();
    if (platform && !std::exchange(platform->hasTouchLock, true))
        DisableAllTouchesEvent.Raise();
}

void PlatformBase::EnableTouchesforTesterGUI()
{
    const engine::Handle<PlatformBase> platform = engine::World::Current().Find<PlatformBase>();
    // The lock is a flag and not a counter: after two calls to disable touches, one call here
    // releases them and raises the event once.
    if (platform && std::exchange(platform->hasTouchLock, false))
        EnableAllTouchesEvent.Raise();
}
