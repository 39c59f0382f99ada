#pragma once

#include "AdSequenceReader.h"
#include "HXAdSemafor.h"
#include "HXSemafor.h"
#include "engine/object/Component.h"

class AdServices;
class IAdsProvider;
class ICachedInterstitial;

/// Full-screen ads: asks one provider after another until one shows an ad. If that ad then fails, another may replace it.
class HXInterstitials : public engine::Component
{
public:
    /// Both always end with EndOfAdEvent or AdFailEvent, even if there is nothing to show or another ad is still open.
    void Show(AdSequenceReader& sequence, const std::string& requestedVariant);
    void ShowCached(AdSequenceReader& sequence, const std::string& requestedVariant);
    /// Preloads ads from two providers at most.
    void Cache(AdSequenceReader& sequence);
    bool IsCached(const AdSequenceReader& sequence);

    void ShowMoreGames(AdSequenceReader& sequence);

    // Events from providers
    void EndOfAd();
    void AdFail();
    void EndOfMoreGames();

    bool IsShown() const { return adShowed.IsBlocked(); }
    void KillShowedAd();

    HXSemafor adShowed; ///< blocked while an ad is on screen
    std::shared_ptr<Ad> lastAd;

protected:
    void OnCreate() override;

private:
    using Try = bool (HXInterstitials::*)(const std::shared_ptr<Ad>&);

    void Show(AdSequenceReader& sequence, const std::string& requestedVariant, bool isCached);
    bool TryShowAd(Ad& ad);
    bool TryShowMoreGames(Ad& ad);
    bool TryInvokeAd(const std::shared_ptr<Ad>& ad);
    bool TryInvokeCachedAd(const std::shared_ptr<Ad>& ad);
    bool TryShowCachedSaveAA();
    bool TryShowSaveAd();
    bool TryFixedSaveAds();
    bool Show(Ad& ad, bool (IAdsProvider::*show)(const std::string&));
    /// Null if the provider can't preload ads; the log then says so, with `question` as its prefix.
    ICachedInterstitial* CacheOf(const Ad& ad, const std::string& question);
    bool IsAdCached(const Ad& ad);
    bool IsCacheAvaileable(const Ad& ad);
    void CacheAd(const Ad& ad);

    engine::Handle<AdServices> ads;
    HXAdSemafor interstitialSemafor{"INTERSTITIAL", 3};
    bool isCachedAd = false;
    int failCounter = 0; ///< attempts to replace the ad that failed
};
