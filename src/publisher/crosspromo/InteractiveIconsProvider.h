#pragma once

#include "engine/math/Vector2.h"
#include "publisher/ads/adapters/ProviderBase.h"

/// A row of icons of the publisher's other games in place of a banner, "II" in a sequence.
class InteractiveIconsProvider : public ProviderBase, public IAdsProvider, public IBannerProvider
{
public:
    struct Row
    {
        int iconSize = 0; ///< pixels
        std::vector<engine::Vector2> middles;
    };
    static Row LayOut(BannerPosition position, int width, int height);

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>&) override { Object().SetParent(&parent); }

    bool ShowAd(const std::string&) override { return false; }
    bool ShowMoreGames(const std::string&) override { return false; }
    bool ShowBanner(BannerPosition position) override;
    bool HideBanner() override;

protected:
    void OnCreate() override;

private:
    void Register();
    void Unregister();

    Row icons;
    BannerPosition place = BannerPosition::bottom_center;
};
