#pragma once

#include "AdSequences.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

class HXBannersMechanism;
class HXFreePointsEarning;
class HXInterstitials;
class HXProvidersManager;
class PlatformBase;

/// Entry point for everything about ads. It also decides whether a banner may be shown now.
class AdServices : public engine::Component
{
public:
    using Text = const std::string&;

    // Full-screen ads
    void ShowAdIfPossible();
    void ShowAdWithVariant(Text variant);
    bool IsAdCached(Text variant);
    void CacheAdWithVariant(Text variant);
    void ShowCachedAdWithVariant(Text variant);
    bool IsAdVisible();
    /// Closes the current ad if its provider can, and keeps banners away until UnlockAllAds.
    void BlockAllAds();
    void UnlockAllAds() { blockAllAds = false; }
    bool AreAllAdsBlocked() const { return blockAllAds; }

    // Banners
    void ShowBannerWithVariant(Text variant, BannerPosition position);
    void HideBanner();
    bool IsBannerVisible();
    bool IsShowingBannerPossible() const;

    /// Opens a provider's window with the publisher's other games.
    void ShowMoreGames();

    // Rewarded videos and offer walls
    bool IsAnyVideoAdAvaileable(Text variant, bool isVideoCaching);
    void ShowVideoForCoin(Text variant);
    /// Keeps asking until a provider has a video.
    void CacheVideo(Text variant);
    void ShowOfferWall(Text variant);
    void GetOfferWallPoints(Text variant);

    // The last ad of each kind; "Empty" if there was none.
    std::shared_ptr<Ad> LastAd() const;
    std::shared_ptr<Ad> LastBanner() const;
    std::shared_ptr<Ad> LastVideo() const;

    AdSequences sequences;
    engine::Handle<HXProvidersManager> providers;
    engine::Handle<HXInterstitials> interstitials;
    engine::Handle<HXBannersMechanism> banners;
    engine::Handle<HXFreePointsEarning> videos;
    bool etceteraDisplayed = false; ///< one of the SDK's own windows is open

    /// Preloads the publisher's own ad, which replaces one that fails.
    void CacheSaveAd();
    void InitProvidersManually();
    /// Called when the first provider of full-screen ads is ready: shows an ad if the configuration wants one at the start.
    void TryShowFirstAd();
    /// Called with every new configuration.
    void SetConfiguration();
    void LoadSequences(const AdSequences::Dictionary& config);
    /// Ends a tracked activity after this time.
    void NoteActivity(int activityId, float seconds = 1.5f) { StartRoutine(EndActivity(activityId, seconds)); }

protected:
    void OnCreate() override;

private:
    void OnProviderAdded(Text tag, IProvider& provider);
    void Track(Text tag, const IProvider& provider, IInterstitialTracking& tracking);
    void Track(const IProvider& provider, IVideoTracking& tracking);
    static engine::Routine EndActivity(int activityId, float seconds);
    engine::Routine WaitForVideoFail();
    engine::Routine TryCacheUntilSuccess(std::string variant);

    engine::Handle<PlatformBase> platform;
    std::vector<IProvider*> wired; ///< already subscribed to; a provider may have several tags
    bool blockAllAds = false;
    bool tryToShowFirstAd = true;
    float autoCacheDelay = 1.5f; ///< seconds between two requests for a video; 0 or less: asks only once
};
