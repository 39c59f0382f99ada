#pragma once

#include "TestServices.h"
#include "engine/object/World.h"

namespace engine
{
/// A world without a window, with services of its own.
class TestWorld : public TestServices, public World
{
public:
    using TestServices::clock;

    /// Runs one frame, this long after the last one.
    void Frame(float seconds = 0.02f)
    {
        clock->Advance(std::chrono::nanoseconds(std::int64_t(double(seconds) * 1e9 + 0.5)));
        Step();
    }
    void Run(float seconds, float frame = 0.02f)
    {
        for (float done = 0; done < seconds - frame / 2; done += frame)
            Frame(frame);
    }
};
}
