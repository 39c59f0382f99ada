/*
 * Builds a convex hull from two rings of 32 points, one at the top and one at the bottom of the
 * box.
 */
#include "OvalCollider.h"

#include "engine/physics/bullet/Shape.h"

#include <cmath>
#include <numbers>

namespace engine
{
namespace
{
const Registered<OvalCollider> registered;
constexpr int corners = 32;
constexpr float power = 2.7f; ///< exponent of the superellipse: 2 gives an ellipse, large values a box
}

ShapePtr OvalCollider::MakeShape(const Vector3& scale) const
{
    const Vector3 half = Scale(Size(), scale) / 2;
    // Makes |x|^power + |z|^power equal cos² + sin² = 1. At 45 degrees 0.71 becomes 0.77, further
    // out than an ellipse. The sign is put back afterwards, as a negative base with a fractional
    // exponent has no real power.
    const auto rounded = [](float at) { return std::copysign(std::pow(std::abs(at), 2 / power), at); };
    std::vector<Vector3> points;
    for (int i = 0; i < corners; ++i)
    {
        const float turn = 2 * std::numbers::pi_v<float> * float(i) / corners;
        for (const float up : {-1.0f, 1.0f})
            points.push_back(Scale(half, {rounded(std::cos(turn)), up, rounded(std::sin(turn))}));
    }
    return HullShape(points);
}
}
