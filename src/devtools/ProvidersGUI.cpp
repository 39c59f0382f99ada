#include "ProvidersGUI.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Text.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/sdk/facade/Hubrex.h"

using engine::Gui;
using engine::Rect;
using engine::Screen;
using TXSDK::Utils::HXUtils;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;
using TXSDK::Utils::Enums::PlatformEnum;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<ProvidersGUI> registered;

constexpr const char* adVariant = "TesterGUI";
}

void ProvidersGUI::OnCreate()
{
    On(Hubrex::HubrexIsReadyEvent, &ProvidersGUI::Initialize);
    On(Hubrex::EnableAllTouchesEvent, [this] { ShowAgain("Received EnableAllTouchesEvent (Ad closed) - show providers list."); });
    On(Hubrex::EndOfAdEvent, [this] { ShowAgain("EndOfAdEvent. Show providers list."); });
    On(Hubrex::InterstitialClickedEvent,
       [this](const std::string& tag) { ShowAgain("InterstitialClickedEvent: " + tag + ". Show providers list."); });
    On(Hubrex::BackFromBackgroundEvent, [this] {
        if (!Hubrex::IsBackgroundAdActive())
            ShowAgain("BackFromBackground - show providers list.");
    });
    On(Hubrex::VideoWatchedWithSuccessEvent, [this] { adIsCurrentlyDisplayed = false; });
    On(Hubrex::VideoWatchingCancelledEvent, [this] { adIsCurrentlyDisplayed = false; });
    On(Hubrex::FailWhileWathchingVideoEvent, [this] { adIsCurrentlyDisplayed = false; });
}

void ProvidersGUI::ShowAgain(const std::string& reason)
{
    if (!hidden)
        TXLogger::Info(reason, this);
    adIsCurrentlyDisplayed = false;
}

void ProvidersGUI::ShowProvidersGUI()
{
    TXLogger::Info("2.7.0. ShowProvidersGUI", this);
    hidden = adIsCurrentlyDisplayed = false;
    RefreshProviders();
}

void ProvidersGUI::Initialize()
{
    TXLogger::Info("Initialize. Is already initialized? " + engine::ToText(bool(providersManager)), this);
    if (providersManager)
        return;
    TXLogger::Info("GetProvidersManager", this);
    providersManager = engine::World::Current().Find<HXProvidersManager>();
    if (providersManager)
        GetProviders();
}

void ProvidersGUI::GetProviders()
{
    providers = providersManager->GetProviders();
    TXLogger::Info("GetProviders : providers initialized: " + engine::ToText(providers.size()), this);
    providersData.clear();
    for (const auto& [tag, record] : providersManager->GetProvidersData())
        if (!providers.contains(tag))
            providersData.insert(tag);
    std::erase_if(providers, [](const auto& entry) { return engine::EqualIgnoringCase(entry.first, "empty"); });
    TXLogger::Info("GetProviders : providers not-initialized: " + engine::ToText(providersData.size()), this);
}

void ProvidersGUI::RefreshProviders()
{
    providersManager ? GetProviders() : Initialize();
    providersConfigText.clear();
    scrollPosition = 0;
}

void ProvidersGUI::OnUpdate()
{
    constexpr float cacheRefreshInterval = 2;
    if (!hidden && providersManager && GameTime().RealNow() - lastCacheRefreshTime > cacheRefreshInterval)
        RefreshCachedStatus();
}

void ProvidersGUI::RefreshCachedStatus()
{
    lastCacheRefreshTime = GameTime().RealNow();
    TXLogger::Info("RefreshCachedStatus at: " + engine::ToText(lastCacheRefreshTime), HXLogLevel::LOW, this);
    for (const auto& [tag, provider] : providers)
    {
        if (!provider || !provider->IsProviderEnable)
            continue;
        if (cachedAds.contains(tag))
            continue; // its interstitial is to be shown first
        if (auto* ads = dynamic_cast<ICachedInterstitial*>(provider.Get()); ads && ads->IsInterstitialCached())
            cachedAds.insert(tag);
        if (auto* videos = dynamic_cast<IVideoAds*>(provider.Get()); videos && videos->IsVideoAvailable())
            availableVideoProviders.insert(tag);
    }
}

void ProvidersGUI::LoadProvidersConfig(PlatformEnum platform)
{
    const std::string path = HXUtils::GetProvidersDataFilePath(platform);
    const std::shared_ptr<std::string> text = engine::Resources().Load<std::string>(path);
    providersConfigText = text ? *text : "";
    scrollPosition = 0;
    if (providersConfigText.empty())
        TXLogger::Warning("Providers file not found in Resources catalog! " + path, this);
}

void ProvidersGUI::PrepareStyles()
{
    const engine::GuiSkin& skin = *Gui::Current().Skin();
    if (!box.background)
    {
        box = HXUtils::CreateBackgroundBoxStyle({0, 1, 1}, 0.85f);
        yes.background = HXUtils::CreateColorTexture({0, 0.8f, 0});
        no.background = HXUtils::CreateColorTexture({1, 0.3f, 0.3f});
    }
    button = HXUtils::CreateStyle(skin.button);
    label = HXUtils::CreateStyle(skin.label, {0, 0, 0}, engine::Anchor::MiddleCenter);
    for (engine::GuiStyle* style : {&yes, &no})
    {
        const std::shared_ptr<engine::Texture> background = style->background;
        *style = label;
        style->background = background;
    }
}

void ProvidersGUI::OnGui()
{
    if (hidden || adIsCurrentlyDisplayed)
        return;
    PrepareStyles();
    Gui& gui = Gui::Current();
    gui.SetDepth(1);
    const Rect all = HXUtils::MakeRect(0, 0.15f, 1, 0.7f), list = HXUtils::MakeRect(0, 0.15f, 0.8f, 0.7f);
    gui.Box(all, "", box);
    gui.Cover(all);
    if (!providersManager)
        DrawWaiting();
    else if (!providersConfigText.empty())
        DrawConfig(list);
    else
        DrawProviders(list);

    const auto command = [&](float y, const char* text) {
        const Rect place = HXUtils::MakeRect(0.8f, y, 0.2f, 0.1f);
        return gui.Button({place.x + 2, place.y + 2, place.width - 4, place.height - 4}, text, button);
    };
    if (command(0.15f, "Refresh Providers"))
        RefreshProviders();
    if (command(0.25f, "Show Android Configuration"))
        LoadProvidersConfig(PlatformEnum::Android);
    if (command(0.35f, "Show iOS Configuration"))
        LoadProvidersConfig(PlatformEnum::IOS);
    if (command(0.45f, "Show Amazon Configuration"))
        LoadProvidersConfig(PlatformEnum::Amazon);
    gui.SetDepth(0);
}

void ProvidersGUI::DrawWaiting()
{
    Gui& gui = Gui::Current();
    gui.Label(HXUtils::MakeRect(0.3f, 0.35f, 0.3f, 0.1f), Hubrex::IsHubrexReady() ? "Not initialized" : "Waiting for HX ready event",
              label);
    if (gui.Button(HXUtils::MakeRect(0.3f, 0.45f, 0.3f, 0.1f), Hubrex::IsHubrexReady() ? "Initialize again" : "Start HX again", button))
        Hubrex::IsHubrexReady() ? Initialize() : Hubrex::StartHubrex();
}

void ProvidersGUI::DrawConfig(const Rect& at)
{
    Gui& gui = Gui::Current();
    engine::GuiStyle text = label;
    text.alignment = engine::Anchor::UpperLeft;
    text.richText = false;
    const float bar = 0.05f * Screen::Current().Size().x, width = at.width - bar, height = gui.TextHeight(providersConfigText, width, text);
    scrollPosition = gui.BeginScroll(at, height, scrollPosition, {.width = bar});
    gui.Label({0, 0, width, height}, providersConfigText, text);
    gui.EndScroll();
}

void ProvidersGUI::DrawProviders(const Rect& at)
{
    Gui& gui = Gui::Current();
    const engine::Vector2 screen = Screen::Current().Size();
    const float row = 0.08f * screen.y, column = 0.11f * screen.x, bar = 0.05f * screen.x;
    const auto cell = [&](int index, float y) { return Rect{column * float(index) + 1, y + 1, column - 2, row - 2}; };
    for (const char* title : {"Provider", "Initialized", "Available"})
        gui.Label({cell(title[0] == 'P' ? 0 : title[0] == 'I' ? 1 : 2, at.y)}, title, label);
    gui.Label({3 * column, at.y, at.width - 3 * column, row}, "TEST SHOW (BETA)", label);

    scrollPosition = gui.BeginScroll({at.x, at.y + row, at.width, at.height - row}, row * float(providers.size() + providersData.size()),
                                     scrollPosition, {.width = bar});
    float y = 0;
    for (const auto& [tag, provider] : providers)
    {
        if (!provider)
            continue;
        gui.Label(cell(0, y), tag + " " + provider->PluginVersion, label);
        gui.Label(cell(1, y), "TRUE", yes);
        gui.Label(cell(2, y), provider->IsProviderEnable ? "TRUE" : "FALSE", provider->IsProviderEnable ? yes : no);
        if (provider->IsProviderEnable)
            DrawTests({3 * column, y, at.width - bar - 3 * column, row}, tag, *provider);
        y += row;
    }
    for (const std::string& tag : providersData)
    {
        gui.Label(cell(0, y), tag, label);
        gui.Label(cell(1, y), "FALSE", no);
        gui.Label(cell(2, y), "TRUE", yes);
        y += row;
    }
    gui.EndScroll();
}

void ProvidersGUI::DrawTests(Rect at, const std::string& tag, IProvider& provider)
{
    const float third = at.width / 3;
    const auto test = [&](const char* text) {
        const Rect place{at.x + 1, at.y + 1, third - 2, at.height - 2};
        at.x += third;
        return Gui::Current().Button(place, text, button);
    };
    if (dynamic_cast<IAdsProvider*>(&provider))
    {
        auto* cache = dynamic_cast<ICachedInterstitial*>(&provider);
        const bool canShow = !cache || cachedAds.contains(tag);
        if (test(canShow ? "Show AD" : "Cache AD"))
        {
            if (canShow)
            {
                cachedAds.erase(tag);
                ShowAd(tag, provider, HXAdType::interstitial);
            }
            else
            {
                TXLogger::Info("CacheAd: " + tag, this);
                cache->CacheInterstitial(adVariant);
            }
        }
    }
    if (dynamic_cast<IBannerProvider*>(&provider) && test(bannerShown.empty() ? "Show BANNER" : "Hide BANNER"))
        bannerShown.empty() ? ShowAd(tag, provider, HXAdType::banner) : HideBanner();
    if (auto* videos = dynamic_cast<IVideoAds*>(&provider))
    {
        const bool canShow = availableVideoProviders.contains(tag);
        if (test(canShow ? "Show VIDEO" : "Cache VIDEO"))
            canShow ? ShowAd(tag, provider, HXAdType::video) : videos->CacheVideo(adVariant);
    }
}

void ProvidersGUI::HideBanner()
{
    if (const Provider shown = (*providersManager)[std::exchange(bannerShown, {})])
        dynamic_cast<IBannerProvider&>(*shown).HideBanner();
}

bool ProvidersGUI::StartAd(const std::string& tag, IProvider& provider, HXAdType adType)
{
    switch (adType)
    {
    case HXAdType::video:
        availableVideoProviders.erase(tag);
        adIsCurrentlyDisplayed = true; // set first, since the video may end at once
        dynamic_cast<IVideoAds&>(provider).ShowVideoForCoin(adVariant);
        return true;
    case HXAdType::banner:
        if (!dynamic_cast<IBannerProvider&>(provider).ShowBanner(BannerPosition::bottom_center))
            return false;
        bannerShown = tag;
        return true;
    default:
        IAdsProvider& ads = dynamic_cast<IAdsProvider&>(provider);
        currentAd.emplace(); // the failure of an earlier one no longer counts
        ads.AdFailEvent.AddOwned(currentAd->Life(), [=, this] {
            if (ShowsAd())
                TellFailure(tag, adType);
        });
        return adIsCurrentlyDisplayed = ads.ShowAd(adVariant);
    }
}

void ProvidersGUI::ShowAd(const std::string& tag, IProvider& provider, HXAdType adType)
{
    const std::string what = "ShowAd " + engine::NameOf(adType);
    TXLogger::Info(what + ", provider: " + tag, this);
    try
    {
        if (StartAd(tag, provider, adType))
            return TXLogger::Info(what + " SUCCESS for " + tag, this);
    }
    catch (const std::exception& error)
    {
        TXLogger::Warning(std::string("ShowAd Exception: ") + error.what(), this);
    }
    TellFailure(tag, adType);
}

void ProvidersGUI::TellFailure(const std::string& tag, HXAdType adType)
{
    adIsCurrentlyDisplayed = false;
    const std::string what = "ShowAd " + engine::NameOf(adType);
    TXLogger::Info(what + " FAIL for " + tag, this);
    Hubrex::ShowPopup("ShowAd FAIL", what + " FAILED for " + tag + "\nCheck log for more info.", "OK");
}
}
