/*
 * Keeps a row of tab buttons and a sliding list of pages in step, in both directions. Turning a
 * tab on moves the list to the page with the same index, and a focus change in the list turns on
 * the tab of that page. Each side first checks whether the other is already there, which ends the
 * loop that the two handlers would otherwise form. The shades over the tabs are set at the start
 * and again whenever an item is unlocked.
 */
#include "VehicleStrip.h"

#include "engine/input/InputSource.h"
#include "menus/EnterKey.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"
#include "scoring/IAPStoreData.h"
#include "scoring/StoreManager.h"
#include "scoring/VehicleOrder.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"
#include "ui/lists/ListElement.h"
#include "ui/lists/SlideList.h"
#include "ui/widgets/SwitchButton.h"

#include <algorithm>
#include <set>

namespace Trevalo
{
namespace
{
const engine::Registered<VehicleStrip> registered;
}

void VehicleStrip::Tab::Describe(engine::Fields<Tab>& fields) { fields.Add<&Tab::button, &Tab::shade>(); }

void VehicleStrip::Describe(engine::Fields<VehicleStrip>& fields) { fields.Add<&VehicleStrip::list, &VehicleStrip::tabs>(); }

void VehicleStrip::OnStart()
{
    for (std::size_t i = 0; i < tabs.size(); ++i)
        On(tabs[i].button->StateChange, [this, i](bool state, SwitchButton&) {
            if (state && std::abs(list->CalculateCurrentElement()) != int(i))
                list->SetCurrentElement(int(i));
        });
    On(list->FocusChange, &VehicleStrip::HandleFocusChange);
    list->OnFocusChange();
    ShowShades();
    On(Scoring::StoreManager::Instance().ItemUnlocked, [this](Scoring::StoreItemID) { ShowShades(); });
}

/// The left and right keys show the previous and the next vehicle, as in the garage.
void VehicleStrip::OnUpdate()
{
    using engine::Key;
    // Both keys in the same frame cancel out to 0. With 3 tabs and page 2 showing, Right gives 3,
    // which is out of range and ignored.
    const int step = int(engine::Input().WentDown(Key::Right)) - int(engine::Input().WentDown(Key::Left));
    const int next = std::abs(list->CalculateCurrentElement()) + step;
    if (step == 0 || next < 0 || next >= int(tabs.size()))
        return;
    ObserverCollider& tab = *tabs[std::size_t(next)].button->Get<ObserverCollider>();
    if (!PlaceToPress(tab))
        return;
    // The key becomes a press and release on the tab's own collider instead of moving the list
    // directly.
    ObserverTouch finger(-1, *DragObserver::Instance());
    tab.OnTouchDown(finger);
    tab.OnTouchUp(finger);
}

void VehicleStrip::HandleFocusChange(ListElement& page)
{
    const auto found = std::ranges::find(list->Elements(), &page);
    // An index past the last tab is ignored, so the list may have more pages than there are tabs.
    const std::size_t index = found - list->Elements().begin();
    if (index < tabs.size() && !tabs[index].button->State())
        tabs[index].button->SetState(true);
}

void VehicleStrip::ShowShades()
{
    std::set<VehicleType> inUse;
    const GameMode mode = Settings::GameSettings::Instance().levelSettings.GameMode();
    for (const std::string& level : Levels::LevelDataManager::Instance().GetLevelList(mode, false))
        inUse.insert(GetVehicleTypeByLevelName(level, VehicleType::None));
    const std::vector<VehicleType>& order = Scoring::IAPStoreData::Instance().IAPvehicleTypesOrder;
    // Tabs and vehicles are matched by position, so tab 2 stands for order[2]. A shade goes away
    // only if a level of the current mode uses the vehicle and the player owns it.
    for (std::size_t i = 0; i < tabs.size() && i < order.size(); ++i)
        if (tabs[i].shade)
            tabs[i].shade->SetActive(!inUse.contains(order[i]) || !Scoring::StoreManager::Instance().IsOwned(order[i]));
}
}
