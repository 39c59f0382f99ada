#pragma once

#include "engine/math/Bounds.h"

#include <vector>

namespace Trevalo::Gameplay
{
/// Bounding boxes of the player's vehicle and its trailers, measured with the vehicle at the origin and unrotated.
struct VehicleSize
{
    engine::Bounds totalBounds;
    engine::Bounds cabBounds;
    std::vector<engine::Bounds> trailersBounds;  ///< in towing order
    std::vector<engine::Vector3> trailersPlaces; ///< the trailers' positions in that pose
};
}
