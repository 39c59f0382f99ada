#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Base of switches that show a state of the vehicle, whatever has changed it.
class VehicleModeCommand : public ButtonCommand
{
protected:
    void OnUpdate() override;
    virtual bool IsOn() const = 0;
};
}
