#include "CarHornCommand.h"

#include "audio/SoundController.h"
#include "core/game/GameManager.h"
#include "engine/audio/AudioSource.h"
#include "vehicles/Vehicle.h"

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
