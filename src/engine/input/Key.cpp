/*
 * Registers a text name for each Key, taking the position in the list as the key's value.
 */
#include "Key.h"

#include <array>

namespace engine
{
void Describe(Names<Key>& names)
{
    // Must be in the same order as the enum: a key inserted there needs its name inserted at the
    // same place here.
    static constexpr std::array all{
        "None", "A", "B", "C", "D", "E", "F", "G", "H", "I", "J", "K", "L", "M", "N", "O", "P", "Q", "R", "S", "T", "U",
        "V", "W", "X", "Y", "Z", "Digit0", "Digit1", "Digit2", "Digit3", "Digit4", "Digit5", "Digit6", "Digit7",
        "Digit8", "Digit9", "Keypad0", "Keypad1", "Keypad2", "Keypad3", "Keypad4", "Keypad5", "Keypad6", "Keypad7",
        "Keypad8", "Keypad9", "Up", "Down", "Left", "Right", "Space", "Return", "Escape", "Tab", "Backspace", "Delete",
        "Home", "End", "PageUp", "PageDown", "Menu", "LeftShift", "RightShift", "LeftControl", "RightControl",
        "LeftAlt", "RightAlt", "F1", "F2", "F3", "F4", "F5", "F6", "F7", "F8", "F9", "F10", "F11", "F12", "PadButton0",
        "PadButton1", "PadButton2", "PadButton3", "PadButton4", "PadButton5", "PadButton6", "PadButton7", "PadButton8",
        "PadButton9", "PadButton10"};
    // Catches a missing or surplus name when compiling, but not two names in the wrong order.
    static_assert(all.size() == std::size_t(Key::Count));
    for (std::size_t i = 0; i < all.size(); ++i)
        names.Add(all[i], Key(i));
}
}
