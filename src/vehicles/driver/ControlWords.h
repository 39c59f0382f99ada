#pragma once

#include <string>

namespace Trevalo
{
enum class ControlsInUse
{
    Keys,
    Pad,
    Screen,
};

/// "Hold [Space|B|the handbrake]" in the words for what the player drives with: the keys, a pad, or what is on the screen.
std::string InWordsFor(ControlsInUse controls, const std::string& text);
/// For those that he uses now.
std::string InWordsForControls(const std::string& text);
}
