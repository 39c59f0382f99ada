#include "GameClock.h"

#include <algorithm>
#include <cmath>

namespace engine
{
void GameClock::BeginFrame(std::chrono::nanoseconds steady)
{
    realDelta = lastSteady.count() < 0 ? std::chrono::nanoseconds() : steady - lastSteady;
    lastSteady = steady;
    realTime += realDelta;
    gameDelta = std::chrono::nanoseconds(std::llrint(double(std::min(realDelta, longestFrame).count()) * double(scale)));
    gameTime += gameDelta;
    ++frame;
}

bool GameClock::BeginStep()
{
    if (scale == 0 || stepTime + step > gameTime)
        return false;
    stepTime += step;
    return true;
}
}
