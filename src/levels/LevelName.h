#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Trevalo
{
/// "level07" is number 7. Levels that are parts of others, such as "level12_2", and special ones have none.
std::optional<int> LevelNumber(std::string_view levelName);

/// Number of the mission that a level belongs to: "level12_2" is a part of 12.
std::optional<int> MissionNumber(std::string_view levelName);

/// As the player reads it: "Mission 7", "Flight 1" for "flight01"; a name without a number as it is.
std::string MissionTitle(std::string_view levelName);
}
