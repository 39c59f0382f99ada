/*
 * Swaps the cabin camera for a child camera during a search, and turns that camera smoothly within
 * limits. OnStart must run first, as it finds the camera and records its initial view in `rest`.
 * Turn and StopRotation change only the wanted angles rotX and rotY, and OnLateUpdate eases the
 * camera towards them. A restart, or the loading of another level, gives the vehicle its own
 * camera back.
 */
#include "Binoculars.h"

#include "BinocularsCameraCollider.h"
#include "cameras/CameraSettingsManager.h"
#include "controls/SteeringOptionsManager.h"
#include "engine/math/Approach.h"
#include "engine/object/TheOne.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Binoculars> registered;
}

bool UsesBinoculars()
{
    const Handle<SteeringOptionsManager> controls = TheOne<SteeringOptionsManager>(); // cached, because this runs every frame
    return controls && controls->CurrentSteeringSetup() && controls->CurrentSteeringSetup()->setupName == SteeringSetupName::Binoculars;
}

void Binoculars::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    exchange.Required("maxXAngle", maxXAngle).Required("maxYAngle", maxYAngle).Required("rotationDampening", rotationDampening);
}

void Binoculars::OnStart()
{
    binocularsCamera = FindBelow<Camera>(Including::Inactive);
    binocularsCamera->SetEnabled(false);
    const Vector3 angles = binocularsCamera->Object().LocalEulerAngles();
    // Brings angles into the range around 0, so that 350 becomes -10.
    rest = {DeltaAngle(0, angles.x), DeltaAngle(0, angles.y), 0};
    InitSettings();
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->LevelLoaded, &Binoculars::HandleLevelLoaded);
    On(game->GameRestart, &Binoculars::ReturnToDefaultCabinCamera);
    On(game->LevelPreload, &Binoculars::ReturnToDefaultCabinCamera);
}

void Binoculars::InitSettings()
{
    rotX = rotY = 0;
    // Until OnStart has found the camera, a reset clears just the angles.
    if (!binocularsCamera)
        return;
    binocularsCamera->Object().SetLocalRotation(Looking());
    if (const Handle<BinocularsCameraCollider> surface = BinocularsCameraCollider::Instance())
        surface->InitBinoculars(this);
}

void Binoculars::HandleLevelLoaded()
{
    if (!UsesBinoculars())
        return;
    GameManager::Instance()->Vehicle->SetCanDrive(false); // or the keys would drive the vehicle away
    SaveAndChangeCabinCamera();
}

void Binoculars::SaveAndChangeCabinCamera()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // On a repeated call the binoculars are already registered. Saving them as the vehicle's
    // camera would lose the real one.
    if (cameras.CabCamera() != binocularsCamera)
        cabinCamera = cameras.CabCamera();
    cameras.RegisterCabinCam(binocularsCamera);
    cameras.ChangeCameraType(CameraType::Cabin);
}

void Binoculars::ReturnToDefaultCabinCamera()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Also called when an ordinary mission ends or restarts, where the vehicle's camera is in
    // place and must stay.
    if (!binocularsCamera || cameras.CabCamera() != binocularsCamera)
        return;
    binocularsCamera->SetEnabled(false);                           // or two cameras would draw at once
    cameras.RegisterCabinCam(std::exchange(cabinCamera, nullptr)); // there may have been none
    cameras.SetCameraType(CameraType::Outside);
}

Quaternion Binoculars::Looking() const { return Quaternion::Euler(rest.x + rotX, rest.y + rotY, 0); }

void Binoculars::Turn(float up, float right)
{
    // Looking up lowers the x angle. From 10, turning up by 30 gives -20, which the default limit
    // of 15 cuts to -15.
    rotX = std::clamp(rotX - up, -maxXAngle, maxXAngle);
    rotY = std::clamp(rotY + right, -maxYAngle, maxYAngle);
}

void Binoculars::StopRotation()
{
    // Makes the angles reached so far the wanted ones, which ends the easing. With a rest angle of
    // -10 and a camera at 355, rotX becomes 5.
    const Vector3 now = binocularsCamera->Object().LocalEulerAngles();
    rotX = std::clamp(DeltaAngle(rest.x, now.x), -maxXAngle, maxXAngle);
    rotY = std::clamp(DeltaAngle(rest.y, now.y), -maxYAngle, maxYAngle);
}

void Binoculars::ResetObjectState()
{
    LevelElement::ResetObjectState();
    InitSettings();
}

void Binoculars::OnLateUpdate()
{
    SceneObject& eyes = binocularsCamera->Object();
    // At the default dampening, a frame of 0.02 seconds covers 0.05 of the remaining turn.
    const Vector3 eased = Nlerp(eyes.LocalRotation(), Looking(), GameTime().Delta() * rotationDampening * 2.5f).EulerAngles();
    eyes.SetLocalEulerAngles({eased.x, eased.y, 0}); // the horizon stays level
}
}
