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
    float ifStraight = 0; ///< metres; the distance once it has turned to stand straight, with a trailer about the hitch
};

/// Of the player's vehicle, and on average of its trailers, which have one place each, in towing order. A metre to the side of
/// a place counts so many times.
ParkingOffset OffsetFrom(const engine::SceneObject& truckPlacement,
                         const std::vector<engine::Handle<engine::SceneObject>>& trailerPlacement, float sideCounts = 1);

/// 0 to 1. Nothing is left of it at the rewarded distance; at the approach angle, if there is one, only the distance counts.
float PrecisionOf(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle);

/// Nothing but standing straight is missing for the required precision.
bool IsOnlyCrooked(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle, float required);

/// Tells the player which way to go into a place, beside which he may stand backwards unless he tows something; or, if that is all
/// that is missing, whether his vehicle or its trailer has to turn.
std::string WayInto(const engine::SceneObject& place, float sideCounts, bool isOnlyCrooked);

/// The same for who stands next to the place without touching it, such as in the next bay; empty for all others.
std::string WayFromBeside(const engine::SceneObject& place, float sideCounts);

/// Tells a driver who stands beside a place which way to go. The way is as he sees it.
std::string WayInWords(const engine::Vector3& way);
}
