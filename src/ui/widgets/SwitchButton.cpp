#include "SwitchButton.h"

namespace Trevalo
{
namespace
{
const engine::Registered<SwitchButton> registered;
}

void SwitchButton::Describe(engine::Fields<SwitchButton>& fields) { fields.Base<Button>().Add<&SwitchButton::defaultState>(); }

void SwitchButton::OnStart()
{
    Button::OnStart();
    SetState(defaultState);
    OnInit();
}

void SwitchButton::OnEnable()
{
    Button::OnEnable();
    SetButtonVisualState(); // Button::OnEnable has shown it as up
}

void SwitchButton::SetState(bool value)
{
    SetStateWithoutEvent(value);
    OnStateChange();
}

void SwitchButton::SetStateWithoutEvent(bool value)
{
    state = value;
    SetButtonVisualState();
}

/// Reports changes one after another: if a handler switches the button back, the others must not hear the old state last.
void SwitchButton::OnStateChange()
{
    changedMeanwhile = telling;
    if (telling)
        return;
    telling = true;
    do
    {
        changedMeanwhile = false;
        StateChange.Raise(state, *this);
    } while (changedMeanwhile);
    telling = false;
}

void SwitchButton::SetButtonVisualState() { state ? Button::AnimateDown() : Button::AnimateCancel(); }

void SwitchButton::HandleColliderTouchUp(ObserverTouch& touch)
{
    Button::HandleColliderTouchUp(touch);
    SetState(!state);
}
}
