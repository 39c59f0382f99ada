#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Vector4.h"

#include <array>

namespace engine
{
class Camera;
struct Environment;

/// The space between a camera and what nothing may hide from it, as wide all the way: what is near the camera would hide the more.
/// What stands there is drawn with gaps.
class Foreground
{
public:
    Foreground(const Camera& camera, const Environment& environment);

    /// For the programs: its middle, pixels, the square of its radius in pixels a metre before the camera, and 1 / metres to its far end.
    const Vector4& Circle() const { return circle; }
    bool Touches(const Bounds& box) const;

private:
    Vector4 circle{0, 0, 0, 1e9f};
    float width = 0;              ///< metres to each side; 0: it is empty
    std::array<Vector4, 2> sides; ///< planes through its middle
    Vector4 ahead;                ///< one at its far end, positive before it
    float foot = 0;               ///< height; what ends below hides nothing
};
}
