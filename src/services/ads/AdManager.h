#pragma once

#include "engine/object/Event.h"

namespace Trevalo
{
class MenuWindow;

/// Decides when the game shows ads: between missions, on the end screen, when the player returns to the game. Never while they drive.
class AdManager : public engine::Living
{
public:
    /// The names are those of the publisher's ad sequences.
    enum class FullScreenVariant
    {
        DEFAULT,
        BACK_TO_MAINMENU,
        GAME_START,
        ON_PAUSE,
        FROM_BACKGROUND,
        CROSS_PROMO,
    };

    static inline engine::Event<> VideoAdWatchingSuccess;
    static inline engine::Event<> VideoAdWatchingCancel;
    static inline engine::Event<> VideoAdWatchingFailure;
    static inline engine::Event<> FullscreenAdFailure;
    static inline engine::Event<> FullscreenAdEnded;
    static inline engine::Event<> MoreGamesOpen; ///< the player wants to see the publisher's other games

    static void InitStatic(); ///< before the SDK starts
    static void Init();

    /// Whether ads are allowed; false in a tournament.
    static bool ShowAdsCheck();
    /// Whether the SDK fills the screen and gets all taps and keys.
    static bool IsScreenTaken();

    static void ShowFullScreen();
    static void ShowFullScreen(const std::string& variant, bool alwaysShow = false);
    static void CacheFullScreenAd(const std::string& variant);
    static void ShowCachedFullScreenAdWithVariant(const std::string& variant); ///< and loads the next one
    static void CacheAllFullScreenAds();
    static void ShowVideoAd(const std::string& variant);

    static void ShowBanner();
    static void ShowBannerWithVariant(const std::string& variant);
    static void HideBanner();
    /// Whether a banner is on the screen, whatever code shows it.
    static bool IsBannerVisible();
    /// Shows a banner on the end screen, unless a card for another game is there, or an open window has no room for it.
    static void ShowProperBannerIfPossible();
    /// The same, but now and then shows a card for another of the publisher's games instead.
    static void ShowCustomOrNormalBanner();
    static bool IsBannerBlockingMenu(const std::string& menuName);
    static bool NoBannerBlockingMenuOpen();

    static void BlockAllAds();
    static void UnblockAllAds();

    static bool HasInternet(); ///< whether the publisher's server has answered
    static void ShowMoreGames();
    static bool IsMoreGamesAvailable();

    AdManager();

private:
    void ListenToGame();
    void HandleGameManager();
    void HandleGameStateChanged();
    void HandleGameFinished();
    void HandleLoadSceneFinished(const std::string& sceneName);
    void HandleMenuOpen(MenuWindow& window);
    void HandleMenuOpened(MenuWindow& window);
    void HandleMenuClose(MenuWindow& window);
    void HandleMenuClosed(MenuWindow& window);
    void HandleBackFromBackground();
    static bool CanShowRateThisApp();

    int takenScreens = 0;
    bool listens = false;
};
void Describe(engine::Names<AdManager::FullScreenVariant>& names);
}
