/*
 * Reacts to events of the application, scenes and menus: it ends touches on a pause, counts a
 * return after a long break as a start, and runs promotions on the end screens of configured
 * levels. The constructor connects the handlers, so the agent has to exist before the events
 * matter. lastLevelIndex keeps an end screen from being handled twice, until a finished scene load
 * resets it. Apart from the events, TryImmediateLaunch can take the player straight to a level.
 */
#include "CustomPluginAgent.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "base/util/TaskletHost.h"
#include "engine/data/Log.h"
#include "engine/data/PreferenceStore.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "scoring/GarageConfig.h"
#include "scoring/IAPStoreData.h"
#include "scoring/LevelScoreDataManager.h"
#include "services/ads/AdManager.h"
#include "ui/input/DragObserver.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

using namespace Trevalo;
using engine::Log;
using Scoring::IAPStoreData;
using Settings::Chosen;

namespace PluginAgents
{
namespace
{
// Defining this object hands Init to the StartupService; nothing else here calls it.
const StartupService service(StartupStep::CustomPluginAgent, CustomPluginAgent::Init);
constexpr double hoursBetweenStarts = 8;

CustomPluginAgent& Agent() { return engine::World::Current().Get<CustomPluginAgent>(); }

/// The first level of the current vehicle, if it is unlocked and the player hasn't won it yet.
std::optional<std::string> FirstLevelOfVehicle()
{
    const VehicleType chosen = GarageConfigDataManager::Instance().Config().CurrentVehicleType();
    // Without a chosen vehicle, the first in the store's order counts, so that list must not be
    // empty.
    const VehicleType vehicle = chosen == VehicleType::None ? IAPStoreData::Instance().IAPvehicleTypesOrder.front() : chosen;
    const std::optional<int> place = IAPStoreData::Instance().IndexOf(vehicle);
    if (!place)
        return std::nullopt;
    // Levels are laid out in blocks, one per vehicle. If a block had 10 levels, the vehicle at
    // place 2 would start at index 20.
    const std::size_t index = *place * IAPStoreData::levelsPerVehicle;
    const GameMode gameMode = Chosen().GameMode();
    const Scoring::ScoreList records =
        Scoring::LevelScoreDataManager::Instance().LoadModeScores(gameMode, Chosen().GameDifficulty(), vehicle);
    const std::vector<std::string> names = Levels::LevelDataManager::Instance().GetMissions(gameMode);
    // The index is checked against both lists before the record is read, as they are loaded
    // separately and may differ in length.
    if (index >= names.size() || index >= records.size() || records[index]->LevelState == Scoring::LevelState::Locked ||
        records[index]->StarCount > 0)
        return std::nullopt;
    return names[index];
}

void ShowCrossPromo()
{
    Log().Info(">>>>Show Cross promo");
    AdManager::ShowCachedFullScreenAdWithVariant("CROSS_PROMO");
}

void ShowRatePopup()
{
    Log().Info(">>>>Open Rate Popup");
    MenuManager::Instance().OpenMenu("RatePopup");
}
}

void CustomPluginAgent::Init() { Agent(); }

CustomPluginAgent::CustomPluginAgent()
{
    Hubrex::HubrexMakePauseEvent.Add(this, &CustomPluginAgent::HandleHubrexMakePauseEvent);
    Hubrex::BackFromBackgroundEvent.Add(this, &CustomPluginAgent::HandleBackFromBackground);
    KeltoSceneManager::LoadSceneFinished.Add(this, &CustomPluginAgent::HandleLoadSceneFinished);
    MenuManager::Instance().MenuOpened.Add(this, &CustomPluginAgent::HandleMenuOpened);
}

void CustomPluginAgent::HandleHubrexMakePauseEvent()
{
    if (const engine::Handle<DragObserver> observer = DragObserver::Instance())
        observer->EndAllTouches();
}

void CustomPluginAgent::HandleBackFromBackground()
{
    // A reference, so that the assignment at the end changes the settings themselves.
    engine::DateTime& lastActive = Settings::GameSettings::Instance().LastActive;
    const engine::DateTime now = engine::DateTime::Now();
    // Returning too early leaves LastActive alone, so the time keeps adding up: if nothing else
    // sets it, returns 5 and 10 hours after it count as one start, at the second.
    if ((now - lastActive).Hours() < hoursBetweenStarts)
        return;
    RemotePrefsAgent::SetInt(PrefNamesInt::RunsCount, RemotePrefsAgent::GetInt(PrefNamesInt::RunsCount) + 1);
    lastActive = now;
}

void CustomPluginAgent::TryImmediateLaunch()
{
    if (RemotePrefsAgent::GetInt(PrefNamesInt::WasMenuSkipped) != 0)
        return;
    if (HubrexUtil::GetRemoteParamBool(RemoteParamName::FIRST_START_MENUS_SKIP, true))
        TaskletHost::HostTasklet(WaitAndLoadLevel());
    // Set even when the parameter forbids the skip or no level qualifies, so the first call uses
    // up the chance either way.
    RemotePrefsAgent::SetInt(PrefNamesInt::WasMenuSkipped, 1);
}

engine::Routine CustomPluginAgent::WaitAndLoadLevel()
{
    const std::optional<std::string> level = FirstLevelOfVehicle();
    if (!level)
        co_return;
    Chosen().SetLevelName(*level);
    Chosen().SetGameplayType(GameplayType::SinglePlayer);
    MenuManager::Instance().OpenMenu("Loading", false); // shows the chosen level
    // Gives the Loading menu a frame to appear before the scene load begins.
    co_await engine::EndOfFrame();
    AdManager::HideBanner();
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::GameSceneName);
}

void CustomPluginAgent::HandleMenuOpened(MenuWindow& window)
{
    if (window.Object().Name() == "EndGameMenu" && MenuManager::Instance().WindowsInCycle() == 0)
        TaskletHost::HostTasklet(WaitAndTryShowingEndScreenContent());
}

engine::Routine CustomPluginAgent::WaitAndTryShowingEndScreenContent()
{
    co_await engine::EndOfFrame();
    // The routine is static and runs on the TaskletHost, so it asks for the agent after the wait
    // instead of holding on to one.
    Agent().TryShowingEndScreenContent();
}

void CustomPluginAgent::TryShowingEndScreenContent()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    // A lost run returns without touching lastLevelIndex, so winning the same level afterwards is
    // still handled. The rating popup depends on ShowAdsCheck too, since it comes after this test.
    if (!AdManager::ShowAdsCheck() || !game || game->LevelIndex == lastLevelIndex || game->GameResult != GameResult::Finished)
        return;
    lastLevelIndex = game->LevelIndex;
    ExecuteActionOnLevels("SUCCESS_LEVELS_CROSS_PROMO", PrefNamesInt::WasCrossPromoDisplayed, lastLevelIndex, ShowCrossPromo);
    // Read from the local preferences, since the rate command always writes it there.
    if (engine::Preferences().Int(engine::NameOf(PrefNamesInt::WasAppRated)) == 0)
        ExecuteActionOnLevels("SUCCESS_LEVELS_RATE_POPUP", PrefNamesInt::WasRatePopupDisplayed, lastLevelIndex, ShowRatePopup);
}

void CustomPluginAgent::ExecuteActionOnLevels(const char* remoteKey, PrefNamesInt entry, int levelIndex, void (*action)())
{
    // A missing parameter becomes an empty list, and no action runs.
    for (const int number : HubrexUtil::GetRemoteParamIntArray(remoteKey).value_or(std::vector<int>()))
    {
        // The entry joins action, game mode and level number, so the same level in another mode
        // can trigger the action again.
        const std::string wasDone = engine::NameOf(entry) + engine::NameOf(Chosen().GameMode()) + std::to_string(number);
        // The parameter counts levels from 1 and levelIndex from 0: "3;10" matches the indexes 2
        // and 9.
        if (levelIndex + 1 != number || RemotePrefsAgent::GetInt(wasDone) != 0)
            continue;
        // Marked before the action runs, so a number listed twice triggers it once.
        RemotePrefsAgent::SetInt(wasDone, 1);
        action();
    }
}
}
