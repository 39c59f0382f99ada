/*
 * Feeds made-up gamepads to the input system and checks how PadController reads them, one by one
 * and all together. A test fills the list of pads, runs a frame and then asks the reader. The last
 * test is about DynamicDpad instead, whose dead zone and radius follow the current screen.
 */
#include "controls/PadController.h"
#include "controls/DynamicDpad.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "engine/render/Screen.h"
#include "ui/layout/ScreenChangeHandler.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
using enum ControllerButtons;
using enum ControllerAnalogs;

struct Pads : testing::Test
{
    Pads() { world.Get<InputSystem>(); }

    TestWorld world;
    Handle<PadController> reader = world.New<PadController>("pads");
    // This is a reference, so changes to a pad between two frames reach the input system without
    // handing the list over again.
    std::vector<Pad>& pads = world.input->NextPads();
};

TEST_F(Pads, AreReadByTheLayoutOfTheirName)
{
    pads = {{.name = "NVIDIA Corporation NVIDIA Controller v01", .isUnknown = true},
            {.name = "XBOX 360 For Windows", .isUnknown = true},
            {.name = "Homemade", .isUnknown = true}};
    for (Pad& pad : pads)
    {
        pad.buttons[7] = true; // the pause button on one of them
        pad.axes[3] = 0.6f;    // the right stick: vertical on one, horizontal on another
        pad.axes[0] = 0.19f;   // within the dead zone
    }
    world.Frame();
    world.Frame();
    struct Case
    {
        int pad;
        bool known, pause;
        float x, y;
    };
    // The same raw axis 3 is the vertical stick with its sign turned on pad 0, and the horizontal
    // one on pad 1. Pad 2 has no known layout and answers nothing. The numbers 3, -1 and 4 lie
    // outside the list of three and must give the same empty answer.
    for (const Case& c : {Case{0, true, false, 0, -0.6f},
                          {1, true, true, 0.6f, 0},
                          {2, false, false, 0, 0},
                          {3, false, false, 0, 0},
                          {-1, false, false, 0, 0},
                          {4, false, false, 0, 0}})
    {
        EXPECT_EQ(reader->KnownPad(c.pad), c.known) << c.pad;
        EXPECT_EQ(reader->isDown(c.pad, PAUSE), c.pause) << c.pad;
        EXPECT_EQ(reader->getAnalog(c.pad, RIGHTX), c.x) << c.pad;
        EXPECT_EQ(reader->getAnalog(c.pad, RIGHTY), c.y) << c.pad;
        EXPECT_EQ(reader->getAnalog(c.pad, LEFTX), 0) << c.pad;
    }
    // The overlay names the pad by its index, says that it has no layout and goes on with its raw
    // buttons.
    EXPECT_NE(reader->Overlay().find("2 Homemade\n+++DONT HAVE A HANDLER FOR THIS GAMEPAD+++\n but0:0"), std::string::npos)
        << reader->Overlay();
}

TEST_F(Pads, CountTogetherAndPressOnce)
{
    pads = {{.name = "one", .leftX = 1}, {.name = "two", .leftX = 1}, {.name = "three"}, {.name = "four"}, {.name = "five", .leftX = -1}};
    pads[1].held.set(std::size_t(PadButton::A));
    world.Frame();
    EXPECT_EQ(reader->PadCount(), 5);
    // The first four pads add up to 2, which is held at 1, and later to 1 - 1 = 0. The fifth pad
    // is counted by PadCount but not added here: with its -1 the later sum would be -1.
    EXPECT_EQ(reader->getAnalog(LEFTX), 1);
    EXPECT_TRUE(reader->isPressed(BUTA));
    pads[1].leftX = -1;
    world.Frame();
    EXPECT_EQ(reader->getAnalog(LEFTX), 0);
    // The button is still held in the second frame, so it is down but no longer newly pressed.
    EXPECT_TRUE(reader->isDown(BUTA) && !reader->isPressed(BUTA));
}

TEST(DynamicDpad, IsAsLargeAsAFingerWhereTheScreenKnowsInches)
{
    TestWorld world;
    const Handle<DynamicDpad> pad = world.New<DynamicDpad>("pad");
    struct Case
    {
        Screen screen;
        float deadZone, radius;
    };
    // With 326 dots to the inch, the dead zone is 0.08 * 326 = 26.08 and the radius 0.39 * 326 =
    // 127.14. Without a density they are 10 and 80.
    for (const Case& c : {Case{{2048, 1536}, 10, 80}, {{2048, 1536, 326}, 26.08f, 127.14f}})
    {
        Screen::Current() = c.screen;
        // Assigning the screen tells nobody, so the event has to be raised for the pad to measure
        // again.
        ScreenChangeHandler::ScreenSizeChanged.Raise();
        EXPECT_NEAR(pad->DeadZone(), c.deadZone, 0.01f);
        EXPECT_NEAR(pad->Radius(), c.radius, 0.01f);
    }
    // The current screen outlives this test, so it is put back for the tests that follow.
    Screen::Current() = {};
}
}
