#include "VehicleAutomaticCamera.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "ClearView.h"
#include "ObstaclesCheck.h"
#include "engine/math/Degrees.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleSettings.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>
#include <cmath>
#include <vector>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleAutomaticCamera> registered;
constexpr float lookInterval = 0.25f; ///< seconds
constexpr float patience = 1;         ///< seconds; between two houses it doesn't go up and down
constexpr float fromAbove = 72;       ///< degrees; that leaves room behind any bumper, and one sees ahead
constexpr float fromRightAbove = 86;  ///< where a roof would still hide what one backs towards
constexpr float seenBehind = 2.5f;    ///< metres of the ground behind the bumper
constexpr float besidePost = 0.8f;    ///< metres: a lamp post or a tree hides little of it
constexpr float fastRise = 0.15f;     ///< seconds; meanwhile it would be in the wall
constexpr float besideWall = 1.2f;    ///< metres from a wall to what the camera aims at
constexpr float overRoof = 40;        ///< degrees; one sees what stands before a truck's bumper
constexpr float truck = 3.5f;         ///< metres from its middle to its bumper; what is shorter hides little of the road
constexpr float slow = 5;             ///< m/s; who is faster looks far ahead
constexpr float near = 3.5f;          ///< metres before the bumper that matter to who stands
constexpr float foresight = 0.3f;     ///< seconds
constexpr float margin = 0.25f;       ///< metres beside the vehicle that its mirrors or tail may need
constexpr float squeezed = 0.5f;      ///< of the usual distance: so near, one sees nothing but the vehicle
}

void VehicleAutomaticCamera::Describe(Fields<VehicleAutomaticCamera>& fields)
{
    fields.Add<&VehicleAutomaticCamera::switchBuffer, &VehicleAutomaticCamera::forwardBuffer, &VehicleAutomaticCamera::isByBrake>();
}

void VehicleAutomaticCamera::OnStart()
{
    vehicle = Get<Vehicle>();
    On(PlayerInput::Instance().ActionInputRegistered,
       [this](PlayerInput::InputActions action) { hasChosenForward = action == PlayerInput::InputActions::GearUp; });
}

void VehicleAutomaticCamera::OnUpdate()
{
    using enum RelativeCameraPosition;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const RelativeCameraPosition now = cameras.CurrentCameraPosition();
    if (!vehicle || cameras.CurrentCamType() != CameraType::Outside || (now != Back && now != Front))
        return;
    const float direction = vehicle->DrivingDirection();
    const bool drivesOn = isByBrake && PlayerInput::Instance().Throttle() > 0;
    const RelativeCameraPosition wanted = direction < -switchBuffer && !drivesOn                      ? Front
                                          : direction > forwardBuffer || hasChosenForward || drivesOn ? Back
                                                                                                      : now;
    hasChosenForward = hasChosenForward && wanted == Front; // it still rolls back
    if (wanted != now)
        cameras.SetOutsideCameraPosition(wanted);
    const CarCameras& rig = *cameras.CarCamera();
    if (const Handle<ObstaclesCheck> obstacles = rig.Get<ObstaclesCheck>(); obstacles && rig.target) // none while a mission begins again
    {
        const float usual = obstacles->WantedDistance();
        const bool isSqueezed = std::abs(direction) < forwardBuffer && rig.distance < usual * squeezed;
        if (wanted != now)
            untilLook = 0; // or it would go down first, into the vehicle
        ChoosePitch(usual, wanted == Front || isSqueezed || wanted != now);
    }
}

/// Whether something stands in the vehicle's way that it hides, seen as usual.
bool VehicleAutomaticCamera::HidesObstacle(const OutsideCameraSetting& usual) const
{
    const float speed = vehicle->DrivingDirection();
    const CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    const Bounds& size = GameManager::Instance()->VehicleSize.cabBounds;
    const Transform& object = vehicle->Object();
    const Vector3 aim = object.PointToLocal(rig.target->Position());
    const Vector3 eye = aim - Quaternion::Euler(usual.PitchAngle, 0, 0) * Vector3::Forward() * usual.Distance;
    const float top = size.Max().y, front = size.Max().z;
    if (isByBrake || size.extents.z < truck || speed > slow || eye.y <= top) // one sees over a bow
        return false;
    const float hidden = top * (front - eye.z) / (eye.y - top), width = size.extents.x + margin;
    const float reach = std::min(hidden, near + foresight * std::max(speed, 0.0f));
    const float turn = vehicle->Rigidbody()->AngularVelocity().y * reach / std::max(speed, 1.0f) / 2; // it drives in a curve
    const Vector3 way = Quaternion::AngleAxis(turn * degreesPerRadian, Vector3::Up()) * object.Forward();
    const Ray ray{object.PointToWorld({0, width + margin, front - width}), way};
    const LayerMask hard = Layers::Current().Mask({"Default", "Vehicle", "TrafficCar"});
    return World::Current().Get<Physics>().SphereCast(ray, width, reach, hard, Triggers::Ignore).has_value();
}

/// Where a house behind the vehicle leaves no room for the camera, it stands above; so it does while the vehicle hides what it may hit.
/// It comes down again when there is room.
void VehicleAutomaticCamera::ChoosePitch(float distance, bool mayRise)
{
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    CarCameras& rig = *cameras.CarCamera();
    const OutsideCameraSetting* usual = cameras.SettingOf(cameras.CurrentCameraPosition());
    const bool isShownOtherwise = !usual || rig.yawAngle != usual->YawAngle; // at a stop, at the end
    untilLook -= GameTime().Delta();
    if (isShownOtherwise || untilLook > 0)
        return;
    untilLook = lookInterval;
    const bool isBlind = HidesObstacle(*usual);
    mayRise |= isBlind;
    if (!mayRise && rig.pitchAngle <= usual->PitchAngle)
        return;
    if (cameras.CurrentCameraPosition() == RelativeCameraPosition::Front)
        AimAwayFromWall(rig);
    const bool drivesOn = vehicle->DrivingDirection() > forwardBuffer; // then a near camera that sees ahead is better than one above
    const float least = std::max(usual->PitchAngle, isBlind ? std::min(overRoof, rig.PitchAngleMax()) : 0);
    const float pitch = ClearestPitch(rig.target->Position(), drivesOn ? distance * squeezed : distance, least);
    sinceWall = pitch < rig.pitchAngle ? sinceWall + lookInterval : 0;
    if (pitch == rig.pitchAngle || (pitch < rig.pitchAngle ? sinceWall < patience && !drivesOn : !mayRise))
        return;
    pitch > rig.pitchAngle ? rig.Glide(fastRise) : rig.Glide();
    rig.pitchAngle = pitch;
}

/// Or it would look into the wall that the bumper touches.
void VehicleAutomaticCamera::AimAwayFromWall(CarCameras& rig) const
{
    const Vector3 middle = vehicle->Position() + Vector3::Up(), way = rig.target->Position() - middle;
    if (!World::Current().Get<Physics>().Raycast({middle, Normalized(way)}, Length(way) + besideWall, Layers::Current().Mask({"Default"}),
                                                 Triggers::Ignore))
        return;
    rig.target = CameraSettingsManager::Instance().SelectCameraTarget(CameraTarget::SensorCenter);
    rig.Glide();
}

/// From `least` on, the one that shows the vehicle and the ground behind it best.
float VehicleAutomaticCamera::ClearestPitch(const Vector3& aim, float distance, float least) const
{
    const LayerMask walls = Layers::Current().Mask({"Default"});
    const Vector3 middle = vehicle->Position() + Vector3::Up(), aside = vehicle->Object().Right() * besidePost;
    const Vector3 back = middle - vehicle->Object().Forward() * (GameManager::Instance()->VehicleSize.totalBounds.extents.z + seenBehind);
    const float heading = vehicle->Object().EulerAngles().y;
    std::vector<Look> looks;
    for (float pitch = least; pitch < fromAbove; pitch += 15)
        looks.push_back({heading, pitch});
    looks.insert(looks.end(), {{heading, fromAbove}, {heading, fromRightAbove}});
    return ClearestLook({.aim = aim, .distance = distance, .points = {{middle, walls}, {back + aside, walls}, {back - aside, walls}}}, looks).pitch;
}
}
