#pragma once

#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "sdk/facade/Hubrex.h"

namespace Trevalo
{
/// When the game shows ads. So far only what others ask for.
class AdManager
{
public:
    enum class FullScreenVariant
    {
        CROSS_PROMO = 5,
    };

    static inline engine::Event<> MoreGamesOpen; ///< the player wants to see the publisher's other games

    /// Not while a tournament is played.
    static bool ShowAdsCheck()
    {
        return !GameManager::Instance() ||
               Settings::GameSettings::Instance().levelSettings.GameplayType() != GameplayType::AsyncMultiplayerTournament;
    }
    static void ShowCachedFullScreenAdWithVariant(const std::string& variant) { Hubrex::ShowAdWithVariant(variant); }
    static void HideBanner() {} ///< none is ever shown
    static bool IsMoreGamesAvailable() { return false; }
};
}
