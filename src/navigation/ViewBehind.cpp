#include "EmergencyCheckpoint.h"
#include "WaypointManager.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <utility>

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
constexpr float above = 0.3f, below = 0.44f; ///< tangents of the angles above and below the picture's centre that the HUD leaves free
constexpr float toCorners = 0.28f;           ///< tangent of the angle to each side; beyond it are the controls for steering and braking
constexpr float steepest = 85;               ///< degrees
constexpr float noWall = 40;                 ///< metres; reported if there is no wall
constexpr float wallSeen = 0.5f;             ///< metres of the house that are shown beyond the wall's foot
constexpr float beside = 0.9f;   ///< metres between the three rays that look for walls; a single hit, such as a post or a trunk, is no wall
constexpr float turning = 0.4f;  ///< seconds that the camera needs to follow a turn
constexpr float eyeWidth = 0.4f; ///< metres
constexpr float eaves = 2.5f;    ///< metres above the ground; lower things have no roof
constexpr float roofs = 4;       ///< metres that roofs rise above their walls
constexpr float alley = 3.5f;    ///< metres to each side; seen from far above, a nearer house would hide the vehicle

/// Moves the outside camera while the player reverses, so that they see the whole vehicle and the way behind it, up to the next wall. The
/// camera never enters a building: it stays before the wall, and looks down more steeply as the vehicle comes closer.
class ViewBehind : public Component
{
public:
    static constexpr int updateOrder = 1000; ///< after the components that choose the view

    float farthest = 0;   ///< metres behind the bumper that are shown at most
    float foresight = 0;  ///< seconds of driving that are shown in advance
    float pace = 0;       ///< seconds in which the camera draws away; slow enough to keep the view in short corrections
    float beforeWall = 0; ///< metres that the camera keeps from the wall, since roofs overhang
    float overlooked = 0; ///< metres above the ground; the camera sees over lower things

    static void Describe(Fields<ViewBehind>& fields)
    {
        using V = ViewBehind;
        fields.Add<&V::farthest, &V::foresight, &V::pace, &V::beforeWall, &V::overlooked>();
    }

protected:
    void OnStart() override
    {
        rig = Get<CarCameras>();
        aim = World::Current().NewObject("what is backed up to");
        On(EmergencyCheckpoint::ActionFinished, [this] { hasHelped = true; });
    }
    void OnUpdate() override
    {
        vehicle = PlayersVehicle();
        if (vehicle && hasHelped && rig->ShowsTheWay())
            LookOn();
        const CameraWish& chosen = rig->WishOf(CameraUrgency::Choice);
        const bool did = backsUp, isUnderRoof = rig->pitchAngleMax < chosen.pitchAngle; // where the camera can only look ahead
        backsUp = vehicle && CameraSettingsManager::Instance().ShowsTheWayFrom(RelativeCameraPosition::Front) && !isUnderRoof;
        if (backsUp)
            Follow(chosen, !did);
        else if (did)
            rig->Want(CameraUrgency::Backing, {}, 0);
    }

private:
    /// A distance from the vehicle's middle, in metres. Changes smoothly, even if a turn suddenly leads elsewhere.
    struct Place
    {
        float value = 0;
        float change = 0; ///< m/s
        void Approach(float wanted, float pace) { value = SmoothDamp(value, wanted, change, pace, GameTime().Delta()); }
    };

    struct Stand
    {
        float pitch;    ///< degrees
        float distance; ///< metres from the aim point
        float aim;      ///< metres behind the vehicle's middle
        float Behind() const { return aim + distance * std::cos(pitch / degreesPerRadian); }
    };

    /// After backing up to a person, looks forward again if the next waypoint lies ahead.
    void LookOn()
    {
        hasHelped = false;
        CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        const std::optional<Vector3> next = WaypointManager::NextPlace();
        if (next && vehicle->Object().PointToLocal(*next).z > 0 && cameras.ShowsTheWayFrom(RelativeCameraPosition::Front))
            cameras.SetOutsideCameraPosition(RelativeCameraPosition::Back);
    }

    void Follow(const CameraWish& chosen, bool begins)
    {
        const Vector3 middle = vehicle->Object().PointToLocal(chosen.target->Position());
        const float usual = *chosen.distance * SeenBehind(*chosen.pitchAngle) - middle.z, end = WayEnds();
        if (begins)
        {
            wall = {end};
            seen = {usual};
            aside = {};
        }
        wall.value += vehicle->DrivingDirection() * GameTime().Delta();
        wall.Approach(end, pace);
        const float open = OpenWay();
        seen.Approach(std::max(usual, std::min(Wanted(), open)), pace);
        seen.value = std::min(seen.value, wall.value + wallSeen);
        aside.Approach(std::clamp(InCorner(std::min(farthest, open)) + BesideRoofs(), -alley, alley), pace);

        const Stand stand = BeforeWall(*chosen.pitchAngle, *chosen.distance);
        const float free = std::max(FreeDistance(), rig->distanceMin), distance = std::min(stand.distance, free);
        if (free < Distance(rig->Position(), rig->TargetPosition()))
            rig->SetDistance(free);
        aim->SetPose(vehicle->Object().PointToWorld({middle.x + aside.value, middle.y, -stand.aim}), chosen.target->Rotation());
        rig->Want(CameraUrgency::Backing,
                  {.target = aim,
                   .pitchAngle = stand.pitch,
                   .distance = distance == chosen.distance ? std::nullopt : std::optional(distance)}, // unset, so that the player can zoom
                  0);
    }

    /// Metres shown behind the aim point, for each metre of the camera's distance from it.
    static float SeenBehind(float pitch)
    {
        const float angle = pitch / degreesPerRadian;
        return 1 / (std::sin(angle) / below + std::cos(angle));
    }

    /// The camera's place from which everything from the vehicle's front to `seen` fits between the HUD's panels.
    Stand Under(float pitch, float least) const
    {
        const Bounds& size = GameManager::Instance()->VehicleSize.totalBounds;
        const float angle = pitch / degreesPerRadian, behind = SeenBehind(pitch);
        const float before = 1 / (std::sin(angle) / above - std::cos(angle));
        const float front = size.Max().z + size.Size().y / std::tan(angle);
        const float distance = std::max(least, (front + seen.value) / (before + behind));
        return {pitch, distance, seen.value - distance * behind};
    }

    /// The camera's place before the wall, looking down no more steeply than necessary.
    Stand BeforeWall(float pitch, float least) const
    {
        const auto fits = [&](const Stand& stand) { return stand.Behind() < wall.value - beforeWall; };
        Stand stand = Under(pitch, least);
        if (fits(stand))
            return stand;
        for (float high = steepest; high - pitch > 0.1f;)
        {
            stand = Under((pitch + high) / 2, least);
            (fits(stand) ? high : pitch) = stand.pitch;
        }
        return stand;
    }

    /// Free metres from the aim point to the nearest house in the camera's direction. The camera may still be on its way up from another
    /// view.
    float FreeDistance() const
    {
        const Vector3 eye = rig->Position(), target = rig->TargetPosition(), way = Scale(eye - target, {1, 0, 1});
        const float height = std::max(eye.y - roofs, vehicle->Position().y + eaves);
        const float free = FreeWay({target.x, height, target.z}, Heading(way)) - eyeWidth;
        return free / Length(way) * Distance(eye, target);
    }

    /// Metres behind the vehicle to the wall, straight back or in its current turn.
    float WayEnds() const
    {
        const float back = vehicle->Object().EulerAngles().y + 180, turn = vehicle->Rigidbody()->AngularVelocity().y * degreesPerRadian;
        const Vector3 from = vehicle->Position() + Vector3::Up() * overlooked;
        return std::min(FreeWay(from, back), FreeWay(from, back + turn * turning));
    }

    /// Metres to the first house close beside the way back.
    float OpenWay() const
    {
        const Vector3 from = vehicle->Position() + Vector3::Up() * eaves, aside = vehicle->Object().Right();
        const auto open = [&](const Vector3& side) {
            const LayerMask walls = Layers::Current().Mask({"Default"});
            const bool isThere = World::Current().Get<Physics>().Raycast({from, side}, alley, walls, Triggers::Ignore).has_value();
            return isThere ? 0 : FreeWay(from + side * alley, vehicle->Object().EulerAngles().y + 180);
        };
        return std::min(open(aside), open(-aside));
    }

    /// Metres to the next wall.
    static float FreeWay(const Vector3& from, float heading)
    {
        const Quaternion look = Quaternion::Euler(0, heading, 0);
        const Vector3 aside = look * Vector3::Right() * beside;
        const LayerMask walls = Layers::Current().Mask({"Default"});
        const auto cast = [&](const Vector3& start) {
            const std::optional<Hit> hit =
                World::Current().Get<Physics>().Raycast({start, look * Vector3::Forward()}, noWall, walls, Triggers::Ignore);
            return hit ? hit->distance : noWall;
        };
        std::array ways{cast(from - aside), cast(from), cast(from + aside)};
        std::ranges::sort(ways);
        return ways[1];
    }

    /// Metres behind the vehicle's middle that the player should see, if no wall comes first.
    float Wanted() const
    {
        const Bounds& size = GameManager::Instance()->VehicleSize.totalBounds;
        const float bumper = -size.Min().z;
        const float soon = bumper + std::min(farthest, -vehicle->DrivingDirection() * foresight);
        const std::optional<Vector3> next = WaypointManager::NextPlace();
        const Vector3 way = next ? vehicle->Object().PointToLocal(*next) : Vector3();
        const bool leadsThere = -way.z > std::abs(way.x) && -way.z < bumper + farthest;
        return leadsThere ? std::max(soon, size.extents.z - way.z) : soon;
    }

    /// Metres to move the camera sideways, away from a house close to the vehicle or its way, whose roof would hide the vehicle.
    float BesideRoofs() const
    {
        const float ahead = vehicle->Object().EulerAngles().y, reach = std::min(seen.value, wall.value);
        float left = alley, right = alley;
        for (const float way : {0.0f, reach / 2, reach})
        {
            const Vector3 from = vehicle->Object().PointToWorld({0, eaves, -way});
            left = std::min(left, FreeWay(from, ahead - 90));
            right = std::min(right, FreeWay(from, ahead + 90));
        }
        return right - left;
    }

    /// Metres by which the place that the player backs up to lies in a lower corner of the picture, if it is at most `most` metres away.
    float InCorner(float most) const
    {
        const std::optional<Vector3> next = WaypointManager::NextPlace();
        const Vector3 way = next ? vehicle->Object().PointToLocal(*next) : Vector3();
        if (way.z >= 0 || Length(way) > most)
            return 0;
        const float free = std::max(0.0f, Dot(*next - rig->Position(), rig->Object().Forward())) * toCorners;
        return std::clamp(way.x - std::clamp(way.x, -free, free), -alley, alley);
    }

    Handle<CarCameras> rig;
    Handle<Vehicle> vehicle;
    Handle<SceneObject> aim;
    Place wall;  ///< where the way ends
    Place seen;  ///< end of the way that is shown
    Place aside; ///< to the right, for the aim point
    bool backsUp = false;
    bool hasHelped = false; ///< the crew has finished its work, and the camera may still look back
};

const Registered<ViewBehind> registered;
}
}
