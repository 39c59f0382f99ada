#pragma once

#include "ProviderBase.h"

/// Rewarded video events of the Audience Network's library, each with its placement. No desktop version exists, so none is raised.
struct FANLibrary
{
    using VideoEvent = engine::Event<const std::string&>;
    VideoEvent VideoDidLoad, VideoDidComplete, VideoWillClose, VideoDidClose, VideoDidFail, VideoDidClick, VideoWillLogImpression;
};

/// Ads, banners and rewarded videos of the Audience Network. Here it loads nothing, so an ad fails at the end of the frame.
class FANProvider :
    public ProviderBase,
    public IAdsProvider,
    public ILocationAdsProvider,
    public IBannerProvider,
    public ICachedInterstitial,
    public ITouchesDisablingPossible,
    public IInterstitialTracking,
    public IVideoAds,
    public IVideoTracking,
    public IVideoLocation
{
public:
    FANLibrary library;
    std::string videoId;
    std::string bannerPlacementID;
    std::string interstitialPlacementID;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(Text variant) override;
    bool ShowAdWithLocation(Text) override { return ShowAd({}); }
    void CacheInterstitial(Text variant) override;
    bool IsInterstitialCached() override { return false; }
    bool ShowMoreGames(Text) override;
    bool ShowMoreGamesWithLocation(Text location) override { return ShowMoreGames(location); }

    bool ShowBanner(BannerPosition) override { return isInitialized; }
    bool HideBanner() override { return false; } ///< no banner was ever visible

    HXVideoAvailability Availability() const override { return HXVideoAvailability::after_cache; }
    bool IsVideoAvailable() override { return true; }
    bool IsVideoAvailable(Text) override { return true; }
    void CacheVideo(Text) override {}
    void CacheVideo(Text, Text) override {}
    void ShowVideoForCoin(Text variant) override { ShowVideoForCoin(variant, videoId); }
    void ShowVideoForCoin(Text variant, Text placement) override;

private:
    bool ReadPlacements();
    void Listen();
    void OnVideoClose();
    void OnVideoFail();

    bool isInitialized = false;
    bool isCachingInterstitial = false; ///< requested once; no answer ever comes
    bool isVideoShowed = false;
    bool wasRewarded = false;
};
