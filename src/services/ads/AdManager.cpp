/*
 * Turns game, scene and menu events into calls that show, hide or block the SDK's ads. It starts
 * in two steps: the manager is created before the SDK, so that its constructor can relay video and
 * touch events, and later Init subscribes once to the game. Driving blocks all ads and leaving it
 * unblocks them, so handlers call LeaveTheWheel before they ask for an ad. Requests for an end
 * screen banner meet in ShowProperBannerIfPossible, which checks the current state again. Counters
 * in RemotePrefsAgent space out the ads after failed levels and the promotion cards.
 */
#include "AdManager.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/ads/AdServices.h"
#include "publisher/ads/HXBannersMechanism.h"
#include "publisher/crosspromo/moregames/NorvelMoreGamesWindowManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "services/ShowInMode.h"
#include "ui/input/DragObserver.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>

using engine::Handle;
using engine::Log;
using engine::World;
using PluginAgents::RemotePrefsAgent;
using Settings::Chosen;

namespace Trevalo
{
namespace
{
using enum AdManager::FullScreenVariant;

const StartupService beforeSdk(StartupStep::BeforeSdk, AdManager::InitStatic);
const StartupService service(StartupStep::AdManager, AdManager::Init);

constexpr const char* pauseMenu = "PauseMenu";
/// A banner would cover buttons of these menus, and of what follows the loading screen.
constexpr const char* bannerBlockingMenus[] = {
    "Shop",
    "Shop_Currency",
    "GameMode",
    "Levels",
    "Loading",
    "EndScreenCurrencyEnoughMenu",
    "EndScreenCurrencyNotEnoughMenu",
    "CongratulationsCurrencyPurchase",
    "CongratulationsMenu",
    "RatePopup",
};

AdManager& Manager() { return World::Current().Get<AdManager>(); }

// The enumerator's name is the string that the SDK receives, so renaming one asks for a different
// ad.
void ShowCached(AdManager::FullScreenVariant variant) { AdManager::ShowCachedFullScreenAdWithVariant(engine::NameOf(variant)); }

bool IsGameInProgress()
{
    // The handle is tested first because there may be no GameManager, and IsGameStarted is read
    // through it.
    const Handle<GameManager> game = GameManager::Instance();
    return game && KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::GameSceneName) && game->IsGameStarted;
}

/// The player drives from now on, so nothing may cover the screen.
void TakeTheWheel()
{
    // This also takes down a visible banner, see BlockAllAds.
    AdManager::BlockAllAds();
    Hubrex::SetInGameplay(true);
}

void LeaveTheWheel()
{
    // Has to run before a handler shows an ad, or the block from driving would still be on. It
    // doesn't bring back the banner that the block removed.
    AdManager::UnblockAllAds();
    Hubrex::SetInGameplay(false);
}

bool CanDrive(const GameManager& game)
{
    // Waiting for the player counts as driving, so ads are blocked before the first input. The
    // pause is checked separately from the state.
    return !game.IsPaused() && (game.GameState() == GameState::WaitingForPlayer || game.GameState() == GameState::Playing);
}
}

void Describe(engine::Names<AdManager::FullScreenVariant>& names)
{
    // The values are listed by hand; one that is added to the enum must be added here as well.
    names.Add<DEFAULT, BACK_TO_MAINMENU, GAME_START, ON_PAUSE, FROM_BACKGROUND, CROSS_PROMO>();
}

void AdManager::InitStatic() { Manager(); }

AdManager::AdManager()
{
    // The handler keeps a reference to the target event. That works because the targets are static
    // members, which don't depend on this object.
    const auto relay = [this](auto& from, const engine::Event<>& to) { from.AddOwned(Life(), [&to] { to.Raise(); }); };
    relay(Hubrex::VideoWatchedWithSuccessEvent, VideoAdWatchingSuccess);
    relay(Hubrex::FailWhileWathchingVideoEvent, VideoAdWatchingFailure);
    relay(Hubrex::VideoWatchingCancelledEvent, VideoAdWatchingCancel);
    Hubrex::DisableAllTouchesEvent.AddOwned(Life(), [this] {
        // A count rather than a flag: after two disable events and one enable event it is 1, and
        // IsScreenTaken still returns true.
        ++takenScreens;
        DragObserver::SetBlockTouches(true);
    });
    Hubrex::EnableAllTouchesEvent.AddOwned(Life(), [this] {
        // Subtracts 1 only from a positive count, so an enable event without a disable event
        // leaves it at 0 instead of -1.
        takenScreens -= takenScreens > 0;
        DragObserver::SetBlockTouches(false);
    });
}

void AdManager::Init()
{
    // The first run stores the current time, so the wait for the rating prompt starts here.
    // Without a date that can be parsed, CanShowRateThisApp returns false.
    if (RemotePrefsAgent::GetString(PrefNames::LastRateMeDate).empty())
        RemotePrefsAgent::SetString(PrefNames::LastRateMeDate, engine::DateTime::Now().Text());
    // The flag is only set when ads are allowed, so a refused Init can be followed by one that
    // subscribes. After that, further calls add no second set of handlers.
    if (ShowAdsCheck() && !std::exchange(Manager().listens, true))
        Manager().ListenToGame();
}

void AdManager::ListenToGame()
{
    Hubrex::BackFromBackgroundEvent.Add(this, &AdManager::HandleBackFromBackground);
    Hubrex::AdFailEvent.AddOwned(Life(), [] { FullscreenAdFailure.Raise(); });
    Hubrex::EndOfAdEvent.AddOwned(Life(), [] { FullscreenAdEnded.Raise(); });
    // The scene that is already loaded won't raise the event for this new handler, so it is
    // handled by hand.
    HandleLoadSceneFinished(KeltoSceneManager::CurrentSceneName());
    KeltoSceneManager::LoadSceneFinished.Add(this, &AdManager::HandleLoadSceneFinished);
    MenuManager& menus = MenuManager::Instance();
    menus.MenuOpened.Add(this, &AdManager::HandleMenuOpened);
    menus.MenuOpen.Add(this, &AdManager::HandleMenuOpen);
    menus.MenuClose.Add(this, &AdManager::HandleMenuClose);
    menus.MenuClosed.Add(this, &AdManager::HandleMenuClosed);
    // Covers a GameManager that exists already; InstanceInit covers those that come later.
    HandleGameManager();
    GameManager::InstanceInit.Add(this, &AdManager::HandleGameManager);
    CacheAllFullScreenAds();
}

// Without a GameManager the chosen gameplay type isn't read and ads are allowed.
bool AdManager::ShowAdsCheck() { return !GameManager::Instance() || Chosen().GameplayType() != GameplayType::AsyncMultiplayerTournament; }

bool AdManager::IsScreenTaken() { return Manager().takenScreens > 0; }

// Full-screen ads

void AdManager::ShowFullScreen()
{
    // Logged before the check, so the entry appears even when ads aren't allowed and the SDK isn't
    // asked.
    Log().Info("=====FULL SCREEN");
    if (ShowAdsCheck())
        Hubrex::ShowAdIfPossible();
}

void AdManager::ShowFullScreen(const std::string& variant, bool alwaysShow)
{
    Log().Info("=====FULL SCREEN VARIANT " + variant);
    if (ShowAdsCheck())
        Hubrex::ShowAdWithVariant(variant, alwaysShow);
}

void AdManager::CacheFullScreenAd(const std::string& variant) { Hubrex::CacheAdWithVariant(variant); }

void AdManager::ShowCachedFullScreenAdWithVariant(const std::string& variant)
{
    Log().Info("=====SHOW CACHED FULL SCREEN VARIANT " + variant);
    Hubrex::ShowCachedAdWithVariant(variant);
    CacheFullScreenAd(variant);
}

void AdManager::CacheAllFullScreenAds()
{
    // Gives each variant its first request; later ones come from ShowCachedFullScreenAdWithVariant
    // after each use.
    for (const FullScreenVariant variant : engine::ValuesOf<FullScreenVariant>())
        CacheFullScreenAd(engine::NameOf(variant));
}

void AdManager::ShowVideoAd(const std::string& variant)
{
    Log().Info("=====FULL SCREEN VIDEO " + variant);
    // The result doesn't come back from this call but through the three VideoAdWatching events.
    Hubrex::ShowVideoForCoin(variant);
}

void AdManager::BlockAllAds()
{
    // UnblockAllAds has no counterpart to this, so whoever lifts the block must ask for the banner
    // again.
    HideBanner();
    Hubrex::BlockAllAds();
}

void AdManager::UnblockAllAds() { Hubrex::UnlockAllAds(); }

// Banners

void AdManager::ShowBanner()
{
    Log().Info("=====SHOW BANNER ");
    if (ShowAdsCheck())
        Hubrex::ShowBanner();
}

void AdManager::ShowBannerWithVariant(const std::string& variant)
{
    Log().Info("=====SHOW BANNER " + variant);
    if (ShowAdsCheck())
        Hubrex::ShowBannerWithVariant(variant);
}

void AdManager::HideBanner()
{
    Log().Info("=====HIDE BANNER ");
    Hubrex::HideBanner();
}

bool AdManager::IsBannerVisible() { return Hubrex::IsBannerVisible(); }

void AdManager::ShowProperBannerIfPossible()
{
    const Handle<GameManager> game = GameManager::Instance();
    const Handle<ShowInMode> promotion = World::Current().Find<ShowInMode>();
    // The card has the place of the banner while it is showing.
    if (promotion && promotion->IsShowing)
        return;
    // If one condition fails, nothing is requested, but a banner that is already visible stays.
    // Hiding is left to HandleMenuOpen and BlockAllAds.
    if (game && Chosen().GameplayType() == GameplayType::SinglePlayer &&
        KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::GameSceneName) && game->GameState() == GameState::EndGameScreen &&
        NoBannerBlockingMenuOpen())
        ShowBannerWithVariant("END_SCREEN");
}

void AdManager::ShowCustomOrNormalBanner()
{
    // Leaves before the counter is touched, so plays without ads don't bring the card closer.
    if (!ShowAdsCheck())
        return;
    if (ShowInMode::HasAppToPromote())
    {
        // Each game mode has its own counter, so plays in one mode don't make the card due in
        // another.
        const std::string key = "PLAYS_INTERVAL_PER_MODE_" + engine::NameOf(Chosen().GameMode());
        const int plays = RemotePrefsAgent::GetInt(key) + 1;
        // A parameter that isn't a number gives no interval: plays are still counted, but the card
        // never becomes due.
        const std::optional<int> interval = engine::ParseInt(HubrexUtil::GetRemoteParameter("CUSTOM_BANNER_INTERVAL"));
        // With an interval of 3, the first two plays store 1 and 2 and go on to the banner; the
        // third shows the card and stores 0.
        const bool isDue = interval && plays >= *interval;
        RemotePrefsAgent::SetInt(key, isDue ? 0 : plays);
        // Needs a ShowInMode in the world, which HandleGameFinished makes sure of before it calls
        // this method.
        if (isDue)
            return World::Current().Find<ShowInMode>()->ShowElement();
        if (interval)
            Log().Info(engine::ToText(*interval) + ":" + engine::ToText(plays));
    }
    ShowProperBannerIfPossible();
}

bool AdManager::IsBannerBlockingMenu(const std::string& menuName)
{
    // Whole names are compared, so "Shop" doesn't cover "Shop_Currency". The std::string argument
    // makes this a comparison of text and not of pointers.
    return std::ranges::find(bannerBlockingMenus, menuName) != std::end(bannerBlockingMenus);
}

bool AdManager::NoBannerBlockingMenuOpen()
{
    // A menu that doesn't exist counts as closed, and one that is still opening counts as open.
    return std::ranges::none_of(bannerBlockingMenus, [](const char* name) {
        const Handle<MenuWindow> menu = MenuManager::Instance().GetMenu(name);
        return menu && menu->IsOpenOrOpening();
    });
}

// The publisher's other games

bool AdManager::HasInternet() { return Hubrex::IsConfigDownloaded(); }

void AdManager::ShowMoreGames()
{
    // The test is whether the SDK's configuration has arrived, so the popup also appears when
    // there is a connection but no configuration yet.
    if (!HasInternet())
        return Hubrex::ShowPopup("Feature Unavailable", "Internet access requires for this feature to work", "OK");
    Hubrex::ShowMoreGames();
    MoreGamesOpen.Raise();
    if (const Handle games = HX::MoreGames::NorvelMoreGamesWindowManager::Instance())
        games->ShowMoreGames();
}

bool AdManager::IsMoreGamesAvailable() { return Hubrex::IsFunctionalityEnableInReview(HXFunctionality::more_games); }

// Events on which ads are shown or hidden

void AdManager::HandleLoadSceneFinished(const std::string& sceneName)
{
    if (KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName))
    {
        LeaveTheWheel();
        // Any previous scene other than the game counts as a start of the game.
        ShowCached(KeltoSceneManager::PreviousSceneEquals(KeltoSceneManager::GameSceneName) ? BACK_TO_MAINMENU : GAME_START);
    }
    if (sceneName == KeltoSceneManager::MenuSceneName)
        ShowProperBannerIfPossible();
}

void AdManager::HandleGameManager()
{
    const Handle<GameManager> game = GameManager::Instance();
    // A GameManager in a tournament gets no handlers, so its driving and its end don't change the
    // ads.
    if (!ShowAdsCheck() || !game)
        return;
    game->LevelLoaded.AddOwned(Life(), [] { TakeTheWheel(); });
    game->GameStateChanged.AddOwned(Life(), [this] { HandleGameStateChanged(); });
    game->GameFinished.Add(this, &AdManager::HandleGameFinished);
    // The game may already be in a drivable state, and then no change would report it.
    HandleGameStateChanged();
}

/// Needed for a restart, which doesn't load the level again.
void AdManager::HandleGameStateChanged()
{
    // Only blocks. The block is lifted by HandleGameFinished, by the pause menu or by the menu
    // scene.
    if (CanDrive(*GameManager::Instance()))
        TakeTheWheel();
}

void AdManager::HandleGameFinished()
{
    LeaveTheWheel();
    if (GameManager::Instance()->GameResult == GameResult::Failed && Chosen().GameplayType() == GameplayType::SinglePlayer)
    {
        // Successes don't reset the count, so the failures needn't follow each other. With the
        // default interval of 3, the third failure shows an ad and stores 0.
        const int failures = RemotePrefsAgent::GetInt(PrefNamesInt::CrashCountSinceAd) + 1;
        const bool isDue = failures >= HubrexUtil::GetRemoteParameterInt(RemoteParamName::END_GAME_AD_INTERVAL, 3);
        if (isDue)
            ShowCached(DEFAULT);
        RemotePrefsAgent::SetInt(PrefNamesInt::CrashCountSinceAd, isDue ? 0 : failures);
    }
    World::Current().Find<ShowInMode>() ? ShowCustomOrNormalBanner() : ShowProperBannerIfPossible();
}

void AdManager::HandleMenuOpen(MenuWindow& window)
{
    // HandleMenuClose uses the same condition, so that lifting the block and restoring it stay
    // paired.
    if (window.Object().Name() == pauseMenu && MenuManager::Instance().WindowsInCycle() == 0)
    {
        LeaveTheWheel();
        ShowCached(ON_PAUSE);
    }
    if (IsBannerBlockingMenu(window.Object().Name()))
        HideBanner();
}

void AdManager::HandleMenuOpened(MenuWindow& window)
{
    const Handle<ShowInMode> promotion = World::Current().Find<ShowInMode>();
    if (promotion && window.Object().Name() == "Loading")
        promotion->DisableAll();
}

void AdManager::HandleMenuClose(MenuWindow& window)
{
    // If the player leaves for the main menu, ads stay blocked until HandleLoadSceneFinished sees
    // the menu scene.
    if (window.Object().Name() == pauseMenu && MenuManager::Instance().WindowsInCycle() == 0)
        TakeTheWheel();
}

void AdManager::HandleMenuClosed(MenuWindow& window)
{
    // Another blocking menu may still be open: closing "Shop_Currency" over "Shop" brings no
    // banner yet.
    if (IsBannerBlockingMenu(window.Object().Name()))
        ShowProperBannerIfPossible();
}

/// Called when the player leaves the game and when they return. An ad is only shown when they return.
void AdManager::HandleBackFromBackground()
{
    if (const Handle<DragObserver> fingers = DragObserver::Instance())
        fingers->EndAllTouches();
    ShowProperBannerIfPossible();
    // A paused world ends the call here, after the touches and the banner have been handled. The
    // remote parameter can switch off the rest.
    if (World::Current().IsPaused() || !HubrexUtil::GetRemoteParamBool(RemoteParamName::ENABLE_DEFAULT_BACKGROUND_BEHAVIOUR))
        return;
    // Driving has blocked the ads, so the block is lifted for this one request and restored below.
    if (IsGameInProgress())
        UnblockAllAds();
    // The prompt replaces the ad. The check also stores the date, so call it only when the prompt
    // will follow.
    if (CanShowRateThisApp())
        Hubrex::ShowRateThisApp();
    else
        ShowCached(FROM_BACKGROUND);
    if (IsGameInProgress())
        BlockAllAds();
}

bool AdManager::CanShowRateThisApp()
{
    const bool isPossible = Hubrex::CanShowRateThisApp();
    Log().Info("CanShowRateThisApp " + engine::ToText(isPossible));
    const std::optional<engine::DateTime> last = engine::DateTime::Parse(RemotePrefsAgent::GetString(PrefNames::LastRateMeDate));
    const float interval = HubrexUtil::GetRemoteParameterFloat(RemoteParamName::RATE_THIS_APP_FROM_BACKGROUND_INTERVAL, 1);
    // With an interval of 1, a prompt 12 hours ago refuses a new one, and one 36 hours ago allows
    // it.
    if (!isPossible || !last || (engine::DateTime::Now() - *last).Days() < interval)
        return false;
    // Stored before the prompt appears, so the wait starts again whatever the player answers.
    RemotePrefsAgent::SetString(PrefNames::LastRateMeDate, engine::DateTime::Now().Text());
    return true;
}
}
