/*
 * Looks up running providers by tag and switches off single services of them. The methods for ads,
 * videos and banners find the provider through operator[] and clear a flag on it. Its entry stays
 * in the map, so ContainsKey still finds it, whereas ExcludeProvider erases it.
 */
#include "HXProvidersManager.h"

#include "sdk/facade/Hubrex.h"
#include "sdk/support/FPSCounter.h"
#include "sdk/support/MemoryCounter.h"

void HXProvidersManager::OnCreate()
{
    engine::World::Current().New<TXSDK::FPSCounter>("FPSCounter", &Object());
    if (Hubrex::GetLocalParameter("MEM_COUNTER_OFF") != "TRUE")
        engine::World::Current().New<TXSDK::Testing::Counters::MemoryCounter>("MemCounter", &Object());
}

engine::Handle<IProvider> HXProvidersManager::operator[](const std::string& tag) const
{
    const auto found = providers.find(tag);
    return found == providers.end() ? nullptr : found->second;
}

void HXProvidersManager::ExcludeAdProvider(const std::string& tag)
{
    if (const engine::Handle<IProvider> provider = (*this)[tag])
        provider->IsProviderEnable = false;
}

void HXProvidersManager::ExcludeVideoProvider(const std::string& tag)
{
    // The cast goes sideways from IProvider to an unrelated interface. A provider that doesn't
    // offer videos gives null and is left as it is.
    if (IVideoAds* provider = dynamic_cast<IVideoAds*>((*this)[tag].Get()))
        provider->IsVideoEnable = false;
}

void HXProvidersManager::ExcludeBannerProvider(const std::string& tag)
{
    if (IBannerProvider* provider = dynamic_cast<IBannerProvider*>((*this)[tag].Get()))
        provider->IsBannerEnable = false;
}
