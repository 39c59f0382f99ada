/*
 * Registers a control with PlayerInput by its name, on enabling and again on a renaming while it
 * is active.
 */
#include "InputControll.h"

#include "PlayerInput.h"

using namespace engine;

namespace Trevalo
{
void InputControll::Describe(Fields<InputControll>& fields) { fields.Add("name", &InputControll::Name, &InputControll::SetName); }

void InputControll::SetName(std::string value)
{
    name = std::move(value);
    if (IsActiveAndEnabled())
        PlayerInput::Instance().RegisterControll(*this);
}

void InputControll::OnCreate()
{
    // A name set before creation wins over that of the object.
    if (name.empty())
        name = Object().Name();
}

void InputControll::OnEnable() { PlayerInput::Instance().RegisterControll(*this); }
}
