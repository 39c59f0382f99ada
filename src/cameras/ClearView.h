#pragma once

#include "engine/math/Vector3.h"
#include "engine/scene/Layers.h"

#include <span>
#include <vector>

namespace Trevalo
{
/// What a camera is turned to.
struct Subject
{
    /// Something to be seen, unless a collider on these layers hides it.
    struct Point
    {
        engine::Vector3 place;
        engine::LayerMask hiding;
        float width = 0.45f; ///< metres before it that may belong to it
    };

    engine::Vector3 way;            ///< from the vehicle to what matters
    engine::Vector3 aim;            ///< the middle of the picture
    float distance = 0;             ///< metres from there to the camera
    std::vector<Point> points;      ///< the one that counts most first
    float room = 0.35f;             ///< metres that the camera keeps from walls
    engine::LayerMask covering = 0; ///< what would fill a part of the picture, close to the camera
};

/// Where a camera looks, degrees.
struct Look
{
    float heading = 0;
    float pitch = 0; ///< down
};

/// The look that shows most of the subject, with room for the camera before all walls. Where two are as good, the earlier one.
Look ClearestLook(const Subject& subject, std::span<const Look> looks);
}
