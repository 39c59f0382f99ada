#pragma once

#include "engine/input/Pad.h"

#include <string_view>

namespace Trevalo
{
/// How one model of pads reports itself, for those that the system doesn't know. Axes count from 1, buttons from 0; −1: none.
struct PadInputMapping
{
    std::string_view padName; ///< part of its name, in any letters
    int rightStickHorizontal = 3, rightStickVertical = 4;
    int dPadHorizontal = 5, dPadVertical = 6;
    int R2Analog = 12, L2Analog = 13;
    int pause = 10;
    int L2 = -1, R2 = -1; ///< triggers that are buttons

    static constexpr float dPadDeadZone = 0.05f;
    static constexpr float stickDeadZone = 0.05f;

    static bool Knows(std::string_view name);
    /// The usual layout for names that nobody knows.
    static const PadInputMapping& For(std::string_view name);

    /// Fills in what the pad's parts mean.
    void Read(engine::Pad& pad) const;
};

/// What its parts mean, for any pad.
engine::Pad Understood(engine::Pad pad);
}
