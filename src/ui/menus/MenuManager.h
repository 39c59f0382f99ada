#pragma once

#include "engine/object/Event.h"
#include "engine/object/Handle.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Trevalo
{
class MenuWindow;
class StageObjectAnimation;

/// Opens and closes the windows of the menus by name, and knows the way back. Everything else hears of windows through its
/// events.
class MenuManager : public engine::Living
{
public:
    using Window = engine::Handle<MenuWindow>;
    using WindowEvent = engine::Event<MenuWindow&>;

    MenuManager();
    static MenuManager& Instance();

    WindowEvent MenuOpen;  ///< starts to open
    WindowEvent MenuClose; ///< starts to close
    WindowEvent MenuOpened;
    WindowEvent MenuClosed;
    WindowEvent MenuRegistered;

    const std::map<std::string, Window, std::less<>>& MenuWindows() const { return menus; }
    /// A window that blocks touches is moving.
    bool IsAnimating() const;
    int WindowsInCycle() const { return int(menuCycle.size()); }
    const std::vector<Window>& WindowsCycle() const { return menuCycle; }
    int OpenPopups() const { return int(openPopups.size()); }
    Window CurrentMenu() const { return currentMenu; }
    Window CurrentPopupMenu() const { return currentPopupMenu; }
    Window GetMenu(std::string_view name) const;

    void RegisterElement(Window menu);
    void RemoveElement(Window menu);

    /// Unknown names and windows that are open or opening change nothing.
    void OpenMenu(std::string_view name, bool animate = true);
    void OpenMenu(Window menu);
    void OpenMenu(Window menu, bool animate);
    /// The current window is left by going back.
    void CloseMenu(std::string_view name, bool animate = true);
    void CloseMenu(Window menu, bool animate = true);
    void GoBack(bool animate = true);
    void CloseLastPopup();
    /// Every page and popup, with nothing to go back to.
    void CloseAll(bool animate = true);
    /// So that a window leaves to the other side than it came from.
    void ReverseAnimationEdge(engine::Handle<StageObjectAnimation> animation);

    void OnMenuOpen(MenuWindow& menu) { MenuOpen.Raise(menu); }
    void OnMenuClose(MenuWindow& menu);
    void OnMenuOpened(MenuWindow& menu);
    void OnMenuClosed(MenuWindow& menu) { MenuClosed.Raise(menu); }

private:
    Window LastPopup() const { return openPopups.empty() ? Window() : openPopups.back(); }
    void DisableCurrent(bool animate);
    void HandleLoadSceneStarted();

    std::map<std::string, Window, std::less<>> menus;
    std::vector<Window> menuCycle; ///< the way back, the current one last
    std::vector<Window> openPopups;
    Window currentMenu;
    Window currentPopupMenu;
};
}
