#pragma once

#include "Ad.h"
#include "HXAdSemafor.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

class AdServices;

/// Keeps a banner on screen for as long as the game wants one: asks the providers of a sequence, asks again if none had a banner, and moves
/// on to the next banner after a while if the configuration says so. Both wait until gameplay is over.
class HXBannersMechanism : public engine::Component
{
public:
    /// Subscribes to the provider's events.
    void AdProvider(IBannerProvider& provider);

    void ShowBannerWithVariant(const std::string& variant, BannerPosition position);
    void HideBanner();         ///< until the game asks for a banner again
    void HideBannerIfShowed(); ///< until BannerCanBeShowed
    void BannerCanBeShowed();

    bool IsBannerShowed() const { return isBannerShowed; }
    bool IsBannerVisible() const { return isBannerShowed && ActualTag() != "Empty"; } ///< "Empty" shows nothing
    const std::shared_ptr<Ad>& GetActualBanner() const { return actualBanner; }

protected:
    void OnCreate() override;

private:
    void SetConfiguration();
    bool TryShowBanner(const std::shared_ptr<Ad>& ad);
    static bool Show(IBannerProvider& provider, const Ad& ad, BannerPosition position);
    void TakeAway();
    void OnBannerHide();
    void OnBannerIsNotShown();
    void BannerClick(const std::string& provider);
    std::string ActualTag() const { return actualBanner ? actualBanner->Name : std::string(); }

    void TryAgain() { again = StartRoutine(TryShowBannerAgain(), "TryShowBannerAgain"); }
    engine::Routine TryShowBannerAgain();
    engine::Routine WaitAndReloadNewBanner();
    static engine::Routine WaitOutsidePlay(float seconds);

    engine::Handle<AdServices> ads;
    HXAdSemafor bannerSemafor{"BANNER"};
    std::shared_ptr<Ad> actualBanner;
    std::string actualVariant;
    BannerPosition actualPosition = BannerPosition::bottom_center;
    engine::RunningRoutine again;
    float tryAgainBannerTime = defaultAgainTime; ///< seconds
    float sequenceDelay = 0;                     ///< seconds before the next banner replaces this one; 0: never
    bool isBannerOn = false;                     ///< the game wants a banner
    bool isBannerShowed = false;
    bool tryReloadBanner = false; ///< show the next banner once this one is gone

    static constexpr float defaultAgainTime = 0.75f;
};
