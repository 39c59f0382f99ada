#include "LevelName.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"

namespace Trevalo
{
std::optional<int> LevelNumber(std::string_view levelName) { return engine::ParseInt(engine::ReplaceAll(levelName, "level", "")); }

std::optional<int> MissionNumber(std::string_view levelName)
{
    if (const std::optional<int> number = LevelNumber(levelName))
        return number;
    const std::string rest = engine::ReplaceAll(levelName, "level", "");
    return rest.size() < 2 ? std::nullopt : engine::ParseInt(rest.substr(0, 2));
}
}
