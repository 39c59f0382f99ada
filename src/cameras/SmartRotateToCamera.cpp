/*
 * Turns its object after the camera once they differ by more than startRotationAngle, and goes on
 * until it has caught up. OnUpdate measures the angle first, because RotateCamera decides from it
 * and from lastAngle whether to continue. Camera changes and loaded levels skip the gradual turn:
 * Snap takes over the camera's rotation at once.
 */
#include "SmartRotateToCamera.h"

#include "CameraSettingsManager.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SmartRotateToCamera> registered;
constexpr float settled = 3; // degrees

Quaternion CameraRotation() { return CameraSettingsManager::Instance().GetCurrentCamera()->Rotation(); }
}

void SmartRotateToCamera::Describe(Fields<SmartRotateToCamera>& fields)
{
    fields.Add<&SmartRotateToCamera::startRotationAngle, &SmartRotateToCamera::rotationDampening>();
}

void SmartRotateToCamera::OnCreate()
{
    On(CameraSettingsManager::Instance().CameraPositionChanged, [this] { Snap(); });
    const auto listen = [this] { On(GameManager::Instance()->LevelLoaded, &SmartRotateToCamera::Snap); };
    On(GameManager::InstanceInit, listen);
    if (GameManager::Instance())
        listen();
}

void SmartRotateToCamera::Snap() { Object().SetRotation(CameraRotation()); }

void SmartRotateToCamera::OnUpdate()
{
    currentAngle = Angle(Object().Forward(), CameraRotation() * Vector3::Forward());
    if (isRotating)
        RotateCamera();
    else
        isRotating = currentAngle > startRotationAngle;
    lastAngle = currentAngle;
}

void SmartRotateToCamera::RotateCamera()
{
    Object().SetRotation(Nlerp(Rotation(), CameraRotation(), GameTime().RealDelta() * rotationDampening));
    // Goes on while the angle is at least 3 degrees or has just shrunk by that much: from 6 to 2
    // continues, from 4 to 2 stops.
    isRotating = currentAngle >= settled || lastAngle - currentAngle >= settled;
}
}
