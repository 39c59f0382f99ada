#pragma once

namespace engine
{
/// What takes some time is given so many times as much: under the sanitizers nobody measures.
#if __has_feature(address_sanitizer)
constexpr double slower = 20;
#else
constexpr double slower = 1;
#endif
}
