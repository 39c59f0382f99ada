#pragma once

#include "vehicles/driver/InputControll.h"

namespace Trevalo
{
class Button;

/// Steers with two buttons. The last event wins: releasing one button also ends the other's steering.
class ButtonSteer : public InputControll
{
public:
    struct Buttons
    {
        engine::Handle<Button> buttonLeft;
        engine::Handle<Button> buttonRight;
        static void Describe(engine::Fields<Buttons>& fields);
    };
    Buttons buttons;

    static void Describe(engine::Fields<ButtonSteer>& fields);

protected:
    void OnStart() override;
    void OnDisable() override { SetValue(0); }
};
}
