/*
 * Sleeps until one frame length after the last due time, or not at all if that has passed.
 */
#include "FramePacer.h"

#include <algorithm>
#include <thread>

namespace engine
{
void FramePacer::Wait(int framesPerSecond)
{
    const auto frame = std::chrono::nanoseconds(std::chrono::seconds(1)) / std::max(framesPerSecond, 1);
    due = std::max(due + frame, std::chrono::steady_clock::now());
    std::this_thread::sleep_until(due);
}
}
