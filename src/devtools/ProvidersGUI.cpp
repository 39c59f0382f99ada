#include "ProvidersGUI.h"

#include "ads/mediation/HXProvidersManager.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Text.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "sdk/facade/Hubrex.h"
#include "sdk/support/HXUtils.h"
#include "sdk/support/TXLogger.h"

using engine::Gui;
using engine::Rect;
using TXSDK::Utils::HXUtils;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::PlatformEnum;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<ProvidersGUI> registered;

constexpr const char* adVariant = "TesterGUI";

float Width() { return float(engine::Screen::Current().width); }
float Height() { return float(engine::Screen::Current().height); }
}

void ProvidersGUI::OnCreate()
{
    const auto comeBack = [this] { adIsCurrentlyDisplayed = false; };
    On(Hubrex::EnableAllTouchesEvent, comeBack);
    On(Hubrex::EndOfAdEvent, comeBack);
    On(Hubrex::VideoWatchingCancelledEvent, comeBack);
    On(Hubrex::FailWhileWathchingVideoEvent, comeBack);
    On(Hubrex::InterstitialClickedEvent, [this] { adIsCurrentlyDisplayed = false; });
    On(Hubrex::VideoWatchedWithSuccessEvent, [this] { adIsCurrentlyDisplayed = false; });
    On(Hubrex::BackFromBackgroundEvent, [this] { adIsCurrentlyDisplayed = adIsCurrentlyDisplayed && Hubrex::IsBackgroundAdActive(); });
}

void ProvidersGUI::ShowProvidersGUI()
{
    TXLogger::Info("2.7.0. ShowProvidersGUI", this);
    hidden = adIsCurrentlyDisplayed = false;
    providersConfigText.clear();
    scrollPosition = 0;
    providersManager = engine::World::Current().Find<HXProvidersManager>();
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
    for (const auto& [tag, provider] : providersManager->GetProviders())
    {
        if (!provider || !provider->IsProviderEnable)
            continue;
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
    label = HXUtils::CreateStyle(skin.label);
    label.textColor = {0, 0, 0};
    label.alignment = engine::Anchor::MiddleCenter;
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
    const Rect all{0, 0.15f * Height(), Width(), 0.7f * Height()}, list{0, all.y, 0.8f * Width(), all.height};
    gui.Box(all, "", box);
    gui.Cover(all);
    if (!providersManager)
        DrawWaiting();
    else if (!providersConfigText.empty())
        DrawConfig(list);
    else
        DrawProviders(list);

    const auto command = [&](float y, const char* text) {
        return gui.Button({list.width + 2, y * Height() + 2, 0.2f * Width() - 4, 0.1f * Height() - 4}, text, button);
    };
    if (command(0.15f, "Refresh Providers"))
        ShowProvidersGUI();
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
    {
        Hubrex::StartHubrex();
        ShowProvidersGUI();
    }
}

void ProvidersGUI::DrawConfig(const Rect& at)
{
    Gui& gui = Gui::Current();
    engine::GuiStyle text = label;
    text.alignment = engine::Anchor::UpperLeft;
    text.richText = false;
    const float bar = 0.05f * Width(), width = at.width - bar, height = gui.TextHeight(providersConfigText, width, text);
    scrollPosition = gui.BeginScroll(at, height, scrollPosition, {.width = bar});
    gui.Label({0, 0, width, height}, providersConfigText, text);
    gui.EndScroll();
}

void ProvidersGUI::DrawProviders(const Rect& at)
{
    Gui& gui = Gui::Current();
    const float row = 0.08f * Height(), column = 0.11f * Width(), bar = 0.05f * Width();
    const auto cell = [&](int index, float y) { return Rect{column * float(index) + 1, y + 1, column - 2, row - 2}; };
    for (const char* title : {"Provider", "Initialized", "Available"})
        gui.Label({cell(title[0] == 'P' ? 0 : title[0] == 'I' ? 1 : 2, at.y)}, title, label);
    gui.Label({3 * column, at.y, at.width - 3 * column, row}, "TEST SHOW (BETA)", label);

    std::map<std::string, HXProvidersManager::Provider> live;
    for (const auto& [tag, provider] : providersManager->GetProviders())
        if (provider && !engine::EqualIgnoringCase(tag, "empty"))
            live.emplace(tag, provider);
    std::set<std::string> others;
    for (const auto& [tag, record] : providersManager->GetProvidersData())
        if (!live.contains(tag))
            others.insert(tag);

    scrollPosition = gui.BeginScroll({at.x, at.y + row, at.width, at.height - row}, row * float(live.size() + others.size()),
                                     scrollPosition, {.width = bar});
    float y = 0;
    for (const auto& [tag, provider] : live)
    {
        gui.Label(cell(0, y), tag + " " + provider->PluginVersion, label);
        gui.Label(cell(1, y), "TRUE", yes);
        gui.Label(cell(2, y), provider->IsProviderEnable ? "TRUE" : "FALSE", provider->IsProviderEnable ? yes : no);
        if (provider->IsProviderEnable)
            DrawTests({3 * column, y, at.width - bar - 3 * column, row}, tag, *provider);
        y += row;
    }
    for (const std::string& tag : others)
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
    if (auto* ads = dynamic_cast<IAdsProvider*>(&provider))
    {
        auto* cache = dynamic_cast<ICachedInterstitial*>(&provider);
        const bool canShow = !cache || cachedAds.contains(tag);
        if (test(canShow ? "Show AD" : "Cache AD"))
        {
            if (canShow)
            {
                cachedAds.erase(tag);
                adIsCurrentlyDisplayed = ads->ShowAd(adVariant);
                Report("interstitial", tag, adIsCurrentlyDisplayed);
            }
            else
                cache->CacheInterstitial(adVariant);
        }
    }
    if (auto* banners = dynamic_cast<IBannerProvider*>(&provider); banners && test(bannerShown.empty() ? "Show BANNER" : "Hide BANNER"))
    {
        if (bannerShown.empty())
        {
            const bool isShown = banners->ShowBanner(BannerPosition::bottom_center);
            bannerShown = isShown ? tag : "";
            Report("banner", tag, isShown);
        }
        else if (const HXProvidersManager::Provider shown = (*providersManager)[std::exchange(bannerShown, {})])
            if (auto* hiding = dynamic_cast<IBannerProvider*>(shown.Get()))
                hiding->HideBanner();
    }
    if (auto* videos = dynamic_cast<IVideoAds*>(&provider))
    {
        const bool canShow = availableVideoProviders.contains(tag);
        if (!test(canShow ? "Show VIDEO" : "Cache VIDEO"))
            return;
        if (!canShow)
            return videos->CacheVideo(adVariant);
        availableVideoProviders.erase(tag);
        adIsCurrentlyDisplayed = true; // before: its end may follow at once
        videos->ShowVideoForCoin(adVariant);
        Report("video", tag, true);
    }
}

void ProvidersGUI::Report(const char* kind, const std::string& tag, bool succeeded)
{
    const std::string what = std::string("ShowAd ") + kind;
    TXLogger::Info(what + (succeeded ? " SUCCESS for " : " FAIL for ") + tag, this);
    if (!succeeded)
        Hubrex::ShowPopup("ShowAd FAIL", what + " FAILED for " + tag + "\nCheck log for more info.", "OK");
}
}
