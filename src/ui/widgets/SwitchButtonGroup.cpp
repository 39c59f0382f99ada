/*
 * Listens to the Init and StateChange events of its buttons and remembers the one that was last on
 * in currentButton. When another goes on, the remembered one is switched off silently.
 */
#include "SwitchButtonGroup.h"

#include "SwitchButton.h"

namespace Trevalo
{
namespace
{
const engine::Registered<SwitchButtonGroup> registered;
}

void SwitchButtonGroup::Describe(engine::Fields<SwitchButtonGroup>& fields)
{
    fields.Add<&SwitchButtonGroup::buttons, &SwitchButtonGroup::allowButtonDisabling>();
}

void SwitchButtonGroup::OnCreate()
{
    if (buttons.empty())
        buttons = FindAllBelow<SwitchButton>();
    for (const engine::Handle<SwitchButton>& button : buttons)
    {
        On(button->StateChange, &SwitchButtonGroup::HandleStateChange);
        On(button->Init, &SwitchButtonGroup::HandleInit);
        if (!button->defaultState)
            continue;
        // If several buttons are on by default, the first in the list keeps it.
        if (currentButton)
            button->defaultState = false;
        else
            currentButton = button;
    }
}

void SwitchButtonGroup::HandleInit(SwitchButton& button)
{
    if (!button.State())
        return;
    // This switches off the reporting button too, hence the call that puts it on again below.
    for (const engine::Handle<SwitchButton>& other : buttons)
        other->SetStateWithoutEvent(false);
    currentButton = &button;
    button.SetStateWithoutEvent(true);
}

void SwitchButtonGroup::HandleStateChange(bool state, SwitchButton& button)
{
    if (state && currentButton != &button)
    {
        // With an event, this would come back here as the current button going off, and the last
        // branch would switch it on again.
        if (currentButton)
            currentButton->SetStateWithoutEvent(false);
        currentButton = &button;
    }
    else if (!state && currentButton == &button && !allowButtonDisabling)
        button.SetState(true);
}
}
