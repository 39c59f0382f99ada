/*
 * Finds the number in a level's name and builds the player's title from it.
 */
#include "LevelName.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"

namespace Trevalo
{
std::optional<int> LevelNumber(std::string_view levelName) { return engine::ParseInt(engine::ReplaceAll(levelName, "level", "")); }

std::optional<int> MissionNumber(std::string_view levelName)
{
    const std::optional<int> number = LevelNumber(levelName);
    // "level12_2" leaves "12_2", which is no number, so its first two characters give 12. Parts of
    // missions below 10 need the leading zero, as in "level07_2".
    return number ? number : engine::ParseInt(engine::ReplaceAll(levelName, "level", "").substr(0, 2));
}

std::string MissionTitle(std::string_view levelName)
{
    if (const std::optional<int> number = MissionNumber(levelName))
        return "Mission " + engine::ToText(*number);
    // The length without the digits at the end: 6 for "flight01", which gives "F", "light" and 1.
    const std::size_t word = levelName.find_last_not_of("0123456789") + 1;
    const std::optional<int> number = engine::ParseInt(levelName.substr(word));
    return number ? engine::Upper(levelName.substr(0, 1)) + std::string(levelName.substr(1, word - 1)) + " " + engine::ToText(*number)
                  : std::string(levelName);
}
}
