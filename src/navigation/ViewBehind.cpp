#include "WaypointManager.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "mission/level/GameFinishMonitor.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
constexpr float above = 0.3f, below = 0.44f; ///< tangents: how much of the picture the HUD leaves free, from its middle
constexpr float lowest = 30; ///< degrees; under a roof it looks ahead instead, and has no room to draw away

/// Where the next place of the route lies, or the goal.
std::optional<Vector3> NextPlace()
{
    const WaypointManager& route = *WaypointManager::Instance();
    if (!route.VisitedAll())
        return route.ActiveWaypoint->Position();
    const Handle<Levels::GameFinishMonitor> goal = GameManager::Instance()->FinishMonitor;
    return goal && !goal->Moves() ? std::optional(goal->Position()) : std::nullopt;
}

/// Who backs up sees where he goes: the outside camera draws away from the vehicle on its object until that is in the picture, and comes
/// near again as he gets there.
class ViewBehind : public Component
{
public:
    float farthest = 0;  ///< metres behind the bumper
    float foresight = 0; ///< seconds of the way
    float pace = 0;      ///< seconds in which it draws away; who only corrects his place keeps his view

    static void Describe(Fields<ViewBehind>& fields) { fields.Add<&ViewBehind::farthest, &ViewBehind::foresight, &ViewBehind::pace>(); }

protected:
    void OnStart() override
    {
        vehicle = Get<Vehicle>();
        aim = World::Current().NewObject("what is backed up to", &Object());
    }
    void OnUpdate() override
    {
        const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        const Handle<CarCameras> rig = cameras.CarCamera();
        const bool did = std::exchange(backsUp, cameras.ShowsTheWayFrom(RelativeCameraPosition::Front) && PlayersVehicle() == vehicle);
        if (backsUp && rig)
            DrawAway(*rig, !did);
    }

private:
    void DrawAway(CarCameras& rig, bool begins)
    {
        const Bounds& size = GameManager::Instance()->VehicleSize.totalBounds;
        const CameraWish& chosen = rig.WishOf(CameraUrgency::Choice);
        Vector3 place = Object().PointToLocal(chosen.target->Position());
        const float pitch = std::max(rig.pitchAngle, lowest) / degreesPerRadian;
        // Metres that it stands away for each one of the road that is seen before and behind its aim.
        const float before = std::sin(pitch) / above - std::cos(pitch), behind = std::sin(pitch) / below + std::cos(pitch);
        const float shown = *chosen.distance / behind - place.z;
        if (begins)
        {
            seen = shown;
            change = 0;
        }
        seen = SmoothDamp(seen, std::max(shown, Wanted(size)), change, pace, GameTime().Delta());
        const float front = size.Max().z + size.Size().y / std::tan(pitch);
        const float distance = (front + seen) / (1 / before + 1 / behind);
        const bool isFar = distance > *chosen.distance;
        place.z = std::min(place.z, (isFar ? distance : *chosen.distance) / behind - seen);
        aim->SetLocalPosition(place);
        rig.Want(CameraUrgency::Backing, {.target = aim, .distance = isFar ? std::optional(distance) : std::nullopt}, 0);
    }

    /// Metres behind the vehicle's middle that he should see.
    float Wanted(const Bounds& size) const
    {
        const float bumper = -size.Min().z;
        const float soon = bumper + std::min(farthest, -vehicle->DrivingDirection() * foresight);
        const std::optional<Vector3> next = NextPlace();
        const Vector3 way = next ? Object().PointToLocal(*next) : Vector3();
        const bool leadsThere = -way.z > std::abs(way.x) && -way.z < bumper + farthest;
        return leadsThere ? std::max(soon, size.extents.z - way.z) : soon;
    }

    Handle<Vehicle> vehicle;
    Handle<SceneObject> aim;
    float seen = 0; ///< metres behind the vehicle's middle
    float change = 0; ///< m/s
    bool backsUp = false;
};

const Registered<ViewBehind> registered;
}
}
