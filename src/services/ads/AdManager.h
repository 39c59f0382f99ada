#pragma once

#include "engine/object/Event.h"

namespace Trevalo
{
class MenuWindow;

/// When the game shows ads: between missions, on the end screen, when the player comes back. Never while they drive.
class AdManager : public engine::Living
{
public:
    /// Their names are those of the publisher's sequences.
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

    /// Not while a tournament is played.
    static bool ShowAdsCheck();
    /// Something of the SDK fills the screen: taps and keys are for it alone.
    static bool IsScreenTaken();

    static void ShowFullScreen();
    static void ShowFullScreen(const std::string& variant);
    static void CacheFullScreenAd(const std::string& variant);
    static void ShowCachedFullScreenAdWithVariant(const std::string& variant); ///< and loads the next one
    static void CacheAllFullScreenAds();
    static void ShowVideoAd(const std::string& variant);

    static void ShowBanner();
    static void ShowBannerWithVariant(const std::string& variant);
    static void HideBanner();
    /// A strip is on the screen, whoever shows it.
    static bool IsBannerVisible();
    /// On the end screen, unless another game's card stands there, or a window is open that has no room for it.
    static void ShowProperBannerIfPossible();
    /// Now and then another game of the publisher's stands in the scene in its place.
    static void ShowCustomOrNormalBanner();
    static bool IsBannerBlockingMenu(const std::string& menuName);
    static bool NoBannerBlockingMenuOpen();

    static void BlockAllAds();
    static void UnblockAllAds();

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
