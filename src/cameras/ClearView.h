#pragma once

#include "engine/math/Vector3.h"
#include "engine/scene/Layers.h"

#include <span>
#include <vector>

namespace Trevalo
{
/// What a camera should show.
struct Subject
{
    /// A point that should be visible. Colliders on the `hiding` layers can block the view.
    struct Point
    {
        engine::Vector3 place;
        engine::LayerMask hiding;
        float width = 0.45f; ///< metres in front of it that may belong to it, and don't hide it
    };

    engine::Vector3 way;            ///< from the vehicle to the subject
    engine::Vector3 aim;            ///< the middle of the picture
    float distance = 0;             ///< metres from `aim` to the camera
    std::vector<Point> points;      ///< the most important one first
    float room = 0.35f;             ///< metres that the camera keeps from walls
    engine::LayerMask covering = 0; ///< layers that shouldn't cover the picture close to the camera
};

/// Direction of a camera, in degrees.
struct Look
{
    float heading = 0;
    float pitch = 0; ///< positive is down
};

/// The look that shows most of the subject, with the camera in front of all walls. Of equally good ones, the first.
Look ClearestLook(const Subject& subject, std::span<const Look> looks);
}
