#pragma once

#include "ui/widgets/SwitchCommands.h"

namespace Trevalo
{
/// The siren sounds while its switch is on. Several switches may have it, one shown at a time.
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
