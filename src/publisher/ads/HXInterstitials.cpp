/*
 * Shows full-screen ads one at a time, replaces those that fail and preloads others. A request
 * walks through its sequence until a provider accepts; from then on adShowed is blocked and lastAd
 * names the ad, until EndOfAd, AdFail or EndOfMoreGames releases it. AdFail may start a
 * replacement through the same path, with failCounter limiting how many one request gets.
 * Preloading keeps its own failure counts in interstitialSemafor, which are cleared once an ad
 * turns out to be cached.
 */
#include "HXInterstitials.h"

#include "AdServices.h"
#include "HXBannersMechanism.h"
#include "HXProvidersManager.h"
#include "base/util/TXLogger.h"
#include "engine/data/Text.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/analytics/HubrexAnalytics.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/RemoteConfig.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

using TXSDK::Utils::TXLogger;

namespace
{
/// Whether the publisher's own ad replaces one that failed.
bool SavesWithCrossPromo() { return engine::Upper(HubrexBase::GetRemoteParameter("HX_SAVE_CP")) != "FALSE"; }

/// Whether the consent window is open; no ad may cover it.
bool IsPlayerAsked()
{
    const engine::Handle<Trevalo::MenuWindow> question = Trevalo::MenuManager::Instance().GetMenu("Consent");
    // A menu that isn't found counts as closed.
    return question && question->IsOpenOrOpening();
}
}

void HXInterstitials::OnCreate() { ads = FindAbove<AdServices>(); }

// Showing

void HXInterstitials::Show(AdSequenceReader& sequence, const std::string& requestedVariant) { Show(sequence, requestedVariant, false); }
void HXInterstitials::ShowCached(AdSequenceReader& sequence, const std::string& requestedVariant)
{
    // Show takes the queue as it stands, while cached ads are put in order of priority before each
    // request.
    sequence.SortByPriorities();
    Show(sequence, requestedVariant, true);
}

void HXInterstitials::Show(AdSequenceReader& sequence, const std::string& requestedVariant, bool isCached)
{
    // A refused request still raises the failure event, so the caller gets an answer.
    if (ads->IsAdVisible() || HubrexBase::IsInGameplay() || IsPlayerAsked())
        return HubrexEvents::AdFailEvent.Raise();
    HubrexEvents::InterstitialWillShowEvent.Raise();
    // Replacements are counted per request; TryShowSaveAd relies on this restart.
    failCounter = 0;
    isCachedAd = isCached;
    const Try invoke = isCached ? &HXInterstitials::TryInvokeCachedAd : &HXInterstitials::TryInvokeAd;
    if (const std::shared_ptr<Ad> shown = sequence.GetNextThat([&](const std::shared_ptr<Ad>& ad) { return (this->*invoke)(ad); }))
        HubrexAnalytics::LogEvent("SHOW_INTERSTITIAL", {{"variant", requestedVariant}, {"AD", shown->Name}});
    else if (!isCached || !SavesWithCrossPromo() || !TryShowCachedSaveAA())
        HubrexEvents::AdFailEvent.Raise();
}

bool HXInterstitials::TryInvokeAd(const std::shared_ptr<Ad>& ad)
{
    if (!ads->providers->ContainsKey(ad->Name))
    {
        TXLogger::Info("TryInvokeAd :: adsProviders don't contains ad with name " + ad->Name);
        return false;
    }
    if (!TryShowAd(*ad))
    {
        TXLogger::Info("TryInvokeAd :: impossible to show ad with name " + ad->Name);
        return false;
    }
    // Blocked only once the provider has accepted, so a refused entry leaves nothing to release.
    // lastAd is what AdFail and KillShowedAd go by later.
    adShowed.Block();
    lastAd = ad;
    HXActivityTracker::StartTrackPluginActivityAndGetId(HXActivityType::show_interstitial, ad->Name);
    TXLogger::Info("TRY SHOW AD " + ad->Name);
    return true;
}

bool HXInterstitials::TryInvokeCachedAd(const std::shared_ptr<Ad>& ad)
{
    ICachedInterstitial* provider = CacheOf(*ad, "TryInvokeCachedAd");
    if (!provider || !provider->IsInterstitialCached())
    {
        if (provider)
            TXLogger::Info("TryInvokeCachedAd :: provider " + ad->Name + " is not cached ");
        return false;
    }
    // A cached ad proves that preloading worked, so its earlier attempts no longer count towards a
    // ban.
    interstitialSemafor.UnBanAd(ad->Name);
    return TryInvokeAd(ad);
}

bool HXInterstitials::TryShowAd(Ad& ad) { return Show(ad, &IAdsProvider::ShowAd); }
bool HXInterstitials::TryShowMoreGames(Ad& ad)
{
    TXLogger::Info("TryInvokeMoreGames: " + ad.Name, TXSDK::Utils::Enums::HXLogLevel::LOW);
    TXLogger::Info("TryShowMoreGames: " + ad.Name, this);
    return Show(ad, &IAdsProvider::ShowMoreGames);
}

bool HXInterstitials::Show(Ad& ad, bool (IAdsProvider::*show)(const std::string&))
{
    IAdsProvider* provider = dynamic_cast<IAdsProvider*>((*ads->providers)[ad.Name].Get());
    if (!provider)
        return false;
    // The banner goes before the provider is asked. HideBannerIfShowed keeps the game's wish for
    // one, which lets BannerCanBeShowed bring it back after the ad.
    ads->banners->HideBannerIfShowed();
    if (!(provider->*show)(ad.Variant()))
        return false;
    ad.AdShowed();
    return true;
}

void HXInterstitials::ShowMoreGames(AdSequenceReader& sequence)
{
    TXLogger::Info("ShowMoreGames");
    if (IsShown() || HubrexBase::IsInGameplay())
        return;
    HubrexEvents::InterstitialWillShowEvent.Raise();
    isCachedAd = false;
    // Unlike Show, a search without success ends quietly, with no failure event.
    if (const std::shared_ptr<Ad> shown = sequence.GetNextThat([this](const std::shared_ptr<Ad>& ad) { return TryShowMoreGames(*ad); }))
    {
        adShowed.Block();
        lastAd = shown;
        TXLogger::Info("TRY SHOW AD " + shown->Name);
    }
}

// The end of an ad

void HXInterstitials::EndOfAd()
{
    // The event may come before any ad was shown, when lastAd is still null.
    if (lastAd)
        HXActivityTracker::StopTrackPluginActivity(HXActivityType::show_interstitial, lastAd->Name);
    // Released before the event is raised, so that listeners no longer find this ad counted as
    // shown.
    adShowed.Unblock();
    HubrexEvents::EndOfAdEvent.Raise();
    ads->banners->BannerCanBeShowed();
}

void HXInterstitials::AdFail()
{
    if (lastAd)
        HXActivityTracker::StopTrackPluginActivity(HXActivityType::show_interstitial, lastAd->Name);
    // Past this point an ad was accepted, so lastAd is set. Other failures change nothing more.
    if (!IsShown())
        return;
    adShowed.Unblock();
    // During gameplay no replacement is tried, and the failure is reported below.
    if (HubrexBase::GetGameState() != HXGameState::gameplay && !HubrexBase::IsInGameplay())
    {
        TXLogger::Info("TRY SHOW SAVE AD with actual ad with fail =" + lastAd->Name);
        const engine::Handle<IFirstAd> first = engine::World::Current().Find<IFirstAd>();
        // Reading the flag also clears it, so it suppresses one failure: no replacement and no
        // failure event, just the banner again.
        if (first && std::exchange(first->CancelFail, false))
        {
            TXLogger::Info("Cancel Fail, after start CP");
            return ads->banners->BannerCanBeShowed();
        }
        // A replacement keeps the request open: neither the event nor the banner follows until the
        // replacement itself ends or fails.
        if (TryShowSaveAd())
            return;
    }
    ads->banners->BannerCanBeShowed();
    HubrexEvents::AdFailEvent.Raise();
}

void HXInterstitials::EndOfMoreGames()
{
    adShowed.Unblock();
    ads->banners->BannerCanBeShowed();
}

/// Tries to replace the ad that failed.
bool HXInterstitials::TryShowSaveAd()
{
    // Tested first, so it applies to cached ads too. The counter goes from 0 to 1 with the first
    // attempt; if the replacement fails as well, AdFail comes back here with 1 and gets no other.
    if (SavesWithCrossPromo())
        return failCounter++ == 0 && TryShowCachedSaveAA();
    if (isCachedAd || RemoteConfig::Instance().DoubleAdsOn)
        return false;
    // Without a configured sequence two replacements are allowed, for counter values 0 and 1; with
    // one, a single search through it.
    if (HubrexBase::GetRemoteParameter("SAVE_ADS_SEQUENCE").empty())
        return failCounter++ < 2 && TryFixedSaveAds();
    return failCounter++ == 0 &&
           ads->sequences.saveAdsSequence.GetNextThat([this](const std::shared_ptr<Ad>& ad) { return TryInvokeAd(ad); });
}

// TryInvokeAd updates lastAd, so the tags alternate. If an ad other than "CB" fails, "CB" is
// tried; if that fails too, "RM" follows, and after it the counter stops the chain.
bool HXInterstitials::TryFixedSaveAds() { return TryInvokeAd(ads->sequences.saveAdsSequence.NewAd(lastAd->Name == "CB" ? "RM" : "CB")); }

// Works only if this ad was preloaded earlier; it doesn't wait for one.
bool HXInterstitials::TryShowCachedSaveAA() { return TryInvokeCachedAd(ads->sequences.saveAdsSequence.NewAd("AA")); }

void HXInterstitials::KillShowedAd()
{
    if (!IsShown())
        return;
    TXLogger::Info("You still display ad " + lastAd->Name + " if possible Hubrex will kill this");
    // Providers without this interface keep their ad open. adShowed stays blocked here, as it is
    // released by the events that end an ad.
    if (IKillShowedAd* provider = dynamic_cast<IKillShowedAd*>((*ads->providers)[lastAd->Name].Get()))
        provider->KillShowedAd();
}

// Preloading

void HXInterstitials::Cache(AdSequenceReader& sequence)
{
    // Handles at most two entries for each call, best priorities first. With A cached, B banned
    // and C ready to load, A counts as the first, B is passed over and C is the second.
    sequence.SortByPriorities();
    int handled = 0;
    for (int i = 0; i < sequence.Count(); ++i)
    {
        const std::shared_ptr<Ad> ad = sequence.GetNextAd();
        if (handled == 2)
            return; // this entry is now at the end of the queue without having been handled
        if (IsAdCached(*ad))
            interstitialSemafor.UnBanAd(ad->Name);
        else if (IsCacheAvaileable(*ad))
            CacheAd(*ad);
        else
            continue;
        ++handled;
    }
}

bool HXInterstitials::IsCached(const AdSequenceReader& sequence)
{
    // Looks entries up by index, which leaves the order of the queue alone.
    for (int i = 0; i < sequence.Count(); ++i)
        if (IsAdCached(*sequence.Item(i)))
            return true;
    return false;
}

ICachedInterstitial* HXInterstitials::CacheOf(const Ad& ad, const std::string& question)
{
    const engine::Handle<IProvider> provider = (*ads->providers)[ad.Name];
    // Casting a null pointer gives null, so a missing provider needs no test before this line; the
    // tests below only choose the message.
    ICachedInterstitial* cache = dynamic_cast<ICachedInterstitial*>(provider.Get());
    if (!provider)
        TXLogger::Info(question + " :: adsProviders don't contains ad with name " + ad.Name);
    else if (!cache)
        TXLogger::Info(question + " :: provider " + ad.Name + " doesn't implement ICachedInterstitial");
    return cache;
}

bool HXInterstitials::IsAdCached(const Ad& ad)
{
    ICachedInterstitial* provider = CacheOf(ad, "IsAdCached");
    return provider && provider->IsInterstitialCached();
}

bool HXInterstitials::IsCacheAvaileable(const Ad& ad)
{
    if (!CacheOf(ad, "IsCacheAvailable"))
        return false;
    // This question has a side effect: for a tag that already has a failure it adds another, so
    // ask it only when about to load.
    if (!interstitialSemafor.IsAdBanned(ad.Name))
        return true;
    TXLogger::Info("IsCacheAvailable :: provider " + ad.Name + " is blocked, to manny time try cache without success ");
    return false;
}

void HXInterstitials::CacheAd(const Ad& ad)
{
    // The cast to a reference throws if the provider can't cache, so call this only after
    // IsCacheAvaileable has agreed, as Cache does.
    dynamic_cast<ICachedInterstitial&>(*(*ads->providers)[ad.Name]).CacheInterstitial(ad.Variant());
    // Each request counts as a failure in advance, until the ad is found cached. If it isn't by
    // the next round, IsAdBanned adds one and this line another, so a count of 1 becomes 3,
    // provided the limit is above 1.
    interstitialSemafor.BanAd(ad.Name);
    ads->NoteActivity(HXActivityTracker::StartTrackPluginActivityAndGetId(HXActivityType::cache_interstitial, ad.Name));
}
