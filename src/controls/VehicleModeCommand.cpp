/*
 * Polls IsOn() on every update and corrects the switch silently when it differs.
 */
#include "VehicleModeCommand.h"

#include "ui/widgets/SwitchButton.h"

namespace Trevalo
{
void VehicleModeCommand::OnUpdate()
{
    if (const auto shown = button ? button->Get<SwitchButton>() : nullptr; shown && shown->State() != IsOn())
        shown->SetStateWithoutEvent(IsOn());
}
}
