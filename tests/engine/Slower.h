#pragma once

namespace engine
{
/// Factor for time limits in tests: sanitizers slow the program down, so its speed isn't tested with them.
#if __has_feature(address_sanitizer)
constexpr double slower = 20;
#else
constexpr double slower = 1;
#endif
}
