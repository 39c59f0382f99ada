/*
 * Passes the library's events on as the provider's own, and tracks a banner that may still be
 * loading. Initialize makes all the connections. ShowBanner either shows the cached banner or
 * marks one as loading; OnBannerAdLoaded ends that wait.
 */
#include "SupersonicProvider.h"

namespace
{
const engine::Registered<SupersonicProvider> registered;
const std::string tag = "SS";
}

void SupersonicProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    ProviderBase::Initialize(parent, ids);
    On(library.InterstitialAdReady, [this] { Report("OnInterstitialCachedSuccessfulEvent", InterstitialCachedSuccessfulEvent, tag); });
    On(library.InterstitialAdOpened, [this] { Report("OnInterstitialDisplayEvent", InterstitialDisplayEvent, tag); });
    On(library.InterstitialAdClicked, [this] { Report("OnInterstitialClickedEvent", InterstitialClickedEvent, tag); });
    On(library.InterstitialAdClosed, &SupersonicProvider::OnInterstitialAdClosed);
    // A reward ends the ad just as closing does. If both arrive, EndOfAdEvent is raised for the
    // first alone, since the handler clears IsAdShowed.
    On(library.InterstitialAdRewarded, &SupersonicProvider::OnInterstitialAdClosed);
    On(library.RewardedVideoAdOpened, [this] { Report("OnVideoDisplayEvent", VideoDisplayEvent, tag); });
    On(library.VideoAvailabilityChanged, [this](bool isAvailable) {
        if (isAvailable)
            Report("OnVideoCachedSuccessfulEvent", VideoCachedSuccessfulEvent, tag);
        else
            Report("OnVideoCachedFailEvent", VideoCachedFailEvent, tag);
    });
    On(library.BannerAdLoaded, &SupersonicProvider::OnBannerAdLoaded);
    On(library.BannerAdClicked, [this] { ClickOnBannerEvent.Raise("IronSource"); });
}

void SupersonicProvider::OnInterstitialAdClosed()
{
    if (std::exchange(IsAdShowed, false))
        EndOfAdEvent.Raise();
}

bool SupersonicProvider::ShowBanner(BannerPosition)
{
    if (isBannerCaching)
        return false;
    shouldHideBanner = false;
    IsBannerShowed = isBannerCached;
    isBannerCaching = !isBannerCached;
    return true;
}

bool SupersonicProvider::HideBanner()
{
    // A banner that is still loading can't be taken away yet, so the wish is kept and
    // OnBannerAdLoaded carries it out.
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
    if (std::exchange(shouldHideBanner, false))
        TakeBannerAway();
}

void SupersonicProvider::TakeBannerAway()
{
    // isBannerCached stays set, so the next ShowBanner shows the banner at once instead of waiting
    // for another load.
    IsBannerShowed = false;
    RaiseLater(BannerHideEvent);
}
