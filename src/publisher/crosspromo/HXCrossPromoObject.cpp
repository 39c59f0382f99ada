/*
 * Puts one promoted creative on screen and takes it off again. Show checks the picture, stores the
 * creative in `shown` and takes a camera use, whose presence is what IsDisplayed tests; LayOut
 * then places the picture, cross and dimness, and runs again when the screen changes. Taps and
 * Escape lead to End, which drops the picture and the camera use before raising an event.
 * Initialize has to run before the first Show, because it hides the parts and connects their taps.
 */
#include "HXCrossPromoObject.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Texture.h"
#include "publisher/ads/AdServices.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/pictures/HXCameraControler.h"
#include "publisher/crosspromo/games/CreativeLayout.h"
#include "publisher/social/HubrexSocial.h"
#include "ui/input/ObserverCollider.h"

#include <algorithm>

using engine::Preferences;
using TXSDK::Utils::TXLogger;
using enum HXCrossPromoCreativeType;

namespace
{
const engine::Registered<HXCrossPromoObject> registered;

HXImpressionType ImpressionOf(HXCrossPromoCreativeType type)
{
    return type == banner      ? HXImpressionType::cross_promo_banner
           : type == screen_ad ? HXImpressionType::screen_ad
                               : HXImpressionType::cross_promo_interstitial;
}

engine::Vector2 SizeOf(const engine::Texture& picture) { return {float(picture.Width()), float(picture.Height())}; }

std::string Text(engine::Vector2 size) { return engine::ToText(size.x, 0) + "x" + engine::ToText(size.y, 0); }

/// Null if the picture can be shown. One of the wrong orientation would be squeezed; square ones fit everywhere.
const char* WhyNoInterstitial(const engine::Texture* texture, engine::Vector2 screen)
{
    if (!texture)
        return "ShowInterstitial - can't show! The texture is null!";
    const engine::Vector2 picture = SizeOf(*texture);
    // Both orientation tests are strict: a 1280x720 picture is refused on a 720x1280 screen, an
    // 800x800 one passes, and a square screen takes either orientation.
    if (picture.x > picture.y && screen.x < screen.y)
        return "ShowInterstitial - can't show! The texture is landscape but screen is portrait!";
    if (picture.x < picture.y && screen.x > screen.y)
        return "ShowInterstitial - can't show! The texture is portrait but screen is landscape!";
    return nullptr;
}
}

void HXCrossPromoObject::Describe(engine::Fields<HXCrossPromoObject>& fields)
{
    fields.Add<&HXCrossPromoObject::getItCollider, &HXCrossPromoObject::closeCollider, &HXCrossPromoObject::dimnessCollider>();
}

void HXCrossPromoObject::Initialize()
{
    for (const auto& [part, name] :
         {std::pair(getItCollider, "CROSS PROMO"), std::pair(closeCollider, "RED CROSS"), std::pair(dimnessCollider, "DIMNESS")})
    {
        On(part->Get<Trevalo::ObserverCollider>()->TouchDown, [name] { TXLogger::Info(std::string(name) + " TOUCH DOWN"); });
        On(part->Tapped, [name] { TXLogger::Info(std::string(name) + " TOUCH UP"); });
        part->Object().SetActive(false);
    }
    On(getItCollider->Tapped, &HXCrossPromoObject::RegisterCrossPromoClick);
    On(closeCollider->Tapped, &HXCrossPromoObject::RegisterRedCrossClick);
    On(dimnessCollider->Tapped, [this] {
        // Read at each tap, so a changed parameter counts at once. Only the exact text FALSE turns
        // this off; a lower-case one still closes the creative.
        if (HubrexBase::GetRemoteParameter("HX_DIMNESS_IS_COLLIDER") != "FALSE")
            RegisterRedCrossClick();
    });
    On(HXCameraControler::Instance()->ScreenChanged, [this] {
        TXLogger::Info("UpdateSize");
        // LayOut reads the size of shown.texture, which is null after End, so it must not run
        // while nothing is displayed.
        if (IsDisplayed())
            LayOut();
    });
}

void HXCrossPromoObject::SetClosePicture(std::shared_ptr<engine::Texture> picture) { closeCollider->SetPicture(std::move(picture)); }

// The checks come before any change, so a refused creative leaves the current one, its start time
// and the tracking untouched. creative.app has to be set, as it is read without a test.
bool HXCrossPromoObject::Show(const HXShownCreative& creative, bool reload)
{
    const HXCrossPromoCreativeType type = creative.creative.Type;
    const bool isInterstitial = type == fullscreen || type == rect;
    const engine::Vector2 screen = HXCameraControler::Instance()->ScreenSize();
    if (isInterstitial)
        TXLogger::Info("ShowInterstitial : Creative app, id, link: " + creative.app->appId + ", " + creative.creative.Id + ", " +
                       creative.creative.Link + ". Texture width x height: " +
                       (creative.texture ? Text(SizeOf(*creative.texture)) : "none") + "Screen width x height: " + Text(screen));
    if (IsDisplayed() && !reload)
    {
        TXLogger::Info(type == banner ? "ATTENTION HXCrossPromoObject DisplayBanner can't display banner, reason: still don't ended "
                                        "diaplaying other creative"
                                      : "ATTENTION ShowInterstitial can't display Interstitial, still displaying other creative");
        return false;
    }
    if (const char* reason = isInterstitial ? WhyNoInterstitial(creative.texture.get(), screen) : nullptr)
    {
        TXLogger::Warning(reason);
        return false;
    }
    // Banners and screen ads skip the check above, so a missing picture is caught here.
    if (!creative.texture)
        return false;
    shown = creative;
    // A reloaded banner starts the 1.2 seconds anew, so a tap meant for the old picture doesn't
    // open the new game.
    begin = GameTime().RealNow();
    if (!camera)
        camera = std::make_unique<HXCameraUse>();
    // Tracked here and not in LayOut, so turning the screen adds no impression, while a reloaded
    // banner does. Screen ads are tracked too, but skip WasDisplayed.
    HXActivityTracker::TrackAppImpression(shown.app->appId, ImpressionOf(type));
    if (type != screen_ad)
        shown.app->WasDisplayed();
    LayOut();
    return true;
}

void HXCrossPromoObject::LayOut()
{
    const engine::Vector2 screen = HXCameraControler::Instance()->ScreenSize();
    const HXCrossPromoCreative& creative = shown.creative;
    const engine::Vector2 size = CreativeSize(creative, SizeOf(*shown.texture), screen);
    // Narrower than IsCloseable(): a screen ad gets no cross and no dimness here, yet Escape still
    // closes it.
    const bool isCloseable = creative.Type == fullscreen || creative.Type == rect;
    const std::string half = engine::ToText(screen.y / 2);
    TXLogger::Info("ORTO SIZE=" + half);
    TXLogger::Info("HXCrossPromoObject :: CaluclateScales :: w=" + engine::ToText(screen.x, 0) + " h=" + engine::ToText(screen.y, 0));
    TXLogger::Info("HXCrossPromoObject :: CaluclateScales :: CAMERA SCALE=" + engine::ToText(screen.x / screen.y));
    TXLogger::Info("HXCrossPromoObject :: CaluclateScales :: INTER SCALE=" + half);
    if (creative.Type == screen_ad)
        for (const std::string& text : {engine::ToText(creative.ScreenAdHeight), engine::ToText(size)})
            TXLogger::Info("HXCrossPromoOjbect :: SetCorrectSizeAndPosForScreenAd :: " + text);
    getItCollider->SetPicture(shown.texture);
    getItCollider->Place(CreativePlace(creative, size, screen), size, 100);
    closeCollider->Place(ClosePlace(creative, size, screen), CloseSize(screen), 90);
    dimnessCollider->Place({}, screen, 110);
    if (isCloseable)
        SetDimness();
    getItCollider->Object().SetActive(true);
    closeCollider->Object().SetActive(isCloseable);
    dimnessCollider->Object().SetActive(isCloseable);
}

/// Saves the configured value, for starts without a configuration.
void HXCrossPromoObject::SetDimness()
{
    constexpr const char* key = "HX_CP_DIMNESS";
    const std::string remote = HubrexBase::GetRemoteParameter(key);
    // Only a value that parses is stored, so a text that isn't a number leaves the last good one
    // in place.
    if (engine::ParseFloat(remote))
        Preferences().SetText(key, remote);
    if (const std::optional<float> dimness = engine::ParseFloat(Preferences().Text(key)))
    {
        // A configured 1.4 becomes 1 and -0.2 becomes 0. Without a number in the store this block
        // is skipped and the colour stays as it was.
        const float alpha = std::clamp(*dimness, 0.0f, 1.0f);
        TXLogger::Info("DIMNESS=" + engine::ToText(alpha));
        dimnessCollider->SetColor(dimnessCollider->color.WithAlpha(alpha));
    }
}

void HXCrossPromoObject::OnUpdate()
{
    if (IsCloseable() && engine::Input().WentUp(engine::Key::Escape))
        RegisterRedCrossClick();
}

void HXCrossPromoObject::Hide(HXCrossPromoCreativeType type)
{
    // Works for banners too, which RegisterRedCrossClick leaves alone, and raises HideEvent, so
    // listeners can tell this from a close by the player.
    if (IsDisplayed(type))
        End(HideEvent);
}

// Reached from the cross, the dimness and Escape, without the shortest look that a tap on the
// picture needs. A second call finds no camera use and does nothing, so one creative can't raise
// CloseEvent twice.
void HXCrossPromoObject::RegisterRedCrossClick()
{
    if (IsCloseable())
        End(CloseEvent);
}

// Everything is cleared before the event, so IsDisplayed is already false and a listener can call
// Show at once. Listeners still get the location, app and creative, but a null texture.
void HXCrossPromoObject::End(const engine::Event<Shown>& outcome)
{
    for (const engine::Handle<HXOverlayPicture>& part : {getItCollider, closeCollider, dimnessCollider})
        part->Object().SetActive(false);
    getItCollider->SetPicture(nullptr);
    shown.texture = nullptr;
    camera.reset();
    outcome.Raise(HXShownCreative(shown)); // a copy, since a listener may show the next creative
}

void HXCrossPromoObject::RegisterCrossPromoClick()
{
    // A picture shown at 10.0 ignores a tap at 11.0 and accepts one at 11.5.
    if (!IsDisplayed() || GameTime().RealNow() - begin < shortestLook)
        return;
    const HXCrossPromoCreativeType type = shown.creative.Type;
    // The store and the tracking come before End, whose listeners may show another creative and so
    // overwrite `shown`.
    DisplayStoreOrLink();
    const engine::Handle<AdServices> ads = engine::World::Current().Find<AdServices>();
    // The latest banner and the latest other ad are kept apart, so the variant has to come from
    // the matching one. It is empty without AdServices. Screen ads go with the interstitials, here
    // and in the tracking below.
    const std::string variant = !ads ? "" : (type == banner ? ads->LastBanner() : ads->LastAd())->Variant();
    HXAdTracker::TrackClick("AA", type == banner ? HXAdType::banner : HXAdType::interstitial, shown.app->appId, variant, shown.creative.Id);
    if (type == banner || type == screen_ad)
        ClickEvent.Raise(HXShownCreative(shown));
    else
        End(ClickEvent);
}

void HXCrossPromoObject::DisplayStoreOrLink() const
{
    const HXCrossPromoApplication& app = *shown.app;
    TXLogger::Info("HXCrossPromoObject :: DisplayStoreOrLink :: " + app.appId);
    TXLogger::Info((app.link.empty() ? "HXCrossPromoObject :: DisplayStoreOrLink :: display store :: "
                                     : "HXCrossPromoObject :: DisplayStoreOrLink :: display link :: ") +
                   app.link);
    // A link of the app's own takes precedence over the store, and no campaign name is passed on
    // then.
    if (!app.link.empty())
    {
        engine::OpenAddress(app.link);
        return;
    }
    const engine::Handle<AdServices> ads = engine::World::Current().Find<AdServices>();
    const bool isBanner = shown.creative.Type == banner;
    const std::string variant = !ads ? "" : (isBanner ? ads->LastBanner() : ads->LastAd())->Variant();
    // With variant b this gives banner_b or inter_b; screen ads carry no variant.
    const std::string campaign = shown.creative.Type == screen_ad ? "screen_ad" : (isBanner ? "banner_" : "inter_") + variant;
    HubrexSocial::DisplayAppInStore(app.appId, campaign, HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId));
}
