#include "VehicleCameraModeTrigger.h"

#include "engine/object/World.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleCameraModeTrigger> registered;
}

void VehicleCameraModeTrigger::Describe(Fields<VehicleCameraModeTrigger>& fields)
{
    fields.Add<&VehicleCameraModeTrigger::cameraModeInside>();
}

VehicleCameraModeTrigger::Shared& VehicleCameraModeTrigger::All() { return World::Current().Get<Shared>(); }

void VehicleCameraModeTrigger::VehicleEnteredTrigger()
{
    const Handle<CarCameras> camera = World::Current().Find<CarCameras>();
    if (!camera)
        return;
    Shared& all = All();
    if (!all.cameraModeDefault && all.activeTriggersCount == 0)
        all.cameraModeDefault = camera->cameraMode;
    camera->cameraMode = cameraModeInside;
    ++all.activeTriggersCount;
    isActive = true;
}

void VehicleCameraModeTrigger::VehicleExitedTrigger()
{
    const Handle<CarCameras> camera = World::Current().Find<CarCameras>();
    if (!camera)
        return;
    Shared& all = All();
    if (--all.activeTriggersCount == 0 && all.cameraModeDefault)
        camera->cameraMode = *all.cameraModeDefault;
    isActive = false;
}

void VehicleCameraModeTrigger::ResetTriggerState()
{
    if (isActive)
        --All().activeTriggersCount;
    isActive = false;
}
}
