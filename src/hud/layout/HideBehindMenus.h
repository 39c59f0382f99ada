#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class MenuWindow;

/// Its object is there only while the player drives: not behind a menu, and not on the end screen.
class HideBehindMenus : public engine::Component
{
protected:
    void OnStart() override;

private:
    void ShowUnlessBehind(const MenuWindow* closing);
};
}
