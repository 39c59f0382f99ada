#include "engine/TestWorld.h"
#include "engine/gui/GuiPainter.h"
#include "engine/input/InputSystem.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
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
    const auto click = [&](Vector2 fromTop) {
        input->MoveMouse({fromTop.x, 719 - fromTop.y});
        input->PressMouse(0, true);
        world.Frame();
        input->PressMouse(0, false);
        world.Frame();
    };
    world.Frame();
    click({20, 60});
    click({60, 60}); // both are here
    click({150, 60});
    EXPECT_EQ(buttons->pressed, "yes no ");
    EXPECT_EQ(world.Get<Gui>().Commands().back().text, "No");
    Services::Current().input = nullptr;
}

TEST(Gui, RichTextFallsIntoRuns)
{
    const auto lines = SplitRichText("AVG: <b>60</b>\n<color=red>low</color> < 3", {}, true);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_TRUE(lines[0].at(1).bold && lines[0][1].text == "60");
    EXPECT_EQ(lines[1].at(0).color, Color::Hex(0xff0000));
    EXPECT_EQ(lines[1].at(1).text, " < 3");
}
}
