#pragma once

#include "ProviderBase.h"

/// Events of the ironSource network's library. No desktop version exists, so none is raised.
struct SupersonicLibrary
{
    engine::Event<> InterstitialAdReady, InterstitialAdOpened, InterstitialAdShowSucceeded, InterstitialAdClicked, InterstitialAdClosed,
        InterstitialAdRewarded;
    engine::Event<> RewardedVideoAdOpened, RewardedVideoAdClosed;
    engine::Event<bool> VideoAvailabilityChanged;
    engine::Event<> BannerAdLoaded, BannerAdClicked;
};

/// Ads and banners of the ironSource network. Here it accepts an ad but never shows or ends it, so no sequence should name it.
class SupersonicProvider :
    public ProviderBase,
    public IBannerProvider,
    public IVideoTracking,
    public ITouchesDisablingPossible,
    public IAdsProvider,
    public ILocationAdsProvider,
    public IInterstitialTracking,
    public IConsent
{
public:
    SupersonicLibrary library;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
    void SetConsent(bool) override {}
    void ChangeConsent(bool) override {}
    bool ShowAd(Text) override { return true; }
    bool ShowAdWithLocation(Text) override { return IsAdShowed = true; }
    bool ShowMoreGames(Text) override { return false; }
    bool ShowMoreGamesWithLocation(Text) override { return false; }
    bool ShowBanner(BannerPosition) override;
    bool HideBanner() override;

    // Not an IVideoAds, so that nobody asks this provider for a video, which would never come.
    void ShowVideoForCoin(Text variant);
    void ShowVideoForCoin(Text variant, Text placement);
    engine::Event<> FailWhileWathchingVideoEvent;
    engine::Event<> VideoWatchingCaneceledEvent;

private:
    void Listen();
    void OnInterstitialAdClosed();
    void OnBannerAdLoaded();
    void TakeBannerAway();

    bool isBannerCached = false;
    bool isBannerCaching = false;
    bool shouldHideBanner = false; ///< hide the banner as soon as it is loaded
};
