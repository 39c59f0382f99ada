/*
 * Connects levers and switches to reactions: the two base classes find their control and subscribe
 * to it, and subclasses override the handler. SwitchObjectCommand uses this to toggle two objects.
 */
#include "SwitchCommands.h"

#include "StateControll.h"
#include "SwitchButton.h"

namespace Trevalo
{
namespace
{
const engine::Registered<SwitchObjectCommand> registered;
}

void StateControlCommand::OnCreate()
{
    controll = Get<StateControll>();
    On(controll->StateChange, &StateControlCommand::HandleControllStateChange);
}

void SwitchButtonCommand::Describe(engine::Fields<SwitchButtonCommand>& fields) { fields.Add<&SwitchButtonCommand::button>(); }

void SwitchButtonCommand::OnCreate()
{
    if (!button)
        button = FindBelow<SwitchButton>(engine::Including::Inactive);
    // The switch reports its default state from its own OnStart, so the subscription must exist
    // before that.
    On(button->StateChange, &SwitchButtonCommand::HandleButtonStateChange);
}

void SwitchObjectCommand::Describe(engine::Fields<SwitchObjectCommand>& fields)
{
    fields.Base<SwitchButtonCommand>().Add<&SwitchObjectCommand::stateOn, &SwitchObjectCommand::stateOff>();
}

void SwitchObjectCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    // Either object may be left unset.
    if (stateOn)
        stateOn->SetActive(state);
    if (stateOff)
        stateOff->SetActive(!state);
}
}
