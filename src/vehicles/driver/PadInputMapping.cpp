/*
 * Turns the raw axes and buttons of a gamepad that the system doesn't know into named sticks,
 * triggers and buttons. Understood looks up a layout by the pad's name and lets it fill in a copy
 * of the pad.
 */
#include "PadInputMapping.h"

#include <algorithm>
#include <cctype>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr PadInputMapping usual;

constexpr PadInputMapping Wide(std::string_view name)
{
    return {.padName = name,
            .rightStickHorizontal = 4,
            .rightStickVertical = 5,
            .dPadHorizontal = 6,
            .dPadVertical = 7,
            .R2Analog = 10,
            .L2Analog = 9,
            .pause = 7};
}

constexpr PadInputMapping mappings[]{
    {.padName = "MOGA"},
    {.padName = "Amazon Fire Game Controller", .L2 = 8, .R2 = 9},
    {.padName = "NVIDIA Corporation NVIDIA Controller"},
    {.padName = "ASUS Gamepad", .pause = -1}, // its pause button is the Escape key
    Wide("Controller (Wireless Gamepad F710)"),
    Wide("XBOX 360 For Windows"),
    Wide("Afterglow Gamepad for Xbox 360"),
    {.padName = "Broadcom Bluetooth HID"},
};

const PadInputMapping* Find(std::string_view name)
{
    const auto isSame = [](char a, char b) {
        return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
    };
    // The first entry whose padName occurs anywhere in the name wins, so a more specific name must
    // stand before a shorter one that it contains.
    const auto found = std::ranges::find_if(
        mappings, [&](const PadInputMapping& each) { return !std::ranges::search(name, each.padName, isSame).empty(); });
    return found == std::end(mappings) ? nullptr : found;
}
}

bool PadInputMapping::Knows(std::string_view name) { return Find(name); }

const PadInputMapping& PadInputMapping::For(std::string_view name)
{
    const PadInputMapping* found = Find(name);
    return found ? *found : usual;
}

void PadInputMapping::Read(Pad& pad) const
{
    // Axis numbers count from 1, so axis 3 is axes[2]. There is no value for a missing axis,
    // unlike for buttons, where a negative number reads as released.
    const auto axis = [&](int number) { return pad.axes[number - 1]; };
    const auto stick = [&](int number) { return std::abs(axis(number)) < stickDeadZone ? 0 : axis(number); };
    const auto isHeld = [&](int button) { return button >= 0 && pad.buttons[button]; };
    // Makes a full step of any deflection beyond the dead zone: 0.3 gives 1, −0.3 gives −1 and
    // 0.04 gives 0.
    const auto direction = [&](int number) { return float(axis(number) > dPadDeadZone) - float(axis(number) < -dPadDeadZone); };
    pad.leftX = stick(1);
    pad.leftY = -stick(2); // raw axes point down
    pad.rightX = stick(rightStickHorizontal);
    pad.rightY = -stick(rightStickVertical);
    // A trigger that reports as a button counts as fully pulled while held; otherwise its axis is
    // taken as it is, without a dead zone.
    pad.leftTrigger = isHeld(L2) ? 1 : axis(L2Analog);
    pad.rightTrigger = isHeld(R2) ? 1 : axis(R2Analog);
    // A d-pad direction that is already set is kept; the raw axes are used only when both are 0.
    if (pad.dpadX == 0 && pad.dpadY == 0)
    {
        pad.dpadX = direction(dPadHorizontal);
        pad.dpadY = -direction(dPadVertical);
    }
    // In the order of PadButton; −1 is never held. Where button 8 or 9 is a trigger, it is left
    // out here, or pulling the trigger would also press another button.
    const int buttons[]{0, 1, 2, 3, 4, 5, -1, pause, L2 == 8 ? -1 : 8, R2 == 9 ? -1 : 9};
    static_assert(std::size(buttons) == std::size_t(PadButton::Count));
    for (std::size_t i = 0; i < std::size(buttons); ++i)
        pad.held[i] = isHeld(buttons[i]);
}

Pad Understood(Pad pad)
{
    if (pad.isUnknown)
        PadInputMapping::For(pad.name).Read(pad);
    return pad;
}
}
