/*
 * Checks how Understood turns the raw axes and buttons of an unknown pad into named parts, by a
 * layout that it picks from the pad's name.
 */
#include "vehicles/driver/PadInputMapping.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(PadInputMapping, UnknownPadsAreReadByTheirName)
{
    struct Case
    {
        const char* name;
        std::array<float, 13> axes;
        int button;
        float Pad::* part;
        float value;
    };
    // A stick's 0.04 counts as rest and 0.05 is kept, while a directional axis needs 0.06 and then
    // gives a full 1. Raw vertical values change their sign. The name may stand in any case and
    // inside a longer one.
    for (const Case& c : {
             Case{"some pad", {0.04f}, 0, &Pad::leftX, 0},
             Case{"some pad", {0.05f}, 0, &Pad::leftX, 0.05f},
             Case{"some pad", {0, 1}, 0, &Pad::leftY, -1},
             Case{"some pad", {0, 0, 0, 0, 0.05f}, 0, &Pad::dpadX, 0},
             Case{"some pad", {0, 0, 0, 0, 0.06f}, 0, &Pad::dpadX, 1},
             Case{"some pad", {0, 0, 0, 0, 0, -1}, 0, &Pad::dpadY, 1},
             Case{"The xbox 360 for windows pad", {0, 0, 0, 0, 0, 0, -1}, 0, &Pad::dpadY, 1},
             Case{"The xbox 360 for windows pad", {0, 0, 0, 0.7f}, 0, &Pad::rightX, 0.7f},
             Case{"some pad", {}, 9, &Pad::rightTrigger, 0},
             Case{"amazon fire game controller 2", {}, 9, &Pad::rightTrigger, 1},
         })
    {
        Pad pad{.name = c.name, .axes = c.axes, .isUnknown = true};
        pad.buttons[c.button] = true;
        EXPECT_EQ(Understood(pad).*c.part, c.value) << c.name;
    }
    Pad pad{.name = "XBOX 360 For Windows", .isUnknown = true};
    pad.buttons[7] = true;
    EXPECT_TRUE(Understood(pad).IsHeld(PadButton::Start));
    // The same button with another name must not mean Start, so the layout is chosen anew on each
    // call.
    pad.name = "MOGA";
    EXPECT_FALSE(Understood(pad).IsHeld(PadButton::Start));
}
