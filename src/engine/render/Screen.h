#pragma once

namespace engine
{
/// The size of the picture in pixels. Without a window: what a test sets.
struct Screen
{
    int width = 1280;
    int height = 720;

    float Aspect() const { return float(width) / float(height); }

    static Screen& Current();
};
}
