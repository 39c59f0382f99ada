#pragma once

#include "InputSource.h"
#include "engine/object/System.h"

namespace engine
{
/// Updates the input at the start of each frame.
class InputSystem : public System
{
public:
    void OnFrameBegin() override { Input().NextFrame(); }
};
}
