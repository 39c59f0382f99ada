/*
 * Makes the brake drive the vehicle backwards while this component is enabled, and restores the
 * vehicle's own ManualReverse setting when it is disabled. Meanwhile OnUpdate moves the gear stick
 * to match what the vehicle does.
 */
#include "AutomaticReverse.h"

#include "GearStick.h"
#include "SteeringOptionsManager.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<AutomaticReverse> registered;
}

void AutomaticReverse::Describe(Fields<AutomaticReverse>& fields) { fields.Add<&AutomaticReverse::gearStick>(); }

void AutomaticReverse::OnCreate()
{
    On(SteeringOptionsManager::Instance()->SteeringSetupLoaded, [this] {
        if (IsActiveAndEnabled())
            OnEnable(); // the new vehicle has brought its own setting
    });
}

void AutomaticReverse::OnEnable()
{
    if (const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle)
        vehicle->ReverseByBrake();
}

void AutomaticReverse::OnDisable()
{
    if (const auto settings = VehicleSettingsManager::Instance().CurrentVehicleSettings)
        PlayerInput::Instance().SetManualReverse(settings->SteeringSettings.ManualReverse);
}

void AutomaticReverse::OnUpdate()
{
    const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
    // The stick's lowest state stands for reverse. Equal sides mean that stick and vehicle agree;
    // a reversing vehicle with the stick higher up gives true against false, and the stick goes
    // down one step in this frame.
    if (!vehicle || vehicle->IsReversing() == (gearStick->State() == gearStick->minState))
        return;
    vehicle->IsReversing() ? gearStick->DecreaseState() : gearStick->IncreaseState();
}
}
