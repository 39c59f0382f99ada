#pragma once

#include "ProviderBase.h"

/// Shows the publisher's own adverts. Several providers may share one NorvelBanner: only the one that opened an advert reports its end.
class NorvelAdsProvider : public ProviderBase, public IAdsProvider, public IBannerProvider, public IKillShowedAd
{
public:
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(const std::string& variant) override;
    bool ShowMoreGames(const std::string& variant) override;
    void KillShowedAd() override;
    bool ShowBanner(BannerPosition position) override;
    bool HideBanner() override;

private:
    void OnEndOfFullscreenAd();
    void OnBannerHide();

    bool isMoreGamesShown = false;
};
