/*
 * Connects switches and state controls to saved preferences. On creation the saved value replaces
 * the widget's default state. A later change is stored and then passed to SetValue, which
 * subclasses override to apply it. LevelLoaded passes the current state to SetValue again, so that
 * it also reaches each new level.
 */
#include "PrefCommands.h"

#include "GameManager.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "ui/widgets/StateControll.h"
#include "ui/widgets/SwitchButton.h"

using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const engine::Registered<PrefStateControlCommand> registered;

// PrefNames are stored as floats, PrefNamesInt as integers.
float Read(PrefNames pref, bool otherwise) { return RemotePrefsAgent::GetFloat(pref, otherwise); }
int Read(PrefNamesInt pref, bool otherwise) { return RemotePrefsAgent::GetInt(pref, otherwise); }
void Store(PrefNames pref, bool value) { RemotePrefsAgent::SetFloat(pref, value); }
void Store(PrefNamesInt pref, bool value) { RemotePrefsAgent::SetInt(pref, value); }
}

template <class Names>
void PrefSwitchCommand<Names>::Describe(engine::Fields<PrefSwitchCommand>& fields)
{
    fields.template Base<SwitchButtonCommand>().template Add<&PrefSwitchCommand::pref>();
}

template <class Names>
void PrefSwitchCommand<Names>::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    // The widget's own default is the fallback for the read. Any number but 0 counts as on, so a
    // stored 0.5 would be on too.
    button->defaultState = Read(pref, button->defaultState) != 0;
}

template <class Names>
void PrefSwitchCommand<Names>::OnStart()
{
    // Without a game manager there is nothing to subscribe to, and SetValue then runs only on
    // changes.
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] { SetValue(button->State()); });
}

template <class Names>
void PrefSwitchCommand<Names>::HandleButtonStateChange(bool state, SwitchButton&)
{
    // Stored first, so that an override of SetValue that reads the preference gets the new value.
    Store(pref, state);
    SetValue(state);
}

// The member definitions are in this source file, so both variants are instantiated here for other
// files to link against.
template class PrefSwitchCommand<PrefNames>;
template class PrefSwitchCommand<PrefNamesInt>;

void PrefStateControlCommand::Describe(engine::Fields<PrefStateControlCommand>& fields) { fields.Add<&PrefStateControlCommand::pref>(); }

void PrefStateControlCommand::OnCreate()
{
    StateControlCommand::OnCreate();
    controll->defaultState = RemotePrefsAgent::GetInt(pref, controll->defaultState);
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] { SetValue(controll->State()); });
}

void PrefStateControlCommand::HandleControllStateChange(int state, int)
{
    RemotePrefsAgent::SetInt(pref, state);
    SetValue(state);
}
}
