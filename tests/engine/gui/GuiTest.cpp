/*
 * Checks how the GUI shares out clicks, touches, keys and the wheel. The components draw their
 * controls in OnGui, which runs in every frame, and note what was pressed; the tests feed an
 * InputSource and let the world run frames in between. Input counts from the bottom of a screen
 * 720 high, the GUI from the top, so the helpers convert y with 719 - y. Input that a control uses
 * must no longer be visible to the rest of the game.
 */
#include "engine/TestWorld.h"
#include "engine/gui/GuiPainter.h"
#include "engine/input/InputSystem.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
// Two buttons that overlap between x = 50 and x = 90, on a box that is wider than both.
class TwoButtons : public Component
{
public:
    std::string pressed;

protected:
    void OnGui() override
    {
        Gui& gui = Gui::Current();
        gui.Box({0, 0, 200, 100}, "Quit?");
        if (gui.Button({10, 50, 80, 40}, "Yes"))
            pressed += "yes ";
        // The smaller depth lies in front, so "No" gets the clicks in the shared strip.
        gui.SetDepth(-1);
        if (gui.Button({50, 50, 80, 40}, "No"))
            pressed += "no ";
        gui.SetDepth(0);
    }
};
}

TEST(Gui, OnlyTheButtonInFrontIsPressed)
{
    TestWorld world;
    const auto input = std::make_shared<InputSource>();
    Services::Current().input = input;
    world.Get<InputSystem>();
    world.Get<Gui>();
    const Handle<TwoButtons> buttons = world.New<TwoButtons>("buttons");
    // Press and release get a frame each, so that the GUI sees both.
    const auto click = [&](Vector2 fromTop) {
        input->MoveMouse({fromTop.x, 719 - fromTop.y});
        input->PressMouse(0, true);
        world.Frame();
        input->PressMouse(0, false);
        world.Frame();
    };
    // Draws the buttons once before the first click.
    world.Frame();
    click({20, 60});
    click({60, 60}); // both buttons overlap here
    // Hits only the box, so nothing is added.
    click({150, 60});
    EXPECT_EQ(buttons->pressed, "yes no ");
    input->TouchDown({100, 719 - 60}, 1); // a finger, while the mouse lies elsewhere
    world.Frame();
    // The button has used the touch, so the game doesn't see it any more.
    EXPECT_TRUE(input->Touches().empty());
    input->TouchUp(1);
    world.Frame();
    EXPECT_EQ(buttons->pressed, "yes no no ");
    EXPECT_EQ(world.Get<Gui>().Commands().back().text, "No");
    Services::Current().input = nullptr;
}

namespace
{
// A text field above a scrolled area that shows 200 of its 1000 units, with a button near the end
// that can be reached only after scrolling.
class LongList : public Component
{
public:
    std::string text = "coin";
    float position = 0;
    bool hasField = true;

protected:
    void OnGui() override
    {
        Gui& gui = Gui::Current();
        if (hasField)
            text = gui.TextField({10, 10, 200, 30}, text);
        position = gui.BeginScroll({0, 100, 400, 200}, 1000, position, {});
        if (gui.Button({0, 900, 200, 50}, "last"))
            text += "!";
        gui.EndScroll();
    }
};

struct Keyboard : InputSource
{
    // Starts as true, so that the first check proves that the GUI has switched typing off.
    bool isTyping = true;
    void SetTyping(bool value) override { isTyping = value; }
};
}

TEST(Gui, WhatIsTypedAndPressedReachesNobodyElse)
{
    TestWorld world;
    const auto keyboard = std::make_shared<Keyboard>();
    Services::Current().input = keyboard;
    world.Get<InputSystem>();
    world.Get<Gui>();
    const Handle<LongList> list = world.New<LongList>("list");
    InputSource& input = Input();
    const auto press = [&](Vector2 fromTop) {
        input.MoveMouse({fromTop.x, 719 - fromTop.y});
        input.PressMouse(0, true);
        input.TouchDown({fromTop.x, 719 - fromTop.y});
        world.Frame();
        // Both mouse and finger are down here, yet the control has used them up.
        EXPECT_TRUE(input.Touches().empty() && !input.MouseWentDown(0)) << fromTop.x;
        world.Frame();
        input.PressMouse(0, false);
        input.TouchUp();
        world.Frame();
        world.Frame();
    };
    const auto key = [&](Key key, std::string_view typed = {}) {
        input.Hold(key);
        input.Type(typed);
        world.Frame();
        // Holds only while the text field has the focus and swallows the keys.
        EXPECT_FALSE(input.IsHeld(key) || input.WentDown(key));
        input.Release(key);
        world.Frame();
        EXPECT_FALSE(input.WentUp(key));
    };
    world.Frame();
    EXPECT_FALSE(keyboard->isTyping);
    press({190, 25}); // behind the last letter
    EXPECT_TRUE(keyboard->isTyping);
    // "coin" becomes "coinw"; then Home and Delete take away the first letter.
    key(Key::W, "w");
    key(Key::Home);
    key(Key::Delete);
    EXPECT_EQ(list->text, "oinw");
    input.Hold(Key::LeftControl);
    // Selects all and copies it; End drops the selection, so that V appends instead of replacing.
    key(Key::A);
    key(Key::C);
    key(Key::End);
    key(Key::V);
    input.Release(Key::LeftControl);
    EXPECT_EQ(list->text, "oinwoinw");
    EXPECT_EQ(input.Clipboard(), "oinw");
    // The field must take over a text that was changed from outside while it is being edited.
    list->text = "by the program";
    world.Frame();
    key(Key::X, "!");
    EXPECT_EQ(list->text, "by the program!");

    // Far more than there is to scroll, so the position stops at 1000 - 200 = 800.
    input.TurnWheel(-100);
    input.MoveMouse({50, 719 - 200});
    world.Frame();
    EXPECT_EQ(list->position, 800);
    world.Frame();
    // The button now begins at 100 + 900 - 800 = 200 from the top. Mouse and finger together press
    // it only once.
    press({50, 220});
    EXPECT_EQ(list->text, "by the program!!");

    // Once the field is no longer drawn it loses the focus, and W reaches the game again.
    list->hasField = false;
    world.Run(0.1f);
    input.Hold(Key::W);
    world.Frame();
    EXPECT_TRUE(input.WentDown(Key::W));
    EXPECT_FALSE(keyboard->isTyping);
}

TEST(Gui, RichTextFallsIntoRuns)
{
    const auto lines = SplitRichText("AVG: <b>60</b>\n<color=red>low</color> < 3", {}, true);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_TRUE(lines[0].at(1).bold && lines[0][1].text == "60");
    EXPECT_EQ(lines[1].at(0).color, Color::Hex(0xff0000));
    // A "<" that begins no tag stays ordinary text.
    EXPECT_EQ(lines[1].at(1).text, " < 3");
}
}
