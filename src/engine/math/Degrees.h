#pragma once

#include "Vector3.h"

#include <cmath>
#include <numbers>

namespace engine
{
/// All angles are degrees; the standard library's are radians.
inline constexpr float degreesPerRadian = float(180 / std::numbers::pi);

/// Yaw of a direction, whatever its slope: 0 along +z, 90 along +x.
inline float Heading(const Vector3& way) { return std::atan2(way.x, way.z) * degreesPerRadian; }
}
