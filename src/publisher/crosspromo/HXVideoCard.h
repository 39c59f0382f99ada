#pragma once

#include "HXCrossPromoObject.h"

namespace engine
{
class TextSprite;
}

/// Events for a video of another game. Each video ends with exactly one of the events after VideoShownEvent.
class CrossPromoVideoRelay : public engine::Component
{
public:
    engine::Event<> VideoShownEvent; ///< the video has loaded, and covers the screen from now on
    engine::Event<> VideoClickEvent;
    engine::Event<> VideoSuccessEvent;
    engine::Event<> VideoCloseEvent;
    engine::Event<> VideoFailEvent;     ///< it couldn't be loaded
    engine::Event<> VideoCanceledEvent; ///< before it was shown
};
class CrossPromoAdsManager : public CrossPromoVideoRelay ///< rewarded videos, and the one at the start
{
};
class CrossPromoInterstitialVideoAdsManager : public CrossPromoVideoRelay ///< videos as full-screen ads
{
};

/// Stand-in for a video: the picture at the video's address, the game's name and a countdown. While the picture loads, the player can carry
/// on, or cancel the video with Escape. After a while the card can be closed, and a tap on the picture opens the promoted game's page.
class HXVideoCard : public engine::Component
{
public:
    static constexpr int updateOrder = 1000; ///< late, so that other components that react to the same key still find the video open

    /// False while another one plays.
    static bool Play(const HXShownCreative& video);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    using Outcome = engine::Event<> CrossPromoVideoRelay::*;

    engine::Routine Run(HXShownCreative video);
    void LayOut(engine::Vector2 screen);
    void End(Outcome outcome);
    float Passed() const { return GameTime().RealNow() - begin; } ///< seconds since loading began or, later, since the video appeared
    bool IsCloseable() const;
    void ShowTimeLeft();

    engine::Handle<HXOverlayPicture> backdrop;
    engine::Handle<HXOverlayPicture> picture;
    engine::Handle<HXOverlayPicture> closeButton;
    engine::Handle<engine::TextSprite> title;
    engine::Handle<engine::TextSprite> countdown;
    std::optional<HXShownCreative> video;
    std::unique_ptr<HXCameraUse> camera;
    float begin = 0;
};
