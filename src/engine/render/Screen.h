#pragma once

#include "engine/math/Vector2.h"

namespace engine
{
/// The size of the picture in pixels; without a window, as set by a test.
struct Screen
{
    int width = 1280;
    int height = 720;
    float density = 0; ///< dots per inch of a touch screen; 0: no touch screen

    Vector2 Size() const { return {float(width), float(height)}; }
    float Aspect() const { return float(width) / float(height); }

    static Screen& Current();
};
}
