#pragma once

#include <array>
#include <string>

namespace engine
{
/// A game pad as it reports itself, and what its sticks and triggers mean where that is known.
struct Pad
{
    std::string name; ///< empty while nothing is connected in this place
    std::array<float, 13> axes{};
    std::array<bool, 20> buttons{};

    float leftX = 0;  ///< −1 left
    float leftY = 0;  ///< 1 up
    float rightX = 0;
    float rightY = 0;
    float leftTrigger = 0; ///< 0 to 1
    float rightTrigger = 0;
};
}
