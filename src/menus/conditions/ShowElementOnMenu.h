#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class MenuWindow;
class StageObjectAnimation;

/// Shows its object while one of certain windows is open: what several pages share stands once over all of them.
class ShowElementOnMenu : public engine::Component
{
public:
    std::vector<std::string> menuNames;
    bool ignorePopUpMenus = true;
    engine::Handle<StageObjectAnimation> stageObjectAnimation; ///< brings it in and away; that of the object, if it has one

    static void Describe(engine::Fields<ShowElementOnMenu>& fields);

protected:
    void OnStart() override;

private:
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    bool IsNamed(const engine::Handle<MenuWindow>& menu) const;
    void SetState(bool wanted);

    bool isShown = false;
};
}
