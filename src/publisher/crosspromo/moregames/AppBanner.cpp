/*
 * Loads banner pictures one at a time and shows them in turn, in a routine that runs until the
 * sequence is stopped or no picture can be had. Each turn first tries the next banner of the list
 * that isn't loaded yet; once the list is used up, the loaded ones rotate. The first picture makes
 * the banner grow from height 0, later ones slide in from the right. Every change of height raises
 * HeightChanged, by which the window lays itself out again.
 */
#include "AppBanner.h"

#include "AppIcon.h"
#include "MoreGamesLayout.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/render/Texture.h"
#include "engine/sprite/ClipArea.h"
#include "engine/sprite/HitBox.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/pictures/HXNewResourceManager.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "ui/input/ObserverCollider.h"

#include <algorithm>

using namespace engine;
using TXSDK::Utils::TXLogger;

namespace HX::MoreGames
{
namespace
{
const Registered<AppBanner> registered;

constexpr float slideTime = 0.3f; ///< seconds

/// Seconds for which each banner stays.
float RefreshRate()
{
    const std::string text = HubrexBase::GetRemoteParameter("HX_MG_REFRESH_RATE");
    // Text that isn't a number gives 0, so each banner then stays for a single frame after its
    // animation.
    return text.empty() ? 20 : ParseFloat(text).value_or(0);
}

bool IsWanted(const std::string& appId)
{
    return Rules::FromConfiguration().showInstalledBanners || !HXIOSApplicationInfo::AppIsInstalled(appId);
}
}

AppBanner::AppBanner() = default;
AppBanner::~AppBanner() = default;

void AppBanner::Describe(Fields<AppBanner>& fields)
{
    fields.Add<&AppBanner::images, &AppBanner::enableBannerStartAnimation, &AppBanner::bannerExpandAnimFrames>();
}

void AppBanner::OnCreate()
{
    width = Get<HitBox>()->size.x;
    for (const Handle<Sprite>& image : images)
        Get<ClipArea>()->AddPlane(image);
    On(Get<Trevalo::ObserverCollider>()->TouchUp, &AppBanner::Open);
}

void AppBanner::StartBannerSequence(std::vector<HXMGAppInfo> banners)
{
    StopBannerSequence();
    isWaiting = !banners.empty();
    if (isWaiting)
        StartRoutine(Run(std::move(banners)), "run");
}

void AppBanner::StopBannerSequence()
{
    // The routine holds references into loaded, so it has to stop before the list is cleared.
    StopRoutines();
    isWaiting = false;
    loaded.clear();
    current = 0;
    SetHeight(0);
}

void AppBanner::Open()
{
    if (!IsSetUp())
        return;
    // Ends the wait in Run at the next frame, so the tapped banner doesn't stay for its full time.
    bannerClicked = true;
    OpenApp(loaded[current]->appId);
}

void AppBanner::SetHeight(float value)
{
    height = value;
    for (const Handle<Sprite>& image : images)
        image->Object().SetActive(height > 0);
    Get<ClipArea>()->height = height;
    HeightChanged.Raise();
}

/// The next banner in turn, without games that the player has installed meanwhile.
std::size_t AppBanner::NextInTurn() const
{
    // With three loaded and the second one showing, this tries index 2, then 0. If neither is
    // wanted, the current one stays.
    for (std::size_t i = 1; i < loaded.size(); ++i)
        if (const std::size_t next = (current + i) % loaded.size(); IsWanted(loaded[next]->appId))
            return next;
    return current;
}

Routine AppBanner::Run(std::vector<HXMGAppInfo> banners)
{
    for (std::size_t next = 0;;)
    {
        bool isNew = false;
        while (next < banners.size() && !isNew)
        {
            const HXMGAppInfo& app = banners[next++];
            if (!IsWanted(app.appId))
                continue;
            // Each entry has its own allocation, so the pointer in the callback stays valid when
            // the vector grows.
            Loaded& one = *loaded.emplace_back(std::make_unique<Loaded>(Loaded{.appId = app.appId}));
            one.request =
                std::make_unique<HXPictureRequest>(app.iconInResources, true, [asked = &one](const HXPictureRequest::Picture& picture) {
                    asked->picture = picture;
                    asked->isAnswered = true;
                });
            while (!one.isAnswered)
                co_await NextFrame();
            isNew = bool(one.picture);
            if (isNew)
                continue;
            TXLogger::Info("FAILED to load banner: " + app.iconInResources);
            // Only entries with a picture stay in loaded, so the code below can use any of them
            // without a test.
            loaded.pop_back();
        }
        isWaiting = false;
        if (loaded.empty())
            co_return TXLogger::Info("SetBannerTexture - NO MORE TEXTURES! Not changing texture.");
        const bool isFirst = !IsSetUp();
        // NextInTurn still sees the old index, because the new value is worked out before the
        // exchange.
        const std::size_t last = std::exchange(current, isNew ? loaded.size() - 1 : NextInTurn());
        const Loaded& shown = *loaded[current];
        HXActivityTracker::TrackAppImpression(shown.appId, HXImpressionType::more_games_banner);
        ShowWhole(*images[isFirst ? 0 : 1], shown.picture, width);
        // Keeps the picture's proportions: 800 by 200 pixels at a width of 160 gives a height of
        // 40.
        if (isFirst)
            co_await Grow(width * float(shown.picture->Height()) / float(shown.picture->Width()));
        else if (current != last)
            co_await SlideIn();

        const float end = GameTime().RealNow() + RefreshRate();
        // Waits at least one frame even at a rate of 0; otherwise a lone banner would loop without
        // ever giving control back.
        do
            co_await NextFrame();
        while (GameTime().RealNow() < end && !bannerClicked);
        bannerClicked = false;
    }
}

Routine AppBanner::Grow(float target)
{
    const std::string animation = Upper(HubrexBase::GetParameter(TXSDK::Params::RemoteParameterKeys::HX_MG_FIRST_BANNER_ANIM));
    const bool isAnimated = animation.empty() ? enableBannerStartAnimation : animation == "TRUE";
    // With 5 frames and a target of 100 the heights are 20, 40, 60 and 80, then 100 after the
    // loop. The first step already makes IsSetUp true, which lets the waiting window open.
    for (int frame = 1; isAnimated && frame < bannerExpandAnimFrames; ++frame)
    {
        SetHeight(target * float(frame) / float(bannerExpandAnimFrames));
        co_await NextFrame();
    }
    SetHeight(target);
}

/// Slides the next banner in and the old one out.
Routine AppBanner::SlideIn()
{
    // At a width of 100 and a quarter done, the old picture is at -25 and the new one at 75.
    const auto place = [this](float done) {
        for (std::size_t i = 0; i < images.size(); ++i)
            images[i]->Object().SetLocalPosition({width * (float(i) - done), 0, 0});
    };
    for (float done = 0; done < 1; done += GameTime().RealDelta() / slideTime)
    {
        place(done);
        co_await NextFrame();
    }
    // The first sprite takes over the new picture before both jump back, so the jump isn't seen
    // and the second sprite is free for the next turn.
    ShowWhole(*images[0], loaded[current]->picture, width);
    place(0);
}
}
