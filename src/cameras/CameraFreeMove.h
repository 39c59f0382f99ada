#pragma once

#include "engine/object/Event.h"

namespace Trevalo
{
/// Turns the camera where the player drags it. Nobody can yet.
class CameraFreeMove
{
public:
    static inline engine::Event<> CameraMoved; ///< a drag has ended
};
}
