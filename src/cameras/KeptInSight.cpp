#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/scene/Layers.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"
#include "vehicles/boats/BoatController.h"

#include <algorithm>
#include <cmath>
#include <utility>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float wide = 1;         ///< radius around a crash or a rescue, as a fraction of the camera's distance: the whole picture
constexpr float around = 1.5f;    ///< metres in front of its middle within which objects belong to it
constexpr float surface = 0.4f;   ///< metres in front of the vehicle's surface
constexpr float drivingOn = 0.5f; ///< m/s
constexpr float besideIt = 0.8f;  ///< metres from the line of sight at which a pole hides a part of the picture
constexpr float nearby = 4;       ///< metres from the vehicle at which the player must see the road
constexpr float eaves = 2.2f;     ///< metres above the ground; lower things have no roof
constexpr float fadeTime = 0.3f;  ///< seconds in which roofs fade
/// Metres behind a car that may back up, where the player must see what stands there. A boat would be hidden by the deck of a yacht.
constexpr float soonHit = 2.5f;

/// Makes whatever stands between the outside camera on its object and the player's vehicle see-through. At a crash or a rescue, that covers
/// the whole picture if a pole, an awning or a roof is in front of the camera.
class KeptInSight : public Component
{
public:
    float beside = 0;     ///< metres of road around the vehicle to keep visible, too
    float overPeople = 0; ///< metres above the ground; what ends below that is no roof, and may be what the player should see

    static void Describe(Fields<KeptInSight>& fields) { fields.Add<&KeptInSight::beside, &KeptInSight::overPeople>(); }

protected:
    void OnDisable() override { Environment::Current().keptInSight = Environment::Current().openRoofs = {}; }
    void OnLateUpdate() override
    {
        Environment& sight = Environment::Current();
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const CarCameras& rig = *Get<CarCameras>();
        const Handle<Camera> camera = rig.camera;
        sight.keptInSight = {};
        const float opened = std::exchange(sight.openRoofs, {}).x;
        if (!vehicle || !camera || rig.KeepsBeforeWalls() || CameraSettingsManager::Instance().CurrentCamType() != CameraType::Outside)
            return;
        sight.watcher = &*camera;
        const Vector3 half = GameManager::Instance()->VehicleSize.totalBounds.extents;
        const Vector3 middle = vehicle->Position() + Vector3::Up() * half.y;
        const Transform& object = vehicle->Object();
        const auto length = [&](const Vector3& way) {
            return std::abs(Dot(way, object.Forward())) * half.z + std::abs(Dot(way, object.Right())) * half.x +
                   std::abs(Dot(way, object.Up())) * half.y + surface;
        };
        const bool isDriving = rig.ShowsTheWay();
        sight.keptFoot = vehicle->Position().y + (isDriving ? half.y / 2 : overPeople);
        if (isDriving)
        {
            sight.keptInSight = {middle.x, middle.y, middle.z, half.y + beside};
            const bool mayBackUp = vehicle->DrivingDirection() < drivingOn && !vehicle->Get<BoatController>();
            sight.keptLength = length(Normalized(Position() - middle)) + (mayBackUp ? soonHit : 0);
            const float wanted = HideTheRoad(camera->Position(), vehicle->Position()) ? 1 : 0;
            const float front = Dot(middle - camera->Position(), camera->Object().Forward()) + half.z;
            sight.openRoofs = {MoveTowards(opened, wanted, GameTime().RealDelta() / fadeTime), middle.y + half.y + surface, 1 / front, 0};
            return;
        }
        const Vector3& aim = rig.TargetPosition();
        const Vector3 ahead = camera->Object().Forward();
        const float away = Distance(aim, camera->Position());
        sight.keptLength = std::max(around, Dot(aim - middle, ahead) + length(ahead));
        const auto isHidden = [&](const Vector3& place) {
            const Ray ray{camera->Position(), Normalized(place - camera->Position())};
            const float length = away - sight.keptLength - besideIt;
            const LayerMask hard = Layers::Current().Mask({"Default"});
            return World::Current().Get<Physics>().SphereCast(ray, besideIt, length, hard, Triggers::Ignore).has_value();
        };
        if (isHidden(aim) || isHidden(middle)) // otherwise a house beside it would turn see-through, as if the camera were inside
            sight.keptInSight = {aim.x, aim.y, aim.z, wide * away};
    }

private:
    /// Whether roofs between the camera and the vehicle hide a good part of the road around it.
    static bool HideTheRoad(const Vector3& eye, const Vector3& vehicle)
    {
        const LayerMask hard = Layers::Current().Mask({"Default"});
        int hidden = 0;
        for (float angle = 0; angle < 360; angle += 30)
        {
            const Vector3 way = vehicle + Quaternion::Euler(0, angle, 0) * Vector3::Forward() * nearby - eye;
            const std::optional<Hit> hit =
                World::Current().Get<Physics>().Raycast({eye, Normalized(way)}, Distance(eye, vehicle), hard, Triggers::Ignore);
            hidden += hit && hit->normal.y > 0.7f && hit->point.y > vehicle.y + eaves;
        }
        return hidden > 2;
    }
};

const Registered<KeptInSight> registered;
}
}
