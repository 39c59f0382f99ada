// Button commands for the player's vehicle.
#include "AutomaticReverse.h"
#include "SteeringOptionsManager.h"
#include "VehicleModeCommand.h"
#include "mission/PrefCommands.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/car/CarSportMode.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/TouchScreenCarController.h"
#include "vehicles/wheeled/WheeledVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// A component of the player's vehicle, if it has one of this type.
template <class T>
Handle<T> PartOfVehicle()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    return vehicle ? vehicle->Get<T>() : Handle<T>();
}

/// Shifts one gear up or down.
class ChangeGearCommand : public ButtonCommand
{
public:
    bool increase = true;

    static void Describe(Fields<ChangeGearCommand>& fields) { fields.Base<ButtonCommand>().Add<&ChangeGearCommand::increase>(); }

protected:
    void HandlePressed(Button&) override
    {
        if (const auto drivetrain = PartOfVehicle<Drivetrain>())
            drivetrain->Shift(drivetrain->gear + (increase ? 1 : -1));
    }
};

/// Lets the player choose the direction with the gear stick. With controls that have none within reach, the brake still reverses.
class GearshiftButtonCommand : public PrefSwitchButtonCommand
{
protected:
    void SetValue(bool on) override
    {
        const Handle<SteeringOptionsManager> controls = SteeringOptionsManager::Instance();
        if (!controls || !PartOfVehicle<WheeledVehicle>())
            return;
        VehicleSettingsManager::Instance().CurrentVehicleSettings->SteeringSettings.ManualReverse = on;
        if (controls->CurrentSteeringSetupObject()->FindBelow<AutomaticReverse>(Including::Inactive))
            return;
        PlayerInput::Instance().SetManualReverse(on);
        controls->ChangeGearBoxVisibility(on);
    }
};

/// Cruise control: holds the speed of the moment until the player accelerates or brakes.
class SpeedControlCommand : public VehicleModeCommand
{
protected:
    void HandlePressed(Button&) override
    {
        if (const auto controller = PartOfVehicle<TouchScreenCarController>())
            controller->SetSpeedControl(true);
    }
    bool IsOn() const override
    {
        const auto controller = PartOfVehicle<TouchScreenCarController>();
        return controller && controller->SpeedControl();
    }
};

class SportCommand : public VehicleModeCommand
{
protected:
    void HandlePressed(Button&) override
    {
        if (const auto mode = OfPlayersVehicle<CarSportMode>())
            mode->ChangeMode();
    }
    bool IsOn() const override
    {
        const auto mode = OfPlayersVehicle<CarSportMode>();
        return mode && mode->IsOn();
    }
};

const Registered<ChangeGearCommand, GearshiftButtonCommand, SpeedControlCommand, SportCommand> registered;
}
}
