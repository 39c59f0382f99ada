/*
 * Steers fully left (−1) or right (1) from the moment a button goes down, and back to 0 when one
 * is released or cancelled.
 */
#include "ButtonSteer.h"

#include "ui/input/Button.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ButtonSteer> registered;
}

void ButtonSteer::Buttons::Describe(Fields<Buttons>& fields) { fields.Add<&Buttons::buttonLeft, &Buttons::buttonRight>(); }

void ButtonSteer::Describe(Fields<ButtonSteer>& fields) { fields.Base<InputControll>().Add<&ButtonSteer::buttons>(); }

void ButtonSteer::OnStart()
{
    const auto steer = [this](const Handle<Button>& button, float value) {
        On(button->ButtonDown, [this, value] { SetValue(value); });
        On(button->ButtonUp, [this] { SetValue(0); });
        // A cancelled press needs this as well, or the steering would stay turned.
        On(button->ButtonCancel, [this] { SetValue(0); });
    };
    steer(buttons.buttonLeft, -1);
    steer(buttons.buttonRight, 1);
}
}
