/*
 * Keeps the registered windows by name, the history of normal windows and the stack of open
 * popups, and decides which window shows or hides. The windows do the moving themselves and report
 * each stage back through the OnMenu methods, which raise the events. These reports can arrive
 * while OpenMenu or CloseMenu is still running, and a listener may open or close further windows
 * then. That is why the state is set before a window is shown and checked again after it.
 */
#include "MenuManager.h"

#include "MenuWindow.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/object/World.h"
#include "ui/layout/PlacementManager.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
void Show(MenuWindow& window, bool animate) { animate ? window.Open() : window.OpenImmediate(); }
void Hide(MenuWindow& window, bool animate) { animate ? window.Close() : window.CloseImmediate(); }
}

MenuManager::MenuManager() { KeltoSceneManager::LoadSceneStarted.Add(this, &MenuManager::HandleLoadSceneStarted); }

MenuManager& MenuManager::Instance() { return engine::World::Current().Get<MenuManager>(); }

void MenuManager::HandleLoadSceneStarted()
{
    // The history belongs to the scene being left. The windows themselves stay registered until
    // RemoveElement takes them out.
    currentMenu = nullptr;
    menuCycle.clear();
    openPopups.clear();
}

bool MenuManager::IsAnimating() const
{
    return std::ranges::any_of(menus, [](const auto& entry) {
        const Window& window = entry.second;
        return window && window->IsAnimating() && window->isLockingMenu;
    });
}

MenuManager::Window MenuManager::GetMenu(std::string_view name) const
{
    const auto found = menus.find(name);
    return found == menus.end() ? Window() : found->second;
}

void MenuManager::RegisterElement(Window menu)
{
    // A second window with the same name replaces the first in the map.
    menus[menu->Object().Name()] = menu;
    // The default window opens without animation, before listeners hear that it is registered.
    if (menu->isDefault)
        OpenMenu(menu, false);
    MenuRegistered.Raise(*menu);
}

void MenuManager::RemoveElement(Window menu)
{
    menus.erase(menu->Object().Name());
    std::erase(menuCycle, menu);
    std::erase(openPopups, menu);
}

void MenuManager::OnMenuClose(MenuWindow& menu)
{
    if (currentPopupMenu == &menu) // a window closed while it opens has just been reported as open, which made it current again
        currentPopupMenu = LastPopup();
    MenuClose.Raise(menu);
    PluginAgents::RemotePrefsAgent::Save(); // the window may have changed settings
}

void MenuManager::OnMenuOpened(MenuWindow& menu)
{
    // Set before the event, so a listener finds the popup as the current one.
    if (menu.windowType == MenuWindowType::PopupWindow)
        currentPopupMenu = &menu;
    MenuOpened.Raise(menu);
}

void MenuManager::OpenMenu(std::string_view name, bool animate) { OpenMenu(GetMenu(name), animate); }

void MenuManager::OpenMenu(Window menu)
{
    // Goes by the object's name, so the window registered under that name is the one that opens.
    if (menu)
        OpenMenu(menu->Object().Name(), true);
}

void MenuManager::OpenMenu(Window menu, bool animate)
{
    if (!menu || menu->IsOpenOrOpening())
        return;
    const MenuWindowType type = menu->windowType;
    if (type == MenuWindowType::PopupWindow)
        currentPopupMenu = menu;
    else if (type == MenuWindowType::NormalWindow)
    {
        // Hides the old window but leaves it in the history, so that GoBack can return to it.
        DisableCurrent(animate);
        currentMenu = menu;
    }
    Show(*menu, animate);
    // A listener may already have closed the window, or opened another one over it.
    if (type == MenuWindowType::PopupWindow && menu && menu->IsOpenOrOpening())
    {
        // Erased first, so that a popup stands in the stack once, at its top.
        std::erase(openPopups, menu);
        openPopups.push_back(menu);
    }
    else if (type == MenuWindowType::NormalWindow && currentMenu)
    {
        std::erase(menuCycle, menu);
        // Normally the window goes to the end. If a listener opened B while A was being shown, B
        // is current and already in the history, so A goes in before it: [A, B], and going back
        // from B leads to A.
        menuCycle.insert(currentMenu == menu ? menuCycle.end() : std::ranges::find(menuCycle, currentMenu), menu);
    }
}

void MenuManager::DisableCurrent(bool animate)
{
    if (!currentMenu)
        return;
    ReverseAnimationEdge(currentMenu->stageObjectAnimation);
    Hide(*currentMenu, animate);
    currentMenu = nullptr;
}

void MenuManager::CloseMenu(std::string_view name, bool animate) { CloseMenu(GetMenu(name), animate); }

void MenuManager::CloseMenu(Window menu, bool animate)
{
    if (!menu)
        return;
    // The current window can't just be hidden, as the one before it has to come back.
    if (menu == currentMenu)
        return GoBack(animate);
    std::erase(menuCycle, menu); // the window may lie behind others: going back must not lead to it
    if (menu->windowType == MenuWindowType::PopupWindow)
    {
        std::erase(openPopups, menu);
        currentPopupMenu = LastPopup();
    }
    Hide(*menu, animate);
}

void MenuManager::GoBack(bool animate)
{
    // There is nothing to go back to, so the current window closes and none takes its place.
    if (menuCycle.size() < 2)
    {
        if (!currentMenu)
            return;
        std::erase(menuCycle, currentMenu);
        Hide(*currentMenu, animate);
        currentMenu = nullptr;
        return;
    }
    // With the history [A, B] and B current, this is A. B is then erased and hidden, and A is
    // shown and becomes current, leaving [A].
    const Window previous = menuCycle[menuCycle.size() - 2];
    std::erase(menuCycle, currentMenu);
    if (currentMenu)
        Hide(*currentMenu, animate);
    if (!previous)
        return;
    Show(*previous, animate);
    currentMenu = previous;
    // DisableCurrent flipped the edge when this window left, so it has just been shown with the
    // flipped one. This second flip restores the first edge for the next run.
    ReverseAnimationEdge(previous->stageObjectAnimation);
}

void MenuManager::CloseLastPopup()
{
    if (currentPopupMenu)
        CloseMenu(currentPopupMenu, true);
}

void MenuManager::CloseAll(bool animate)
{
    // CloseMenu takes its handle by value, which matters here because it erases the very entry the
    // handle came from. Each pass shortens the stack, which ends the loop.
    while (LastPopup())
        CloseMenu(openPopups.back(), animate);
    // With at most the current window left, GoBack takes its short branch and reopens no earlier
    // page.
    std::erase_if(menuCycle, [this](const Window& window) { return window != currentMenu; });
    GoBack(animate);
}

void MenuManager::ReverseAnimationEdge(engine::Handle<StageObjectAnimation> animation)
{
    // Other kinds of start position have no edge to swap and stay unchanged.
    AnimationData* move = animation ? animation->GetDataOfType(AnimationType::Move) : nullptr;
    if (move && move->positionFromType == PositionType::ScreenEdgeOutside)
        move->positionFromEdge = PlacementManager::GetOppositeEdge(move->positionFromEdge);
}
}
