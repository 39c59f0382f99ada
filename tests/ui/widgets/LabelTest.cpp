/*
 * Checks how a label turns raw text into its shown form, and how it shrinks text to fit its box.
 * Formatting is tested as a pure function, fitting with a real font and sprite in a test window.
 */
#include "ui/widgets/Label.h"

#include "engine/data/ResourceStore.h"
#include "engine/sprite/Font.h"
#include "engine/sprite/TextSprite.h"
#include "ui/TestGui.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(Label, FormatsNumbersAndLeavesTheRest)
{
    using enum Label::TextFormat;
    struct Case
    {
        const char* text;
        Label::TextFormat format;
        const char* shown;
    };
    // Minutes wrap at the hour and hours are dropped: 3725.25 s is 1 h 2 min 5.25 s and shows as
    // "2:05.25". Text that is no number passes through.
    for (const Case& c : {Case{"75.5", Time, "1:15.50"},
                          {"3725.25", Time, "2:05.25"},
                          {"0", Time, "0:00.00"},
                          {"59.999", Time, "0:59.99"},
                          {"soon", Time, "soon"},
                          {"007", Int, "7"},
                          {"1000", IntCommaSeparated, "1,000"},
                          {"2.5", Float, "2.50"},
                          {"1000", Currency, "1000"}})
        EXPECT_EQ(Label::FormatText(c.text, c.format), c.shown);
}

TEST(Label, FitsItsAreaAlsoInASmallerWindow)
{
    TestGui gui;
    for (const float scale : {1.0f, 0.5f})
    {
        const engine::Handle<engine::SceneObject> window = gui.NewObject("window"), object = gui.NewObject("title", window);
        window->SetLocalScale({scale, scale, 1});
        engine::TextSprite& text = *object->Add<engine::TextSprite>();
        text.SetFont(engine::Resources().Load<engine::Font>("fonts/Lato-Black"));
        const engine::Handle<Label> label = object->Add<Label>();
        label->scaleToArea = true;
        label->limitBoxSize = {20, 10};
        label->SetText("Park, then find the caller");
        // The width is measured in local units, so it stays 20 even where the window is drawn at
        // half size.
        EXPECT_NEAR(text.LocalRect().width, 20, 0.1f) << scale;
        label->SetText("I");
        EXPECT_EQ(text.Scale().x, 1) << "it never grows";
    }
}
}
