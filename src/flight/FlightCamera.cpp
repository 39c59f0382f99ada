/*
 * Follows the aircraft from behind, easing distance, angle and height separately. OnCreate()
 * switches off the camera used until then, OnDestroy() gives it back its place, and OnLateUpdate()
 * moves this one after the target, doing nothing without one.
 */
#include "FlightCamera.h"

#include "FlightManager.h"
#include "FlightSimulator.h"
#include "cameras/CameraSettingsManager.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FlightCamera> registered;
}

void FlightCamera::Describe(Fields<FlightCamera>& fields)
{
    fields.Base<CarCameras>().Add<&FlightCamera::changePitchHeight, &FlightCamera::offsetYonLand, &FlightCamera::moveCameraUpDown>();
}

void FlightCamera::OnCreate()
{
    replaced = CameraSettingsManager::Instance().CarCamera();
    if (replaced)
        replaced->Object().SetActive(false);
    CarCameras::OnCreate();
}

void FlightCamera::OnDestroy()
{
    if (!replaced)
        return;
    replaced->Object().SetPose(Position(), Rotation()); // the end screen shows the aircraft from here
    replaced->Object().SetActive(true);
    CameraSettingsManager::Instance().RegisterCarCam(replaced);
}

void FlightCamera::OnStart()
{
    if (const Handle<FlightManager> flight = FlightManager::Instance())
        flight->CarCamera = camera;
    // Starts at the full distance instead of easing out from 0.
    currentDistance_flight = distance;
    rotation_flight = target ? TargetRotation() : Rotation();
}

Quaternion FlightCamera::TargetRotation() const
{
    const Vector3 angles = target->EulerAngles();
    // Roll stays 0, so the horizon remains level however far the aircraft banks.
    return Quaternion::Euler(pitchAngle + angles.x, yawAngle + angles.y, 0);
}

void FlightCamera::OnLateUpdate()
{
    if (!target)
        return;
    const float dt = GameTime().Scale() == 0 ? GameTime().RealDelta() : GameTime().Delta(); // follows in a rewind, too
    currentDistance_flight = Lerp(currentDistance_flight, distance, distanceDamping * dt);
    rotation_flight = Slerp(Rotation(), TargetRotation(), dt * rotationDampening);
    SetOffsetCam(dt);
    // The offset is added in world axes, so it lifts the camera straight up even in a bank; only
    // the distance turns with the view.
    Object().SetPose(target->Position() + offsetCamera + rotation_flight * Vector3{0, 0, -currentDistance_flight}, rotation_flight);
}

void FlightCamera::SetOffsetCam(float dt)
{
    const Handle<FlightManager> flight = FlightManager::Instance();
    // Without a flight simulator the altitude counts as 0, as if on the ground.
    const float altitude = flight && flight->flightSim ? flight->flightSim->Altitude() : 0;
    // Height eases ten times more slowly in flight, where the stick shifts it by half its value:
    // 0.3 + 1 × 0.5 = 0.8 with the defaults.
    if (altitude < changePitchHeight)
        offsetCamera.y = Lerp(offsetCamera.y, offsetYonLand, dt);
    else
        offsetCamera.y = Lerp(offsetCamera.y, moveCameraUpDown + PlayerInput::Instance().CyclicUpDown() * 0.5f, dt * 0.1f);
}
}
