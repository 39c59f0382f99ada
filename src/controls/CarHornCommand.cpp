/*
 * Plays the horn of the current vehicle at each press, and does nothing if there is no vehicle or
 * it has no SoundController.
 */
#include "CarHornCommand.h"

#include "engine/audio/AudioSource.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/wheeled/SoundController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CarHornCommand> registered;
}

void CarHornCommand::HandlePressed(Button&)
{
    const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
    if (const auto sound = vehicle ? vehicle->Get<SoundController>() : nullptr)
        sound->CarHornSource()->Play();
}
}
