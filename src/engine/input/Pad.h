#pragma once

#include <array>
#include <bitset>
#include <string>

namespace engine
{
/// Pad buttons by position and use: A is the lowest of the four on the right, B is to the right of it.
enum class PadButton
{
    A,
    B,
    X,
    Y,
    LeftBumper,
    RightBumper,
    Back,
    Start,
    LeftStick,
    RightStick,
    Count
};

/// A game pad: its raw axes and buttons, followed by what they mean.
struct Pad
{
    std::string name; ///< empty if no pad is connected in this slot
    std::array<float, 13> axes{};
    std::array<bool, 20> buttons{};

    float leftX = 0; ///< −1 left
    float leftY = 0; ///< 1 up
    float rightX = 0;
    float rightY = 0;
    float leftTrigger = 0; ///< 0 to 1
    float rightTrigger = 0;
    float dpadX = 0;
    float dpadY = 0;
    std::bitset<std::size_t(PadButton::Count)> held;
    bool isUnknown = false; ///< its layout isn't known: only `axes`, `buttons` and the d-pad are valid

    bool IsHeld(PadButton button) const { return held[std::size_t(button)]; }
};
}
