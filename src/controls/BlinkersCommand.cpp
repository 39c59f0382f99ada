/*
 * Switches the indicator flags of the player's car directly, through the references that Indicator
 * returns. Without a car, a press does nothing and the button counts as off.
 */
#include "BlinkersCommand.h"

#include "mission/GameManager.h"
#include "vehicles/car/Car.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BlinkersCommand> registered;

Car* PlayersCar()
{
    const Handle<GameManager> game = GameManager::Instance();
    // The cast gives null for other kinds of vehicle too, so callers need only one check.
    return game ? dynamic_cast<Car*>(game->Vehicle.Get()) : nullptr;
}

/// The indicator that the player sees on that side; reversed steering swaps them.
bool& Indicator(Car& car, bool left) { return left != PlayerInput::Instance().ReverseSteering() ? car.LeftBlinkers : car.RightBlinkers; }
}

void BlinkersCommand::Describe(Fields<BlinkersCommand>& fields) { fields.Base<ButtonCommand>().Add<&BlinkersCommand::left>(); }

bool BlinkersCommand::IsOn() const
{
    Car* car = PlayersCar();
    return car && Indicator(*car, left);
}

void BlinkersCommand::HandlePressed(Button&)
{
    Car* car = PlayersCar();
    if (!car)
        return;
    bool& own = Indicator(*car, left);
    own = !own;
    // Runs even when the own side has just gone off, so a press never leaves both on.
    Indicator(*car, !left) = false;
}
}
