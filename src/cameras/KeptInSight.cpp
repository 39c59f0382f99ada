#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "vehicles/PlayersVehicle.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Lets one see the player's vehicle through whatever stands between it and the outside camera on its object.
class KeptInSight : public Component
{
protected:
    void OnDisable() override { Environment::Current().keptInSight = {}; }
    void OnLateUpdate() override
    {
        Environment& sight = Environment::Current();
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const Handle<Camera> camera = Get<CarCameras>()->camera;
        sight.keptInSight = {};
        if (!vehicle || !camera || CameraSettingsManager::Instance().CurrentCamType() != CameraType::Outside)
            return;
        const Vector3 half = GameManager::Instance()->VehicleSize.totalBounds.extents;
        const Vector3 middle = vehicle->Position() + Vector3::Up() * half.y;
        const Vector3 way = Normalized(Position() - middle);
        sight.keptInSight = {middle.x, middle.y, middle.z, half.y + 0.5f};
        const Transform& object = vehicle->Object();
        sight.keptLength = std::abs(Dot(way, object.Forward())) * half.z + std::abs(Dot(way, object.Right())) * half.x + std::abs(Dot(way, object.Up())) * half.y + 0.4f;
        sight.watcher = &*camera;
    }
};

const Registered<KeptInSight> registered;
}
}
