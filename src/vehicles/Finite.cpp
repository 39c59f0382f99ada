/*
 * Logs a name once, so a value that fails in step after step doesn't flood the log.
 */
#include "Finite.h"

#include "engine/data/Log.h"

#include <set>
#include <string>

namespace Trevalo
{
void TellNotFinite(std::string_view what)
{
    static std::set<std::string, std::less<>> told;
    if (told.emplace(what).second)
        engine::Log().Error("The " + std::string(what) + " came out as no number. It counts as 0.");
}
}
