#pragma once

#include "ProviderBase.h"

/// Placeholder in a sequence for when no ad should appear: accepts every ad, shows nothing and ends at once.
class EmptyAdProvider : public ProviderBase, public IAdsProvider, public IBannerProvider, public ICachedInterstitial
{
public:
    bool ShowAd(const std::string& variant) override;
    bool ShowMoreGames(const std::string&) override { return false; }
    bool ShowBanner(BannerPosition) override { return IsBannerShowed = true; }
    bool HideBanner() override;
    void CacheInterstitial(const std::string&) override {}
    bool IsInterstitialCached() override { return true; }
};
