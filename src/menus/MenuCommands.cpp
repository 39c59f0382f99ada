/*
 * Button commands that open and close windows or go back, and a component that closes a window
 * when the scene starts. The windows belong to MenuManager and are found by name; the commands
 * check what they need at the moment of the press and leave the work to the manager.
 */
#include "MenuCommands.h"

#include "levels/story/StoryMissionDecription.h"
#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

namespace Trevalo
{
namespace
{
const engine::Registered<MenuBackCommand> back;
const engine::Registered<OpenMenuCommand> open;
const engine::Registered<CloseMenuCommand> close;
const engine::Registered<CloseMenuMissionDescription> closeMissionDescription;
const engine::Registered<CloseMenuAtStart> closeAtStart;
}

void MenuBackCommand::HandlePressed(Button&)
{
    const engine::Handle<MenuWindow> window = FindAbove<MenuWindow>();
    // A button outside any window goes back on every press.
    if (!window || window->IsOpenOrOpening()) // the end screen may have opened while the press was animated
        MenuManager::Instance().GoBack();
}

void OpenMenuCommand::Describe(engine::Fields<OpenMenuCommand>& fields) { fields.Base<ButtonCommand>().Add<&OpenMenuCommand::menuName>(); }

void OpenMenuCommand::HandlePressed(Button&)
{
    // The check only adds a warning; the manager gets the request either way.
    if (!MenuManager::Instance().GetMenu(menuName))
        engine::Log().Warning("There is no window \"" + menuName + "\" that this button could open");
    MenuManager::Instance().OpenMenu(menuName);
}

void CloseMenuCommand::Describe(engine::Fields<CloseMenuCommand>& fields)
{
    fields.Base<ButtonCommand>().Add<&CloseMenuCommand::menuName, &CloseMenuCommand::menu>();
}

// Looks the window up by name while the handle is empty, then keeps it. The scene can also set the
// handle; it must then be the window called menuName, because closing goes by the name.
engine::Handle<MenuWindow> CloseMenuCommand::Menu()
{
    if (!menu)
        menu = MenuManager::Instance().GetMenu(menuName);
    return menu;
}

void CloseMenuCommand::HandlePressed(Button&)
{
    // Menu() has to come first: it fills the handle that the other conditions read.
    if (Menu() && !menu->IsAnimating() && menu->CurrentMenuState() != MenuState::Closed)
        MenuManager::Instance().CloseMenu(menuName);
}

void CloseMenuMissionDescription::HandlePressed(Button& pressed)
{
    if (const engine::Handle<StoryMissionDecription> description = StoryMissionDecription::Instance())
        description->OnMissionDescriptionClosed();
    // The base command may leave a moving window alone; the level is resumed in either case.
    CloseMenuCommand::HandlePressed(pressed);
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        game->PauseLevel(false);
}

void CloseMenuAtStart::Describe(engine::Fields<CloseMenuAtStart>& fields) { fields.Add<&CloseMenuAtStart::menuName>(); }

void CloseMenuAtStart::OnStart() { MenuManager::Instance().CloseMenu(menuName); }
}
