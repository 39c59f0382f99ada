#include "WallClock.h"

#include <ctime>

namespace engine
{
std::chrono::nanoseconds WallClock::Steady() const { return std::chrono::steady_clock::now().time_since_epoch(); }

std::chrono::nanoseconds WallClock::Calendar() const { return std::chrono::system_clock::now().time_since_epoch(); }

std::chrono::seconds WallClock::LocalOffset() const
{
    const std::time_t now = std::chrono::duration_cast<std::chrono::seconds>(Calendar()).count();
    std::tm local{};
    localtime_r(&now, &local);
    return std::chrono::seconds(local.tm_gmtoff);
}
}
