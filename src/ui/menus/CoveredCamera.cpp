/*
 * Switches the camera on its object off when a listed menu has opened, and on when one closes.
 * Menus are matched by the name of their object, so renaming one means changing the list too.
 */
#include "CoveredCamera.h"

#include "MenuManager.h"
#include "MenuWindow.h"
#include "engine/render/Camera.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<CoveredCamera> registered;
}

void CoveredCamera::Describe(engine::Fields<CoveredCamera>& fields) { fields.Add<&CoveredCamera::menus>(); }

void CoveredCamera::OnCreate()
{
    On(MenuManager::Instance().MenuOpened, [this](MenuWindow& menu) { SetCovered(menu.Object().Name(), true); });
    On(MenuManager::Instance().MenuClose, [this](MenuWindow& menu) { SetCovered(menu.Object().Name(), false); });
}

void CoveredCamera::SetCovered(const std::string& menu, bool isCovered)
{
    if (std::ranges::find(menus, menu) != menus.end())
        Get<engine::Camera>()->SetEnabled(!isCovered);
}
}
