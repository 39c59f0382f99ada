#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "ClearView.h"
#include "engine/math/Degrees.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/VehicleSettings.h"
#include "vehicles/boats/BoatController.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
using enum RelativeCameraPosition;

constexpr float lookInterval = 0.25f; ///< seconds
constexpr float fastRise = 0.15f;     ///< seconds; a slower rise would leave the camera in the wall
constexpr float besidePost = 0.8f; ///< metres to each side at which the ground is checked, so that a lamp post or a tree hides little of it
constexpr float room = 1;          ///< metres to keep free on both sides of the camera
constexpr float margin = 0.25f;    ///< metres beside the vehicle for its mirrors or the swing of its tail

/// Raises the outside camera when a house behind the vehicle leaves it no room, or when the vehicle hides something that it may hit. Lowers
/// it again when there is room.
class CameraRise : public Component
{
public:
    static constexpr int updateOrder = 1000; ///< after everything that chooses the view

    float squeezed = 0;  ///< fraction of the usual distance below which the vehicle would fill the picture, so that the camera rises
    float staysUp = 0;   ///< seconds before it comes down, so that it doesn't bob between two houses
    float fromAbove = 0; ///< degrees; leaves room behind any bumper, and still shows the road ahead
    float fromStraightAbove = 0; ///< degrees, for where a roof would still hide the vehicle
    float seenBehind = 0;        ///< metres of ground to show behind the bumper
    float overRoof = 0;          ///< degrees; shows what stands in front of a truck's bumper
    float truck = 0;             ///< metres from middle to bumper; shorter vehicles hide little of the road
    float slow = 0;              ///< m/s; at higher speeds the player looks far ahead
    float beforeBumper = 0;      ///< metres in front of the bumper that matter at a standstill
    float foresight = 0;         ///< seconds of driving that matter in addition
    float drivingOn = 0;         ///< m/s; at higher speeds a near camera that sees ahead is better than one above

    static void Describe(Fields<CameraRise>& fields)
    {
        using C = CameraRise;
        fields.Add<&C::squeezed, &C::staysUp, &C::fromAbove, &C::fromStraightAbove, &C::seenBehind, &C::overRoof, &C::truck, &C::slow,
                   &C::beforeBumper, &C::foresight, &C::drivingOn>();
    }

protected:
    void OnStart() override { rig = Get<CarCameras>(); }
    void OnUpdate() override
    {
        const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        const Handle<Vehicle> before = std::exchange(vehicle, PlayersVehicle());
        untilLook -= GameTime().Delta();
        const bool hasTurned = std::exchange(shown, cameras.CurrentCameraPosition()) != Back && vehicle == before;
        if (!vehicle || !rig->target || !cameras.ShowsTheWayFrom(Back))
            return;
        const std::optional<OutsideCameraSetting> usual = cameras.SettingOf(Back);
        if (!usual || rig->yawAngle != usual->YawAngle || (untilLook > 0 && !hasTurned)) // after a turn, waiting would sink the camera
            return;
        untilLook = lookInterval;
        const float distance = rig->Without(CameraUrgency::Obstacle).distance;
        const bool isSqueezed = std::abs(vehicle->DrivingDirection()) < drivingOn && rig->distance < distance * squeezed;
        ChoosePitch(*usual, distance, isSqueezed || hasTurned);
    }

private:
    void ChoosePitch(const OutsideCameraSetting& usual, float distance, bool mayRise)
    {
        const bool isBlind = HidesObstacle(usual);
        mayRise |= isBlind;
        if (!mayRise && rig->pitchAngle <= usual.PitchAngle)
            return;
        const bool drivesOn = vehicle->DrivingDirection() > drivingOn;
        const float least = std::max(usual.PitchAngle, isBlind ? std::min(overRoof, rig->pitchAngleMax) : 0);
        const float pitch = ClearestPitch(drivesOn ? distance * squeezed : distance, least);
        sinceWall = pitch < rig->pitchAngle ? sinceWall + lookInterval : 0;
        if (pitch > rig->pitchAngle ? mayRise : pitch < rig->pitchAngle && (sinceWall >= staysUp || drivesOn))
            rig->Want(CameraUrgency::Rise, {.pitchAngle = pitch}, pitch > rig->pitchAngle ? fastRise : CarCameras::usualGlide);
    }

    /// Whether the vehicle, seen from the usual view, hides an obstacle in its way.
    bool HidesObstacle(const OutsideCameraSetting& usual) const
    {
        const float speed = vehicle->DrivingDirection();
        const Bounds& size = GameManager::Instance()->VehicleSize.cabBounds;
        const Transform& object = vehicle->Object();
        const Vector3 aim = object.PointToLocal(rig->target->Position());
        const Vector3 eye = aim - Quaternion::Euler(usual.PitchAngle, 0, 0) * Vector3::Forward() * usual.Distance;
        const float top = size.Max().y, front = size.Max().z;
        if (vehicle->Get<BoatController>() || size.extents.z < truck || speed > slow || eye.y <= top) // a boat's bow doesn't hide the way
            return false;
        const float hidden = top * (front - eye.z) / (eye.y - top), width = size.extents.x + margin;
        const float reach = std::min(hidden, beforeBumper + foresight * std::max(speed, 0.0f));
        const float turn = vehicle->Rigidbody()->AngularVelocity().y * reach / std::max(speed, 1.0f) / 2; // for driving in a curve
        const Vector3 way = Quaternion::AngleAxis(turn * degreesPerRadian, Vector3::Up()) * object.Forward();
        const Ray ray{object.PointToWorld({0, width + margin, front - width}), way};
        const LayerMask hard = Layers::Current().Mask({"Default", "Vehicle", "TrafficCar"});
        return World::Current().Get<Physics>().SphereCast(ray, width, reach, hard, Triggers::Ignore).has_value();
    }

    /// The pitch, `least` or more, that shows the vehicle and the ground behind it best.
    float ClearestPitch(float distance, float least) const
    {
        const LayerMask walls = Layers::Current().Mask({"Default"});
        const Vector3 middle = vehicle->Position() + Vector3::Up(), aside = vehicle->Object().Right() * besidePost;
        const Vector3 back =
            middle - vehicle->Object().Forward() * (GameManager::Instance()->VehicleSize.totalBounds.extents.z + seenBehind);
        const float heading = vehicle->Object().EulerAngles().y;
        std::vector<Look> looks;
        for (float pitch = least; pitch < fromAbove; pitch += 15)
            looks.push_back({heading, pitch});
        looks.insert(looks.end(), {{heading, fromAbove}, {heading, fromStraightAbove}});
        const std::vector<Subject::Point> points{{middle, walls}, {back + aside, walls}, {back - aside, walls}};
        return ClearestLook({.aim = rig->target->Position(), .distance = distance, .points = points, .room = room}, looks).pitch;
    }

    Handle<CarCameras> rig;
    Handle<Vehicle> vehicle;
    RelativeCameraPosition shown = Back;
    float untilLook = 0; ///< seconds
    float sinceWall = 0; ///< seconds for which it could have come down
};

const Registered<CameraRise> registered;
}
}
