#pragma once

#include <fstream>

/// By the program, now.
inline double HeldMegabytes()
{
    long pages = 0, held = 0;
    std::ifstream("/proc/self/statm") >> pages >> held;
    return double(held) * 4096 / 1e6;
}
