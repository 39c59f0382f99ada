#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/scene/Layers.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float wide = 1;         ///< radius around a crash or a rescue, as a fraction of the camera's distance: the whole picture
constexpr float around = 1.5f;    ///< metres in front of its middle within which objects belong to it
constexpr float surface = 0.4f;   ///< metres in front of the vehicle's surface
constexpr float soonHit = 2.5f;   ///< metres behind a vehicle that may back up, where the player must see what stands there
constexpr float drivingOn = 0.5f; ///< m/s
constexpr float besideIt = 0.8f;  ///< metres from the line of sight at which a pole hides a part of the picture

/// Makes whatever stands between the outside camera on its object and the player's vehicle see-through. At a crash or a rescue, that covers
/// the whole picture if a pole, an awning or a roof is in front of the camera.
class KeptInSight : public Component
{
public:
    float beside = 0;     ///< metres of road around the vehicle to keep visible, too
    float overPeople = 0; ///< metres above the ground; what ends below that is no roof, and may be what the player should see

    static void Describe(Fields<KeptInSight>& fields) { fields.Add<&KeptInSight::beside, &KeptInSight::overPeople>(); }

protected:
    void OnDisable() override { Environment::Current().keptInSight = {}; }
    void OnLateUpdate() override
    {
        Environment& sight = Environment::Current();
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const CarCameras& rig = *Get<CarCameras>();
        const Handle<Camera> camera = rig.camera;
        sight.keptInSight = {};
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
            sight.keptLength = length(Normalized(Position() - middle)) + (vehicle->DrivingDirection() < drivingOn ? soonHit : 0);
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
};

const Registered<KeptInSight> registered;
}
}
