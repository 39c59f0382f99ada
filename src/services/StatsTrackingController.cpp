/*
 * Turns what happens in menus, missions, adverts and sharing into analytics events that are sent
 * through Hubrex. Simple cases go through Report, which looks up the source in the events table
 * and sends the entries whose condition holds. Cases that need memory have handlers of their own:
 * levelData and levelIndex describe the mission for the parameters, while currentLevelData counts
 * restarts and rewinds until another level is loaded or the scene changes. The order of a game's
 * events matters, because HandleLevelPreload still needs the old levelIndex, which
 * HandleVehicleLoaded then replaces.
 */
#include "StatsTrackingController.h"

#include "SocialAgent.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/MissionParameter.h"
#include "mission/level/LevelDataManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/WaypointManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "scoring/LevelScoreDataManager.h"
#include "services/ads/AdManager.h"
#include "services/ads/UnlockLevel.h"
#include "services/ads/VideoAdRequest.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>

using engine::NameOf;
using engine::ToText;
using Settings::Chosen;

namespace Trevalo::Statistics
{
namespace
{
const StartupService service(StartupStep::StatsTracking, [] { StatsTrackingController::Instance(); });

using Parameters = StatsTrackingController::Parameters;
using Window = engine::Handle<MenuWindow>;

// Where the player is.
std::string NameOfWindow(const Window& window) { return window ? window->Object().Name() : std::string(); }
// Empty if no menu is open, so it equals none of the window names that the conditions compare it
// with.
std::string CurrentWindow() { return NameOfWindow(MenuManager::Instance().CurrentMenu()); }
// The unused parameter lets this serve as a condition in the events table, and its default lets
// other code call it without an argument.
bool InMenuScene(const std::string& = {}) { return KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName); }
bool InGameScene() { return KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::GameSceneName); }
bool AtEndScreen(const std::string& = {}) { return InGameScene() && CurrentWindow() == "EndGameMenu" && GameManager::Instance(); }
/// For a restart, before which the end screen has already closed.
bool AfterTheEnd(const std::string&) { return GameManager::Instance()->GameState() == GameState::EndGameScreen; }
bool Always(const std::string&) { return true; }

// The parameters of events.
Parameters None() { return {}; }
// Read at the moment an event is sent, so it holds the values from the last HandleVehicleLoaded.
Parameters LevelContext() { return StatsTrackingController::Instance().levelData; }
// Reports count levels from 1: a levelIndex of 0 is sent as 1.
Parameters LevelIndex() { return {{"LevelIndex", ToText(StatsTrackingController::Instance().levelIndex + 1)}}; }
// Has no check of its own. The entries that use it hold only if IsUnlockOffer has found an
// UnlockLevel.
Parameters LevelToUnlock() { return {{"LevelID", ToText(UnlockLevel::Instance()->levelID)}}; }
Parameters MoreGamesMenu() { return {{"menu", CurrentWindow()}}; }
Parameters MenuContext()
{
    const std::string window = CurrentWindow();
    const std::string popup = NameOfWindow(MenuManager::Instance().CurrentPopupMenu());
    // With the window "Shop" and a popup "Offer" this is "Shop_Popup_Offer", with the popup alone
    // "Popup_Offer", and with neither "NONE". The scene's name goes in front, without "_Low", so
    // that both variants of a scene count as one.
    const std::string shown = popup.empty() ? window.empty() ? "NONE" : window : (window.empty() ? "" : window + "_") + "Popup_" + popup;
    return {{"MenuWindow", engine::ReplaceAll(KeltoSceneManager::CurrentSceneName(), "_Low", "") + "_" + shown}};
}

/// What happened in the game.
enum class Source
{
    GameStarted,
    GameRestart,
    Failed,
    Finished,
    MenuOpened, ///< `about` is the window's name
    MenuOpen,
    LevelUnlocked,
    VideoStarted, ///< `about` is the advert's variant, also in the next three
    VideoCompleted,
    VideoFailed,
    VideoCanceled,
    MoreGames,
    Share,
    Rate,
};

struct ActivityEvent
{
    Source source;
    // A plain function pointer, so a condition can't capture anything. It has to work from `about`
    // and from what it can reach globally.
    bool (*holds)(const std::string& about);
    const char* name; ///< if it ends in "_", `about` is appended
    Parameters (*parameters)();
};

bool IsUnlockOffer(const std::string& window, const char* over)
{
    // The offer is told apart by the window from which it opens, which must still be the current
    // menu when MenuOpen is raised.
    return window == "UnlockLevel" && UnlockLevel::Instance() && CurrentWindow() == over;
}

/// Several events of one source are sent in this order.
constexpr ActivityEvent events[] = {
    {Source::GameStarted, Always, "STARTED", LevelContext},
    {Source::GameRestart, Always, "RESTARTED", LevelContext},
    {Source::GameRestart, AfterTheEnd, "END_SCREEN_RETRY_LEVEL", LevelIndex},
    {Source::Failed, Always, "CRASHED", LevelContext},
    {Source::Finished, Always, "FINISHED", LevelContext},
    {Source::MenuOpened, [](const std::string& window) { return window == "GameMode" && InGameScene(); }, "RESTART_GAME_MODE_OPENED",
     LevelContext},
    {Source::LevelUnlocked, [](const std::string&) { return CurrentWindow() == "Levels"; }, "VIDEO_AD_UNLOCK", LevelContext},
    {Source::LevelUnlocked, [](const std::string&) { return CurrentWindow() == "EndGameMenu"; }, "VIDEO_AD_SKIP_LEVEL", LevelContext},
    {Source::VideoStarted,
     [](const std::string&) { return GameManager::Instance() && GameManager::Instance()->GameState() == GameState::CheckingContinue; },
     "VIDEO_AD_CRASH", LevelContext},
    {Source::VideoStarted, Always, "VIDEO_AD_REQUESTED_", MenuContext},
    {Source::VideoStarted, [](const std::string& variant) { return variant == "CRASH" && GameManager::Instance(); }, "VIDEO_AD_CONTINUE",
     LevelContext},
    {Source::VideoCompleted, Always, "VIDEO_AD_SUCCESS_", MenuContext},
    {Source::VideoFailed, Always, "VIDEO_AD_FAIL_", MenuContext},
    {Source::VideoCanceled, Always, "VIDEO_AD_CANCEL_", MenuContext},
    {Source::MoreGames, Always, "MORE_GAMES", MoreGamesMenu},
    {Source::MoreGames, AtEndScreen, "END_SCREEN_MORE_GAMES_LEVEL", LevelIndex},
    {Source::Share, InMenuScene, "MAIN_MENU_SHARE", None},
    {Source::Share, AtEndScreen, "END_SCREEN_SHARE_LEVEL", LevelIndex},
    {Source::Rate, InMenuScene, "MAIN_MENU_RATE_ME", None},
    {Source::Rate, AtEndScreen, "END_SCREEN_RATE_ME_LEVEL", LevelIndex},
    {Source::MenuOpen, [](const std::string& window) { return IsUnlockOffer(window, "Levels"); }, "UNLOCK_FOR_FREE_LEVEL", LevelToUnlock},
    {Source::MenuOpen, [](const std::string& window) { return IsUnlockOffer(window, "EndGameMenu"); }, "END_SCREEN_NEXT_LEVEL",
     LevelToUnlock},
    {Source::MenuOpen, [](const std::string& window) { return window == "Settings" && InMenuScene(); }, "MAIN_MENU_OPTIONS", None},
    {Source::MenuOpen, [](const std::string& window) { return window == "Shop" && InMenuScene(); }, "MAIN_MENU_STORE", None},
    {Source::MenuOpen,
     [](const std::string& window) {
         // The shop counts for the end screen only if that is the last window in the cycle. The
         // check for an empty cycle has to come before back().
         const std::vector<Window>& back = MenuManager::Instance().WindowsCycle();
         return window == "Shop" && InGameScene() && !back.empty() && NameOfWindow(back.back()) == "EndGameMenu";
     },
     "END_SCREEN_STORE_LEVEL", LevelIndex},
};

void Report(Source source, const std::string& about = {})
{
    // Goes through the whole table without stopping at a match, since one source can bring several
    // events: a restart from the end screen sends both RESTARTED and END_SCREEN_RETRY_LEVEL.
    for (const ActivityEvent& event : events)
        if (event.source == source && event.holds(about))
        {
            // "VIDEO_AD_FAIL_" with the variant "CRASH" is sent as "VIDEO_AD_FAIL_CRASH". Names
            // without the final underscore are sent as they are.
            const std::string name = event.name;
            StatsTrackingController::LogEvent(name.ends_with('_') ? name + about : name, event.parameters());
        }
}

/// Numbered across all modes, so that each number means one level. A level without a number has its name.
std::string LevelNumber()
{
    // The levels of all modes that come earlier in the configured order. If the first mode has 20
    // levels, "level4" of the second becomes 24. Changing the order or adding levels to an earlier
    // mode therefore shifts the numbers of later ones.
    int before = 0;
    for (const GameMode mode : GameConfiguration::GameConfigDataManager::Instance().Config().GameModeOrder)
    {
        if (mode == Chosen().GameMode())
            break;
        before += int(Levels::LevelDataManager::Instance().GetLevelList(mode, false).size());
    }
    const std::optional<int> number = engine::ParseInt(engine::ReplaceAll(Chosen().LevelName(), "level", ""));
    return number ? ToText(before + *number) : Chosen().LevelName();
}
}

StatsTrackingController& StatsTrackingController::Instance() { return engine::World::Current().Get<StatsTrackingController>(); }

void StatsTrackingController::LogEvent(const std::string& name, const Parameters& parameters) { Hubrex::LogEvent(name, parameters); }

StatsTrackingController::StatsTrackingController()
{
    // These helpers capture by reference and are only good inside the constructor. The handlers
    // that they register copy the source, because they are called long after it has returned.
    const auto on = [this](auto& event, auto handler) { event.AddOwned(Life(), handler); };
    const auto report = [&](auto& event, Source source) { on(event, [source] { Report(source); }); };
    const auto reportVideo = [&](auto& event, Source source) {
        on(event, [source](VideoAdRequest::VideoAdVariant variant) { Report(source, NameOf(variant)); });
    };
    MenuManager& menus = MenuManager::Instance();
    // A game's own events can be subscribed to only once it exists, so HandleGame does that for
    // each new instance.
    GameManager::InstanceInit.Add(this, &StatsTrackingController::HandleGame);
    on(menus.MenuOpened, [](MenuWindow& window) { Report(Source::MenuOpened, window.Object().Name()); });
    on(menus.MenuOpen, [](MenuWindow& window) { Report(Source::MenuOpen, window.Object().Name()); });
    report(Scoring::LevelScoreDataManager::Instance().LevelUnlocked, Source::LevelUnlocked);
    reportVideo(VideoAdRequest::VideoAdCycleStarted, Source::VideoStarted);
    reportVideo(VideoAdRequest::VideoAdCycleCompleted, Source::VideoCompleted);
    reportVideo(VideoAdRequest::VideoAdCycleCanceled, Source::VideoCanceled);
    reportVideo(VideoAdRequest::VideoAdCycleFailed, Source::VideoFailed);
    report(AdManager::MoreGamesOpen, Source::MoreGames);
    Chosen().GameModeChanged.Add(this, &StatsTrackingController::HandleGameModeChanged);
    report(SocialAgent::OpeningSharePanel, Source::Share);
    report(SocialAgent::OpeningRateThisApp, Source::Rate);
    KeltoSceneManager::LoadSceneStarted.Add(this, &StatsTrackingController::HandleLoadSceneStarted);
}

void StatsTrackingController::HandleGame()
{
    HandleVehicleLoaded(); // for events that come while the level is still loading
    const engine::Handle<GameManager> game = GameManager::Instance();
    game->GameStarted.AddOwned(Life(), [] { Report(Source::GameStarted); });
    game->GameFinished.Add(this, &StatsTrackingController::HandleGameFinished);
    game->GameRestart.Add(this, &StatsTrackingController::HandleGameRestart);
    game->LevelPreload.Add(this, &StatsTrackingController::HandleLevelPreload);
    game->VehicleLoaded.Add(this, &StatsTrackingController::HandleVehicleLoaded);
    game->LevelLoaded.Add(this, &StatsTrackingController::HandleLevelLoaded);
    // Without a recorder, no rewinds are counted.
    if (const engine::Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        recorder->StateChanged.AddOwned(Life(), [this](RecorderState state) {
            // Rewinds before the first level has loaded have no counter to go to and are passed
            // over.
            if (currentLevelData && state == RecorderState::Rewinding)
                ++currentLevelData->rewindCounter;
        });
}

/// If another mission is about to load in the same scene, reports the previous one as skipped while its route still exists.
void StatsTrackingController::HandleLevelPreload()
{
    // levelIndex must still be that of the previous mission here, both for this comparison and for
    // the report, which sends it. Equal indices mean the same mission again, which isn't a skip.
    if (currentLevelData && levelIndex != GameManager::Instance()->LevelIndex)
        LogLevelSkipped("triesCount", currentLevelData->restartCounter + 1);
}

/// Updates the level's data here, since the mission and the difficulty can change within a scene.
void StatsTrackingController::HandleVehicleLoaded()
{
    const GameManager& game = *GameManager::Instance();
    // Keeps the data of the main level while a later step with settings of its own is loaded.
    if (game.CurrentLevelSettings != game.MainLevelSetting)
        return; // a later step
    const std::string mode = NameOf(Chosen().GameMode());
    // Replaced as a whole, so nothing is left of the previous mission. Level is the number across
    // all modes, while GameMode_Level joins mode and name, as in "Marvoss_level04".
    levelData = {{"GameMode", mode},
                 {"GameDifficulty", NameOf(Chosen().GameDifficulty())},
                 {"Vehicle", NameOf(Chosen().VehicleType())},
                 {"Level", LevelNumber()},
                 {"GameMode_Level", mode + "_" + Chosen().LevelName()}};
    levelIndex = game.LevelIndex;
}

void StatsTrackingController::HandleLevelLoaded()
{
    if (currentLevelData)
    {
        engine::Log().Info("Curr lvl Data = " + currentLevelData->levelName + ", " + NameOf(currentLevelData->gameMode));
        // Mode and name are compared together, since two modes can have levels of the same name.
        // Returning early keeps the counters, which is how they add up over several tries.
        if (currentLevelData->levelName == LoadedMission() && currentLevelData->gameMode == Chosen().GameMode())
            return; // the same one again, or a later step of it
    }
    const std::shared_ptr<Scoring::LevelScoreData> score = GameManager::Instance()->CurrentScoreData();
    // A level that already has a star starts out as finished, so that neither its tries nor
    // leaving it is reported. Without a score record it counts as not yet won.
    currentLevelData = {LoadedMission(), Chosen().GameMode(), score && score->StarCount > 0};
}

/// The number of tries is only reported when a level is won for the first time.
void StatsTrackingController::HandleGameFinished()
{
    const bool hasFailed = GameManager::Instance()->GameResult == GameResult::Failed;
    Report(hasFailed ? Source::Failed : Source::Finished);
    // Progress is reported on each failure, also in a level that was won before.
    if (hasFailed)
        return LogLevelFailProgress();
    // Marks the level as won and tells in the same step whether it already was, so a repeated win
    // sends nothing more. The mark also keeps LogLevelSkipped quiet when the player moves on after
    // winning.
    if (!currentLevelData || std::exchange(currentLevelData->wasFinished, true))
        return;
    Parameters parameters = LevelIndex();
    parameters["triesCount"] = ToText(currentLevelData->restartCounter);
    LogEvent("TRIES_FINISHED_LEVEL", parameters);
    // Starts over from the level's index, so that the count of tries isn't sent along with the
    // rewinds.
    parameters = LevelIndex();
    parameters["rewindCount"] = ToText(currentLevelData->rewindCounter);
    LogEvent("REWINDS_USED_LEVEL", parameters);
}

void StatsTrackingController::HandleGameRestart()
{
    Report(Source::GameRestart);
    // Comes after the report and lasts until currentLevelData is replaced or cleared.
    if (currentLevelData)
        ++currentLevelData->restartCounter;
}

/// Choosing a mode counts as pressing "play" in the first window, or in a second one that is opening over it.
void StatsTrackingController::HandleGameModeChanged(::GameMode mode)
{
    const MenuManager& menus = MenuManager::Instance();
    // No current menu counts as Closed, which fits neither of the two cases below.
    const MenuState state = menus.CurrentMenu() ? menus.CurrentMenu()->CurrentMenuState() : MenuState::Closed;
    const bool isPlay =
        (menus.WindowsInCycle() == 1 && state == MenuState::Open) || (menus.WindowsInCycle() == 2 && state == MenuState::Opening);
    // A mode that is chosen in the game scene isn't a press of "play".
    if (!InMenuScene() || !isPlay)
        return;
    const std::string name = engine::Upper(NameOf(mode));
    LogEvent("PLAY_BUTTON_" + name);
    // The first choice ever sends two events, the general one and the one for a first launch. The
    // preference then blocks the second for good, whichever mode is chosen later.
    if (PluginAgents::RemotePrefsAgent::GetInt(PrefNamesInt::FirstModeSelectLogged) != 0)
        return;
    LogEvent("PLAY_BUTTON_FIRST_LAUNCH_" + name);
    PluginAgents::RemotePrefsAgent::SetInt(PrefNamesInt::FirstModeSelectLogged, 1);
}

void StatsTrackingController::HandleLoadSceneStarted(const std::string& scene)
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    // The load has only begun, so the current scene is still the one being left. This therefore
    // holds on the way from a mission to the menu, and not when the game scene is loaded again.
    if (game && InGameScene() && scene == KeltoSceneManager::MenuSceneName)
    {
        // Only a finished game that has reached its end screen is a success. Leaving in the middle
        // of a mission is sent as a failure.
        const bool isWon = game->GameState() == GameState::EndGameScreen && game->GameResult == GameResult::Finished;
        LogEvent(isWon ? "BACK_TO_MAIN_MENU_SUCCESS_LEVEL" : "BACK_TO_MAIN_MENU_FAIL_LEVEL",
                 {{"LevelNumber", ToText(game->LevelIndex + 1)}});
    }
    // Holds for any scene that loads, not just for the menu.
    if (currentLevelData)
        LogLevelSkipped("TriesCount", currentLevelData->restartCounter);
    // Cleared only after the report, which still reads it. The next level then starts with new
    // counters, even if it is the same one.
    currentLevelData.reset();
}

/// Reports a level that the player left without winning it, once.
void StatsTrackingController::LogLevelSkipped(const std::string& countName, int tries)
{
    // The caller has to make sure that currentLevelData is set. A level that was won, just now or
    // in an earlier session, ends here.
    if (std::exchange(currentLevelData->wasFinished, true))
        return;
    Parameters parameters = LevelIndex();
    parameters[countName] = ToText(tries);
    LogEvent("TRIES_SKIPPED_LEVEL", parameters);
    // Reached only for a level without a win, so the progress shows where the player stood on
    // leaving.
    LogLevelFailProgress();
}

/// Reports how far along the route the player gave up. Levels without a route aren't reported.
void StatsTrackingController::LogLevelFailProgress()
{
    // The route belongs to the loaded level, so this has to run before that is replaced.
    const engine::Handle<Waypoints::WaypointManager> route = engine::World::Current().Find<Waypoints::WaypointManager>();
    if (!route || route->Waypoints.empty())
        return;
    // With the whole route visited, the end of the list stands in for the active waypoint and
    // gives a part of 1, the fourth quarter.
    const auto active = route->VisitedAll() ? route->Waypoints.end() : std::ranges::find(route->Waypoints, route->ActiveWaypoint);
    // Waypoints before the active one, divided by all of them. The check for an empty route above
    // keeps this from dividing by zero.
    const float part = float(active - route->Waypoints.begin()) / float(route->Waypoints.size());
    // Each limit belongs to the lower quarter. With 8 waypoints, index 2 gives 0.25 and FIRST,
    // index 3 gives 0.375 and SECOND, and index 7 gives 0.875 and FOURTH.
    const char* quarter = part <= 0.25f ? "FIRST" : part <= 0.5f ? "SECOND" : part <= 0.75f ? "THIRD" : "FOURTH";
    LogEvent(std::string("FAILED_IN_") + quarter + "_QUARTER_LEVEL", LevelIndex());
}
}
