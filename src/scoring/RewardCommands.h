#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Coins for a press. What has to be done for them is up to the button's conditions.
class AddCurrencyCommand : public ButtonCommand
{
public:
    int currencyCount = 1;

    static void Describe(engine::Fields<AddCurrencyCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};
}
