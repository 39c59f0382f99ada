/*
 * Checks how raw input events become the state of a frame. Events and pads are collected first,
 * and NextFrame turns them into what the queries answer until its next call. Short presses and
 * taps between two frames must not get lost on the way.
 */
#include "engine/input/InputSource.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
// Goes on by one frame and lists each touch as its finger and a letter for its phase. The letters
// are indexed by the value of the phase, so their order must match the enumeration.
std::string Phases(InputSource& input)
{
    static constexpr char letters[] = {'b', 'm', 's', 'e', 'c'};
    input.NextFrame();
    std::string text;
    for (const Touch& touch : input.Touches())
        text += std::to_string(touch.finger) + letters[int(touch.phase)];
    return text;
}
}

TEST(InputSource, AKeyPressedBetweenTwoFramesCountsOnce)
{
    InputSource input;
    input.DefineAxis("Handbrake", {.positive = {Key::Space}});
    input.Hold(Key::Space).Release(Key::Space);
    input.NextFrame();
    EXPECT_TRUE(input.WentDown(Key::Space) && input.WentUp(Key::Space) && !input.IsHeld(Key::Space));
    // Each of the two gives 1 in this frame, although the key is up again.
    EXPECT_EQ(input.Axis("Handbrake") + input.KeyAxis("Handbrake"), 2) << "who taps on a slow machine steers, too";
    input.NextFrame();
    EXPECT_FALSE(input.AnyWentDown() || input.WentUp(Key::Space) || input.Axis("Handbrake") != 0);
}

TEST(InputSource, TouchesGoThroughTheirPhases)
{
    InputSource input;
    input.TouchDown({10, 10});
    input.TouchDown({20, 20}, 3);
    EXPECT_EQ(Phases(input), "0b3b");
    input.TouchMove({11, 10});
    EXPECT_EQ(Phases(input), "0m3s");
    input.TouchUp();
    EXPECT_EQ(Phases(input), "0e3s");
    input.TouchDown({1, 1});
    input.TouchUp(); // within one frame
    input.CancelTouches();
    // The tap shows its beginning first and its end only one frame later, here as cancelled.
    EXPECT_EQ(Phases(input), "3c0b");
    EXPECT_EQ(Phases(input), "0c");
    EXPECT_EQ(Phases(input), "");
}

TEST(InputSource, AThumbThatRollsOnFromASideOfTheDpadPressesNothing)
{
    InputSource input;
    std::string pressed;
    // After a side, up counts only once the pad has been back in the middle. A diagonal straight
    // from the middle counts at once, as the last step shows.
    for (const auto& [x, y] : {std::pair{0, 1}, {1, 1}, {0, 0}, {-1, 0}, {-1, 1}, {0, 1}, {0, 0}, {0, -1}, {0, 0}, {1, -1}})
    {
        input.NextPads() = {{.name = "pad", .dpadX = float(x), .dpadY = float(y)}};
        input.NextFrame();
        pressed += input.IsHeld(Key::PadUp) ? 'u' : input.IsHeld(Key::PadDown) ? 'd' : '-';
    }
    EXPECT_EQ(pressed, "uu-----d-d");
}

TEST(InputSource, NamedAxesPreferTheKeys)
{
    InputSource input;
    input.DefineAxis("Horizontal", {{Key::Right, Key::D}, {Key::Left, Key::A}, &Pad::leftX});
    input.NextPads() = {{.name = "pad", .axes = {0.1f, 0.2f, 0.3f}, .buttons = {false, true}, .leftX = 0.5f}};
    input.NextFrame();
    EXPECT_EQ(input.Axis("Horizontal"), 0.5f);
    // Pads and axes count from 1 in these names, but buttons from 0. There is no second pad, so
    // its axis gives 0.
    EXPECT_EQ(input.Axis("joystickAxis3"), 0.3f);
    EXPECT_EQ(input.Axis("1_Y axis"), 0.2f);
    EXPECT_EQ(input.Axis("2_3rd axis"), 0);
    EXPECT_EQ(input.Axis("Nothing"), 0);
    EXPECT_TRUE(input.IsButtonHeld("joystick 1 button 1"));
    input.Hold(Key::A);
    input.NextFrame();
    // The held key wins over the stick, which still says 0.5.
    EXPECT_EQ(input.Axis("Horizontal"), -1);
}
}
