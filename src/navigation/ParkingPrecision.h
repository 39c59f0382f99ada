#pragma once

#include "engine/object/Handle.h"

#include <optional>
#include <string>
#include <vector>

namespace engine
{
class SceneObject;
struct Vector3;
}

namespace Trevalo::Levels
{
/// How far from its place something stands.
struct ParkingOffset
{
    float distance = 0;   ///< metres, along the ground
    float angle = 0;      ///< degrees
    float ifStraight = 0; ///< metres; the distance if it turned to stand straight, about the hitch if it tows a trailer
};

/// Offset of the player's vehicle plus the mean offset of its trailers, which have one place each, in towing order. A metre to the side
/// counts as `sideCounts` metres.
ParkingOffset OffsetFrom(const engine::SceneObject& truckPlacement,
                         const std::vector<engine::Handle<engine::SceneObject>>& trailerPlacement, float sideCounts = 1);

/// 0 to 1, falling to 0 at `maxRewardedDistance`. With an approach angle, up to half of it depends on standing straight.
float PrecisionOf(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle);

/// True if only the angle keeps the vehicle from the required precision.
bool IsOnlyCrooked(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle, float required);

/// Tells the player which way to move into the place, in which a vehicle without a trailer may also stand backwards. If it only stands
/// crooked, tells whether the vehicle or its trailer has to straighten.
std::string WayInto(const engine::SceneObject& place, float sideCounts, bool isOnlyCrooked);

/// The same for a vehicle next to the place that doesn't touch it, such as in the next bay; else empty.
std::string WayFromBeside(const engine::SceneObject& place, float sideCounts);

/// Puts a direction in the vehicle's local space into words.
std::string WayInWords(const engine::Vector3& way);
}
