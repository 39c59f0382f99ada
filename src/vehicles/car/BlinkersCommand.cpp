/*
 * Toggles an indicator of the current vehicle on a button press, provided that the vehicle is a
 * Car.
 */
#include "BlinkersCommand.h"

#include "Car.h"
#include "core/game/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BlinkersCommand> registered;
}

void BlinkersCommand::Describe(Fields<BlinkersCommand>& fields) { fields.Base<ButtonCommand>().Add<&BlinkersCommand::left>(); }

void BlinkersCommand::HandlePressed(Button&)
{
    const Handle<GameManager> game = GameManager::Instance();
    Car* car = game ? dynamic_cast<Car*>(game->Vehicle.Get()) : nullptr;
    if (!car)
        return;
    bool& own = left ? car->LeftBlinkers : car->RightBlinkers;
    bool& other = left ? car->RightBlinkers : car->LeftBlinkers;
    // Pressing again switches the indicator off; the opposite one goes off either way.
    own = !own;
    other = false;
}
}
