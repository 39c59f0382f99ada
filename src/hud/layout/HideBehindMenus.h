#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class MenuWindow;

/// Hides its object behind menus and on the end screen.
class HideBehindMenus : public engine::Component
{
protected:
    void OnStart() override;

private:
    void Hide();
    void ShowUnlessBehind(const MenuWindow* closing);
};
}
