/*
 * Checks that a window wider than the display is narrowed to it only on request, and that a height
 * that fits stays as it is.
 */
#include "engine/render/Window.h"

#include "engine/TestDisplay.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(Window, FitsASmallScreenWhereItIsAskedTo)
{
    const TestDisplay display;               // 1280 × 720
    setenv("SDL_VIDEODRIVER", "wayland", 1); // many players set it for all their games
    for (const bool fits : {true, false})
    {
        const Window window("test", 1600, 700, fits);
        EXPECT_EQ(window.Width(), fits ? 1280 : 1600);
        EXPECT_EQ(window.Height(), 700);
    }
}
}
