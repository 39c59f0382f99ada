/*
 * Keeps the last two readings of a gamepad, so that a press is a button held now but not before.
 */
#include "PadDevice.h"

#include "PadInputMapping.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float pushed = 0.5f; ///< deflection from which a stick counts as a key
}

void PadDevice::Read(const Pad& next)
{
    before = std::exchange(pad, Understood(next));
    const bool isDpadHeld = pad.dpadX != 0 || pad.dpadY != 0;
    if (profile == ProfileState::Menu)
    {
        locked = pad.held;
        isDpadLocked = isDpadHeld;
    }
    // Only the Menu profile adds locks, and a release removes them: A held while leaving a menu
    // stays locked until let go, and its next press drives.
    locked &= pad.held;
    isDpadLocked = isDpadLocked && isDpadHeld;
}

bool PadDevice::IsUsed() const
{
    const float values[]{pad.leftX, pad.leftY, pad.rightX, pad.rightY, pad.leftTrigger, pad.rightTrigger, pad.dpadX, pad.dpadY};
    return pad.held.any() || std::ranges::any_of(values, [](float value) { return std::abs(value) > 0.1f; });
}

Vector2 PadDevice::Direction() const
{
    const auto whole = [](float value) { return float(value > pushed) - float(value < -pushed); };
    if (pad.dpadX != 0 || pad.dpadY != 0)
        return {whole(pad.dpadX), whole(pad.dpadY)};
    // Only the stronger axis counts, so there are no diagonals: (0.6, 0.7) gives (0, 1), and a tie
    // goes to the vertical.
    return std::abs(pad.leftX) > std::abs(pad.leftY) ? Vector2{whole(pad.leftX), 0} : Vector2{0, whole(pad.leftY)};
}
}
