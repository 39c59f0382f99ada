/*
 * Advances real and scaled time once per frame, and physics time in fixed steps.
 */
#include "GameClock.h"

#include <algorithm>
#include <cmath>

namespace engine
{
void GameClock::BeginFrame(std::int64_t steady)
{
    realDelta = lastSteady < 0 ? 0 : steady - lastSteady;
    lastSteady = steady;
    realTime += realDelta;
    // A 2 s hitch at scale 0.5 adds only about 167 ms.
    gameDelta = std::llrint(double(std::min(realDelta, longestFrame)) * double(scale));
    gameTime += gameDelta;
    ++frame;
}

bool GameClock::BeginStep()
{
    // With 50 ms of game time two 20 ms steps fit, and 10 ms remain.
    if (scale == 0 || stepTime + step > gameTime)
        return false;
    stepTime += step;
    return true;
}
}
