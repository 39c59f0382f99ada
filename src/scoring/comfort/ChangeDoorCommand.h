#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Opens and closes the vehicle's doors. Its button is shown only while there is a reason to use them.
class ChangeDoorCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override;
};
}
