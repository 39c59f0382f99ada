#pragma once

#include "engine/math/Bounds.h"

#include <vector>

namespace Trevalo::Gameplay
{
/// Boxes around the player's vehicle and what it tows, measured with the vehicle at the origin, unturned.
struct VehicleSize
{
    engine::Bounds totalBounds;
    engine::Bounds cabBounds;
    std::vector<engine::Bounds> trailersBounds;  ///< in towing order
    std::vector<engine::Vector3> trailersPlaces; ///< where they stand then
};
}
