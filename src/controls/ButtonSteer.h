#pragma once

#include "vehicles/driver/InputControll.h"

namespace Trevalo
{
class Button;

/// Steers by two buttons. The last event wins: letting go of one ends the other too.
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
