/*
 * Numbers the easing curves in a regular pattern that Equations takes apart with arithmetic
 * instead of a table.
 */
#pragma once

#include "engine/object/EnumNames.h"

namespace Trevalo
{
/// Easing curves. The numbers are what stored scene data holds.
// clang-format off
enum class Ease
{
    Linear = 0,
    // Each family takes four numbers, in the order In, Out, InOut, OutIn. EaseOutCubic is 6: (6 -
    // 1) / 4 = 1 picks Cubic, (6 - 1) % 4 = 1 picks Out.
    EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseOutInQuad,
    EaseInCubic, EaseOutCubic, EaseInOutCubic, EaseOutInCubic,
    EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseOutInQuart,
    EaseInQuint, EaseOutQuint, EaseInOutQuint, EaseOutInQuint,
    EaseInSine, EaseOutSine, EaseInOutSine, EaseOutInSine,
    EaseInExpo, EaseOutExpo, EaseInOutExpo, EaseOutInExpo,
    EaseInCirc, EaseOutCirc, EaseInOutCirc, EaseOutInCirc,
    EaseInElastic, EaseOutElastic, EaseInOutElastic, EaseOutInElastic,
    EaseInBack, EaseOutBack, EaseInOutBack, EaseOutInBack,
    EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseOutInBounce,
};
// clang-format on
void Describe(engine::Names<Ease>& names);

using EaseHXGUI = Ease;
}
