#pragma once

#include "mission/GameTypes.h"
#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Offers a vehicle for coins.
class OpenCurrencyCommonMenu : public ButtonCommand
{
public:
    VehicleType vehicleType = VehicleType::None;

    static void Describe(engine::Fields<OpenCurrencyCommonMenu>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};

/// Offers the vehicle that brings new missions, or else the one after the garage's.
class OpenCurrencyEndScreenMenu : public ButtonCommand
{
protected:
    void HandlePressed(Button& pressed) override;
};
}
