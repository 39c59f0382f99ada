#include "core/game/GameManager.h"
#include "engine/object/World.h"
#include "ui/input/ButtonCommand.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/wheeled/WheeledVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Base of the switches of a dashboard. In boats and aircraft they do nothing.
class CarCommand : public ButtonCommand
{
protected:
    static Handle<WheeledVehicle> LoadedCar()
    {
        const Handle<Vehicle> vehicle = PlayersVehicle();
        return vehicle ? vehicle->Get<WheeledVehicle>() : Handle<WheeledVehicle>();
    }
};

class SeatbeltCommand : public CarCommand
{
protected:
    void HandlePressed(Button&) override
    {
        if (const Handle<WheeledVehicle> car = LoadedCar())
            car->Seatbelts = true;
    }
};

/// Its picture turns over with every press, and stands upright again for the next car.
class WipersCommand : public CarCommand
{
protected:
    void OnStart() override
    {
        upright = Object().LocalRotation();
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->VehicleLoaded, [this] { Object().SetLocalRotation(upright); });
    }
    void HandlePressed(Button&) override
    {
        const Handle<WheeledVehicle> car = LoadedCar();
        if (!car)
            return;
        car->SetWipers(!car->Wipers());
        Object().SetLocalRotation(Object().LocalRotation() * Quaternion::Euler({0, 0, 180}));
    }

private:
    Quaternion upright;
};

const Registered<SeatbeltCommand> seatbelt;
const Registered<WipersCommand> wipers;
}
}
