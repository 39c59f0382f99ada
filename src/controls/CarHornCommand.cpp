#include "CarHornCommand.h"

#include "audio/SoundController.h"
#include "core/game/GameManager.h"
#include "engine/audio/AudioSource.h"
#include "vehicles/car/Car.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CarHornCommand> registered;
}

void CarHornCommand::HandlePressed(Button&)
{
    if (const auto car = dynamic_cast<Car*>(GameManager::Instance()->Vehicle.Get()))
        car->SoundController()->CarHornSource()->Play();
}
}
