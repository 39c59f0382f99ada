#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Vector4.h"

#include <array>

namespace engine
{
class Camera;
struct Environment;

/// The space between a camera and what nothing may hide from it: a cylinder, since things near the camera would hide more. Anything in
/// there is drawn with gaps.
class Foreground
{
public:
    Foreground(const Camera& camera, const Environment& environment);

    /// For the shaders: x and y of its middle, pixels; the square of its radius, in pixels at one metre from the camera; 1 / metres to its
    /// far end.
    const Vector4& Circle() const { return circle; }
    bool Touches(const Bounds& box) const;

private:
    Vector4 circle{0, 0, 0, 1e9f};
    float width = 0;              ///< metres to each side; 0: it is empty
    std::array<Vector4, 2> sides; ///< planes through its middle
    Vector4 ahead;                ///< plane at its far end, positive on the camera's side
    float foot = 0;               ///< height, metres; things that end below it hide nothing
};
}
