#include "ObstaclesCheck.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "ObjectTransparencyController.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "mission/GameManager.h"
#include "mission/performance/DevicePerformance.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ObstaclesCheck> registered;
constexpr float postWidth = 0.6f; ///< metres; thinner things, such as trunks, hide nothing
constexpr float leap = 1;         ///< metres; a greater change at once would be a jerk
constexpr float pull = 20;        ///< how quickly the camera moves in front of a wall, per second
constexpr float cut = 5;          ///< metres between two frames that count as a cut
constexpr float rise = 5;         ///< degrees that the camera must still have to rise
constexpr float ownWidth = 0.6f;  ///< metres that the camera keeps from the vehicle
}

void ObstaclesCheck::Describe(Fields<ObstaclesCheck>& fields)
{
    fields.Add<&ObstaclesCheck::collisionLayerMask, &ObstaclesCheck::cameraColliders, &ObstaclesCheck::disableRenderers,
               &ObstaclesCheck::distanceDampeningSpeed, &ObstaclesCheck::bufferExtraOffset, &ObstaclesCheck::maxLerpDistanceRatio,
               &ObstaclesCheck::patience>();
}

void ObstaclesCheck::OnStart()
{
    carCamera = Get<CarCameras>();
    Performance::DevicePerformance& device = Performance::DevicePerformance::Instance();
    NowOrOnce(device.IsInitialized(), device.PerformanceInitialized, [this, &device] {
        if (!device.ClassSlowerEqual(Performance::DevicePerformanceClass::Medium_Slow))
            transparencyController = Object().Add<ObjectTransparencyController>();
    });
}

void ObstaclesCheck::OnUpdate()
{
    if (!carCamera->target)
        return;
    const CameraView wanted = carCamera->Without(CameraUrgency::Obstacle);
    preferedDistance = wanted.distance;
    preferedMinDistance = wanted.distanceMin;
    const float free = std::max(FreeDistance(carCamera->TargetPosition(), carCamera->Rotation()), FreeDistanceAbove());
    const float soon = FreeDistanceSoon();
    const bool isInCabin = CameraSettingsManager::Instance().CurrentCamType() == CameraType::Cabin;
    const bool needsNone = isInCabin || carCamera->KeepsBeforeWalls();
    const bool isClear = std::min(free, soon) >= preferedDistance;
    sinceClear = isClear ? sinceClear + GameTime().RealDelta() : 0;
    if (!isClear && !needsNone)
        ForceDistance(free, soon);
    else if (isForcingDistance && (needsNone || sinceClear > patience))
    {
        isForcingDistance = false;
        carCamera->Want(CameraUrgency::Obstacle, {});
        SeeThrough(false);
    }
    lastPosition = carCamera->Position();
}

/// The camera's aim, where the vehicle was a moment ago; or the vehicle's roof, if a wall stands between the two.
Vector3 ObstaclesCheck::InSight(const Vector3& aim) const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return aim;
    const Vector3 roof = vehicle->Position() + Vector3::Up() * (GameManager::Instance()->VehicleSize.cabBounds.Size().y + 0.3f);
    const Physics& physics = World::Current().Get<Physics>();
    return physics.Raycast({roof, Normalized(aim - roof)}, Distance(roof, aim), collisionLayerMask, Triggers::Ignore) ? roof : aim;
}

/// Metres that the camera can be away without passing the nearest wall.
float ObstaclesCheck::FreeDistance(const Vector3& aim, const Quaternion& look) const
{
    const Physics& physics = World::Current().Get<Physics>();
    const Vector3 from = InSight(aim), aside = look * Vector3::Right() * postWidth;
    float free = INFINITY;
    for (const Handle<SceneObject>& point : cameraColliders)
    {
        const float reach = preferedDistance - point->LocalPosition().z;
        const Vector3 way = aim + look * (point->LocalPosition() - Vector3::Forward() * preferedDistance) - from;
        const float length = Length(way);
        const auto cast = [&](const Vector3& start) {
            const std::optional<Hit> hit = physics.Raycast({start, way / length}, length, collisionLayerMask, Triggers::Ignore);
            return hit ? hit->distance / length * reach : INFINITY;
        };
        std::array ways{cast(from - aside), cast(from), cast(from + aside)};
        std::ranges::sort(ways);
        free = std::min(free, ways[1]); // a post blocks only one of them
    }
    return free >= bufferExtraOffset ? free - bufferExtraOffset : free;
}

/// The free distance in half a second if the vehicle goes on like this, to react to a house before it is in the way.
float ObstaclesCheck::FreeDistanceSoon() const
{
    if (carCamera->IsTurning())
        return INFINITY;
    const Vector3 aim = carCamera->target->Position();
    const Quaternion next = carCamera->GetTargetRotation();
    return FreeDistance(aim + (aim - carCamera->TargetPosition()), next * Inverse(carCamera->Rotation()) * next);
}

/// The free distance at the end of the camera's way up, or 0 if it isn't rising. Meanwhile it may brush a wall, which turns see-through,
/// instead of diving to the vehicle and back.
float ObstaclesCheck::FreeDistanceAbove() const
{
    if (!carCamera->IsTurning() || carCamera->pitchAngle < carCamera->Rotation().EulerAngles().x + rise)
        return 0;
    const SceneObject& aim = *carCamera->target;
    return FreeDistance(aim.Position(), Quaternion::Euler(carCamera->pitchAngle, carCamera->yawAngle + aim.EulerAngles().y, 0));
}

/// Distance from its aim at which the camera is outside the vehicle. It never goes nearer, whatever stands behind.
float ObstaclesCheck::DistanceOutOfVehicle() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return 0;
    const Vector3 half = GameManager::Instance()->VehicleSize.cabBounds.extents + Vector3::One() * ownWidth;
    const Vector3 from = vehicle->Object().PointToLocal(carCamera->TargetPosition()) - Vector3::Up() * (half.y - ownWidth);
    const Vector3 back = vehicle->Object().DirectionToLocal(carCamera->Rotation() * -Vector3::Forward());
    const auto leaves = [](float place, float way, float side) {
        return std::abs(way) > 0.001f ? (std::copysign(side, way) - place) / way : INFINITY;
    };
    return std::max(0.0f, std::min({leaves(from.x, back.x, half.x), leaves(from.y, back.y, half.y), leaves(from.z, back.z, half.z)}));
}

void ObstaclesCheck::ForceDistance(float free, float soon)
{
    const float outside = DistanceOutOfVehicle();
    free = std::max(free, outside);
    soon = std::max(soon, outside);
    isForcingDistance = true;
    const bool isElsewhere = Distance(carCamera->Position(), lastPosition) > cut;
    const float now = Distance(carCamera->Position(), carCamera->TargetPosition()), allowed = std::clamp(now, outside, free);
    if (now != allowed)
        carCamera->SetDistance(isElsewhere ? allowed : Lerp(allowed, now, std::exp(-pull * GameTime().RealDelta())));
    float margin = 0;
    for (const Handle<SceneObject>& point : cameraColliders)
        margin = std::max(margin, std::abs(point->LocalPosition().z) * maxLerpDistanceRatio);
    const float least = std::min(free, std::max(soon, preferedMinDistance));
    const float limited = std::max(outside, least >= margin ? least - margin : least);
    const bool isTooNear = free <= preferedMinDistance;
    CameraWish wish{.distanceMax = limited, .distanceDamping = distanceDampeningSpeed};
    if (isTooNear && disableRenderers)
        wish.distanceMin = limited;
    carCamera->Want(CameraUrgency::Obstacle, wish, std::abs(carCamera->distance - limited) > leap ? CarCameras::usualGlide : 0);
    SeeThrough(isTooNear);
}

void ObstaclesCheck::SeeThrough(bool value)
{
    if (disableRenderers && transparencyController)
        transparencyController->SetTransparency(value);
}
}
