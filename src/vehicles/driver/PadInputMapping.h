#pragma once

#include "engine/input/Pad.h"

#include <string_view>

namespace Trevalo
{
/// How a gamepad model that the system doesn't know reports itself. Axes count from 1, buttons from 0; −1: none.
struct PadInputMapping
{
    std::string_view padName; ///< part of its name, ignoring case
    int rightStickHorizontal = 3, rightStickVertical = 4;
    int dPadHorizontal = 5, dPadVertical = 6;
    int R2Analog = 12, L2Analog = 13;
    int pause = 10;
    int L2 = -1, R2 = -1; ///< triggers that report as buttons

    static constexpr float dPadDeadZone = 0.05f;
    static constexpr float stickDeadZone = 0.05f;

    static bool Knows(std::string_view name);
    /// Unknown names get the usual layout.
    static const PadInputMapping& For(std::string_view name);

    /// Sets the pad's sticks, triggers and buttons from its raw axes and buttons.
    void Read(engine::Pad& pad) const;
};

/// The same for any pad; one that the system knows stays as it is.
engine::Pad Understood(engine::Pad pad);
}
