#pragma once

#include "engine/object/Component.h"
#include "engine/sprite/Sprite.h"
#include "publisher/crosspromo/games/HXMGAppList.h"

class HXPictureRequest;

namespace HX::MoreGames
{
/// The banner above the list of games: one picture after another slides in. Its height is 0 until the first one has loaded.
class AppBanner : public engine::Component
{
public:
    std::vector<engine::Handle<engine::Sprite>> images; ///< the current picture and the next one
    bool enableBannerStartAnimation = true; ///< expands the banner when the first picture has loaded; the configuration may override this
    int bannerExpandAnimFrames = 5;

    engine::Event<> HeightChanged;

    static void Describe(engine::Fields<AppBanner>& fields);

    AppBanner();
    ~AppBanner() override;

    void StartBannerSequence(std::vector<HXMGAppInfo> banners);
    void StopBannerSequence();
    /// Opens the page of the game on the banner, then moves on to the next one.
    void Open();

    float Height() const { return height; } ///< world units
    bool IsSetUp() const { return height > 0; }
    bool IsWaiting() const { return isWaiting; } ///< for the first picture

protected:
    void OnCreate() override;

private:
    struct Loaded
    {
        std::string appId;
        std::unique_ptr<HXPictureRequest> request;
        std::shared_ptr<engine::Texture> picture;
        bool isAnswered = false; ///< not a local variable of the routine, which may be stopped before the answer
    };

    std::size_t NextInTurn() const;
    engine::Routine Run(std::vector<HXMGAppInfo> banners);
    engine::Routine Grow(float target);
    engine::Routine SlideIn();
    void SetHeight(float value);

    std::vector<std::unique_ptr<Loaded>> loaded; ///< kept until the window closes
    std::size_t current = 0;
    float width = 0;
    float height = 0;
    bool isWaiting = false;
    bool bannerClicked = false;
};
}
