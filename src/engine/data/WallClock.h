#pragma once

#include <chrono>

namespace engine
{
/// Time outside the game: a steady clock and the calendar.
class WallClock
{
public:
    virtual ~WallClock() = default;

    /// Never goes back.
    virtual std::chrono::nanoseconds Steady() const;
    /// Since 1970, UTC.
    virtual std::chrono::nanoseconds Calendar() const;
    /// How far local time is ahead of UTC at `moment`, which counts from 1970, UTC.
    virtual std::chrono::seconds LocalOffset(std::chrono::seconds moment) const;
};
}
