#pragma once

#include "InputSource.h"
#include "engine/object/System.h"

namespace engine
{
/// Gives every frame its own state of the keys, touches and pads.
class InputSystem : public System
{
public:
    void OnFrameBegin() override { Input().NextFrame(); }
};
}
