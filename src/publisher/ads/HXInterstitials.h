#pragma once

#include "AdSequenceReader.h"
#include "HXAdSemafor.h"
#include "HXSemafor.h"
#include "engine/object/Component.h"

class AdServices;
class IAdsProvider;
class ICachedInterstitial;

/// Full-screen ads: asks one provider after the other until one shows something. Where an ad breaks off after it was
/// promised, another one may come in its place.
class HXInterstitials : public engine::Component
{
public:
    /// Each is answered by EndOfAdEvent or AdFailEvent, also when there is nothing to show or another ad is still there.
    void Show(AdSequenceReader& sequence, const std::string& requestedVariant);
    void ShowCached(AdSequenceReader& sequence, const std::string& requestedVariant);
    /// Of two providers at most.
    void Cache(AdSequenceReader& sequence);
    bool IsCached(const AdSequenceReader& sequence);

    void ShowMoreGames(AdSequenceReader& sequence);

    // What providers answer
    void EndOfAd();
    void AdFail();
    void EndOfMoreGames();

    bool IsShown() const { return adShowed.IsBlocked(); }
    void KillShowedAd();

    HXSemafor adShowed; ///< blocked while one is on the screen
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
    /// Null when the provider can't load beforehand; then the log answers the question.
    ICachedInterstitial* CacheOf(const Ad& ad, const std::string& question);
    bool IsAdCached(const Ad& ad);
    bool IsCacheAvaileable(const Ad& ad);
    void CacheAd(const Ad& ad);

    engine::Handle<AdServices> ads;
    HXAdSemafor interstitialSemafor{"INTERSTITIAL", 3};
    bool isCachedAd = false;
    int failCounter = 0; ///< ads that came in place of the first one
};
