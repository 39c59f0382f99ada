#include "ParkingPrecision.h"

#include "engine/math/Approach.h"
#include "mission/GameManager.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

#include <cmath>

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
constexpr float twoBays = 7; ///< metres

ParkingOffset OffsetOf(const SceneObject& part, const SceneObject& place, float sideCounts)
{
    Vector3 way = part.Position() - place.Position();
    way += place.Right() * (Dot(way, place.Right()) * (sideCounts - 1));
    way.y = 0;
    return {Length(way), Angle(part.Forward(), place.Forward())};
}
}

ParkingOffset OffsetFrom(const SceneObject& truckPlacement, const std::vector<Handle<SceneObject>>& trailerPlacement, float sideCounts)
{
    const GameManager& game = *GameManager::Instance();
    ParkingOffset offset = OffsetOf(game.Vehicle->Object(), truckPlacement, sideCounts);
    for (std::size_t i = 0; i < game.Trailers.size(); ++i)
    {
        const ParkingOffset one = OffsetOf(game.Trailers[i]->Object(), *trailerPlacement[i], sideCounts);
        offset.distance += one.distance / float(game.Trailers.size());
        offset.angle += one.angle / float(game.Trailers.size());
    }
    return offset;
}

float PrecisionOf(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle)
{
    const float near = Clamp01((maxRewardedDistance - offset.distance) / maxRewardedDistance);
    if (!maxApproachAngle)
        return near;
    const float straight = Clamp01((*maxApproachAngle - offset.angle) / *maxApproachAngle + 0.05f);
    return (near + straight * near) * 0.5f;
}

bool IsOnlyCrooked(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle, float required)
{
    return PrecisionOf(offset, maxRewardedDistance, {}) >= required &&
           PrecisionOf(offset, maxRewardedDistance, maxApproachAngle) < required;
}

std::string WayInto(const SceneObject& place, float sideCounts)
{
    const SceneObject& vehicle = GameManager::Instance()->Vehicle->Object();
    const Vector3 way = Scale(vehicle.PointToLocal(place.Position()), {sideCounts, 1, 1});
    const bool isBackwards = Dot(vehicle.Forward(), place.Forward()) < 0;
    return isBackwards && way.z > std::abs(way.x) ? "A little forward" : WayInWords(way);
}

std::string WayFromBeside(const SceneObject& place, float sideCounts)
{
    const GameManager& game = *GameManager::Instance();
    const Vector3 away = place.PointToLocal(game.Vehicle->Position());
    const bool isBeside = std::abs(away.x) < twoBays && std::abs(away.z) < game.VehicleSize.totalBounds.extents.z;
    return isBeside ? WayInto(place, sideCounts) : "";
}

std::string WayInWords(const Vector3& way)
{
    if (std::abs(way.x) > std::abs(way.z))
        return PlayerInput::Instance().InWorld(way.x) > 0 ? "Further to the right" : "Further to the left"; // as he sees it
    return way.z > 0 ? "Further in" : "A little back";
}
}
