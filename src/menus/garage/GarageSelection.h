#pragma once

#include "mission/GameTypes.h"
#include "ui/input/ButtonCommand.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
class Label;

/// Chooses a vehicle in the garage.
class SetGarageVehicleType : public ButtonCommand
{
public:
    VehicleType vehicleType = VehicleType::None;

    static void Describe(engine::Fields<SetGarageVehicleType>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};

/// The name shown to the player; the identifier for types that have none.
std::string VehicleName(VehicleType vehicle);

/// Base of components that show the vehicle on the garage's stage, or the chosen one in scenes without a garage.
class GarageVehicleFollower : public engine::Component
{
protected:
    void OnStart() override;
    virtual void ShowVehicle(VehicleType vehicle) = 0;
};
}
