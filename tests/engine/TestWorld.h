#pragma once

#include "engine/data/Services.h"
#include "engine/data/WallClock.h"
#include "engine/object/World.h"

#include <memory>

namespace engine
{
/// Time that passes only when a test says so.
class TestClock : public WallClock
{
public:
    std::chrono::nanoseconds now{};
    std::chrono::nanoseconds Steady() const override { return now; }
};

/// A world without a window, with a clock of its own.
class TestWorld : public World
{
public:
    TestWorld() { Services::Current().clock = clock; }
    ~TestWorld() { Services::Current().clock = std::make_shared<WallClock>(); }

    /// One frame, this long after the last.
    void Frame(float seconds = 0.02f)
    {
        clock->now += std::chrono::nanoseconds(std::int64_t(double(seconds) * 1e9 + 0.5));
        Step();
    }
    void Run(float seconds, float frame = 0.02f)
    {
        for (float done = 0; done < seconds - frame / 2; done += frame)
            Frame(frame);
    }

    std::shared_ptr<TestClock> clock = std::make_shared<TestClock>();
};
}
