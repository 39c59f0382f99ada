#pragma once

#include <ctime>

/// CPU time of this thread in milliseconds. Without a GPU, other threads render; what is left here can't move to another core.
inline double ThreadMilliseconds()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}
