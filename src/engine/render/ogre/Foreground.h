#pragma once

#include "engine/render/Frustum.h"

#include <optional>

namespace engine
{
class Camera;
struct Environment;

/// The space between a camera and what nothing may hide from it. What stands there is drawn with gaps.
class Foreground
{
public:
    Foreground(const Camera& camera, const Environment& environment);

    /// For the programs: the middle and the square of the radius, pixels, and 1 / metres to its far end.
    const Vector4& Circle() const { return circle; }
    bool Touches(const Bounds& box) const;

private:
    Vector4 circle{0, 0, 0, 1e9f};
    std::optional<Frustum> around; ///< none: it is empty
    Vector4 ahead;                 ///< a plane at its far end, positive before it
    float foot = 0;                ///< what ends below lies on the ground and hides nothing
};
}
