/*
 * Measures how far the player's vehicle and its trailers stand from their places, rates that as a
 * precision and puts the remaining correction into words. OffsetFrom supplies the offset that
 * PrecisionOf and IsOnlyCrooked judge, and the latter's answer can be passed to WayInto.
 */
#include "ParkingPrecision.h"

#include "engine/math/Approach.h"
#include "engine/physics/ConfigurableJoint.h"
#include "mission/GameManager.h"
#include "mission/messages/MiscTexts.h"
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

float Metres(Vector3 way, const SceneObject& place, float sideCounts)
{
    // Stretches only the sideways part: with `sideCounts` at 2, an offset of 1 metre to the side
    // and none ahead counts as 2 metres.
    way += place.Right() * (Dot(way, place.Right()) * (sideCounts - 1));
    way.y = 0;
    return Length(way);
}

ParkingOffset OffsetOf(const SceneObject& part, const SceneObject& place, float sideCounts)
{
    return {Metres(part.Position() - place.Position(), place, sideCounts), Angle(part.Forward(), place.Forward())};
}

/// The point about which the player's vehicle turns to stand straight, in its local space: the hitch if it tows a trailer.
Vector3 Pivot()
{
    const std::vector<Handle<Trailer>>& trailers = GameManager::Instance()->Trailers;
    return trailers.empty() ? Vector3() : trailers.front()->Get<ConfigurableJoint>()->ConnectedAnchor();
}

/// From the pivot to where it should be.
Vector3 WayOfPivot(const SceneObject& place)
{
    return place.PointToWorld(Pivot()) - GameManager::Instance()->Vehicle->Object().PointToWorld(Pivot());
}
}

ParkingOffset OffsetFrom(const SceneObject& truckPlacement, const std::vector<Handle<SceneObject>>& trailerPlacement, float sideCounts)
{
    const GameManager& game = *GameManager::Instance();
    ParkingOffset offset = OffsetOf(game.Vehicle->Object(), truckPlacement, sideCounts);
    // `trailerPlacement` needs an entry for each trailer. Two trailers that are 1 and 3 metres off
    // add their mean, 2 metres.
    for (std::size_t i = 0; i < game.Trailers.size(); ++i)
    {
        const ParkingOffset one = OffsetOf(game.Trailers[i]->Object(), *trailerPlacement[i], sideCounts);
        offset.distance += one.distance / float(game.Trailers.size());
        offset.angle += one.angle / float(game.Trailers.size());
    }
    // Doubled with trailers to stay comparable with `distance`, which then is the vehicle's offset
    // plus the trailers' mean.
    offset.ifStraight = Metres(WayOfPivot(truckPlacement), truckPlacement, sideCounts) * (game.Trailers.empty() ? 1 : 2);
    return offset;
}

float PrecisionOf(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle)
{
    const float near = Clamp01((maxRewardedDistance - offset.distance) / maxRewardedDistance);
    if (!maxApproachAngle)
        return near;
    // The added 0.05 forgives a small angle: with a limit of 20 degrees, 1 degree still counts as
    // straight.
    const float straight = Clamp01((*maxApproachAngle - offset.angle) / *maxApproachAngle + 0.05f);
    // The angle counts only as far as the place is reached. If `near` is 0.75, the result runs
    // from 0.375 when crooked to 0.75 when straight.
    return (near + straight * near) * 0.5f;
}

bool IsOnlyCrooked(const ParkingOffset& offset, float maxRewardedDistance, std::optional<float> maxApproachAngle, float required)
{
    // The braces put `ifStraight` in the `distance` member, so the first test rates the position
    // as if the angle were already right.
    return PrecisionOf({offset.ifStraight}, maxRewardedDistance, {}) >= required &&
           PrecisionOf(offset, maxRewardedDistance, maxApproachAngle) < required;
}

std::string WayInto(const SceneObject& place, float sideCounts, bool isOnlyCrooked)
{
    const GameManager& game = *GameManager::Instance();
    const SceneObject& vehicle = game.Vehicle->Object();
    const bool tows = !game.Trailers.empty();
    const auto angleOf = [&place](const SceneObject& part) { return Angle(part.Forward(), place.Forward()); };
    const bool isBackwards = angleOf(vehicle) > 90;
    if (isBackwards && tows)
        return MiscTexts::turnAround;
    if (isOnlyCrooked)
    {
        const SceneObject& last = tows ? game.Trailers.back()->Object() : vehicle;
        // The trailer is to blame if it deviates more from the place than the vehicle does, and
        // the bend between the two exceeds the vehicle's own deviation.
        const bool isBent = angleOf(last) > angleOf(vehicle) && Angle(last.Forward(), vehicle.Forward()) > angleOf(vehicle);
        return isBent ? "Straighten the trailer" : "Straighten up";
    }
    const Vector3 way = Scale(vehicle.DirectionToLocal(WayOfPivot(place)), {sideCounts, 1, 1});
    // `way` is in the vehicle's space. Standing backwards, a positive z leads out towards the
    // entrance, so "Further in" would be wrong.
    return isBackwards && way.z > std::abs(way.x) ? "A little forward" : WayInWords(way);
}

std::string WayFromBeside(const SceneObject& place, float sideCounts)
{
    const GameManager& game = *GameManager::Instance();
    const Vector3 away = place.PointToLocal(game.Vehicle->Position());
    const bool isBeside = std::abs(away.x) < twoBays && std::abs(away.z) < game.VehicleSize.totalBounds.extents.z;
    return isBeside ? WayInto(place, sideCounts, false) : "";
}

std::string WayInWords(const Vector3& way)
{
    if (std::abs(way.x) > std::abs(way.z))
        return PlayerInput::Instance().InWorld(way.x) > 0 ? "Further to the right" : "Further to the left"; // as displayed
    return way.z > 0 ? "Further in" : "A little back";
}
}
