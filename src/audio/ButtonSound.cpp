/*
 * Connects the button's ButtonDown to Play(); without a button on the object, nothing is
 * connected.
 */
#include "ButtonSound.h"

#include "ui/input/Button.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ButtonSound> registered;
}

void ButtonSound::OnCreate()
{
    if (const engine::Handle<Button> button = Get<Button>())
        On(button->ButtonDown, [this] { Play(); });
}
}
