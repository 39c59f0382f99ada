#pragma once

#include "ui/input/ButtonCommand.h"

#include <string>

namespace Trevalo
{
class MenuWindow;

class MenuBackCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button& pressed) override;
};

class OpenMenuCommand : public ButtonCommand
{
public:
    std::string menuName;

    static void Describe(engine::Fields<OpenMenuCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};

/// Closes a window, unless it is moving or closed.
class CloseMenuCommand : public ButtonCommand
{
public:
    std::string menuName;

    static void Describe(engine::Fields<CloseMenuCommand>& fields);

    engine::Handle<MenuWindow> Menu();

protected:
    void HandlePressed(Button& pressed) override;

private:
    engine::Handle<MenuWindow> menu;
};

/// Closes the description of a mission, and lets the mission go on.
class CloseMenuMissionDescription : public CloseMenuCommand
{
protected:
    void HandlePressed(Button& pressed) override;
};

/// Closes a window as soon as the scene starts.
class CloseMenuAtStart : public engine::Component
{
public:
    std::string menuName;

    static void Describe(engine::Fields<CloseMenuAtStart>& fields);

protected:
    void OnStart() override;
};
}
