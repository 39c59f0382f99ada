/*
 * Activates the object whose index in the list equals the current state and hides the rest.
 */
#include "EnablingStateControll.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EnablingStateControll> registered;
}

void EnablingStateControll::Describe(Fields<EnablingStateControll>& fields)
{
    fields.Base<StateControll>().Add<&EnablingStateControll::states>();
}

void EnablingStateControll::HideStates()
{
    for (const Handle<SceneObject>& state : states)
        state->SetActive(false);
}

void EnablingStateControll::OnStateChange()
{
    HideStates();
    // The list needs an entry for each state, counted from 0; at() throws otherwise.
    states.at(State())->SetActive(true);
    StateControll::OnStateChange();
}
}
