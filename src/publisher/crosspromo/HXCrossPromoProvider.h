#pragma once

#include "HXCrossPromoMechanism.h"
#include "publisher/ads/adapters/ProviderBase.h"

/// Counts the ads that cover the screen, so that the game reacts to touches again only after the last one.
class HXTouchBlocks : public ITouchesDisablingPossible
{
protected:
    void OnTouchesDisable();
    /// Surplus calls are ignored.
    void OnTouchesEnable();

private:
    int touchesSemafor = 0;
};

/// Offers the publisher's other games as ads, "AA" in a sequence: full-screen pictures, banners and rewarded videos.
class HXCrossPromoProvider :
    public ProviderBase,
    public IAdsProvider,
    public ICachedInterstitial,
    public IBannerProvider,
    public IVideoAds,
    public IVideoTracking,
    public HXTouchBlocks
{
public:
    void Initialize(engine::SceneObject&, const std::vector<std::string>&) override; ///< does nothing: the provider starts with the SDK

    bool ShowAd(const std::string& variant) override;
    bool ShowMoreGames(const std::string&) override { return false; }
    void CacheInterstitial(const std::string& variant) override;
    bool IsInterstitialCached() override;

    bool ShowBanner(BannerPosition position) override;
    bool HideBanner() override;

    HXVideoAvailability Availability() const override { return HXVideoAvailability::after_cache; }
    bool IsVideoAvailable() override { return next.has_value(); }
    void CacheVideo(const std::string& variant) override;
    void ShowVideoForCoin(const std::string& variant) override;

protected:
    void OnCreate() override;

private:
    engine::Routine End(const engine::Event<>* outcome);
    void TellBanner(const engine::Event<>& outcome);
    void VideoCachedFailHandler();
    void VideoShownHandler();
    void OnVideoEnd(const engine::Event<>* cancelled);
    void VideoClickHandler();

    engine::Handle<HXCrossPromoMechanism> crossPromoMechanism;
    std::optional<HXShownCreative> next; ///< a video that can be shown
    std::string videoAdAppId;
    std::string lastVideoVariant = "START";
    bool isVideoOnScreen = false; ///< from the request on, even while it loads
};

/// Offers videos of other games as full-screen ads, "AAV" in a sequence.
class HXCrossPromoIVProvider :
    public ProviderBase,
    public IAdsProvider,
    public ICachedInterstitial,
    public IInterstitialTracking,
    public HXTouchBlocks
{
public:
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(const std::string& variant) override;
    bool ShowMoreGames(const std::string&) override { return false; }
    void CacheInterstitial(const std::string& variant) override;
    bool IsInterstitialCached() override;

private:
    void ClickHandler();
    void ClosedHandler();

    std::optional<HXShownCreative> next;
    std::string interstitialVideoAdAppId;
    std::string lastInterstitialVariant;
};
