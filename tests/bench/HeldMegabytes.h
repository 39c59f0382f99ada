#pragma once

#include <fstream>

/// Resident memory of this process.
inline double HeldMegabytes()
{
    long pages = 0, held = 0;
    std::ifstream("/proc/self/statm") >> pages >> held;
    return double(held) * 4096 / 1e6;
}
