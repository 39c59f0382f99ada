/*
 * Measures the angle between two vectors of any length through their dot product.
 */
#include "Vector3.h"

#include <numbers>

namespace engine
{
float Angle(const Vector3& a, const Vector3& b)
{
    const float lengths = std::sqrt(SquaredLength(a) * SquaredLength(b));
    // Rounding can push the quotient just past 1, where acos would return NaN.
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * 180 / std::numbers::pi_v<float>;
}
}
