#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class MenuWindow;
class StageObjectAnimation;

/// Shows its object while one of the listed windows is open, for elements that several pages share.
class ShowElementOnMenu : public engine::Component
{
public:
    std::vector<std::string> menuNames;
    bool ignorePopUpMenus = true;
    engine::Handle<StageObjectAnimation> stageObjectAnimation; ///< moves the object in and out; defaults to the one on the object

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
