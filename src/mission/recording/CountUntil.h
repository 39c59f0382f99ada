#pragma once

#include <algorithm>
#include <ranges>

namespace Trevalo
{
/// How many of `count` entries, sorted by time, are not later than `time`. `timeOf(i)` is the time of entry i.
template <class TimeOf>
int CountUntil(int count, float time, TimeOf timeOf)
{
    return *std::ranges::upper_bound(std::views::iota(0, count), time, {}, timeOf);
}
}
