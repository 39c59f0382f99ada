/*
 * Swaps the logo and the back button as menu windows open. HandleMenuOpen acts only on a change
 * between the default window and another, so neither animation is played twice in the same
 * direction.
 */
#include "BackButtonAndLogoSwitch.h"

#include "MenuManager.h"
#include "MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"

namespace Trevalo
{
namespace
{
const engine::Registered<BackButtonAndLogoSwitch> registered;

void Show(const engine::Handle<StageObjectAnimation>& animation, bool visible)
{
    if (animation)
        visible ? animation->Play() : animation->PlayReverse();
}
}

void BackButtonAndLogoSwitch::Describe(engine::Fields<BackButtonAndLogoSwitch>& fields)
{
    fields.Add<&BackButtonAndLogoSwitch::logo, &BackButtonAndLogoSwitch::backButton>();
}

void BackButtonAndLogoSwitch::OnStart()
{
    On(MenuManager::Instance().MenuOpen, &BackButtonAndLogoSwitch::HandleMenuOpen);
    // These poses match the initial state, false: the logo shows and the back button doesn't.
    if (logo)
        logo->SetLastFrame();
    if (backButton)
        backButton->Rewind();
}

void BackButtonAndLogoSwitch::HandleMenuOpen(MenuWindow& window)
{
    // The first test finds the switch already in place; the second ignores windows that open
    // without becoming the current menu.
    if (window.isDefault == !state || (!window.isDefault && MenuManager::Instance().CurrentMenu() != &window))
        return;
    state = !window.isDefault;
    Show(logo, !state);
    Show(backButton, state);
}
}
