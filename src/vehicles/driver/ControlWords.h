#pragma once

#include "engine/object/EnumNames.h"

#include <string>

namespace Trevalo
{
enum class ControlsInUse
{
    Keys,
    Pad,
    Screen,
};
inline void Describe(engine::Names<ControlsInUse>& names) { names.Add<ControlsInUse::Keys, ControlsInUse::Pad, ControlsInUse::Screen>(); }

/// What the player uses now. A connected gamepad counts as soon as the player doesn't use the keys.
ControlsInUse CurrentControls();

/// Picks the words for the player's controls from a text such as "Hold [Space|B|the handbrake]": keys, gamepad or screen.
std::string InWordsFor(ControlsInUse controls, const std::string& text);
/// Replaces the side in "Turn <left>" by the one that the player sees, which a mirrored view swaps.
std::string AsSeen(const std::string& text);
/// Applies both, for the controls in use.
std::string InWordsForControls(const std::string& text);
}
