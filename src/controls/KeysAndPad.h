#pragma once

#include "InputManager.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Keys and pads drive without any setting up: they count as connected from when the player drives with them until they rest
/// and the mouse or a finger presses in the window.
class KeysAndPad : public engine::Component, public IInputDevice
{
public:
    std::string Name() const override { return "Keys and pad"; }

protected:
    void OnUpdate() override;
};
}
