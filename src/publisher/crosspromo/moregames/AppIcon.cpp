/*
 * Fills one tile of the window with a game's name, stars, installed mark and picture, and handles
 * a tap on it. SetAndLoad sets everything but the picture at once, then requests the picture and
 * reveals the frame when it arrives. OpenApp and ShowWhole are free functions because the banner
 * uses them too.
 */
#include "AppIcon.h"

#include "MoreGamesLayout.h"
#include "base/util/TXLogger.h"
#include "engine/object/World.h"
#include "engine/render/Texture.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/ClipArea.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/analytics/HubrexAnalytics.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/pictures/HXNewResourceManager.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "publisher/social/HubrexSocial.h"
#include "ui/widgets/exSpriteFontLayout.h"

using namespace engine;
using TXSDK::Utils::TXLogger;

namespace HX::MoreGames
{
namespace
{
const Registered<AppIcon> registered;
}

void OpenApp(const std::string& appId)
{
    // Logged before the checks, so taps on installed games and empty ids count as well.
    HubrexAnalytics::LogEvent("MoreGames DisplayStore", {{"appId", appId}});
    if (appId.empty())
        TXLogger::Info("[Norvel More Games] Was about to show app in the store, but the app id is null!");
    else if (!HXIOSApplicationInfo::AppIsInstalled(appId))
        HubrexSocial::DisplayAppInStore(appId, "more_games", HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId));
}

void ShowWhole(Sprite& sprite, std::shared_ptr<Texture> picture, float width)
{
    // The size has to be read before the picture is moved into the atlas.
    const float pixels = float(picture->Width());
    const Picture whole{.width = pixels, .height = float(picture->Height())};
    sprite.SetAtlas(std::make_shared<Atlas>(std::move(picture), std::vector{whole}));
    sprite.SetPictureIndex(0);
    // Unscaled, the sprite is pixels / pixelsPerUnit wide. With 460 pixels, 10 per unit and a
    // wanted width of 23, the scale is 0.5.
    const float scale = width * sprite.Atlas()->pixelsPerUnit / pixels;
    sprite.SetScale({scale, scale});
}

AppIcon::AppIcon() = default;
AppIcon::~AppIcon() = default;

void AppIcon::Describe(Fields<AppIcon>& fields)
{
    fields.Add<&AppIcon::appFrame, &AppIcon::icon, &AppIcon::appName, &AppIcon::stars, &AppIcon::HasApp>();
}

void AppIcon::SetAndLoad(const HXMGAppInfo& newApp, ClipArea& window, std::function<void(bool)> answer)
{
    app = newApp;
    appName->SetText(app.title);
    SetStars(app.rating);
    SetInstalledAppGraphics();
    for (const Handle<SpritePlane>& plane : Object().FindAllBelow<SpritePlane>(Including::Inactive))
        window.AddPlane(plane);
    HXActivityTracker::TrackAppImpression(app.appId, HXImpressionType::more_games_icon);
    // Hidden before the request, because the answer may come during the call and must be able to
    // show the frame again.
    appFrame->SetActive(false);
    request = std::make_unique<HXPictureRequest>(app.iconInResources, true, [this, answer](const HXPictureRequest::Picture& picture) {
        if (picture)
        {
            ShowWhole(*icon, picture, 23);
            appFrame->SetActive(true);
        }
        // Comes last, since the window destroys this icon when the answer is false.
        answer(bool(picture));
    });
}

void AppIcon::SetInstalledAppGraphics() { HasApp->SetActive(HXIOSApplicationInfo::AppIsInstalled(app.appId)); }

/// Cuts off the last star where the rating ends.
void AppIcon::SetStars(float rating)
{
    // Each star's atlas is replaced by its cut part, so this expects uncut stars and runs once per
    // icon. A rating of 3.5 leaves three whole stars, half of the fourth and no picture for the
    // fifth.
    for (std::size_t i = 0; i < stars.size(); ++i)
    {
        Sprite& star = *stars[i];
        Picture part = star.Atlas()->Pictures()[star.PictureIndex()];
        part.width *= StarFill(rating, int(i));
        star.SetAtlas(std::make_shared<Atlas>(star.Atlas()->SharedTexture(), std::vector{part}));
        star.SetPictureIndex(part.width > 0 ? 0 : -1);
    }
    // Without a rating the object that holds the stars is hidden altogether.
    if (!stars.empty())
        stars.front()->Object().Parent()->SetActive(rating > 0);
}

void AppIcon::Open() const
{
    HXAdTracker::TrackSelectMGApp(HXAdType::moreGames, app.title);
    OpenApp(app.appId);
}
}
