#pragma once

#include "Vehicle.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// None outside a mission.
inline engine::Handle<Vehicle> PlayersVehicle()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    return game ? game->Vehicle : nullptr;
}

/// A part of it, or of what it pulls. For triggers and contacts.
bool IsPlayersVehicle(const engine::Collider& collider);

/// A part of the player's vehicle, such as its siren. Others may stand in the traffic. Where no mission is played, the first
/// one there is.
template <class T>
engine::Handle<T> OfPlayersVehicle()
{
    const engine::Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return engine::World::Current().Find<T>();
    const engine::Handle<Levels::LevelElement> whole = vehicle->FindAbove<Levels::LevelElement>(); // with its trailers
    return (whole ? whole->Object() : vehicle->Object()).template FindBelow<T>(engine::Including::Inactive);
}
}
