#pragma once

#include "Vehicle.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// Null outside a mission.
inline engine::Handle<Vehicle> PlayersVehicle()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    return game ? game->Vehicle : nullptr;
}

/// Whether the collider is part of the player's vehicle or of its trailers. For triggers and contacts.
bool IsPlayersVehicle(const engine::Collider& collider);

/// A component of the player's vehicle, such as its siren, and not that of a traffic car. Outside a mission, the first one found.
template <class T>
engine::Handle<T> OfPlayersVehicle()
{
    const engine::Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return engine::World::Current().Find<T>();
    const engine::Handle<Levels::LevelElement> whole = vehicle->FindAbove<Levels::LevelElement>(); // includes the trailers
    return (whole ? whole->Object() : vehicle->Object()).template FindBelow<T>(engine::Including::Inactive);
}
}
