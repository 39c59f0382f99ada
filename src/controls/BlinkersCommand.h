#pragma once

#include "VehicleModeCommand.h"

namespace Trevalo
{
/// Toggles one of the car's indicators, and switches the other one off.
class BlinkersCommand : public VehicleModeCommand
{
public:
    bool left = false;

    static void Describe(engine::Fields<BlinkersCommand>& fields);

protected:
    void HandlePressed(Button&) override;
    bool IsOn() const override;
};
}
