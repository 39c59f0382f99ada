#include "VehicleAutomaticCamera.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "ClearView.h"
#include "ObstaclesCheck.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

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
        LookDownBeforeWalls(usual, wanted == Front || isSqueezed);
    }
}

/// Where a house behind the vehicle leaves no room for the camera, it stands above. It comes down again when there is room.
void VehicleAutomaticCamera::LookDownBeforeWalls(float distance, bool mayRise)
{
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    CarCameras& rig = *cameras.CarCamera();
    const OutsideCameraSetting* usual = cameras.SettingOf(cameras.CurrentCameraPosition());
    const bool isShownOtherwise = !usual || rig.yawAngle != usual->YawAngle; // at a stop, at the end
    untilLook -= GameTime().Delta();
    if (isShownOtherwise || untilLook > 0 || (!mayRise && rig.pitchAngle <= usual->PitchAngle))
        return;
    untilLook = lookInterval;
    const Vector3 middle = vehicle->Position() + Vector3::Up();
    const LayerMask walls = Layers::Current().Mask({"Default"});
    const Vector3 back = middle - vehicle->Object().Forward() * (GameManager::Instance()->VehicleSize.totalBounds.extents.z + seenBehind);
    const Vector3 aside = vehicle->Object().Right() * besidePost;
    const float heading = vehicle->Object().EulerAngles().y;
    const Subject behind{.aim = rig.target->Position(), .distance = distance, .points = {{middle, walls}, {back + aside, walls}, {back - aside, walls}}};
    std::vector<Look> looks;
    for (float pitch = usual->PitchAngle; pitch < fromAbove; pitch += 15)
        looks.push_back({heading, pitch});
    looks.insert(looks.end(), {{heading, fromAbove}, {heading, fromRightAbove}});
    const float pitch = ClearestLook(behind, looks).pitch;
    sinceWall = pitch < rig.pitchAngle ? sinceWall + lookInterval : 0;
    if (pitch == rig.pitchAngle || (pitch < rig.pitchAngle ? sinceWall < patience : !mayRise))
        return;
    rig.pitchAngle = pitch;
    rig.Glide();
}
}
