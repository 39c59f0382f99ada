#pragma once

#include "ProviderBase.h"

/// Rewarded videos of the Kelto network. Here there are none: every request fails at the end of the frame.
class KeltoVideoProvider : public ProviderBase, public IVideoAds, public IVideoTracking, public IConsent
{
public:
    std::string videoPlacement = "videoUnit";

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
    void SetConsent(bool) override {}
    void ChangeConsent(bool) override {}
    bool IsVideoAvailable() override { return false; }
    void CacheVideo(Text) override {}
    void ShowVideoForCoin(Text) override { RaiseLater(FailWhileWathchingVideoEvent); }
};

class KeltoAdsProvider : public KeltoVideoProvider, public IVideoLocation, public ITouchesDisablingPossible
{
public:
    using KeltoVideoProvider::CacheVideo;
    using KeltoVideoProvider::IsVideoAvailable;
    using KeltoVideoProvider::ShowVideoForCoin;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
    HXVideoAvailability Availability() const override { return HXVideoAvailability::after_cache; }
    bool IsVideoAvailable(Text) override { return false; }
    void CacheVideo(Text, Text) override {}
    void ShowVideoForCoin(Text variant, Text) override { ShowVideoForCoin(variant); }
};

/// The same network through a native bridge, which would call the functions below. There is no bridge here.
class HXUAProvider : public KeltoVideoProvider
{
public:
    enum class KeltoAdsFinishState
    {
        kKeltoAdsFinishStateError,
        kKeltoAdsFinishStateSkipped,
        kKeltoAdsFinishStateCompleted,
    };

    bool isWhileShowingVideo = false;

    HXVideoAvailability Availability() const override { return HXVideoAvailability::instant; }
    void ShowVideoForCoin(Text variant) override;

    void sdkVersion(Text version);
    void UADidError(Text message);
    void UAPlacementStateChanged(Text message);
    void UAReady(Text placement);
    void UADidStart(Text placement);
    void UADidClick(Text placement);
    /// The message holds the placement and the KeltoAdsFinishState: "videoUnit_^_2".
    void UADidFinnish(Text message);
};
