#include "HXCrossPromoObject.h"

#include "CreativeLayout.h"
#include "HXCameraControler.h"
#include "ads/mediation/AdServices.h"
#include "analytics/HXActivityTracker.h"
#include "analytics/HXAdTracker.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Texture.h"
#include "sdk/facade/Hubrex.h"
#include "sdk/support/TXLogger.h"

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

/// A picture on its side would be squeezed. Square ones fit everywhere.
bool LiesOnItsSide(engine::Vector2 picture, engine::Vector2 screen)
{
    return (picture.x > picture.y && screen.x < screen.y) || (picture.x < picture.y && screen.x > screen.y);
}
}

void HXCrossPromoObject::OnCreate()
{
    dimnessCollider = HXOverlayPicture::New("dimness");
    getItCollider = HXOverlayPicture::New("creative");
    closeCollider = HXOverlayPicture::New("close");
    dimnessCollider->SetColor({0.03f, 0.07f, 0.11f, 0.8f});
    closeCollider->SetPicture(engine::Resources().Load<engine::Texture>("Hubrex/CrossPromo/close"));
    On(getItCollider->Tapped, &HXCrossPromoObject::RegisterCrossPromoClick);
    On(closeCollider->Tapped, &HXCrossPromoObject::RegisterRedCrossClick);
    On(dimnessCollider->Tapped, [this] {
        if (Hubrex::GetRemoteParameter("HX_DIMNESS_IS_COLLIDER") != "FALSE")
            RegisterRedCrossClick();
    });
    On(HXCameraControler::Instance()->ScreenChanged, [this] {
        if (IsDisplayed())
            LayOut();
    });
}

void HXCrossPromoObject::SetClosePicture(std::shared_ptr<engine::Texture> picture) { closeCollider->SetPicture(std::move(picture)); }

bool HXCrossPromoObject::Show(const HXShownCreative& creative, bool reload)
{
    const HXCrossPromoCreativeType type = creative.creative.Type;
    const bool isInterstitial = type == fullscreen || type == rect;
    if ((IsDisplayed() && !reload) || !creative.texture ||
        (isInterstitial && LiesOnItsSide(SizeOf(*creative.texture), HXCameraControler::Instance()->ScreenSize())))
    {
        TXLogger::Info("ATTENTION the creative can't be displayed now");
        return false;
    }
    shown = creative;
    if (!camera)
        camera = std::make_unique<HXCameraUse>();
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
    const bool isCloseable = creative.Type == fullscreen || creative.Type == rect;
    getItCollider->SetPicture(shown.texture);
    getItCollider->Place(CreativePlace(creative, size, screen), size, 100);
    const float button = 0.05f * screen.x;
    closeCollider->Place(ClosePlace(creative, size, screen), {button, button}, 90);
    dimnessCollider->Place({}, screen, 110);
    if (isCloseable)
        SetDimness();
    getItCollider->Object().SetActive(true);
    closeCollider->Object().SetActive(isCloseable);
    dimnessCollider->Object().SetActive(isCloseable);
}

/// What the configuration said last also holds on days without it.
void HXCrossPromoObject::SetDimness()
{
    constexpr const char* key = "HX_CP_DIMNESS";
    const std::string remote = Hubrex::GetRemoteParameter(key);
    if (engine::ParseFloat(remote))
        Preferences().SetText(key, remote);
    if (const std::optional<float> dimness = engine::ParseFloat(Preferences().Text(key)))
        dimnessCollider->SetColor({0.03f, 0.07f, 0.11f, std::clamp(*dimness, 0.0f, 1.0f)});
}

void HXCrossPromoObject::OnUpdate()
{
    if (IsCloseable() && engine::Input().WentUp(engine::Key::Escape))
        RegisterRedCrossClick();
}

void HXCrossPromoObject::Hide(HXCrossPromoCreativeType type)
{
    if (IsDisplayed(type))
        End(HideEvent);
}

void HXCrossPromoObject::RegisterRedCrossClick()
{
    if (IsCloseable())
        End(CloseEvent);
}

void HXCrossPromoObject::End(const engine::Event<Shown>& outcome)
{
    for (const engine::Handle<HXOverlayPicture>& part : {getItCollider, closeCollider, dimnessCollider})
        part->Object().SetActive(false);
    getItCollider->SetPicture(nullptr);
    shown.texture = nullptr;
    camera.reset();
    outcome.Raise(HXShownCreative(shown)); // who hears of it may show the next one
}

void HXCrossPromoObject::RegisterCrossPromoClick()
{
    if (!IsDisplayed())
        return;
    const HXCrossPromoCreativeType type = shown.creative.Type;
    DisplayStoreOrLink();
    const engine::Handle<AdServices> ads = engine::World::Current().Find<AdServices>();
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
    if (!app.link.empty())
    {
        engine::OpenAddress(app.link);
        return;
    }
    const engine::Handle<AdServices> ads = engine::World::Current().Find<AdServices>();
    const bool isBanner = shown.creative.Type == banner;
    const std::string variant = !ads ? "" : (isBanner ? ads->LastBanner() : ads->LastAd())->Variant();
    const std::string campaign = shown.creative.Type == screen_ad ? "screen_ad" : (isBanner ? "banner_" : "inter_") + variant;
    Hubrex::DisplayAppInStore(app.appId, campaign, Hubrex::GetLocalParameter("appId"));
}
