#pragma once

#include "Mission.h"

#include <cstdio>
#include <cstdlib>

namespace Trevalo
{
/// The number of tries in the environment variable TRIES, or the usual one.
inline unsigned Tries(unsigned usual = 10)
{
    const char* told = std::getenv("TRIES");
    return told ? unsigned(std::atoi(told)) : usual;
}

/// Lists the places where a player is stuck for good. getsAway(mission, seed) drives one try, and returns whether the player got away.
inline void NameWhoIsHeld(const std::string& level, unsigned tries, bool (*getsAway)(Mission&, unsigned))
{
    using enum Performance::DevicePerformanceClass;
    std::string held;
    for (unsigned i = 0; i < tries; ++i)
    {
        Mission mission(level, false, i % 2 ? Slow : Fast); // slow machines record ten seconds for a rewind, fast ones thirty
        Settings::Chosen().SetGameDifficulty(i % 4 < 2 ? GameDifficulty::Normal : GameDifficulty::Baby);
        if (!getsAway(mission, i))
            held += " " + engine::ToText(mission.Game().Vehicle->Position()) + " in try " + std::to_string(i);
    }
    std::printf("%s holds %s\n", level.c_str(), held.empty() ? "nobody" : ("who is at" + held).c_str());
}
}
