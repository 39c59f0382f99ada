/*
 * Tries the ads of a sequence until a provider accepts one, then lets the providers' events decide
 * what comes next. A hide or failure event clears isBannerShowed, after which BannerCanBeShowed or
 * a timed retry starts a new round with the stored variant and position. Two flags must stay
 * apart: isBannerOn is the game's wish and outlives a hidden banner, while isBannerShowed follows
 * what the providers accept and report.
 */
#include "HXBannersMechanism.h"

#include "AdServices.h"
#include "HXProvidersManager.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/analytics/HubrexAnalytics.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/support/ServiceRandom.h"

using TXSDK::Utils::TXLogger;

void HXBannersMechanism::OnCreate()
{
    ads = FindAbove<AdServices>();
    On(PlatformBase::ConfigurationWasChangedEvent, &HXBannersMechanism::SetConfiguration);
}

void HXBannersMechanism::SetConfiguration()
{
    // An empty parameter keeps the current value, while text that can't be parsed sets the
    // default.
    const auto read = [](const char* key, float& target, float otherwise) {
        if (const std::string text = HubrexBase::GetRemoteParameter(key); !text.empty())
            target = engine::ParseFloat(text).value_or(otherwise);
    };
    read("HX_BANNER_TRY_AGAIN_TIME", tryAgainBannerTime, defaultAgainTime);
    read("HX_BANNER_SEQUENCE_DELAY", sequenceDelay, 0);
}

void HXBannersMechanism::AdProvider(IBannerProvider& provider)
{
    On(provider.BannerHideEvent, &HXBannersMechanism::OnBannerHide);
    On(provider.BannerIsNotShownEvent, &HXBannersMechanism::OnBannerIsNotShown);
    On(provider.ClickOnBannerEvent, &HXBannersMechanism::BannerClick);
}

// Showing

void HXBannersMechanism::ShowBannerWithVariant(const std::string& variant, BannerPosition position)
{
    // The pending retry will serve this request with the variant and position stored earlier; the
    // new ones are dropped.
    if (isBannerOn && again.IsRunning())
        return;
    actualPosition = position;
    actualVariant = variant;
    isBannerOn = true;
    tryReloadBanner = false;
    if (!ads->IsShowingBannerPossible())
        return isBannerShowed ? void() : TryAgain();

    AdSequences::Table& sequences = ads->sequences.bannerSequences;
    const auto own = sequences.find(variant);
    AdSequenceReader& sequence = own != sequences.end() ? own->second : sequences["DEFAULT"];
    sequence.SortByPriorities();
    if (!sequence.GetNextThat([this](const std::shared_ptr<Ad>& ad) { return TryShowBanner(ad); }))
        return TryAgain();
    if ((tryReloadBanner = sequenceDelay > 0))
        StartRoutine(WaitAndReloadNewBanner(), "WaitAndReloadNewBanner");
}

bool HXBannersMechanism::TryShowBanner(const std::shared_ptr<Ad>& ad)
{
    const engine::Handle<IProvider> provider = (*ads->providers)[ad->Name];
    IBannerProvider* banners = dynamic_cast<IBannerProvider*>(provider.Get());
    // The order matters: IsAdBanned may add to a failure count, so it is asked only about an
    // enabled banner provider, and Show comes last because it really requests the banner.
    if (!banners || !banners->IsBannerEnable || bannerSemafor.IsAdBanned(ad->Name) || !Show(*banners, *ad, actualPosition))
        return false;
    TXLogger::Info("BANNER SHOWED " + ad->Name);
    ad->AdShowed();
    isBannerShowed = true;
    actualBanner = ad;
    HXActivityTracker::StartTrackPluginActivityAndGetId(HXActivityType::show_banner, ad->Name);
    if (!provider->TracksItself)
    {
        HXAdTracker::TrackRequest(ad->Name, HXAdType::banner, {}, ad->Variant());
        HXAdTracker::TrackDisplay(ad->Name, HXAdType::banner, {}, ad->Variant());
    }
    return true;
}

/// An entry may name a location, and the share of its shows that use it.
bool HXBannersMechanism::Show(IBannerProvider& provider, const Ad& ad, BannerPosition position)
{
    ILocationBannersProvider* places = ad.Location.empty() ? nullptr : dynamic_cast<ILocationBannersProvider*>(&provider);
    // With a share of 0.3, a draw of 0.2 asks for the location and one of 0.7 goes on to the calls
    // below; without a share the location is used each time. A refusal at the location is final
    // for this entry.
    if (places && (ad.Percentage <= 0 || ServiceRandom().Unit() < ad.Percentage))
    {
        const bool isShown = places->ShowBannerWithLocation(ad.Location, position);
        if (isShown)
            HubrexAnalytics::LogEvent("ShowBanner", {{"provider", ad.Name}});
        return isShown;
    }
    IPercentageAds* shares = ad.Percentage > 0 ? dynamic_cast<IPercentageAds*>(&provider) : nullptr;
    return shares ? shares->ShowPercentageBanner(ad.Percentage, position) : provider.ShowBanner(position);
}

// Hiding

void HXBannersMechanism::HideBanner()
{
    isBannerOn = false;
    HideBannerIfShowed();
}

void HXBannersMechanism::HideBannerIfShowed()
{
    // Cleared first, or OnBannerHide would bring up the next banner as soon as this one is gone.
    tryReloadBanner = false;
    TakeAway();
}

/// BannerHideEvent follows once the banner is gone.
void HXBannersMechanism::TakeAway()
{
    if (!isBannerShowed)
        return;
    if (IBannerProvider* provider = dynamic_cast<IBannerProvider*>((*ads->providers)[ActualTag()].Get()))
        provider->HideBanner();
}

void HXBannersMechanism::BannerCanBeShowed()
{
    // After HideBanner the first test fails, so a retry that is still waiting ends without effect.
    if (isBannerOn && !isBannerShowed)
        ShowBannerWithVariant(std::string(actualVariant), actualPosition);
}

// Events from providers

void HXBannersMechanism::OnBannerHide()
{
    bannerSemafor.UnBanAd(ActualTag());
    HXActivityTracker::StopTrackPluginActivity(HXActivityType::show_banner, ActualTag());
    TXLogger::Info("HXBannerMechanism :: OnBannerHide :: tryReloadBanner=" + engine::ToText(tryReloadBanner));
    // Must come before BannerCanBeShowed, which does nothing while a banner counts as shown.
    isBannerShowed = false;
    if (tryReloadBanner)
        BannerCanBeShowed();
}

void HXBannersMechanism::OnBannerIsNotShown()
{
    TXLogger::Info("HXBannerMechanism FAIL WITH BANNER, ACTUAL=>" + ActualTag());
    bannerSemafor.BanAd(ActualTag());
    HXActivityTracker::StopTrackPluginActivity(HXActivityType::show_banner, ActualTag());
    isBannerShowed = false;
    TryAgain();
}

void HXBannersMechanism::BannerClick(const std::string& name)
{
    HubrexAnalytics::LogEvent("ClickBanner", {{"provider", name}});
    const engine::Handle<IProvider> provider = (*ads->providers)[ActualTag()];
    if (actualBanner && provider && !provider->TracksItself)
        HXAdTracker::TrackClick(ActualTag(), HXAdType::banner, {}, actualBanner->Variant());
}

// Retries and rotation

engine::Routine HXBannersMechanism::WaitOutsidePlay(float seconds)
{
    const float begin = GameTime().RealNow();
    // Waits at least one frame. With 0.75 seconds and gameplay that lasts another 10, it ends in
    // the first frame after gameplay.
    do
        co_await engine::EndOfFrame();
    while (GameTime().RealNow() - begin < seconds || HubrexBase::GetGameState() == HXGameState::gameplay);
}

engine::Routine HXBannersMechanism::TryShowBannerAgain()
{
    co_await WaitOutsidePlay(tryAgainBannerTime);
    TXLogger::Info("HXBannerMechanism :: TryShowBannerAgain");
    // This routine is still executing, so the handle is cleared before the call below; otherwise
    // ShowBannerWithVariant would take the retry for a pending one and return at once.
    again = {};
    BannerCanBeShowed();
}

engine::Routine HXBannersMechanism::WaitAndReloadNewBanner()
{
    co_await WaitOutsidePlay(sequenceDelay);
    // The flag may have been cleared during the wait, for example by HideBanner. If it still
    // stands, OnBannerHide finds it set and shows the next banner.
    if (tryReloadBanner)
        TakeAway();
}
