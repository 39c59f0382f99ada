/*
 * Turns a mission time into a light phase by cutting it into cycles of equal length.
 */
#include "LightCycle.h"

#include <cmath>

namespace Trevalo::Traffic_v2
{
LightMoment LightsAt(float elapsed, int offset, const LightTimes& times)
{
    if (times.Total() <= 0)
        return {};
    const float time = elapsed + float(offset);
    const float within = std::fmod(time, times.Total());
    // With the default times, 20 s lies 4 s into cycle 1: green for the other sides.
    const bool isBottomAndTop = int(time / times.Total()) % 2 == 0;
    if (within > times.green + times.yellow)
        return {LightPhase::Change, isBottomAndTop};
    return {within > times.green ? LightPhase::Yellow : LightPhase::Green, isBottomAndTop};
}
}
