#pragma once

#include "HXCrossPromoObject.h"

namespace engine
{
class TextSprite;
}

/// What becomes of a video of another game. Exactly one of the ends follows each.
class CrossPromoVideoRelay : public engine::Component
{
public:
    engine::Event<> VideoShownEvent; ///< it has come, and covers the screen from now on
    engine::Event<> VideoClickEvent;
    engine::Event<> VideoSuccessEvent;
    engine::Event<> VideoCloseEvent;
    engine::Event<> VideoFailEvent;
    engine::Event<> VideoCanceledEvent; ///< before it was shown
};
class CrossPromoAdsManager : public CrossPromoVideoRelay ///< videos that earn a reward, and the one at the start
{
};
class CrossPromoInterstitialVideoAdsManager : public CrossPromoVideoRelay ///< videos in place of a full picture
{
};

/// Stands for a video: the picture that is at its address, the game's name and a countdown. Until it has come, the player goes on as
/// before, or does without it by Escape. After a while it can be closed, and a tap on the picture opens the game's page.
class HXVideoCard : public engine::Component
{
public:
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
    float Passed() const { return GameTime().RealNow() - begin; } ///< seconds, of the wait or of the film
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
