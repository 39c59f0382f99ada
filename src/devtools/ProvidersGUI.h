#pragma once

#include "engine/gui/GuiSkin.h"
#include "engine/math/Rect.h"
#include "engine/object/Component.h"
#include "sdk/support/PlatformEnum.h"

#include <set>
#include <string>

class HXProvidersManager;
class IProvider;

namespace TXSDK::Testing
{
/// The ad providers with what each can do, to be tried out of turn. Hidden while an ad that began here is on the screen.
class ProvidersGUI : public engine::Component
{
public:
    void ShowProvidersGUI();
    void HideProvidersGUI() { hidden = true; }

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnGui() override;

private:
    void RefreshCachedStatus();
    void LoadProvidersConfig(Utils::Enums::PlatformEnum platform);
    void PrepareStyles();
    void DrawWaiting();
    void DrawConfig(const engine::Rect& at);
    void DrawProviders(const engine::Rect& at);
    void DrawTests(engine::Rect at, const std::string& tag, IProvider& provider);
    /// Tells the tester of a failure.
    void Report(const char* kind, const std::string& tag, bool succeeded);

    bool hidden = true;
    bool adIsCurrentlyDisplayed = false;
    engine::Handle<HXProvidersManager> providersManager;
    std::set<std::string> cachedAds; ///< tags
    std::set<std::string> availableVideoProviders;
    std::string bannerShown; ///< the tag of its provider
    float lastCacheRefreshTime = 0;
    std::string providersConfigText; ///< shown in place of the providers
    float scrollPosition = 0;
    engine::GuiStyle box, button, label, yes, no;
};
}
