#pragma once

#include "engine/math/Vector2.h"

namespace engine
{
enum class TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Cancelled,
};

/// The state of one finger in this frame. The mouse is finger 0 while its left button is down.
struct Touch
{
    int finger = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position; ///< pixels from the lower left
};
}
