#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Gives the player coins when the button is pressed. What the player has to do for them is up to the button's conditions.
class AddCurrencyCommand : public ButtonCommand
{
public:
    int currencyCount = 1;

    static void Describe(engine::Fields<AddCurrencyCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};
}
