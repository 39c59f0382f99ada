#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Makes its button sound the car's horn.
class CarHornCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button& pressed) override;
};
}
