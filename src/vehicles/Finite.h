#pragma once

#include "engine/math/Vector3.h"

#include <string_view>

namespace Trevalo
{
/// Logs that `what` was not finite, only the first time for each `what`.
void TellNotFinite(std::string_view what);

/// Replaces NaN and infinity by 0, to keep them from spreading through the physics.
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
