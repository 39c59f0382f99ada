#pragma once

namespace Trevalo
{
// How a star on a time bar looks.
inline constexpr const char* starKept = "star-full-small";
inline constexpr const char* starLost = "star-empty-small";
}
