/*
 * Wishes for cameraModeInside when the vehicle enters, and replaces that with an empty wish when
 * it has left the last trigger. The triggers share one count for each World, so leaving one of two
 * that overlap doesn't end the mode.
 */
#include "VehicleCameraModeTrigger.h"

#include "CarCameras.h"
#include "engine/object/World.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleCameraModeTrigger> registered;

struct Leaps
{
    int activeTriggersCount = 0; ///< the ones that the vehicle is in
};
Leaps& All() { return World::Current().Get<Leaps>(); }
}

void VehicleCameraModeTrigger::Describe(Fields<VehicleCameraModeTrigger>& fields)
{
    fields.Add<&VehicleCameraModeTrigger::cameraModeInside>();
}

void VehicleCameraModeTrigger::VehicleEnteredTrigger()
{
    const Handle<CarCameras> camera = World::Current().Find<CarCameras>();
    if (!camera)
        return;
    camera->Want(CameraUrgency::Leap, {.cameraMode = cameraModeInside}, 0);
    ++All().activeTriggersCount;
    isActive = true;
}

void VehicleCameraModeTrigger::VehicleExitedTrigger()
{
    const Handle<CarCameras> camera = World::Current().Find<CarCameras>();
    if (!camera)
        return;
    if (--All().activeTriggersCount == 0)
        camera->Want(CameraUrgency::Leap, {}, 0);
    isActive = false;
}

void VehicleCameraModeTrigger::ResetTriggerState()
{
    // Only a trigger that has counted the vehicle may count it out again, or the shared count
    // would no longer match.
    if (isActive)
        VehicleExitedTrigger(); // the next try begins on the ground
}
}
