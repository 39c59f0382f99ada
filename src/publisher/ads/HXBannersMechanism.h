#pragma once

#include "Ad.h"
#include "HXAdSemafor.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

class AdServices;

/// Keeps one strip on the screen for as long as the game wants one: asks the providers of a sequence, asks again when none had
/// one, and goes on to the next after a while where the configuration says so. During play nothing new comes.
class HXBannersMechanism : public engine::Component
{
public:
    /// Answers the events of a provider.
    void AdProvider(IBannerProvider& provider);

    void ShowBannerWithVariant(const std::string& variant, BannerPosition position);
    void HideBanner();         ///< none is wanted any more
    void HideBannerIfShowed(); ///< until BannerCanBeShowed
    void BannerCanBeShowed();

    bool IsBannerShowed() const { return isBannerShowed; }
    bool IsBannerVisible() const { return isBannerShowed && ActualTag() != "Empty"; } ///< that one shows nothing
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
    float sequenceDelay = 0;                     ///< seconds that a strip stays; 0: as long as it is wanted
    bool isBannerOn = false;                     ///< one is wanted
    bool isBannerShowed = false;
    bool tryReloadBanner = false; ///< the next one takes its place

    static constexpr float defaultAgainTime = 0.75f;
};
