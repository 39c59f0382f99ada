/*
 * Translates the right stick into the begin, move and end calls of a touch drag. OnUpdate opens or
 * continues the drag, while Rest closes it, also when the component is disabled.
 */
#include "ControllerFreeMoveCamWrapper.h"

#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/driver/InputManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ControllerFreeMoveCamWrapper> registered;

/// A helicopter climbs and turns by the right stick.
bool StickFlies()
{
    const std::shared_ptr<VehicleSettingsData>& vehicle = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    return vehicle && vehicle->SteeringSettings.SteeringSetup == SteeringSetupName::Helicopter;
}
}

void ControllerFreeMoveCamWrapper::Describe(Fields<ControllerFreeMoveCamWrapper>& fields)
{
    fields.Add<&ControllerFreeMoveCamWrapper::camSpeedMultiplier>();
}

void ControllerFreeMoveCamWrapper::OnUpdate()
{
    const IInputDevice* device = InputManager::ActiveDevice();
    if (!device || InputManager::Profile() == ProfileState::Menu || device->RightStickX() == 0 || device->RightStickY() == 0 ||
        StickFlies())
        return Rest();
    if (!touch)
        touch.emplace(7, *DragObserver::Instance());
    // Scaling by real time keeps the speed independent of the frame rate: full deflection gives
    // 0.5 units at 60 frames a second and 1 at 30.
    touch->deltaWorldPosition = Vector2{device->RightStickX(), device->RightStickY()} * (camSpeedMultiplier * GameTime().RealDelta() * 60);
    ObserverCollider& surface = *Get<ObserverCollider>();
    std::exchange(isMoving, true) ? surface.OnMoving(*touch) : surface.OnBeginMove(*touch);
}

void ControllerFreeMoveCamWrapper::Rest()
{
    // The exchange ends each drag just once. A set flag also implies that OnUpdate has filled
    // `touch`, so it can be dereferenced.
    if (std::exchange(isMoving, false))
        if (const Handle<ObserverCollider> surface = Get<ObserverCollider>())
            surface->OnEndMove(*touch);
}
}
