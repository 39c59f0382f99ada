#pragma once

#include <algorithm>
#include <ranges>

namespace Trevalo
{
/// How many of `count` things, which lie in order of time, are not later than `time`. `timeOf(i)` tells when one was.
template <class TimeOf>
int CountUntil(int count, float time, TimeOf timeOf)
{
    return *std::ranges::upper_bound(std::views::iota(0, count), time, {}, timeOf);
}
}
