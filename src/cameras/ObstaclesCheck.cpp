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
constexpr float postWidth = 0.6f; ///< metres; what is thinner, as any trunk, hides nothing
constexpr float leap = 1;         ///< metres; more than that at once would be a jerk
constexpr float pull = 20;        ///< how fast it comes before a wall, per second
constexpr float cut = 5;          ///< metres from one picture to the next
constexpr float rise = 5;         ///< degrees that it still has to go up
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

/// What the camera aims at, where the vehicle was a moment ago. Or the vehicle's roof, when a wall stands between the two.
Vector3 ObstaclesCheck::InSight(const Vector3& aim) const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return aim;
    const Vector3 roof = vehicle->Position() + Vector3::Up() * (GameManager::Instance()->VehicleSize.cabBounds.Size().y + 0.3f);
    const Physics& physics = World::Current().Get<Physics>();
    return physics.Raycast({roof, Normalized(aim - roof)}, Distance(roof, aim), collisionLayerMask, Triggers::Ignore) ? roof : aim;
}

/// Metres that the camera may stand away before the nearest wall.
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
        free = std::min(free, ways[1]); // a post is met by one of them alone
    }
    return free >= bufferExtraOffset ? free - bufferExtraOffset : free;
}

/// In half a second, if the vehicle goes on like this: a house is noticed before it stands in the way.
float ObstaclesCheck::FreeDistanceSoon() const
{
    if (carCamera->IsTurning())
        return INFINITY;
    const Vector3 aim = carCamera->target->Position();
    const Quaternion next = carCamera->GetTargetRotation();
    return FreeDistance(aim + (aim - carCamera->TargetPosition()), next * Inverse(carCamera->Rotation()) * next);
}

/// On its way up, from where it sees over a wall, it may brush that, which one sees through, rather than dive to the vehicle and come back.
float ObstaclesCheck::FreeDistanceAbove() const
{
    if (!carCamera->IsTurning() || carCamera->pitchAngle < carCamera->Rotation().EulerAngles().x + rise)
        return 0;
    const SceneObject& aim = *carCamera->target;
    return FreeDistance(aim.Position(), Quaternion::Euler(carCamera->pitchAngle, carCamera->yawAngle + aim.EulerAngles().y, 0));
}

/// How far from its aim the camera leaves the vehicle; nearer it would be inside, whatever stands behind.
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
