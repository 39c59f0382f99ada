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

/// Opens and closes menu windows by name, and keeps the history for going back. The rest of the game learns about windows through its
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
    /// Whether a window that blocks touches is moving.
    bool IsAnimating() const;
    int WindowsInCycle() const { return int(menuCycle.size()); }
    const std::vector<Window>& WindowsCycle() const { return menuCycle; }
    int OpenPopups() const { return int(openPopups.size()); }
    Window CurrentMenu() const { return currentMenu; }
    Window CurrentPopupMenu() const { return currentPopupMenu; }
    Window GetMenu(std::string_view name) const;

    void RegisterElement(Window menu);
    void RemoveElement(Window menu);

    /// Does nothing for unknown names and for windows that are open or opening.
    void OpenMenu(std::string_view name, bool animate = true);
    void OpenMenu(Window menu);
    void OpenMenu(Window menu, bool animate);
    /// Closing the current window goes back to the previous one.
    void CloseMenu(std::string_view name, bool animate = true);
    void CloseMenu(Window menu, bool animate = true);
    void GoBack(bool animate = true);
    void CloseLastPopup();
    /// Closes every page and popup, and clears the history.
    void CloseAll(bool animate = true);
    /// Makes a window leave to the side opposite to the one it came from.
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
    std::vector<Window> menuCycle; ///< the history, with the current window last
    std::vector<Window> openPopups;
    Window currentMenu;
    Window currentPopupMenu;
};
}
