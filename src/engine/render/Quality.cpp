/*
 * Holds the fixed table of quality levels and switches between them by index or by name. Both ways
 * of selecting end in the same range check, which matters because Selected() indexes the table
 * with the stored number unchecked. Quality and Environment are both fetched from the current
 * World, so their state belongs to that world.
 */
#include "Quality.h"

#include "Environment.h"
#include "engine/object/World.h"

#include <algorithm>
#include <array>

namespace engine
{
Quality& Quality::Current() { return World::Current().Get<Quality>(); }
Environment& Environment::Current() { return World::Current().Get<Environment>(); }

std::span<const Quality::Level> Quality::Levels()
{
    // The game relies on these indices: shadows are on in 4 and off in 5.
    static const std::array<Level, 6> levels{{
        {"HalfRes", 0.5f, false, false, 0, 0, 0, 0.4f, 512},
        {"Fast", 1, false, false, 0, 0, 0, 0.6f, 512},
        {"Simple", 1, false, true, 0, 0, 0, 0.8f, 1024},
        {"Good", 1, false, true, 2, 1024, 40, 1, 1024},
        {"Beautiful", 1, true, true, 3, 1024, 90, 1, 1024},
        {"BeautifulNoShadows", 1, true, true, 0, 0, 0, 1, 1024},
    }};
    return levels;
}

bool Quality::Select(int level)
{
    if (level < 0 || level >= int(Levels().size()))
        return false;
    index = level;
    return true;
}

bool Quality::Select(std::string_view name)
{
    const auto found = std::ranges::find(Levels(), name, &Level::name);
    // The position in the table is the index: "Good" gives 3. An unknown name stops before the
    // second Select.
    return found != Levels().end() && Select(int(found - Levels().begin()));
}
}
