/*
 * Follows the opening and closing of windows and shows its object while a listed one is current.
 * The handlers reduce each event to a wanted state, and SetState either switches the object or
 * plays its animation forwards or backwards. The first state is set only when the placement camera
 * is there.
 */
#include "ShowElementOnMenu.h"

#include "ui/layout/PlacementManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ShowElementOnMenu> registered;
}

void ShowElementOnMenu::Describe(Fields<ShowElementOnMenu>& fields)
{
    fields.Add<&ShowElementOnMenu::menuNames, &ShowElementOnMenu::ignorePopUpMenus, &ShowElementOnMenu::stageObjectAnimation>();
}

void ShowElementOnMenu::OnStart()
{
    if (!stageObjectAnimation)
        stageObjectAnimation = Get<StageObjectAnimation>();
    On(MenuManager::Instance().MenuOpen, &ShowElementOnMenu::HandleMenuOpen);
    On(MenuManager::Instance().MenuClose, &ShowElementOnMenu::HandleMenuClose);
    PlacementManager& placement = PlacementManager::Of(Object());
    NowOrOnce(bool(placement.Cam()), placement.CameraLoaded, [this] {
        const bool wanted = IsNamed(MenuManager::Instance().CurrentMenu());
        // Pretends the opposite state, because SetState returns early for an animated object whose
        // state seems unchanged.
        isShown = !wanted;
        SetState(wanted);
    });
}

void ShowElementOnMenu::HandleMenuOpen(MenuWindow& menu)
{
    if (!ignorePopUpMenus || menu.windowType == MenuWindowType::NormalWindow)
        SetState(IsNamed(&menu));
}

void ShowElementOnMenu::HandleMenuClose(MenuWindow& menu)
{
    // Hides the object even if the next window is listed too; the opening of that window shows it
    // again.
    if (menu.windowType == MenuWindowType::NormalWindow)
        SetState(false);
    else if (menu.windowType == MenuWindowType::PopupWindow && !ignorePopUpMenus)
    {
        const MenuManager& menus = MenuManager::Instance();
        // After a popup closes, what counts is the popup still open, or the window beneath if
        // there is none.
        SetState(IsNamed(menus.OpenPopups() < 1 ? menus.CurrentMenu() : menus.CurrentPopupMenu()));
    }
}

bool ShowElementOnMenu::IsNamed(const Handle<MenuWindow>& menu) const
{
    return menu && std::ranges::count(menuNames, menu->Object().Name()) > 0;
}

void ShowElementOnMenu::SetState(bool wanted)
{
    if (!stageObjectAnimation)
        return Object().SetActive(wanted);
    if (isShown == wanted)
        return;
    isShown = wanted;
    // An animation that is reversed midway continues from its current pose.
    float start = 0;
    if (stageObjectAnimation->IsPlaying())
    {
        // The time left becomes the starting time of the other direction: stopped at 0.2 of 0.5
        // seconds, it starts at 0.3.
        start = std::abs(stageObjectAnimation->CurrentTime() - stageObjectAnimation->animationTime);
        stageObjectAnimation->Stop();
    }
    if (wanted)
        stageObjectAnimation->Play(start);
    else
        stageObjectAnimation->PlayReverse(start);
}
}
