/*
 * Counts its OnGui calls and shows their average rate over spans of at least half a second.
 */
#include "FrameRateBox.h"

#include "Gui.h"
#include "engine/render/Screen.h"

namespace engine
{
namespace
{
const Registered<FrameRateBox> registered;
}

void FrameRateBox::OnGui()
{
    ++frames;
    const float passed = GameTime().RealNow() - measured;
    if (passed >= 0.5f)
    {
        // 30 frames in 0.5 s give 60; the 0.5 added below rounds to the nearest whole number.
        rate = float(frames) / passed;
        measured = GameTime().RealNow();
        frames = 0;
    }
    const Rect at{float(Screen::Current().width) - 130, 10, 120, 30};
    Gui::Current().Box(at, "<b>" + std::to_string(int(rate + 0.5f)) + "</b> frames/s");
}
}
