#pragma once

#include "engine/gui/GuiSkin.h"
#include "engine/math/Rect.h"
#include "engine/object/Component.h"
#include "publisher/common/support/PlatformEnum.h"

#include <map>
#include <optional>
#include <set>
#include <string>

class HXProvidersManager;
class IProvider;
enum class HXAdType;

namespace TXSDK::Testing
{
/// Lists the ad providers with what each can do, and lets testers try them one by one. Hidden while an ad that was started here is on the
/// screen.
class ProvidersGUI : public engine::Component
{
public:
    void ShowProvidersGUI();
    void HideProvidersGUI() { hidden = true; }
    /// Whether an ad that was started here is on the screen.
    bool ShowsAd() const { return !hidden && adIsCurrentlyDisplayed; }

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnGui() override;

private:
    using Provider = engine::Handle<IProvider>;

    void Initialize();
    void GetProviders();
    void RefreshProviders();
    void RefreshCachedStatus();
    /// An ad that began here is over.
    void ShowAgain(const std::string& reason);
    void LoadProvidersConfig(Utils::Enums::PlatformEnum platform);
    void PrepareStyles();
    void DrawWaiting();
    void DrawConfig(const engine::Rect& at);
    void DrawProviders(const engine::Rect& at);
    void DrawTests(engine::Rect at, const std::string& tag, IProvider& provider);
    void ShowAd(const std::string& tag, IProvider& provider, HXAdType adType);
    void TellFailure(const std::string& tag, HXAdType adType);
    bool StartAd(const std::string& tag, IProvider& provider, HXAdType adType);
    void HideBanner();

    bool hidden = true;
    bool adIsCurrentlyDisplayed = false;
    std::optional<engine::Living> currentAd; ///< as long as its failure is awaited
    engine::Handle<HXProvidersManager> providersManager;
    std::map<std::string, Provider> providers; ///< initialised providers, by tag
    std::set<std::string> providersData;       ///< tags of configured providers that aren't initialised
    std::set<std::string> cachedAds;           ///< tags
    std::set<std::string> availableVideoProviders;
    std::string bannerShown; ///< the tag of its provider
    float lastCacheRefreshTime = 0;
    std::string providersConfigText; ///< shown in place of the providers
    float scrollPosition = 0;
    engine::GuiStyle box, button, label, yes, no;
};
}
