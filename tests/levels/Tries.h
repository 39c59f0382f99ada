#pragma once

#include "Mission.h"

#include <cstdio>
#include <cstdlib>

namespace Trevalo
{
/// TRIES says how often somebody tries something, if not as often as usual.
inline unsigned Tries(unsigned usual = 10)
{
    const char* told = std::getenv("TRIES");
    return told ? unsigned(std::atoi(told)) : usual;
}

/// getsAway(mission, seed) lets a player get wherever he may be held.
inline void NameWhoIsHeld(const std::string& level, unsigned tries, bool (*getsAway)(Mission&, unsigned))
{
    using enum Performance::DevicePerformanceClass;
    std::string held;
    for (unsigned i = 0; i < tries; ++i)
    {
        Mission mission(level, false, i % 2 ? Slow : Fast); // which remember ten seconds, and thirty
        Settings::Chosen().SetGameDifficulty(i % 4 < 2 ? GameDifficulty::Normal : GameDifficulty::Baby);
        if (!getsAway(mission, i))
            held += " " + engine::ToText(mission.Game().Vehicle->Position()) + " in try " + std::to_string(i);
    }
    std::printf("%s holds %s\n", level.c_str(), held.empty() ? "nobody" : ("who is at" + held).c_str());
}
}
