#pragma once

#include <chrono>
#include <cstddef>

namespace engine
{
/// What holds for every request, redirects included: no server can hold the program up, fill its memory or lead it to a
/// local file.
struct HttpLimits
{
    const char* protocols = "http,https";
    std::chrono::milliseconds time = std::chrono::seconds(30); ///< from the start to the answer's last byte
    std::chrono::seconds silence{};      ///< or next to it: below 500 bytes a second; 0: as long as the whole may take
    std::size_t size = 16 * 1024 * 1024; ///< of the answer with its header, once it is unpacked
};
}
