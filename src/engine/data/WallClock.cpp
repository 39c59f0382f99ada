/*
 * Answers from the standard clocks, and takes the local offset from the C library's broken-down
 * time for the moment asked about.
 */
#include "WallClock.h"

#include <ctime>

namespace engine
{
std::chrono::nanoseconds WallClock::Steady() const { return std::chrono::steady_clock::now().time_since_epoch(); }

std::chrono::nanoseconds WallClock::Calendar() const { return std::chrono::system_clock::now().time_since_epoch(); }

std::chrono::seconds WallClock::LocalOffset(std::chrono::seconds moment) const
{
    const std::time_t time = moment.count();
    std::tm local{};
    localtime_r(&time, &local);
    // Seconds east of UTC: one hour ahead gives 3600.
    return std::chrono::seconds(local.tm_gmtoff);
}
}
