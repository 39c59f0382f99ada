/*
 * Translates the ironSource library's events into the provider's own events and keeps the state of
 * one banner. Initialize subscribes through Listen, and from then on the handlers follow whatever
 * the library raises. ShowBanner and HideBanner only change flags; OnBannerAdLoaded settles them
 * once a banner arrives, so a hide requested during loading takes effect after it.
 */
#include "SupersonicProvider.h"

#include "engine/data/Number.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<SupersonicProvider> registered;
const std::string tag = "SS";
}

void SupersonicProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    TXLogger::Info("START Init SuperSonic");
    ProviderBase::Initialize(parent, ids);
    Listen();
    TXLogger::Info("END Init SuperSonic");
}

void SupersonicProvider::Listen()
{
    const auto on = [this](engine::Event<>& told, const char* name, auto react) {
        // Copies name and react into the handler, because both are gone or out of scope once
        // Listen returns.
        On(told, [=] {
            TXLogger::Info(std::string("SupersonicProvider :: ") + name);
            react();
        });
    };
    on(library.InterstitialAdReady, "OnInterstitialAdReady",
       [this] { Report("OnInterstitialCachedSuccessfulEvent", InterstitialCachedSuccessfulEvent, tag); });
    on(library.InterstitialAdOpened, "OnInterstitialAdOpened",
       [this] { Report("OnInterstitialDisplayEvent", InterstitialDisplayEvent, tag); });
    on(library.InterstitialAdShowSucceeded, "OnInterstitialAdShowSucceeded", [] {});
    on(library.InterstitialAdClicked, "OnInterstitialAdClicked",
       [this] { Report("OnInterstitialClickedEvent", InterstitialClickedEvent, tag); });
    on(library.InterstitialAdClosed, "OnInterstitialAdClosed", [this] { OnInterstitialAdClosed(); });
    on(library.InterstitialAdRewarded, "OnInterstitialAdRewarded", [this] { OnInterstitialAdClosed(); });
    on(library.RewardedVideoAdOpened, "RewardedVideoAdOpenedEvent", [this] { Report("OnVideoDisplayEvent", VideoDisplayEvent, tag); });
    on(library.RewardedVideoAdClosed, "RewardedVideoAdClosedEvent",
       [this] { RaiseLater(VideoWatchingCaneceledEvent); }); // the library never reports a reward
    On(library.VideoAvailabilityChanged, [this](bool isAvailable) {
        TXLogger::Info("SupersonicProvider :: VideoAvailabilityChangedEvent :: " + engine::ToText(isAvailable));
        if (isAvailable)
            Report("OnVideoCachedSuccessfulEvent", VideoCachedSuccessfulEvent, tag);
        else
            Report("OnVideoCachedFailEvent", VideoCachedFailEvent, tag);
    });
    On(BannerHideEvent, [] { TXLogger::Info("SupersonicProvider OnBannerHide"); });
    On(library.BannerAdLoaded, &SupersonicProvider::OnBannerAdLoaded);
    On(library.BannerAdClicked, [this] { ClickOnBannerEvent.Raise("IronSource"); });
}

void SupersonicProvider::ShowVideoForCoin(Text)
{
    TXLogger::Info("SupersonicProvider :: ShowVideoForCoin");
    TXLogger::Info("SupersonicProvider :: showRewardedVideo FAIL");
    RaiseLater(FailWhileWathchingVideoEvent);
}

void SupersonicProvider::ShowVideoForCoin(Text variant, Text placement)
{
    TXLogger::Info("SupersonicProvider :: ShowVideoForCoin :: " + placement);
    Report("OnGetVideoRequestEvent", GetVideoRequestEvent, tag, variant);
    FalseBackFromBackgroundEvent.Raise();
    TXLogger::Info("SupersonicProvider :: showRewardedVideo OK");
}

void SupersonicProvider::OnInterstitialAdClosed()
{
    // Both the closed and the rewarded event lead here. The first one finds IsAdShowed true, sets
    // it to false and raises the end; a second one finds false and stays silent.
    if (std::exchange(IsAdShowed, false))
        EndOfAdEvent.Raise();
}

bool SupersonicProvider::ShowBanner(BannerPosition)
{
    if (isBannerCaching)
        return false;
    shouldHideBanner = false;
    // With a cached banner this gives shown = true and caching = false. Without one it gives shown
    // = false and caching = true, and the banner counts as shown only when OnBannerAdLoaded runs.
    IsBannerShowed = isBannerCached;
    isBannerCaching = !isBannerCached;
    return true;
}

bool SupersonicProvider::HideBanner()
{
    // While loading there is nothing to take away yet, so only the wish is noted.
    if (isBannerCaching)
        shouldHideBanner = true;
    else if (isBannerCached)
        TakeBannerAway();
    return true;
}

void SupersonicProvider::OnBannerAdLoaded()
{
    IsBannerShowed = isBannerCached = true;
    isBannerCaching = false;
    // Reading and clearing the flag together limits the hide to this one load. The banner stays
    // cached, so the next ShowBanner shows it without loading.
    if (std::exchange(shouldHideBanner, false))
        TakeBannerAway();
}

void SupersonicProvider::TakeBannerAway()
{
    IsBannerShowed = false;
    // IsBannerShowed is already false when listeners hear of the hiding at the end of the frame.
    RaiseLater(BannerHideEvent);
}
