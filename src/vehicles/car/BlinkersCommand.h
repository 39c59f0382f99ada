#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Switches one of the car's indicators, and the other one off.
class BlinkersCommand : public ButtonCommand
{
public:
    bool left = false;

    static void Describe(engine::Fields<BlinkersCommand>& fields);

protected:
    void HandlePressed(Button&) override;
};
}
