#pragma once

#include <ctime>

/// Milliseconds of the processor that this thread has used. Without a graphics card the others draw: what is left here, no further core can
/// take over.
inline double ThreadMilliseconds()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}
