/*
 * Puts full-screen ads, banners, rewarded videos and offer walls behind one set of calls. OnCreate
 * makes the helper for each and subscribes to new providers and new configurations. Calls go down
 * to the helpers, for full-screen ads together with the sequence chosen by name. Events come back
 * up from the providers, which are wired by the interfaces they implement, and go on to the
 * trackers, the helpers and HubrexEvents.
 */
#include "AdServices.h"

#include "HXBannersMechanism.h"
#include "HXFreePointsEarning.h"
#include "HXInterstitials.h"
#include "HXProvidersManager.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/RemoteConfig.h"

#include <algorithm>

using TXSDK::Utils::TXLogger;

namespace
{
bool IsFirstAdOn()
{
    // Looked up on each call, so the component may be absent, or come and go while the game runs.
    const engine::Handle<IFirstAd> first = engine::World::Current().Find<IFirstAd>();
    return first && first->FirstInterstitialOn;
}
}

void AdServices::OnCreate()
{
    // This must come before LoadSequences, which asks the platform for the localization.
    platform = FindAbove<PlatformBase>();
    engine::World& world = engine::World::Current();
    banners = world.New<HXBannersMechanism>("HXBannersMechanism", &Object());
    videos = world.New<HXFreePointsEarning>("HXFreePointsEarning", &Object());
    interstitials = world.New<HXInterstitials>("HXInterstitials", &Object());
    providers = world.New<HXProvidersManager>("HXProvidersManager", &Object());
    On(providers->ProviderAdded, &AdServices::OnProviderAdded);
    On(RemoteConfig::Instance().LoadSequencesEvent, &AdServices::LoadSequences);
    // An empty configuration gives each fixed sequence its "Empty" entry, so there is something to
    // take before the real one arrives.
    LoadSequences({});
}

void AdServices::SetConfiguration()
{
    // Without the parameter the delay stays as it is, and unreadable text gives 1.5 seconds. Zero
    // or less is accepted and turns off the repeats in TryCacheUntilSuccess.
    if (const std::string delay = HubrexBase::GetRemoteParameter("HX_VIDEO_DELAY"); !delay.empty())
        autoCacheDelay = engine::ParseFloat(delay).value_or(1.5f);
    // Loading comes before HubrexIsStarted because it records in AdPull::usedTags which providers
    // the sequences name.
    LoadSequences(RemoteConfig::Instance().RemoteParameters);
    providers->HubrexIsStarted();
}

void AdServices::InitProvidersManually() { providers->InitProvidersManually(); }

void AdServices::LoadSequences(const AdSequences::Dictionary& config)
{
    sequences.LoadSequences(config, platform->GetDeviceLocalization());
}

// Events from providers

void AdServices::OnProviderAdded(Text tag, IProvider& provider)
{
    // Wiring a provider again would handle each of its events twice. The tag it was first added
    // with remains the one its full-screen ads are tracked under.
    if (std::ranges::find(wired, &provider) != wired.end())
        return; // already known by another tag
    wired.push_back(&provider);
    // The interfaces are tested one by one, since a provider may implement several and needs the
    // wiring for each.
    if (IInterstitialTracking* tracking = dynamic_cast<IInterstitialTracking*>(&provider))
        Track(tag, provider, *tracking);
    if (IVideoTracking* tracking = dynamic_cast<IVideoTracking*>(&provider))
        Track(provider, *tracking);
    if (IAdsProvider* screens = dynamic_cast<IAdsProvider*>(&provider))
    {
        On(screens->EndOfAdEvent, [this] { interstitials->EndOfAd(); });
        On(screens->AdFailEvent, [this] { interstitials->AdFail(); });
        On(screens->EndOfMoreGamesEvent, [this] { interstitials->EndOfMoreGames(); });
    }
    if (ITouchesDisablingPossible* overlay = dynamic_cast<ITouchesDisablingPossible*>(&provider))
    {
        On(overlay->TouchesEnableEvent, [] { HubrexEvents::EnableAllTouchesEvent.Raise(); });
        On(overlay->TouchesDisableEvent, [] { HubrexEvents::DisableAllTouchesEvent.Raise(); });
    }
    if (IBannerProvider* strips = dynamic_cast<IBannerProvider*>(&provider))
        banners->AdProvider(*strips);
    videos->AddNewProvider(tag, provider);
}

/// Full-screen ads are tracked under the provider's own tag, videos under the tag that comes with the event.
void AdServices::Track(Text ownTag, const IProvider& provider, IInterstitialTracking& tracking)
{
    using enum HXAdType;
    // Read once, when the provider is wired: a later change to TracksItself has no effect. It
    // governs only the tracker; the HubrexEvents below are raised in either case.
    const bool isCounted = !provider.TracksItself;
    On(tracking.InterstitialCachedSuccessfulEvent, [](Text tag) { HubrexEvents::InterstitialAvailableEvent.Raise(tag); });
    On(tracking.GetInterstitialRequestEvent, [=, own = ownTag](Text tag, Text variant) {
        if (isCounted)
            HXAdTracker::TrackRequest(own, interstitial, {}, variant);
        HubrexEvents::InterstitialRequestedEvent.Raise(tag);
    });
    On(tracking.InterstitialDisplayEvent, [=, this, own = ownTag](Text tag) {
        // Unlike a request, this event carries no variant, so it is taken from LastAd(). The
        // helper must have set lastAd by then, or the display is tracked as "unrecognized".
        if (isCounted)
            HXAdTracker::TrackDisplay(own, interstitial, {}, LastAd()->Variant());
        HubrexEvents::InterstitialDisplayedEvent.Raise(tag);
    });
    On(tracking.InterstitialClickedEvent, [=, this, own = ownTag](Text tag) {
        if (isCounted)
            HXAdTracker::TrackClick(own, interstitial, {}, LastAd()->Variant());
        HubrexEvents::InterstitialClickedEvent.Raise(tag);
    });
}

void AdServices::Track(const IProvider& provider, IVideoTracking& tracking)
{
    using enum HXAdType;
    const bool isCounted = !provider.TracksItself;
    On(tracking.VideoCachedSuccessfulEvent, [](Text tag) { HubrexEvents::VideoAvailableEvent.Raise(tag); });
    On(tracking.GetVideoRequestEvent, [=](Text tag, Text variant) {
        if (isCounted)
            HXAdTracker::TrackRequest(tag, video, {}, variant);
        HubrexEvents::VideoRequestedEvent.Raise(tag);
    });
    On(tracking.VideoDisplayEvent, [=, this](Text tag) {
        // The variant is that of the video the helper holds at this moment, or "unrecognized" if
        // it has none.
        if (isCounted)
            HXAdTracker::TrackDisplay(tag, video, {}, LastVideo()->Variant());
        HubrexEvents::VideoDisplayedEvent.Raise(tag);
    });
    On(tracking.VideoClickEvent, [=, this](Text tag) {
        if (isCounted)
            HXAdTracker::TrackClick(tag, video, {}, LastVideo()->Variant());
        HubrexEvents::VideoClickedEvent.Raise(tag);
    });
}

engine::Routine AdServices::EndActivity(int activityId, float seconds)
{
    // The activity ends after a set time, whatever has become of the work it stands for.
    co_await engine::RealSeconds(seconds);
    HXActivityTracker::StopTrackPluginActivity(activityId);
}

// Full-screen ads

void AdServices::ShowAdIfPossible() { interstitials->Show(sequences.adSequence, "AD_SEQUENCE"); }
// An unknown name shows the standard sequence, but the helper is still given the name that was
// asked for.
void AdServices::ShowAdWithVariant(Text variant) { interstitials->Show(sequences.GetVariant(variant), variant); }
bool AdServices::IsAdCached(Text variant) { return interstitials->IsCached(sequences.GetVariant(variant)); }
void AdServices::CacheAdWithVariant(Text variant) { interstitials->Cache(sequences.GetVariant(variant)); }
void AdServices::ShowCachedAdWithVariant(Text variant) { interstitials->ShowCached(sequences.GetVariant(variant), variant); }

void AdServices::TryShowFirstAd()
{
    // The flag is cleared before the parameters are read, so a call that they turn down uses up
    // the attempt too. Only the exact text "TRUE" counts: with "true" or nothing in HX_AD_ON_START
    // no ad is shown.
    if (!std::exchange(tryToShowFirstAd, false) || HubrexBase::GetParameter("HX_CP_START_ON") == "TRUE" ||
        HubrexBase::GetRemoteParameter("HX_AD_ON_START") != "TRUE")
        return;
    TXLogger::Info("PlatformHubrex :: TryShowFirstAd :: Showing New AD");
    // If the configuration has no GAME_START variant, the standard sequence is used.
    ShowAdWithVariant("GAME_START");
}

void AdServices::CacheSaveAd()
{
    // Casting a null pointer gives null, so this one test covers both an absent provider and one
    // that can't cache.
    if (ICachedInterstitial* own = dynamic_cast<ICachedInterstitial*>((*providers)["AA"].Get()))
    {
        own->CacheInterstitial("save");
        NoteActivity(HXActivityTracker::StartTrackPluginActivityAndGetId(HXActivityType::cache_interstitial, "AA"));
    }
}

bool AdServices::IsAdVisible() { return interstitials->IsShown() || IsFirstAdOn(); }

void AdServices::BlockAllAds()
{
    // Set first, so that IsShowingBannerPossible already refuses while the banner and the ad are
    // being closed.
    blockAllAds = true;
    banners->HideBannerIfShowed();
    interstitials->KillShowedAd();
}

void AdServices::ShowMoreGames()
{
    // Tracked before the call, so this counts requests, whatever comes of them.
    HXAdTracker::TrackShowMG();
    interstitials->ShowMoreGames(sequences.moreGamesSequence);
}

// Banners

void AdServices::ShowBannerWithVariant(Text variant, BannerPosition position) { banners->ShowBannerWithVariant(variant, position); }
void AdServices::HideBanner() { banners->HideBanner(); }
bool AdServices::IsBannerVisible() { return banners->IsBannerVisible(); }

bool AdServices::IsShowingBannerPossible() const
{
    const RemoteConfig& config = RemoteConfig::Instance();
    // All conditions are evaluated before one is picked, so each must be valid to ask even when an
    // earlier one holds. Their order only decides which message is logged. In the last one, a
    // delay of 60 refuses at a time played of 45 and no longer at 60.
    const std::pair<bool, std::string> reasons[] = {
        // an empty one isn't logged
        {videos->IsDisplayed(), "Now VIDEO AD or OFFER WALL is displayed must wait some time before this will hide"},
        {!platform->IsFunctionalityEnable(HXFunctionality::banners), "IsShowingBannerPossible BANNERS ARE DISABLED"},
        {banners->IsBannerShowed(), "IsShowingAdsPossible FALSE, BANNERS Is SHOWED, you can's show banner again"},
        {!config.XmlWasRead, "XML was not read, wait for reading xml or error from server"},
        {!platform->IsInitialized(), "Hubrex is still not initialized, wiat some moment, initialization in progress."},
        {interstitials->IsShown(), "Now Ad is displayed wait before showing banner"},
        {IsFirstAdOn(), "Now cross promo is displayed must wait some time before banner will show"},
        {blockAllAds, "Now all ads are blocked, we must wait before showing banner"},
        {etceteraDisplayed, "Now etcetera is displayedmust wait some time before game center will hide"},
        {config.NoAdsInFirstSession && platform->IsFirstSession(), ""},
        {config.DelayBeforeFirstAd > 0 && config.DelayBeforeFirstAd > platform->TimePlayed(),
         "On first session noads and additionly you must wait " + engine::ToText(config.DelayBeforeFirstAd) + "before you can see banner"},
    };
    // Finds the first condition that holds. Reaching the end means that nothing speaks against a
    // banner.
    const auto reason = std::ranges::find(reasons, true, &std::pair<bool, std::string>::first);
    if (reason != std::end(reasons) && !reason->second.empty())
        TXLogger::Info(reason->second);
    return reason == std::end(reasons);
}

// Rewarded videos and offer walls

bool AdServices::IsAnyVideoAdAvaileable(Text variant, bool isVideoCaching)
{
    // Videos that are switched off are refused here only during a review. Otherwise the helper
    // alone decides.
    if (platform->IsInReview() && !platform->IsFunctionalityEnable(HXFunctionality::videos))
        return false;
    return videos->IsAnyVideoAdAvailable(variant, isVideoCaching);
}

void AdServices::ShowVideoForCoin(Text variant)
{
    // A missing manager counts as consents that aren't ready. The request then fails through the
    // event that WaitForVideoFail raises, not through a result.
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    if (!consents || !consents->ConsentsReady())
    {
        StartRoutine(WaitForVideoFail());
        return;
    }
    // The banner has to go before the video starts; on the failure path above it is left alone.
    banners->HideBannerIfShowed();
    videos->ShowVideoForCoin(variant);
}

engine::Routine AdServices::WaitForVideoFail()
{
    // Waiting for the end of the frame lets ShowVideoForCoin return to its caller before the
    // failure is announced.
    co_await engine::EndOfFrame();
    banners->BannerCanBeShowed();
    HubrexEvents::FailWhileWathchingVideoEvent.Raise();
}

void AdServices::CacheVideo(Text variant) { StartRoutine(TryCacheUntilSuccess(variant), "cache " + variant); }

// The variant is taken by value because the routine outlives the call that started it, and a
// reference could dangle after the first wait.
engine::Routine AdServices::TryCacheUntilSuccess(std::string variant)
{
    // The check comes before the wait, so there is at least one try: with a delay of 1.5, at about
    // 0, 1.5 and 3 seconds. The delay is read anew on each pass, so a new configuration affects a
    // running routine, and zero ends it.
    while (!IsAnyVideoAdAvaileable(variant, true) && autoCacheDelay > 0)
        co_await engine::RealSeconds(autoCacheDelay);
}

void AdServices::ShowOfferWall(Text variant) { videos->ShowOfferWall(variant); }
void AdServices::GetOfferWallPoints(Text variant) { videos->GetOfferWallPoints(variant); }

// The last ad of each kind

namespace
{
std::shared_ptr<Ad> OrEmpty(const std::shared_ptr<Ad>& ad)
{
    static const auto none = std::make_shared<Ad>("Empty");
    return ad ? ad : none;
}
}

// These three return the shared entry, not a copy, so a later AdShowed is visible through it.
std::shared_ptr<Ad> AdServices::LastAd() const { return OrEmpty(interstitials->lastAd); }
std::shared_ptr<Ad> AdServices::LastBanner() const { return OrEmpty(banners->GetActualBanner()); }
std::shared_ptr<Ad> AdServices::LastVideo() const { return OrEmpty(videos->GetActualVideo()); }
