#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Opens and closes the vehicle's doors. It is there only while there is a reason to.
class ChangeDoorCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override;
};
}
