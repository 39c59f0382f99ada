#pragma once

#include "Vehicle.h"
#include "core/game/GameManager.h"
#include "engine/object/World.h"
#include "levels/LevelElement.h"

namespace Trevalo
{
/// A part of the player's vehicle, such as its siren. Others may stand in the traffic. Where no mission is played, the first
/// one there is.
template <class T>
engine::Handle<T> OfPlayersVehicle()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    if (!game || !game->Vehicle)
        return engine::World::Current().Find<T>();
    const engine::Handle<Levels::LevelElement> whole = game->Vehicle->FindAbove<Levels::LevelElement>(); // with its trailers
    return (whole ? whole->Object() : game->Vehicle->Object()).template FindBelow<T>(engine::Including::Inactive);
}
}
