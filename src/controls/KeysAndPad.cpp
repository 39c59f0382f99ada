/*
 * Each frame, connects this device once the keys drive and nothing touches, and disconnects the
 * active device on a touch without keys; both together, or neither, change nothing.
 */
#include "KeysAndPad.h"

#include "PlayerInput.h"
#include "engine/input/InputSource.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<KeysAndPad> registered;
}

void KeysAndPad::OnUpdate()
{
    const bool isTouched = !Input().Touches().empty();
    const bool drives = PlayerInput::Instance().UsesKeys();
    const bool isActive = bool(InputManager::ActiveDevice());
    if (isActive && isTouched && !drives)
        InputManager::Disconnect();
    else if (!isActive && !isTouched && drives)
        InputManager::Connect({this, Life()});
}
}
