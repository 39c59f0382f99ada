#pragma once

#include "engine/math/Vector3.h"

#include <string_view>

namespace Trevalo
{
/// Logs, the first time for each `what`, that it was no number.
void TellNotFinite(std::string_view what);

/// Keeps what is no number, or infinite, from spreading through the physics: 0 in its place.
inline float Finite(float value, std::string_view what)
{
    if (std::isfinite(value))
        return value;
    TellNotFinite(what);
    return 0;
}
inline engine::Vector3 Finite(const engine::Vector3& value, std::string_view what)
{
    if (std::isfinite(value.x + value.y + value.z))
        return value;
    TellNotFinite(what);
    return {};
}
}
