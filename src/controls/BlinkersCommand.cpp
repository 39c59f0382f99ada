#include "BlinkersCommand.h"

#include "mission/GameManager.h"
#include "vehicles/car/Car.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BlinkersCommand> registered;

Car* PlayersCar()
{
    const Handle<GameManager> game = GameManager::Instance();
    return game ? dynamic_cast<Car*>(game->Vehicle.Get()) : nullptr;
}
}

void BlinkersCommand::Describe(Fields<BlinkersCommand>& fields) { fields.Base<ButtonCommand>().Add<&BlinkersCommand::left>(); }

bool BlinkersCommand::IsOn() const
{
    const Car* car = PlayersCar();
    return car && (left ? car->LeftBlinkers : car->RightBlinkers);
}

void BlinkersCommand::HandlePressed(Button&)
{
    Car* car = PlayersCar();
    if (!car)
        return;
    bool& own = left ? car->LeftBlinkers : car->RightBlinkers;
    bool& other = left ? car->RightBlinkers : car->LeftBlinkers;
    own = !own;
    other = false;
}
}
