#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Base of a switch that shows what the vehicle does, whoever has changed it.
class VehicleModeCommand : public ButtonCommand
{
protected:
    void OnUpdate() override;
    virtual bool IsOn() const = 0;
};
}
