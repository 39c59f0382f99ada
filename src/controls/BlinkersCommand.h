#pragma once

#include "VehicleModeCommand.h"

namespace Trevalo
{
/// Switches one of the car's indicators, and the other one off.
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
