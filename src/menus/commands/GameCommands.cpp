/*
 * Two button commands for the player's car: one fastens the seat belts, the other switches the
 * wipers. Both look the car up anew at each press, because the vehicle can change while the button
 * stays, and do nothing without a car. Whether belts and wipers are on is stored in the car.
 */
#include "controls/VehicleModeCommand.h"
#include "engine/audio/AudioSource.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "scoring/comfort/ComfortPoints.h"
#include "ui/input/ButtonCommand.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/wheeled/WheeledVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// The player's vehicle, if it is a car: boats and aircraft lack these controls.
Handle<WheeledVehicle> LoadedCar()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    return vehicle ? vehicle->Get<WheeledVehicle>() : Handle<WheeledVehicle>();
}

class SeatbeltCommand : public VehicleModeCommand
{
protected:
    bool IsOn() const override
    {
        const Handle<WheeledVehicle> car = LoadedCar();
        return car && car->Seatbelts;
    }
    void HandlePressed(Button&) override
    {
        const Handle<WheeledVehicle> car = LoadedCar();
        if (!car)
            return;
        // Tested before the belts are fastened below, so the sound plays for the first press in a
        // car and not for later ones.
        if (const Handle<AudioSource> buckle = Get<AudioSource>(); buckle && !car->Seatbelts)
            buckle->Play();
        // A press never unfastens the belts.
        car->Seatbelts = true;
        if (const auto comfort = Scoring::ComfortPoints::Instance(); comfort && !comfort->SeatbeltBonusGranted)
            comfort->IncreasePoints(Scoring::ComfortPoints::ComfortPointsType::Seatbelt);
    }
};

/// Switches the wipers. Its picture flips with every press and is reset for the next car.
class WipersCommand : public ButtonCommand
{
protected:
    void OnStart() override
    {
        // Read before any press can turn the picture, as the position to go back to.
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
        // Half a turn, so two presses bring the picture back. It comes after the check for a car,
        // so a press without one doesn't turn it.
        Object().SetLocalRotation(Object().LocalRotation() * Quaternion::Euler({0, 0, 180}));
    }

private:
    Quaternion upright;
};

const Registered<SeatbeltCommand> seatbelt;
const Registered<WipersCommand> wipers;
}
}
