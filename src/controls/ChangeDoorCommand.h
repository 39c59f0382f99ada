#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Opens and closes the vehicle's doors at a stop, which shows the button again when it is needed.
class ChangeDoorCommand : public ButtonCommand
{
public:
    static inline bool DoorsOpened = false;

protected:
    void HandlePressed(Button& pressed) override;
};
}
