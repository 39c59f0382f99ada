#pragma once

#include "engine/object/Component.h"
#include "engine/sprite/Sprite.h"
#include "publisher/crosspromo/games/HXMGAppList.h"

class HXPictureRequest;

namespace HX::MoreGames
{
/// The strip above the games: one banner after the other slides in. It has no height before the first one has come.
class AppBanner : public engine::Component
{
public:
    std::vector<engine::Handle<engine::Sprite>> images; ///< the one on the screen, and the next
    bool enableBannerStartAnimation = true;             ///< the strip grows when the first one has come; the configuration may differ
    int bannerExpandAnimFrames = 5;

    engine::Event<> HeightChanged;

    static void Describe(engine::Fields<AppBanner>& fields);

    AppBanner();
    ~AppBanner() override;

    void StartBannerSequence(std::vector<HXMGAppInfo> banners);
    void StopBannerSequence();
    /// The next one comes.
    void Open();

    float Height() const { return height; } ///< world units
    bool IsSetUp() const { return height > 0; }
    bool IsWaiting() const { return isWaiting; } ///< for the first one

protected:
    void OnCreate() override;

private:
    struct Loaded
    {
        std::string appId;
        std::unique_ptr<HXPictureRequest> request;
        std::shared_ptr<engine::Texture> picture;
        bool isAnswered = false; ///< here, since the answer may come after the sequence was stopped
    };

    std::size_t NextInTurn() const;
    engine::Routine Run(std::vector<HXMGAppInfo> banners);
    engine::Routine Grow(float target);
    engine::Routine SlideIn();
    void SetHeight(float value);

    std::vector<std::unique_ptr<Loaded>> loaded; ///< they stay until the window closes
    std::size_t current = 0;
    float width = 0;
    float height = 0;
    bool isWaiting = false;
    bool bannerClicked = false;
};
}
