/*
 * Walks a grid of buttons on a pretended 1200 by 800 screen from the middle down and over the
 * bottom edge, for several row lengths.
 */
#include "devtools/ButtonArranger.h"

#include "engine/TestWorld.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"

#include <gtest/gtest.h>

namespace TXSDK::Testing::Buttons
{
TEST(ButtonArranger, FillsRowsAndGoesOnAtTheTopWithNarrowerButtons)
{
    engine::TestWorld world;
    const engine::Screen before = std::exchange(engine::Screen::Current(), {1200, 800});
    for (const int inRow : {5, 6, 7, 11, 13, 22, 41, 47})
    {
        ButtonArranger grid(inRow, 0.25f, {}, 0.5f);
        grid.FirstGUIButton("first");
        EXPECT_EQ(engine::Gui::Current().Commands().back().at, grid.GetCurrentButtonRect());
        EXPECT_EQ(grid.GetCurrentButtonRect().y, 400);
        for (int i = 1; i < inRow; i++)
            EXPECT_EQ(grid.GetNextButtonRect().y, 400) << inRow;
        const engine::Rect second = grid.GetNextButtonRect();
        EXPECT_EQ(second.x, 0) << inRow;
        // Rows are a quarter of the height apart: 400 + 0.25 * 800 = 600.
        EXPECT_EQ(second.y, 600) << inRow;
        for (int i = 1; i < inRow; i++)
            grid.SkipButton();
        // 0.5 + 2 * 0.25 = 1 is the bottom edge, so the next button wraps to the top, where a row
        // of 5 becomes one of 6, each 200 wide.
        EXPECT_EQ(grid.GetNextPosRatio().y, 1) << inRow;
        const engine::Rect top = grid.GetNextButtonRect();
        EXPECT_EQ(top.y, 0) << inRow;
        EXPECT_FLOAT_EQ(top.width, 1200 / float(inRow + 1));
    }
    // The screen is global, and a failed EXPECT doesn't leave the test, so this line still
    // restores it.
    engine::Screen::Current() = before;
}
}
