/*
 * Fills a slide list with elements made from the children of its object, and keeps a table of the
 * chosen mode's levels apart from that. OnCreate reads the table. OnStart runs Init, which sets
 * the list's width, has CreateListElements collect the elements and then hands them to the list.
 * These steps are virtual, so a derived manager can supply other elements.
 */
#include "ListManager.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/object/World.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "ui/layout/PlacementManager.h"
#include "ui/lists/ListElement.h"
#include "ui/lists/SlideList.h"

#include <algorithm>

using Trevalo::GameConfiguration::GameConfigDataManager;

namespace Trevalo
{
namespace
{
const engine::Registered<ListManager> registered;

// Belongs to the current world and not to a manager, so the static functions need no instance and
// all managers share one table.
struct LevelTable
{
    std::vector<ListManager::Level> levels;
    bool isDone = false;

    static LevelTable& Current() { return engine::World::Current().Get<LevelTable>(); }
};

std::shared_ptr<GameConfiguration::GameModeConfig> ChosenMode()
{
    return GameConfigDataManager::Instance().Config().FindMode(Settings::GameSettings::Instance().levelSettings.GameMode());
}
}

void ListManager::Describe(engine::Fields<ListManager>& fields)
{
    fields.Add<&ListManager::matchListWidthToScreen, &ListManager::widthMargin, &ListManager::list>();
}

const std::vector<ListManager::Level>& ListManager::levelsWithousSubs() { return LevelTable::Current().levels; }
bool ListManager::LevelsWithoutSubsDone() { return LevelTable::Current().isDone; }

void ListManager::GetLevelsWithoutSubs()
{
    LevelTable& table = LevelTable::Current();
    // Cleared first so that reading again doesn't double the levels.
    table.levels.clear();
    if (const auto mode = ChosenMode(); mode && mode->LevelsConfig)
        for (const auto& [name, level] : *mode->LevelsConfig)
            if (level && !level->isSubLevel)
                table.levels.emplace_back(name, level);
    // Means that the table was read, not that it has levels: without a mode or its level config it
    // is done and empty.
    table.isDone = true;
}

// A name that the mode doesn't know, or a missing mode, is logged and counts as no sub-level.
bool ListManager::IsSubLevel(const std::string& levelName)
{
    const auto mode = ChosenMode();
    const GameConfiguration::ModeLevelConfig* level = mode ? mode->FindLevel(levelName) : nullptr;
    if (!level)
        engine::Log().Error("Level name doesn't match with any level in config");
    return level && level->isSubLevel;
}

void ListManager::OnCreate() { GetLevelsWithoutSubs(); }
void ListManager::OnStart() { Init(); }

void ListManager::Init()
{
    if (!list)
        return;
    PlacementManager& placement = PlacementManager::Of(Object());
    // The screen's size depends on the camera. If that is still missing, the width follows on
    // CameraLoaded, after the elements were added.
    if (matchListWidthToScreen)
        NowOrOnce(bool(placement.Cam()), placement.CameraLoaded,
                  [this] { list->SetVisibleArea(MatchListSizeToScreen(list->VisibleArea())); });
    CreateListElements();
    list->AddElementRange(elements);
}

engine::Vector2 ListManager::MatchListSizeToScreen(engine::Vector2 listSize) const
{
    return {PlacementManager::Of(Object()).ScreenWorldSize().x - 2 * widthMargin, listSize.y};
}

void ListManager::CreateListElements()
{
    elements.clear();
    for (const engine::Handle<engine::SceneObject>& child : Object().Children())
        elements.push_back(child->Add<ListElement>());
    // Children with equal names keep their order among the children.
    std::ranges::stable_sort(elements, engine::NameOrder(),
                             [](const engine::Handle<ListElement>& element) { return element->Object().Name(); });
}

void ListManager::ClearList()
{
    elements.clear();
    list->ClearList();
}
}
