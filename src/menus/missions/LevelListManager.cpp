/*
 * Builds a paged list of level buttons from the playable missions and rebuilds it when something
 * changes them. OnStart waits until the application is initialised; InitList then fills the list
 * and subscribes to the changes. A reload is ClearList followed by Init: the buttons are taken off
 * their pages, hidden and kept in listElements, from which CreateElementsForList hands them out
 * again. Derived classes can replace the choice of levels, the filling of a button and the choice
 * of the first page.
 */
#include "LevelListManager.h"

#include "LevelButton.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "menus/shop/CurrencyMenus.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "scoring/NextMission.h"
#include "ui/layout/BoundsObject.h"
#include "ui/layout/Grid.h"
#include "ui/lists/ListElement.h"
#include "ui/lists/SlideList.h"

#include <algorithm>

using namespace engine;
using Settings::Chosen;
using Trevalo::Scoring::LevelScoreDataManager;

namespace Trevalo
{
namespace
{
const Registered<LevelListManager> registered;
}

void BaseLevelListManager::Describe(Fields<BaseLevelListManager>& fields)
{
    fields.Base<GridListManager>().Add<&BaseLevelListManager::listElement>();
}

void BaseLevelListManager::OnStart()
{
    On(PluginAgents::RemotePrefsAgent::RemotePrefsLoadedHandler, [this] {
        // The cache is cleared even before initialisation, so that the first filling reads records
        // afresh too. Only the reload has to wait.
        LevelScoreDataManager::Instance().ClearScoresCache();
        if (ApplicationInitialization::IsInitialized())
            ReloadList();
    });
    // The player's records can't be read before the application is initialised.
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] { InitList(); });
}

void BaseLevelListManager::InitList()
{
    // Filled before the subscriptions, so that the reloads below start from a complete list.
    Init();
    On(LevelScoreDataManager::Instance().AllLevelsUnlocked, [this] { ReloadList(); });
    On(LevelScoreDataManager::Instance().LevelUnlocked, [this] { ReloadList(); });
    On(CurrencyMenus::SpecificGarageVehicleBought, [this] { ReloadList(); });
    On(Chosen().GameDifficultyChanged, [this] { HandleGameDifficultyChanged(); });
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameFinished, [this] { ReloadList(); });
}

void BaseLevelListManager::HandleGameDifficultyChanged()
{
    ReloadList();
    // With a single level in the mode there is nothing to choose, so a new difficulty starts it
    // directly. The reload comes first, so that the button exists and is up to date.
    if (LevelScoreDataManager::Instance().LoadModeScores().size() == 1 && !listElements.empty())
        listElements.front()->LoadLevel();
}

void BaseLevelListManager::Init()
{
    GridListManager::Init();
    SetActiveElement();
}

void BaseLevelListManager::ReloadList()
{
    ClearList();
    Init();
}

std::vector<BaseLevelListManager::Level> BaseLevelListManager::FindLevels() const
{
    std::vector<Level> levels;
    for (const PlayableMission& mission : PlayableMissions())
        levels.push_back({mission.name, mission.record});
    return levels;
}

std::vector<Handle<SceneObject>> BaseLevelListManager::CreateElementsForList()
{
    const std::vector<Level> levels = FindLevels();
    // The pool only grows. If 12 levels shrink to 10, the last two buttons stay in it, hidden by
    // ResetElements, and the loop below passes them over.
    while (listElements.size() < levels.size())
        listElements.push_back(listElement->Object().Copy({.parent = &Object(), .active = true})->Get<BaseLevelButton>());
    std::vector<Handle<SceneObject>> objects;
    for (std::size_t i = 0; i < levels.size(); ++i)
    {
        listElements[i]->Object().SetActive(true);
        CreateElement(levels[i], *listElements[i]);
        objects.push_back(&listElements[i]->Object());
    }
    return objects;
}

void BaseLevelListManager::CreateElement(const Level& level, BaseLevelButton& button) { button.ShowLevel(level.name, *level.record); }

Bounds BaseLevelListManager::GetBounds()
{
    // Until the first button exists, the template gives the size.
    return listElements.empty() ? listElement->Bounds() : listElements.front()->Get<BoundsObject>()->Bounds();
}

void BaseLevelListManager::SetActiveElement()
{
    const int capacity = grids.empty() ? 0 : grids.front()->GridCapacity();
    const std::vector<PlayableMission> missions = PlayableMissions();
    int page = 0;
    // Looks for the first locked mission, to open the page of the one before it. The search starts
    // at 1, since the first mission has none before it.
    for (int i = 1; i < int(missions.size()); ++i)
        if (missions[i].record->LevelState == Scoring::LevelState::Locked)
        {
            // Without a grid there is no capacity to divide by, so the list stays where it is.
            if (capacity == 0)
                return;
            // With 9 buttons on a page and the first locked mission at index 9, (9 − 1) / 9 gives
            // page 0, where the last unlocked one is, and not page 1.
            page = (i - 1) / capacity;
            break;
        }
    list->SetCurrentElement(page, false);
}

void BaseLevelListManager::ResetElements()
{
    // Done while the buttons are still on their pages; the next loop takes them off.
    for (const Handle<ListElement>& page : elements)
        list->DisconnectElementsColliders(*page);
    for (const Handle<BaseLevelButton>& button : listElements)
    {
        button->Object().SetParent(&Object(), Keep::LocalPose);
        button->Object().SetLocalPosition({});
        button->Object().SetActive(false);
    }
}

void BaseLevelListManager::ClearList()
{
    // Must come first: it rescues the buttons from the pages that the base then clears.
    ResetElements();
    GridListManager::ClearList();
}

void LevelListManager::InitList()
{
    BaseLevelListManager::InitList();
    // Raised after the first filling, so listeners find the buttons in place. Later reloads don't
    // raise it.
    LevelListInitialized.Raise();
}
}
