#pragma once

#include "AdSequences.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

class HXBannersMechanism;
class HXFreePointsEarning;
class HXInterstitials;
class HXProvidersManager;
class PlatformBase;

/// All that has to do with ads: who shows the next one, and whether there may be one now.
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
    /// Closes what is shown, where it can be closed, and lets no banner come.
    void BlockAllAds();
    void UnlockAllAds() { blockAllAds = false; }
    bool AreAllAdsBlocked() const { return blockAllAds; }

    // Strips
    void ShowBannerWithVariant(Text variant, BannerPosition position);
    void HideBanner();
    bool IsBannerVisible();
    bool IsShowingBannerPossible() const;

    /// The providers' windows with the publisher's other games.
    void ShowMoreGames();

    // What earns something
    bool IsAnyVideoAdAvaileable(Text variant, bool isVideoCaching);
    void ShowVideoForCoin(Text variant);
    /// Asks again and again until there is one.
    void CacheVideo(Text variant);
    void ShowOfferWall(Text variant);
    void GetOfferWallPoints(Text variant);

    // What was shown last; "Empty" when there was none.
    std::shared_ptr<Ad> LastAd() const;
    std::shared_ptr<Ad> LastBanner() const;
    std::shared_ptr<Ad> LastVideo() const;

    AdSequences sequences;
    engine::Handle<HXProvidersManager> providers;
    engine::Handle<HXInterstitials> interstitials;
    engine::Handle<HXBannersMechanism> banners;
    engine::Handle<HXFreePointsEarning> videos;
    bool etceteraDisplayed = false; ///< a window of the SDK's own is open

    /// Loads the publisher's own ad, which takes the place of one that fails.
    void CacheSaveAd();
    void InitProvidersManually();
    /// The first provider of full-screen ads may open with one.
    void TryShowFirstAd();
    /// With every new configuration.
    void SetConfiguration();
    void LoadSequences(const AdSequences::Dictionary& config);
    /// Tells the tracker that a provider is busy, for so long.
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
    std::vector<IProvider*> wired; ///< one may have several tags
    bool blockAllAds = false;
    bool tryToShowFirstAd = true;
    float autoCacheDelay = 1.5f; ///< seconds between two questions for a video; 0 or less: it asks once
};
