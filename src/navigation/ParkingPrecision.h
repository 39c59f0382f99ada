#pragma once

#include "engine/object/Handle.h"

#include <optional>
#include <vector>

namespace engine
{
class SceneObject;
}

namespace Trevalo::Levels
{
/// How far from its place something stands.
struct ParkingOffset
{
    float distance = 0; ///< metres, along the ground
    float angle = 0;    ///< degrees
};

/// Of the player's vehicle, and on average of its trailers, which have one place each, in towing order.
ParkingOffset OffsetFrom(const engine::SceneObject& truckPlacement,
                         const std::vector<engine::Handle<engine::SceneObject>>& trailerPlacement);

/// 0 to 1. Nothing is left of it at the rewarded distance; at the approach angle, if there is one, only the distance counts.
float PrecisionOf(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle);
}
