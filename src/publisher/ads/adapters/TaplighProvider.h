#pragma once

#include "ITaplighBinding.h"
#include "ProviderBase.h"

/// Full-screen ads and rewarded videos of the Tapligh network.
class TaplighProvider : public ProviderBase, public IAdsProvider, public IInterstitialTracking, public IVideoAds, public IVideoTracking
{
public:
    /// May be set before Initialize, which otherwise adds a stand-in that does nothing.
    engine::Handle<Tarvex::SDK::Ads::Tapligh::ITaplighBinding> binding;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text) override;
    HXVideoAvailability Availability() const override { return HXVideoAvailability::after_cache; }
    bool IsVideoAvailable() override { return videoCached; }
    void CacheVideo(Text variant) override;
    void ShowVideoForCoin(Text variant) override;

private:
    void Listen();

    bool interstitialCached = false;
    bool interstitialCaching = false;
    bool videoCached = false;
};
