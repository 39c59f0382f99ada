#pragma once

#include <array>
#include <bitset>
#include <string>

namespace engine
{
/// The buttons of a pad by their place and use: A is the lowest of the four on the right, B stands right of it.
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

/// A game pad: what its parts mean, and below that how it reports itself.
struct Pad
{
    std::string name; ///< empty while nothing is connected in this place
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
    bool isUnknown = false; ///< nobody has described its layout: only axes, buttons and the d-pad are true

    bool IsHeld(PadButton button) const { return held[std::size_t(button)]; }
};
}
