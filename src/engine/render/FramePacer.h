#pragma once

#include <chrono>

namespace engine
{
/// Limits the frame rate, which keeps frames evenly apart and the machine cool.
class FramePacer
{
public:
    /// Waits until the next frame is due. A late frame begins at once, and the following ones don't catch up.
    void Wait(int framesPerSecond);

private:
    std::chrono::steady_clock::time_point due;
};
}
