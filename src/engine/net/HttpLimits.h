#pragma once

#include <chrono>
#include <cstddef>

namespace engine
{
/// Limits of a request, redirects included, so that no server can stall the program, fill its memory or make it read a local file.
struct HttpLimits
{
    const char* protocols = "http,https";
    std::chrono::milliseconds time = std::chrono::seconds(30); ///< from the start to the answer's last byte
    std::chrono::seconds silence{};                            ///< longest time with less than 500 bytes a second; 0: no such limit
    std::size_t size = 16 * 1024 * 1024;                       ///< bytes of the answer with its header, decompressed
};
}
