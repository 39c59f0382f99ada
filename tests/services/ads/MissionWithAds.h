/*
 * Sets up a mission whose configuration fills the ad places, with helpers to tell whether an ad is
 * seen and whether the player can drive. The services are initialised first, then the
 * configuration is handed over.
 */
#pragma once

#include "levels/Mission.h"
#include "publisher/ads/adapters/NorvelBanner.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "services/GameStateAgent.h"
#include "services/ads/AdManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

namespace Trevalo
{
/// A mission in a game that shows as many ads as possible.
struct MissionWithAds : Mission
{
    explicit MissionWithAds(Hubrex::Dictionary config = {}) : Mission("level01")
    {
        AdManager::InitStatic();
        AdManager::Init();
        GameStateAgent::Init();
        // These entries are written after the caller's and replace them where the keys are equal;
        // other keys, such as intervals, stay as given.
        config["AD_SEQUENCE"] = config["BANNER_SEQUENCE"] = "NV";
        config["END_GAME_AD_INTERVAL"] = "1";
        config["HX_BANNER_SEQUENCE_DELAY"] = "5";
        for (const auto variant : engine::ValuesOf<AdManager::FullScreenVariant>())
            config["AD_VARIANT_" + engine::NameOf(variant)] = "NV;RM";
        Hubrex::Instance()->platformHubrex->UpdateConfiguration(config);
        Hubrex::SetGameState(HXGameState::gameplay);
    }
    bool CanDrive() const
    {
        return !game->IsPaused() && (game->GameState() == GameState::WaitingForPlayer || game->GameState() == GameState::Playing);
    }
    static bool SeesAd()
    {
        const engine::Handle<NorvelBanner> adverts = NorvelBanner::Instance();
        return adverts->NorvelScreen->IsActive() || adverts->NorvelSmallBanner->IsActive();
    }
    // Takes two frames, one with the key held and one after its release, so that both changes can
    // be noticed.
    void Press(engine::Key key)
    {
        world.input->Hold(key);
        world.Frame();
        world.input->Release(key);
        world.Frame();
    }
};
}
