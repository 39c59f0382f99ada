#pragma once

#include "engine/math/Vector2.h"

namespace engine
{
/// The size of the picture in pixels. Without a window: what a test sets.
struct Screen
{
    int width = 1280;
    int height = 720;
    float density = 0; ///< dots per inch, where fingers touch it; 0: it is looked at from wherever one sits

    Vector2 Size() const { return {float(width), float(height)}; }
    float Aspect() const { return float(width) / float(height); }

    static Screen& Current();
};
}
