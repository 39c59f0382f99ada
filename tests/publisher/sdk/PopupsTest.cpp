/*
 * Checks where a popup's box and buttons lie, and how an address is cut out of a text, both by
 * plain calls without a world.
 */
#include "engine/TestWorld.h"
#include "publisher/sdk/popups/EditorPopupWithIcon.h"
#include "publisher/sdk/popups/HXPopup.h"

#include <gtest/gtest.h>

TEST(HXPopup, StandsInTheMiddleOfAnyScreen)
{
    const HXPopup::Layout large = HXPopup::Layout::For(1920, 1080), small = HXPopup::Layout::For(1280, 720);
    const auto near = [](const engine::Rect& a, const engine::Rect& b) {
        return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.width - b.width) + std::abs(a.height - b.height) < 0.01f;
    };
    // The left edge is (1920 - 600) / 2 = 660. The smaller screen gets a box of half the size:
    // (1280 - 300) / 2 = 490.
    EXPECT_TRUE(near(large.box, {660, 390, 600, 300}));
    EXPECT_TRUE(near(small.box, {490, 285, 300, 150}));
    EXPECT_TRUE(near(large.buttonRects[0], {666, 594, 291, 90}));
    EXPECT_TRUE(near(large.buttonRects[1], {963, 594, 291, 90}));
}

TEST(PopupWithIcon, FindsThePictureInTheStoresAnswer)
{
    using Popup = EditorPopupWithIcon;
    EXPECT_EQ(Popup::GetUrlFromAppInfo(R"({"a":1,"artworkUrl60":"http://a/b.png","c":2})"), "http://a/b.png");
    // The key is matched literally, so a space after the colon hides it.
    EXPECT_FALSE(Popup::GetUrlFromAppInfo(R"({"artworkUrl60": "http://a/b.png"})"));
    EXPECT_FALSE(Popup::GetUrlFromAppInfo(R"({"artworkUrl60":"http://a/b.png)"));
}
