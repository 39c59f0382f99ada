#pragma once

#include "engine/data/PreferenceStore.h"
#include "engine/object/World.h"

/// Shows the publisher's other games. So far nobody makes one; the SDK then goes on without it.
class HXCrossPromoMechanism : public engine::Component
{
public:
    static engine::Handle<HXCrossPromoMechanism> Instance() { return engine::World::Current().Find<HXCrossPromoMechanism>(); }

    engine::Event<> CrossPromoAfterInitEvent; ///< its configuration was read, or could not be
    bool IsAfterInitialization = false;
    bool FirstInterstitialOn = false; ///< its ad at the start is on the screen
    bool CancelFail = false;          ///< that one failed: nobody needs to hear of it

    /// In a place of the scene.
    void ShowScreenAd(const std::string&) {}
    void HideScreenAd() {}

    void RefreshConfig(const std::string& address) { engine::Preferences().SetText("HX_CP_CONF", address); }
};
