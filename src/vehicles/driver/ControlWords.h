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

/// What the player uses now. A pad that is plugged in counts as soon as he doesn't use the keys.
ControlsInUse CurrentControls();

/// "Hold [Space|B|the handbrake]" in the words for what the player drives with: the keys, a pad, or what is on the screen.
std::string InWordsFor(ControlsInUse controls, const std::string& text);
/// "Turn <left>": to the side on which he sees it, also in a mirrored view.
std::string AsSeen(const std::string& text);
/// Both, for the controls that he uses now.
std::string InWordsForControls(const std::string& text);
}
