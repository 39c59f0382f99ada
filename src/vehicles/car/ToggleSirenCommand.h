#pragma once

#include "ui/widgets/SwitchCommands.h"

namespace Trevalo
{
/// The driver's button for the siren, which sounds while the switch is on. Several switches may have it, one shown at a time.
class ToggleSirenCommand : public SwitchButtonCommand
{
protected:
    void OnCreate() override;
    void OnEnable() override { ShowState(); }
    void HandleButtonStateChange(bool state, SwitchButton&) override;

private:
    void ShowState();
};
}
