/*
 * Declares a provider that serves interstitials and rewarded videos from named slots. Calls from
 * the game read and set the flags of a slot, and the private handlers subscribed by Listen update
 * the same flags when the library answers. Consent has to be set first and Initialize or
 * InitializeTracking called next, as both go through Start. Before that, show and availability
 * calls return false or do nothing.
 */
#pragma once

#include "ProviderBase.h"
#include "TapjoyLibrary.h"
#include "base/util/StringUtils.h"

#include <memory>

/// Full-screen ads and rewarded videos of the Tapjoy network. It starts only with the player's consent.
class TapjoyProvider :
    public ProviderBase,
    public IProviderTracking,
    public IAdsProvider,
    public ILocationAdsProvider,
    public IVideoAds,
    public IVideoLocation,
    public ICachedInterstitial,
    public IManyPlacementsVideo,
    public IVideoTracking,
    public IInterstitialTracking,
    public ITouchesDisablingPossible,
    public IConsent
{
public:
    // Used without a null check. Replace it before Initialize, because Listen subscribes to the
    // events of the object held at that moment.
    std::shared_ptr<TapjoyLibrary> library = std::make_shared<TapjoyLibrary>();

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
    void InitializeTracking(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
    // Only records the answer for Start to read; ChangeConsent also passes it on to the library.
    void SetConsent(bool given) override { consent = given; }
    void ChangeConsent(bool given) override;

    bool ShowAd(Text variant) override { return Show(fullscreenAd, variant); }
    bool ShowAdWithLocation(Text location) override;
    void CacheInterstitial(Text variant) override { Cache(fullscreenAd, variant); }
    // Tells that content was received. Show still asks the library whether it can be displayed
    // now.
    bool IsInterstitialCached() override { return IsAllowed() && fullscreenAd.hasContent; }
    bool ShowMoreGames(Text) override { return false; }
    bool ShowMoreGamesWithLocation(Text) override { return false; }

    HXVideoAvailability Availability() const override { return HXVideoAvailability::after_cache; }
    bool IsVideoAvailable() override;
    bool IsVideoAvailable(Text placement) override;
    void CacheVideo(Text variant) override;
    void CacheVideo(Text variant, Text placement) override;
    void ShowVideoForCoin(Text variant) override;
    void ShowVideoForCoin(Text variant, Text placement) override;
    // The second placement counts only while enabled; otherwise the first decides alone.
    bool AreAllPlacementCached() override { return video.hasContent && (!enableSecondVideoPlacement || secondVideo.hasContent); }

    void LogEvent(Text name, const HX::Utils::StringUtils::Dictionary& parameters = {});

protected:
    void OnPause(bool paused) override;

private:
    // An idle slot has both flags false. Request sets isRequested; the final answer clears it and
    // sets hasContent if there is something to show.
    struct Placement
    {
        std::string name;
        bool isVideo = false;
        bool hasContent = false;
        bool isRequested = false; ///< waiting for the answer
    };

    bool Start(engine::SceneObject& parent, const std::vector<std::string>& ids, Text purpose);
    void Listen();
    bool IsAllowed() const;
    // Needs both the slot's own flag and the library's current answer, as content once received
    // may not be showable now.
    bool IsReady(const Placement& placement) const { return placement.hasContent && library->IsContentReady(placement.name); }
    Placement* Find(Text name);
    void Request(Placement& placement);
    void Cache(Placement& placement, Text variant);
    bool Show(Placement& placement, Text variant);
    void RequestVideo(Placement& placement, Text variant);
    bool ShowVideo(Placement& placement);
    void OnRequestSucceeded(Text name);
    void OnRequestFailed(Text name);
    void OnContentReady(Text name);
    void OnContentShown(Text name);
    void OnContentDismissed(Text name);
    void OnVideoComplete();
    engine::Routine CheckForMissingEvent();

    Placement video{"video_unit", true};
    Placement secondVideo{"video_unit_2", true};
    Placement customVideo{"", true}; ///< named by the caller
    Placement fullscreenAd{"ad_unit"};
    Placement customFullscreenAd;
    bool consent = false;
    bool isInitialized = false;
    bool enableSecondVideoPlacement = false;
    // Set by ShowVideo and cleared by an error or completion. A completion that finds it false
    // gives no reward.
    bool isVideoDisplayed = false;
    float videoStartTime = 0;                ///< seconds of real time
    bool shouldCheckForMissingEvent = false; ///< a video has started
    bool eventForEndOfAdReceived = false;
};
