#pragma once

#include "SwitchCommands.h"
#include "sdk/storage/PrefNames.h"

namespace Trevalo
{
/// Base of a switch that is remembered as a number: 0 is off. Override SetValue to let the game follow it.
class FloatPrefSwitchButtonCommand : public SwitchButtonCommand
{
public:
    PrefNames pref = PrefNames::Default;

    static void Describe(engine::Fields<FloatPrefSwitchButtonCommand>& fields);

protected:
    void OnCreate() override;
    void OnStart() override;
    void HandleButtonStateChange(bool state, SwitchButton&) override;
    /// At every change, and again for every level.
    virtual void SetValue(bool) {}
};
}
