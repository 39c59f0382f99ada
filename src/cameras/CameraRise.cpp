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
constexpr float fastRise = 0.15f;     ///< seconds; meanwhile it would be in the wall
constexpr float besidePost = 0.8f;    ///< metres: a lamp post or a tree hides little of it
constexpr float room = 1;             ///< metres that stay free to both sides of the camera that follows
constexpr float margin = 0.25f;       ///< metres beside the vehicle that its mirrors or tail may need

/// Where a house behind the vehicle leaves the outside camera no room, it stands above; so it does while the vehicle hides what it may
/// hit. It comes down again when there is room.
class CameraRise : public Component
{
public:
    static constexpr int updateOrder = 1000; ///< after whoever chooses the view

    float squeezed = 0;       ///< of the usual distance: so near, one sees nothing but the vehicle, and it rises
    float staysUp = 0;        ///< seconds until it comes down; between two houses it doesn't go up and down
    float fromAbove = 0;      ///< degrees; that leaves room behind any bumper, and one sees ahead
    float fromRightAbove = 0; ///< where a roof would still hide it
    float seenBehind = 0;     ///< metres of the ground behind the bumper
    float overRoof = 0;       ///< degrees; one sees what stands before a truck's bumper
    float truck = 0;          ///< metres from its middle to its bumper; what is shorter hides little of the road
    float slow = 0;           ///< m/s; who is faster looks far ahead
    float beforeBumper = 0;   ///< metres that matter to who stands
    float foresight = 0;      ///< seconds, to who drives
    float drivingOn = 0;      ///< m/s; then a near camera that sees ahead is better than one above

    static void Describe(Fields<CameraRise>& fields)
    {
        using C = CameraRise;
        fields.Add<&C::squeezed, &C::staysUp, &C::fromAbove, &C::fromRightAbove, &C::seenBehind, &C::overRoof, &C::truck, &C::slow,
                   &C::beforeBumper, &C::foresight, &C::drivingOn>();
    }

protected:
    void OnStart() override { rig = Get<CarCameras>(); }
    void OnUpdate() override
    {
        const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        vehicle = PlayersVehicle();
        untilLook -= GameTime().Delta();
        const bool hasTurned = std::exchange(shown, cameras.CurrentCameraPosition()) != Back;
        if (!vehicle || !rig->target || !cameras.ShowsTheWayFrom(Back))
            return;
        const std::optional<OutsideCameraSetting> usual = cameras.SettingOf(Back);
        if (!usual || rig->yawAngle != usual->YawAngle || (untilLook > 0 && !hasTurned)) // it would go down first, into the vehicle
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

    /// Whether something stands in the vehicle's way that it hides, seen as usual.
    bool HidesObstacle(const OutsideCameraSetting& usual) const
    {
        const float speed = vehicle->DrivingDirection();
        const Bounds& size = GameManager::Instance()->VehicleSize.cabBounds;
        const Transform& object = vehicle->Object();
        const Vector3 aim = object.PointToLocal(rig->target->Position());
        const Vector3 eye = aim - Quaternion::Euler(usual.PitchAngle, 0, 0) * Vector3::Forward() * usual.Distance;
        const float top = size.Max().y, front = size.Max().z;
        if (vehicle->Get<BoatController>() || size.extents.z < truck || speed > slow || eye.y <= top) // one sees over a bow
            return false;
        const float hidden = top * (front - eye.z) / (eye.y - top), width = size.extents.x + margin;
        const float reach = std::min(hidden, beforeBumper + foresight * std::max(speed, 0.0f));
        const float turn = vehicle->Rigidbody()->AngularVelocity().y * reach / std::max(speed, 1.0f) / 2; // it drives in a curve
        const Vector3 way = Quaternion::AngleAxis(turn * degreesPerRadian, Vector3::Up()) * object.Forward();
        const Ray ray{object.PointToWorld({0, width + margin, front - width}), way};
        const LayerMask hard = Layers::Current().Mask({"Default", "Vehicle", "TrafficCar"});
        return World::Current().Get<Physics>().SphereCast(ray, width, reach, hard, Triggers::Ignore).has_value();
    }

    /// From `least` on, the one that shows the vehicle and the ground behind it best.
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
        looks.insert(looks.end(), {{heading, fromAbove}, {heading, fromRightAbove}});
        const std::vector<Subject::Point> points{{middle, walls}, {back + aside, walls}, {back - aside, walls}};
        return ClearestLook({.aim = rig->target->Position(), .distance = distance, .points = points, .room = room}, looks).pitch;
    }

    Handle<CarCameras> rig;
    Handle<Vehicle> vehicle;
    RelativeCameraPosition shown = Back;
    float untilLook = 0; ///< seconds
    float sinceWall = 0; ///< seconds that it could look less down again
};

const Registered<CameraRise> registered;
}
}
