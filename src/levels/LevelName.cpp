#include "LevelName.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"

namespace Trevalo
{
std::optional<int> LevelNumber(std::string_view levelName) { return engine::ParseInt(engine::ReplaceAll(levelName, "level", "")); }

std::optional<int> MissionNumber(std::string_view levelName)
{
    const std::optional<int> number = LevelNumber(levelName);
    return number ? number : engine::ParseInt(engine::ReplaceAll(levelName, "level", "").substr(0, 2));
}
}
