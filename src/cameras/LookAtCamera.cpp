/*
 * Turns its object towards the outside camera on each update, and leaves it alone while there is
 * no such camera.
 */
#include "LookAtCamera.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<LookAtCamera> registered;
}

void LookAtCamera::OnUpdate()
{
    if (const Handle<CarCameras> rig = CameraSettingsManager::Instance().CarCamera())
        Object().LookAt(rig->Position());
}
}
