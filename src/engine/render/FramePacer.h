#pragma once

#include <chrono>

namespace engine
{
/// Keeps frames evenly apart, and the machine cool.
class FramePacer
{
public:
    /// Until the next frame is due. Who is late begins at once, and doesn't hurry afterwards.
    void Wait(int framesPerSecond);

private:
    std::chrono::steady_clock::time_point due;
};
}
