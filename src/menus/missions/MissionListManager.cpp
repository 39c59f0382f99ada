/*
 * Shows all configured missions on pages that follow the order of the vehicles in the store data,
 * and keeps the page in step with the garage. The page index is held in currentActiveElement:
 * SetCurrentElement takes it from the garage's vehicle, ClearList from the list itself, and
 * SetActiveElement applies it. The base calls the last one after each filling, so the index must
 * be set before that.
 */
#include "LevelListManager.h"

#include "MissionButton.h"
#include "engine/sprite/HitBox.h"
#include "mission/GameManager.h"
#include "scoring/GarageConfig.h"
#include "scoring/IAPStoreData.h"
#include "scoring/NextMission.h"
#include "ui/layout/BoundsObject.h"
#include "ui/lists/ListElement.h"
#include "ui/lists/SlideList.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MissionListManager> registered;
}

void MissionListManager::Describe(Fields<MissionListManager>& fields)
{
    fields.Base<BaseLevelListManager>().Add<&MissionListManager::images>();
}

void MissionListManager::OnStart()
{
    // Comes before the base's OnStart, which may fill the list at once and would then apply the
    // initial −1.
    SetCurrentElement();
    BaseLevelListManager::OnStart();
    On(GarageConfigDataManager::Instance().Config().CurrentGarageVehicleTypeChanged, [this] {
        // Before the first filling there are no pages to turn to.
        if (!elements.empty())
            Refresh();
    });
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->GameFinished, &MissionListManager::Refresh);
        On(game->LevelLoaded, &MissionListManager::Refresh);
    }
}

void MissionListManager::InitList()
{
    BaseLevelListManager::InitList();
    LevelListInitialized.Raise();
}

void MissionListManager::SetCurrentElement()
{
    const VehicleType vehicle = GarageConfigDataManager::Instance().Config().CurrentVehicleType();
    // A vehicle that isn't in the store data leads to the first page.
    currentActiveElement = Scoring::IAPStoreData::Instance().IndexOf(vehicle).value_or(0);
}

void MissionListManager::Refresh()
{
    SetCurrentElement();
    SetActiveElement();
}

void MissionListManager::SetActiveElement() { list->SetCurrentElement(currentActiveElement, false); }

/// Remembers the current page, so that the refilled list shows the same vehicle.
void MissionListManager::ClearList()
{
    // The sign is dropped, since pages count up from 0: −3 becomes page 3.
    currentActiveElement = std::abs(list->CalculateCurrentElement());
    BaseLevelListManager::ClearList();
}

/// All missions of the configuration, so that every vehicle keeps its page.
std::vector<BaseLevelListManager::Level> MissionListManager::FindLevels() const
{
    const std::vector<Level> playable = BaseLevelListManager::FindLevels();
    const std::optional<std::string> next = NextMission();
    std::vector<Level> levels;
    for (const auto& [name, config] : levelsWithousSubs())
    {
        const auto found = std::ranges::find(playable, name, &Level::name);
        // A mission that isn't playable gets no record, which CreateElement takes as the sign to
        // show it as coming.
        levels.push_back(found == playable.end() ? Level{name, nullptr} : *found);
        // Without a next mission the comparison is false for each name, so no button is marked.
        levels.back().isNext = name == next;
    }
    return levels;
}

void MissionListManager::CreateElement(const Level& level, BaseLevelButton& button)
{
    // The template has to carry a MissionButton; with another type this cast throws std::bad_cast.
    MissionButton& mission = dynamic_cast<MissionButton&>(button);
    if (level.record)
        mission.ShowLevel(level.name, *level.record);
    else
        mission.ShowAsComing(level.name);
    // Set in both cases, as a reused button may still bear the mark of an earlier mission.
    if (mission.nextMark)
        mission.nextMark->SetActive(level.isNext);
}

/// Places the pictures to the left of the list.
void MissionListManager::CreateListElements()
{
    BaseLevelListManager::CreateListElements();
    // Pictures are matched to pages by index, so with fewer pictures than pages none is placed.
    if (images.size() < elements.size())
        return;
    const HitBox& window = list->BoxCol();
    for (std::size_t i = 0; i < elements.size(); ++i)
    {
        if (!images[i])
            continue;
        SceneObject& page = elements[i]->Object();
        // As a child of its page, the picture moves along when the list slides.
        images[i]->SetParent(&page, Keep::LocalPose);
        const float width = images[i]->Get<BoundsObject>()->Bounds().Size().x;
        // Half of both widths puts the picture's right edge on the window's left edge. With the
        // window centred at 0 and 800 wide, a picture 200 wide goes to −500 and reaches from −600
        // to −400.
        images[i]->SetPosition(page.Position() + Vector3{window.center.x - (window.size.x + width) / 2, 0, 0});
    }
}
}
