/*
 * Checks helpers for the publisher's interface: the hit test for rectangles, the test for a fine
 * screen, and the enlarging of pictures.
 */
#include "publisher/common/support/UtilHXGUI.h"
#include "engine/TestWorld.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"

#include <gtest/gtest.h>

TEST(UtilHXGUI, ASideOfNegativeLengthDoesNotLimit)
{
    struct Case
    {
        engine::Rect rect;
        engine::Vector2 point;
        bool isWithin;
    };
    // Edges belong to the rectangle, so {2, 2} is inside. A width of -1 admits x = 99, but the
    // height of 2 still refuses y = 3.
    for (const Case& c : {Case{{0, 0, 2, 2}, {2, 2}, true},
                          {{0, 0, 2, 2}, {2.1f, 1}, false},
                          {{0, 0, -1, 2}, {99, 1}, true},
                          {{0, 0, -1, 2}, {99, 3}, false}})
        EXPECT_EQ(UtilHXGUI::Contains(c.rect, c.point), c.isWithin) << c.point.x << ", " << c.point.y;
}

TEST(UtilHXGUI, CallsASmallerScreenFineThanTheGameDoes)
{
    engine::TestWorld world;
    engine::Screen::Current() = {1024, 720};
    EXPECT_TRUE(UtilHXGUI::IsScreenHD());
    EXPECT_FALSE(Trevalo::Util::IsScreenHD());
}

TEST(UtilHXGUI, BlendsPixelsOfALargerPicture)
{
    engine::Texture small(2, 1);
    small.SetPixel(0, 0, {0, 0, 0, 0});
    small.SetPixel(1, 0, {1, 0, 0, 0});
    const std::shared_ptr<engine::Texture> large = UtilHXGUI::ResizeTexture(small, 4, 2);
    EXPECT_EQ(*large->Pixel(0, 1), (engine::Color{0, 0, 0, 1}));
    // Column 1 of 4 lies at 1 * 2 / 4 = 0.5 in the small picture, halfway between red 0 and 1. The
    // source is transparent, yet the result is opaque.
    EXPECT_NEAR(large->Pixel(1, 0)->r, 0.5f, 0.01f);
    EXPECT_EQ(*large->Pixel(3, 0), (engine::Color{1, 0, 0, 1}));
}
