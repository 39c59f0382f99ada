/*
 * Places the driver's camera and the mirror cameras in the player's vehicle and turns the view
 * smoothly. A loaded vehicle gets the object attached and placed by its settings; the finish, a
 * restart or the preload of a level detaches it. angleX and angleY are only the aim: OnUpdate
 * moves cabCam towards them frame by frame, and LookAhead sets them back to the seat's direction.
 */
#include "CabinCamera.h"

#include "CameraSettingsManager.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/VehicleSettingsManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CabinCamera> registered;

/// The mirror's camera stays disabled, because an enabled one draws every frame. MirrorGlass has it drawn instead.
void Place(const Handle<Camera>& mirror, bool isUsed, const TransformValue& place, bool isReflected = false)
{
    if (!mirror)
        return;
    mirror->Object().SetActive(isUsed);
    // Reflects across the vehicle's middle plane: x, yaw and roll change sign, height and pitch
    // don't. A mirror at x = 0.9 with a yaw of 20 degrees goes to x = -0.9 with -20.
    const float side = isReflected ? -1 : 1;
    const Vector3 position = place.Position(), rotation = place.Rotation();
    mirror->Object().SetLocalPosition({side * position.x, position.y, position.z});
    mirror->Object().SetLocalEulerAngles({rotation.x, side * rotation.y, side * rotation.z});
}
}

void CabinCamera::MirrorCameras::Describe(Fields<MirrorCameras>& fields)
{
    fields.Add<&MirrorCameras::leftMirror, &MirrorCameras::rightMirror, &MirrorCameras::middleMirror>();
}

void CabinCamera::Describe(Fields<CabinCamera>& fields)
{
    fields.Add<&CabinCamera::angleSpeed, &CabinCamera::cabCam, &CabinCamera::mirrorCameras>();
}

bool CabinCamera::HasCabin()
{
    const auto settings = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    // The position of an untouched placement stands for no cabin, so a seat at exactly that point
    // counts as none.
    const Vector3 nowhere = CabCameraPlacement().CabSensorOffset.Position();
    return settings && settings->CameraSettings.CabCameraPlacement.CabSensorOffset.Position() != nowhere;
}

void CabinCamera::OnCreate()
{
    // cabCam has to be set and carry a Camera, whereas the mirrors may be missing.
    const Handle<Camera> camera = cabCam->Get<Camera>();
    camera->SetEnabled(false);
    CameraSettingsManager::Instance().RegisterCabinCam(camera);
    for (const Handle<Camera>& mirror : {mirrorCameras.leftMirror, mirrorCameras.rightMirror, mirrorCameras.middleMirror})
        if (mirror)
            mirror->SetEnabled(false);
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->VehicleLoaded, &CabinCamera::HandleCarLoaded);
    for (Event<>* end : {&game->GameFinished, &game->GameRestart, &game->LevelPreload})
        On(*end, &CabinCamera::HandleGameFinished);
}

void CabinCamera::HandleCarLoaded() { PlaceCabinCamera(VehicleSettingsManager::Instance().CurrentVehicleSettings->CameraSettings); }

void CabinCamera::HandleGameFinished() { Object().SetParent({}); }

void CabinCamera::PlaceCabinCamera(const CarCameraSettings& settings)
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return;
    Object().SetParent(&vehicle->Object());
    // Local values count from the new parent, so they are set after attaching.
    Object().SetLocalPosition({});
    Object().SetLocalRotation({});
    Object().SetLocalScale(Vector3::One());
    const CabCameraPlacement& places = settings.CabCameraPlacement;
    LookAhead();
    cabCam->SetLocalPosition(places.CabSensorOffset.Position());
    // Turned at once here; with the aim alone, the view would swing in from its previous
    // direction.
    cabCam->SetLocalEulerAngles(places.CabSensorOffset.Rotation());
    Place(mirrorCameras.rightMirror, settings.UseMirrors, places.MirrorPlacement);
    Place(mirrorCameras.leftMirror, settings.UseMirrors, places.MirrorPlacement, true);
    Place(mirrorCameras.middleMirror, settings.UseMirrors && settings.UseMiddleMirror, places.MirrorPlacementMiddle);
}

void CabinCamera::LookAhead()
{
    const auto settings = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    if (!settings)
        return;
    const Vector3 seat = settings->CameraSettings.CabCameraPlacement.CabSensorOffset.Rotation();
    // Taken as a signed turn from 0, so that a seat angle of 350 degrees becomes -10 and down
    // stays positive.
    angleX = DeltaAngle(0, seat.x);
    angleY = DeltaAngle(0, seat.y);
}

void CabinCamera::OnUpdate()
{
    // With angleSpeed 3 and a frame of 0.02 seconds, the view covers 0.06 of the remaining turn,
    // so it starts quickly and slows near the aim.
    cabCam->SetLocalRotation(Nlerp(cabCam->LocalRotation(), Quaternion::Euler(angleX, angleY, 0), GameTime().Delta() * angleSpeed));
}
}
