#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float before = 0.45f; ///< of the way from the camera to a crash or a rescue: what is so near only hides it
constexpr float wide = 0.4f;   ///< of that way, to each side of its middle

/// Lets one see the player's vehicle through whatever stands between it and the outside camera on its object; at a crash or a rescue,
/// nearly all of the picture through a pole or an awning before the camera.
class KeptInSight : public Component
{
protected:
    void OnDisable() override { Environment::Current().keptInSight = {}; }
    void OnLateUpdate() override
    {
        Environment& sight = Environment::Current();
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const CarCameras& rig = *Get<CarCameras>();
        const Handle<Camera> camera = rig.camera;
        sight.keptInSight = {};
        if (!vehicle || !camera || CameraSettingsManager::Instance().CurrentCamType() != CameraType::Outside)
            return;
        sight.watcher = &*camera;
        if (rig.target && !rig.target->FindAbove<Vehicle>())
        {
            const Vector3& aim = rig.TargetPosition();
            const float distance = Distance(aim, camera->Position());
            sight.keptInSight = {aim.x, aim.y, aim.z, wide * distance};
            sight.keptLength = (1 - before) * distance;
            return;
        }
        const Vector3 half = GameManager::Instance()->VehicleSize.totalBounds.extents;
        const Vector3 middle = vehicle->Position() + Vector3::Up() * half.y;
        const Vector3 way = Normalized(Position() - middle);
        sight.keptInSight = {middle.x, middle.y, middle.z, half.y + 0.5f};
        const Transform& object = vehicle->Object();
        sight.keptLength = std::abs(Dot(way, object.Forward())) * half.z + std::abs(Dot(way, object.Right())) * half.x + std::abs(Dot(way, object.Up())) * half.y + 0.4f;
    }
};

const Registered<KeptInSight> registered;
}
}
