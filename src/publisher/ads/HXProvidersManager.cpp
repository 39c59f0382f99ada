/*
 * Turns the provider records into two queues of tags and starts the queued providers one by one.
 * The records are read once on creation, each new configuration fills and sorts the queues, and a
 * routine then takes one tag at a time. Starting means raising ProviderWanted; a provider counts
 * as running once Add has been called with its tag. Each queued tag needs its record in
 * providersData, because sorting and starting look it up there.
 */
#include "HXProvidersManager.h"

#include "Ad.h"
#include "HXSerializer.h"
#include "engine/data/Number.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Text.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/counters/FPSCounter.h"
#include "publisher/common/counters/MemoryCounter.h"
#include "publisher/common/support/NorvelExtension.h"

#include <algorithm>

using NorvelExtension::StringExtensions;

namespace
{
bool IsStartedManually() { return engine::Upper(HubrexBase::GetLocalParameter("initialize_providers_manually")) == "TRUE"; }

/// Moves the tags named in the queue to the front, in its order.
void MoveToFront(std::vector<std::string>& tags, const std::vector<std::string>& queue)
{
    // A tag that the queue doesn't name gets the queue's length as its place, so it sorts behind
    // the named ones. With tags A, B, C and the queue C;A the places are 1, 2, 0, which gives C,
    // A, B.
    const auto place = [&](const std::string& tag) { return std::ranges::find(queue, tag) - queue.begin(); };
    // Must be stable: the unnamed tags share one place and keep their earlier order.
    std::ranges::stable_sort(tags, {}, place);
}
}

void HXProvidersManager::OnCreate()
{
    engine::World::Current().New<TXSDK::FPSCounter>("FPSCounter", &Object());
    if (HubrexBase::GetLocalParameter("MEM_COUNTER_OFF") != "TRUE")
        engine::World::Current().New<TXSDK::Testing::Counters::MemoryCounter>("MemCounter", &Object());
    // Counts as a start, so the first provider also waits for the full pause.
    lastPluginInitialzation = GameTime().RealNow();
    if (const engine::Handle<ConsentManager> consents = ConsentManager::Instance())
        On(consents->ConsentsReadyEvent, &HXProvidersManager::ConsentChange);
    LoadProvidersData();
}

void HXProvidersManager::LoadProvidersData()
{
    // If a tag occurs twice in the list, the first record stays.
    if (const auto text = engine::Resources().Load<std::string>("Hubrex/common/hx_android_providers_data"))
        for (const HXProvider& provider : HXSerializer::DeserializeHXProviderList(*text))
            providersData.try_emplace(provider.tag, provider);
}

// Running providers

HXProvidersManager::Provider HXProvidersManager::operator[](const std::string& tag)
{
    if (const auto found = providers.find(tag); found != providers.end())
        return found->second;
    // on_start providers are left out because HubrexIsStarted queues them. For the others
    // PutInLine ignores repeated requests, so a tag may be asked for again while it waits.
    if (const auto known = providersData.find(tag); known != providersData.end() && known->second.priority != HXProviderPriority::on_start)
    {
        PutInLine(known->second);
        RunInitializator();
    }
    return {};
}

void HXProvidersManager::Add(const std::string& tag, Provider provider)
{
    if (providers.try_emplace(tag, provider).second)
        ProviderAdded.Raise(tag, *provider);
}

void HXProvidersManager::ExcludeProvider(const std::string& tag)
{
    // The queues must lose the tag together with the record, or StartNext would look up a record
    // that is gone.
    providers.erase(tag);
    providersData.erase(tag);
    std::erase(providerToInitOnStart, tag);
    std::erase(providerToInit, tag);
}

// A running provider is switched off directly. Otherwise the record keeps the choice, and
// StartNext passes it on with ProviderWanted.
template <class Switch>
void HXProvidersManager::Exclude(const std::string& tag, bool HXProvider::* isWanted, Switch off)
{
    if (const auto running = providers.find(tag); running != providers.end())
        off(running->second);
    else if (const auto known = providersData.find(tag); known != providersData.end())
        known->second.*isWanted = false;
}

void HXProvidersManager::ExcludeAdProvider(const std::string& tag)
{
    Exclude(tag, &HXProvider::enableAds, [](const Provider& provider) { provider->IsProviderEnable = false; });
}

void HXProvidersManager::ExcludeVideoProvider(const std::string& tag)
{
    Exclude(tag, &HXProvider::enableVideo, [](const Provider& provider) {
        if (IVideoAds* videos = dynamic_cast<IVideoAds*>(provider.Get()))
            videos->IsVideoEnable = false;
    });
}

void HXProvidersManager::ExcludeBannerProvider(const std::string& tag)
{
    Exclude(tag, &HXProvider::enableBanners, [](const Provider& provider) {
        if (IBannerProvider* banners = dynamic_cast<IBannerProvider*>(provider.Get()))
            banners->IsBannerEnable = false;
    });
}

// Starting providers

void HXProvidersManager::HubrexIsStarted()
{
    const auto spacing = engine::ParseFloat(HubrexBase::GetRemoteParameter("HX_PROVIDER_INIT_TIME"));
    // Once the pause is zero or less, later configurations no longer change it.
    if (spacing && timeOfPluginsInit > 0)
        timeOfPluginsInit = *spacing;
    for (auto& [tag, record] : providersData)
        if (!providers.contains(tag) && record.priority != HXProviderPriority::on_demand)
            PutInLine(record);
    SortProvidersWaitingList();
    RunInitializator();
}

void HXProvidersManager::PutInLine(HXProvider& record)
{
    const bool isFirstTime = !std::exchange(record.waitForInit, true);
    switch (record.priority)
    {
    case HXProviderPriority::on_start: // queued again until it runs
        if (std::ranges::find(providerToInitOnStart, record.tag) == providerToInitOnStart.end())
            providerToInitOnStart.push_back(record.tag);
        break;
    case HXProviderPriority::on_idle:
        // Each new tag goes in front, ahead of the on_demand ones: A followed by B gives B, A
        // until the queue is sorted.
        if (isFirstTime)
            providerToInit.insert(providerToInit.begin(), record.tag);
        break;
    case HXProviderPriority::on_demand:
        if (isFirstTime)
            providerToInit.push_back(record.tag);
        break;
    case HXProviderPriority::never: break;
    }
}

void HXProvidersManager::SortProvidersWaitingList()
{
    MoveToFront(providerToInit, StringExtensions::SplitWithoutEmpty(HubrexBase::GetParameter("HX_PROVIDER_QUEUE"), ';'));
    const std::set<std::string>& used = engine::World::Current().Get<AdPull>().usedTags;
    // Only the type ad is dropped here; utility and mix stay even if no sequence names them.
    std::erase_if(providerToInit,
                  [&](const std::string& tag) { return providersData.at(tag).type == HXProviderType::ad && !used.contains(tag); });
}

void HXProvidersManager::RunInitializator()
{
    // A running routine picks up newly queued tags by itself; a new one is needed only after both
    // queues have run empty.
    if (!initializator.IsRunning() && !IsStartedManually())
        initializator = StartRoutine(PluginsInitializator());
}

engine::Routine HXProvidersManager::PluginsInitializator()
{
    const std::string rate = HubrexBase::GetRemoteParameter("HX_PROVIDER_INIT_FPS");
    // Text that isn't a number gives 0, which makes CanStartNow compare with the measured average
    // instead of a fixed limit.
    const float fps = rate.empty() ? 27 : engine::ParseFloat(rate).value_or(0);
    while (!providerToInitOnStart.empty() || !providerToInit.empty())
    {
        co_await engine::EndOfFrame();
        if (CanStartNow(fps))
            StartNext();
    }
}

bool HXProvidersManager::CanStartNow(float fps)
{
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    const float now = GameTime().RealNow();
    if (HubrexBase::GetGameState() == HXGameState::gameplay || !consents || !consents->ConsentsReady() ||
        now - lastPluginInitialzation <= timeOfPluginsInit)
        return false;
    lastPluginInitialzation = now; // set even if the frame rate turns out too low: the next check waits as well
    const TXSDK::FPSCounter& counter = *TXSDK::FPSCounter::Instance();
    // Without a fixed limit, the rate may lie below the average by less than a quarter of the gap
    // to the minimum: with an average of 60 and a minimum of 20 it must exceed 50.
    return fps > 0 ? counter.Fps() >= fps : counter.Fps() > counter.AverageFPS() - (counter.AverageFPS() - counter.MinFPS()) / 4;
}

void HXProvidersManager::StartNext()
{
    Tags& line = providerToInitOnStart.empty() ? providerToInit : providerToInitOnStart;
    if (line.empty())
        return; // the last one was excluded in the meantime
    // Copied and removed before the event, so that a handler can change the queues or exclude this
    // provider. The record is passed as a copy for the same reason.
    const std::string tag = line.front();
    line.erase(line.begin());
    ProviderWanted.Raise(tag, HXProvider(providersData.at(tag)));
}

void HXProvidersManager::InitProvidersManually()
{
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    if (IsStartedManually() && consents)
        NowOrOnce(consents->ConsentsReady(), consents->ConsentsReadyEvent, [this] {
            // Skips the pause, gameplay and frame rate checks of CanStartNow. Tags that a handler
            // queues meanwhile are started too.
            while (!providerToInitOnStart.empty() || !providerToInit.empty())
                StartNext();
        });
}

// The player's consent

void HXProvidersManager::ConsentChange()
{
    using enum ConsentManager::ConsentType;
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    for (const auto& [tag, provider] : providers)
        if (IConsent* asking = dynamic_cast<IConsent*>(provider.Get()))
        {
            // One advertising interface is enough to make the advertisement consent decide,
            // whatever else the provider does.
            const bool isAd = dynamic_cast<IBannerProvider*>(provider.Get()) || dynamic_cast<IAdsProvider*>(provider.Get()) ||
                              dynamic_cast<IVideoAds*>(provider.Get());
            asking->ChangeConsent(consents->HasConsent(isAd ? advertisements : analytics));
        }
}
