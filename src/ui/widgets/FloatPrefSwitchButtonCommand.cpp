/*
 * Ties a switch to a stored preference: OnCreate takes the default state from it, and each state
 * change writes it back before SetValue passes the state on.
 */
#include "FloatPrefSwitchButtonCommand.h"

#include "SwitchButton.h"
#include "core/game/GameManager.h"
#include "sdk/storage/RemotePrefsAgent.h"

using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
void FloatPrefSwitchButtonCommand::Describe(engine::Fields<FloatPrefSwitchButtonCommand>& fields)
{
    fields.Base<SwitchButtonCommand>().Add("pref", &FloatPrefSwitchButtonCommand::pref);
}

void FloatPrefSwitchButtonCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    // The default state, as 1 or 0, is the fallback handed to the lookup, so it has to be read
    // before it is overwritten.
    button->defaultState = RemotePrefsAgent::GetFloat(pref, button->defaultState ? 1 : 0) != 0;
}

void FloatPrefSwitchButtonCommand::OnStart()
{
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] { SetValue(button->State()); });
}

void FloatPrefSwitchButtonCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    RemotePrefsAgent::SetFloat(pref, state ? 1 : 0);
    SetValue(state);
}
}
