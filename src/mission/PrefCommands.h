#pragma once

#include "base/preferences/PrefNames.h"
#include "ui/widgets/SwitchCommands.h"

namespace Trevalo
{
/// Base of a switch whose state is saved as a number: 0 is off. Override SetValue to apply it.
template <class Names>
class PrefSwitchCommand : public SwitchButtonCommand
{
public:
    Names pref = Names::Default;

    static void Describe(engine::Fields<PrefSwitchCommand>& fields);

protected:
    void OnCreate() override;
    void OnStart() override;
    void HandleButtonStateChange(bool state, SwitchButton&) override;
    /// At every change, and again for every level.
    virtual void SetValue(bool) {}
};
using PrefSwitchButtonCommand = PrefSwitchCommand<PrefNamesInt>;
using FloatPrefSwitchButtonCommand = PrefSwitchCommand<PrefNames>;

/// Saves the state of the StateControll on its object.
class PrefStateControlCommand : public StateControlCommand
{
public:
    PrefNamesInt pref = PrefNamesInt::Default;

    static void Describe(engine::Fields<PrefStateControlCommand>& fields);

protected:
    void OnCreate() override;
    void HandleControllStateChange(int state, int lastState) override;
    /// At every change, and again for every level.
    virtual void SetValue(int) {}
};
}
