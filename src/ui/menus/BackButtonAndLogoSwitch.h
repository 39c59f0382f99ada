#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class MenuWindow;
class StageObjectAnimation;

/// Shows the logo on the first page of the menu, and the back button on all others.
class BackButtonAndLogoSwitch : public engine::Component
{
public:
    engine::Handle<StageObjectAnimation> logo;
    engine::Handle<StageObjectAnimation> backButton;

    static void Describe(engine::Fields<BackButtonAndLogoSwitch>& fields);

protected:
    void OnStart() override;

private:
    void HandleMenuOpen(MenuWindow& window);

    bool state = false; ///< the back button shows
};
}
